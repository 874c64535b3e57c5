namespace KITRA.SceneCardStory.Detail;

using global::UI;
using KITRA.Common;
using KITRA.Common.Bonds;
using KITRA.SceneCardStory.Data;
using VemraUtil.Scene;

/// <summary>One card with its picture, person, likes, hashtags and stories. It is filled anew for other cards.</summary>
public sealed partial class CardDetail : UIBase
{
    static readonly Color BondsListOpen = new(235 / 255f, 83 / 255f, 1);

    [Runtime]
    public Action? OnBondsList;

    [Runtime]
    public Action<CardData, int>? OnMore;

    [Runtime]
    public Action<string>? OnHashtag;
    public MessageBar[] messageBars = [];
    public required Text textCharaName,
        textGood,
        textStoryName;
    public required RawPicture imageCharaIcon,
        imageCardStory;
    public required Node defaultIcon,
        goMemoryIcon,
        goEndMark,
        defaultImage,
        goMarkComplete,
        goMarkNew,
        goBadge,
        goMarkMovieStill;
    public required BondsViewController bondsViewController;
    public required LikeToggle toggleFavorite;
    public required KITRA.Modal.Button buttonShare,
        buttonBondsList;
    public required Graphic imageBondsList;
    public required TextButton hashtagTemplate;

    readonly List<TextButton> buttonHashtags = [];
    Color colorBondsListOrigin;

    public CardData? CardData { get; private set; }
    public Camera? CameraShare { get; set; }

    protected override void OnCreate()
    {
        buttonBondsList.SetButtonListener(() => OnBondsList?.Invoke(), false);
        buttonShare.SetButtonListener(OnShare, false);
        colorBondsListOrigin = imageBondsList.Color;
    }

    public void Init(CardData card)
    {
        CardData = card;
        var record = card.responseCard;
        Reveal(0);
        stillObj.Node.Active = false;
        goEndMark.Active = card.Story(messageBars.Length - 1) == null;
        textStoryName.Value = card.CardName;
        goMarkMovieStill.Active = card.IsMovieStill;
        goMarkComplete.Active = record.IsComplete();
        toggleFavorite.Init(record, () => SetLikeText(record.good_count));
        SetLikeText(record.good_count);
        UpdateCostNumAll();
        SetHashtags(card);
        SetCharacter(card);
        SceneManager.StartCoroutineByInstance(card.SetTexture(imageCardStory, defaultImage));
    }

    void SetLikeText(int count) => textGood.Value = LocalizeManager.FormatPlural("CARDSTORY_DETAIL_LIKE", count);

    void SetHashtags(CardData card)
    {
        buttonHashtags.ForEach(button => button.Node.Destroy());
        buttonHashtags.Clear();
        foreach (var tag in card.masterCardStory.tag.Select(tag => tag.TagString).Distinct())
            AddHashtag(tag);
    }

    void AddHashtag(string tag)
    {
        var button = Instantiate(hashtagTemplate, hashtagTemplate.Node.Parent)!;
        button.Node.Active = true;
        button.Init(tag, () => OnHashtag?.Invoke(tag));
        buttonHashtags.Add(button);
    }

    void SetCharacter(CardData card)
    {
        var bond = card.masterCharaCard == null ? null : CharacterManager.GetById(card.masterCharaCard.chara_id);
        var person =
            card.masterCharaCard == null ? null : ResponseCache.MetaGetData?.GetCharacterFromId(card.masterCharaCard.chara_id);
        goMemoryIcon.Active = card.masterCharaCard == null;
        bondsViewController.Node.Active = bond != null;
        bondsViewController.Set(bond);
        SetText(textCharaName, card.masterCharaCard == null ? LocalizeManager.Get("CARDSTORY_QZDTIMES") : person?.title);
        if (person == null)
            PictureRequest.Begin(imageCharaIcon, defaultIcon);
        else
            PictureRequest.Load(person.SnsIconPath, imageCharaIcon, defaultIcon);
    }

    /// <summary>Shows what is new, and each story's price and lock, as they are now.</summary>
    public void UpdateCostNumAll()
    {
        if (CardData is not { } card)
            return;
        goBadge.Active = card.IsOpenable1();
        goMarkNew.Active = card.IsNew;
        for (var index = 0; index < messageBars.Length; index++)
            SetStory(index);
    }

    public void UpdateCostNum(int index) => messageBars.ElementAtOrDefault(index)?.UpdateCostNum();

    void SetStory(int index)
    {
        var card = CardData!;
        SetActive(messageBars[index], card.Story(index) != null);
        messageBars[index].Init(card, index, () => OnMore?.Invoke(card, index));
    }

    public void RaiseBars()
    {
        foreach (var (index, bar) in messageBars.Where(bar => bar.Node.Active).Index())
            ListEntrance.Show(bar.Node, index);
    }

    public void SetBondsListOpenColor() => imageBondsList.Color = BondsListOpen;

    public void ResetBondsListColor() => imageBondsList.Color = colorBondsListOrigin;
}
