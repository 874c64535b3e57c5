/*
 * Lists the top cards of a gacha board, as pictures and again as lines of text, and says at which
 * draws one is promised. Open does the filling: GetUrCards picks the cards, AddCard copies a
 * template for each, and the buttons lead to the lot and card list dialogs or to Fold. Fold plays
 * one clip forwards or backwards to show or hide the cards after the first row. AddCard only adds
 * views, so Open counts on a fresh dialog.
 */
namespace KITRA.Modal;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Network.Response;
using GachaDialogs = KITRA.Gacha.Modal.Manager;

/// <summary>A board's best cards, the first four large and the others folded away, and the draws that promise one.</summary>
public sealed class ModalCharaGacha : ClosableModal
{
    const int MaxCards = 12,
        CardsInRow = 4;

    public required Text textTitle,
        textSubTitle1,
        textWarning;
    public required RawPicture imageBanner;
    public required CharaGachaCard cardPrefab,
        cardMorePrefab,
        goLotInfoPrefab;
    public required ClipPlayer animMore;
    public required Node goMoreOpen,
        goMoreClose;
    public required Button buttonMore,
        buttonLot,
        buttonCardList;

    /// <summary>
    /// Tells Fold which way to go next; it starts closed, so the first tap opens.
    /// </summary>
    bool bMoreOpen;

    /// <summary>Fills the dialog; it then stays until the player closes it.</summary>
    public void Open(GachaDataManager.GachaData? gachaData)
    {
        var master = gachaData?.MasterData;
        SetEventName(master);
        SetBanner(master?.CharaGachaModalBannerPath);

        var cards = GetUrCards(master, out var isURPlusCard);
        // Replaces each UR in the translated text, so this relies on the text not containing UR+
        // already.
        string Named(string key) => isURPlusCard ? LocalizeManager.Get(key).Replace("UR", "UR+") : LocalizeManager.Get(key);
        textSubTitle1.Value = string.Format(Named("GACHA_CHARAGACHA_MODAL_SUBTITLE1"), master?.gacha_name);
        textWarning.Value = string.Format(Named("GACHA_CHARAGACHA_MODAL_WARNING"), CountsText(master, SaveData.Language));
        // Shown only if the board names at least one promised draw.
        textWarning.Node.Active = master is { specify.Length: > 0 };
        for (var i = 0; i < cards.Count; i++)
            AddCard(cards[i], i < CardsInRow ? cardPrefab : cardMorePrefab, i);
        SetCardInfo(cards);

        // The clip depends on the rows to unfold: 5 to 8 cards have one extra row, 9 to 12 have
        // two.
        var foldClip = cards.Count > 2 * CardsInRow ? "CharaGacha_MoreList_2" : "CharaGacha_MoreList_1";
        animMore.Node.Active = cards.Count > CardsInRow;
        buttonMore.Node.Active = cards.Count > CardsInRow;
        buttonMore.SetButtonListener(() => Fold(foldClip), false);
        buttonLot.SetButtonListener(() => GachaDialogs.GetLotModal(null).Init(gachaData, null), false);
        buttonCardList.SetButtonListener(() => GachaDialogs.GetCardListModal(null).Init(gachaData, null), false);
    }

    /// <summary>The board's first twelve UR cards, each once.</summary>
    public static List<CardFace> GetUrCards(MasterGacha.List? master, out bool isURPlusCard)
    {
        isURPlusCard = false;
        List<CardFace> cards = [];
        // DistinctBy keeps the first lot of a card, so the board's order is kept.
        foreach (var lot in (master?.lot ?? []).DistinctBy(lot => lot.card_id))
        {
            var card = CardFace.Find(lot.card_id, lot.card_type == (int)CardType.Character, true);
            // Set before the rarity is checked, so one such card among the lots looked at is
            // enough. Lots after the twelfth UR card are not looked at.
            isURPlusCard |= card.IsURPlus;
            if (card.Rarity == (int)Rarity.UR)
                cards.Add(card);
            if (cards.Count == MaxCards)
                break;
        }
        return cards;
    }

