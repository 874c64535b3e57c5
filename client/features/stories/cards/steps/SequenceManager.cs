namespace KITRA.SceneCardStory.Sequence;

using KITRA.SceneCardStory.Data;
using KITRA.Util.Sequence;

/// <summary>The steps of the stories app.</summary>
public enum Sequence
{
    Top,
    Detail,
    Hashtag,
    Invalid,
}

/// <summary>The card whose stories are shown, and how far their list is scrolled.</summary>
public sealed class OptionDetail : SequenceOptionBase
{
    public CardData? cardData;

    /// <summary>Where the card was tapped; the player may have gone to another tab since.</summary>
    public int tab;
    public float verticalNormalizedPosition = 1;
}

/// <summary>A search, the card that is open in it, and the details to go back to.</summary>
public sealed class OptionHashtag(string tag, OptionDetail optionDetail) : SequenceOptionBase
{
    public string tag = tag;
    public float verticalNormalizedPosition = 1;
    public CardData? selectDetailCardData;
    public readonly OptionDetail optionDetail = optionDetail;
}

/// <summary>Runs the steps, beginning where the player was before a story.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneCardStory>
{
    public override void Start(SceneCardStory _scene)
    {
        seqs[(int)Sequence.Top] = typeof(SequenceTop);
        seqs[(int)Sequence.Detail] = typeof(SequenceDetail);
        seqs[(int)Sequence.Hashtag] = typeof(SequenceHashtag);
        var kept = ResumeData.data?.sequenceData;
        var search = kept?.option as OptionHashtag;
        search?.selectDetailCardData = Current(search.selectDetailCardData);
        if ((search?.optionDetail ?? kept?.option) is OptionDetail detail)
            detail.cardData = Current(detail.cardData);
        Start(_scene, kept?.seq ?? (int)Sequence.Top, kept?.option);
    }

    /// <summary>The same card in the catalogue, which has been built anew since.</summary>
    static CardData? Current(CardData? card) => card == null ? null : CardStoryData.GetCardData(card.responseCard.card_id);
}