    /// <summary>
    /// Counts 10, 20, 30 give 10回目・20回目・30回目 in Japanese and " x10 x20 x30 " otherwise. The last
    /// entry is recognised by its value, so the counts have to rise without repeats. No counts, or
    /// no board, give an empty text, as the lambda that reads the last entry then never runs.
    /// </summary>
    public static string CountsText(MasterGacha.List? master, LanguageId language)
    {
        var counts = (master?.specify ?? []).Select(x => x.count).ToArray();
        return string.Concat(
            counts.Select(count =>
                language == LanguageId.Japanese
                    ? $"{count}回目{(count < counts[^1] ? "・" : "")}"
                    : $" x{count}{(count == counts[^1] ? " " : "")}"
            )
        );
    }

    /// <summary>A board without an event goes by its own name.</summary>
    void SetEventName(MasterGacha.List? master) =>
        SetText(textTitle, ResponseCache.GetMasterEvent(master?.event_id ?? 0)?.title ?? master?.gacha_name);

    void SetBanner(string? path)
    {
        if (!string.IsNullOrEmpty(path))
            PictureRequest.Load(path, imageBanner, tag: "GachaImage");
    }

    /// <summary>
    /// Adds a line of text for every card, including those whose pictures are folded away.
    /// </summary>
    void SetCardInfo(List<CardFace> cards)
    {
        foreach (var (index, card) in cards.Index())
            AddCard(card, goLotInfoPrefab, index);
    }

    static void AddCard(CardFace card, CharaGachaCard? template, int index)
    {
        // The copy goes under the template's own parent, so where the template sits in the dialog
        // decides where the card appears.
        if (Instantiate(template, template?.Node.Parent) is not { } view)
            return;
        ListEntrance.Show(view.Node, index);
        view.Init(card);
    }

    void Fold(string clip)
    {
        // Leaves before the flag is flipped, so that flag, label and arrows stay in step when the
        // clip is missing.
        if (animMore[clip] is not { } state)
            return;
        bMoreOpen = !bMoreOpen;
        // A fold that is under way turns round where it is.
        if (!bMoreOpen && !animMore.IsPlaying)
            state.Time = state.Length;
        // Closing runs the clip backwards. From rest it has to begin at the end, hence the time
        // set above; when tapped 0.3 seconds into opening, it runs back from 0.3.
        state.Speed = bMoreOpen ? 1 : -1;
        animMore.Play(clip);
        SetText(
            buttonMore.Text,
            LocalizeManager.Get(bMoreOpen ? "GACHA_CHARAGACHA_MODAL_MORE_CLOSE" : "GACHA_CHARAGACHA_MODAL_MORE_OPEN")
        );
        goMoreOpen.Active = !bMoreOpen;
        goMoreClose.Active = bMoreOpen;
    }
}

/// <summary>One card of the dialog, as a picture or as a line of words.</summary>
public sealed class CharaGachaCard : UIBase
{
    public CardLUI? cardLs;
    public required Text textCardName;
    public Text? textCharaName;
    public Picture? imageRarity,
        imageAttribute;

    /// <summary>
    /// Serves both kinds of template: the picture, second name and marks are optional, and a part
    /// the template lacks is left null.
    /// </summary>
    public void Init(CardFace card)
    {
        cardLs?.Init(card.IsChara ? CardLUI.Type.CharacterNoUser : CardLUI.Type.MemoryNoUser, card.CardId, isMoveStill: false);
        if (textCardName.Exists())
            textCardName.Value = MessageUtility.GetEllipsis(card.Name, textCardName, textCardName.Node.Size, 2);
        SetText(textCharaName, card.CharaName);
        CardMarks.ShowRarity(imageRarity, card.Rarity, card.IsURPlus);
        CardMarks.Show(imageAttribute, CardMarks.Sin(card.Sin));
    }
}
