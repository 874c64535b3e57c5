/*
 * Fills the two kinds of row in the card list from a prize. Describe in the base class writes what
 * both share; the small row then adds an icon and places the name, the large row adds the prints,
 * the values and the skills. Rows come from a pool and are filled again for another prize, so each
 * Init has to write or hide everything that an earlier prize may have left.
 */
namespace KITRA.Gacha.UI;

using KITRA.Common.Card;

/// <summary>What both rows of the card list say of a prize.</summary>
public abstract class CardRow : UIBase
{
    public required Text textRarity,
        textName,
        textChara,
        textEvent;
    public required Picture cardTypeInfo;
    public required CardRewardUI cardReward;
    public required Node goMarkGet;

    /// <summary>
    /// Asks whether the card is known, not whether the prize is a whole card, so scraps carry the
    /// mark of their card.
    /// </summary>
    public static Sprite? MarkOf(Prize? prize) =>
        prize is not { Card.IsKnown: true }
            ? null
            : Assets.Sprite(prize.Card.IsChara ? "Gacha/mark-people" : "Gacha/mark-memory");

    /// <summary>
    /// A null eventTitle leaves the event line empty, an empty one shows only the label, and any
    /// other shows label and title.
    /// </summary>
    protected void Describe(Prize prize, string? eventTitle, string eventKey)
    {
        textRarity.Value = prize.RarityText;
        textName.Value = prize.Name;
        textChara.Value = prize.IsCard ? prize.Card.CharaName : "";
        // With an empty title the text ends in " · ", which TrimEnd takes off.
        textEvent.Value = eventTitle == null ? "" : $"{LocalizeManager.Get(eventKey)} · {eventTitle}".TrimEnd(' ', '·');
        CardMarks.Show(cardTypeInfo, MarkOf(prize));
        goMarkGet.Active = prize.IsCard && CardDataManager.IsHave(prize.Card.CardId);
        if (prize.Card.Data is CardDataManager.CharaCardData chara)
            cardReward.Init(chara.master_charaCard);
        else
            cardReward.Init((prize.Card.Data as CardDataManager.MemoryCardData)?.master_memoryCard);
    }
}

/// <summary>The small row: a card below SSR, scraps or an item.</summary>
public sealed class NormalCardInfo : CardRow
{
    public required PrizeIcon icon;

    /// <summary>
    /// Heights of the name: upper line when other text is shown with it, middle of the row when it
    /// stands alone.
    /// </summary>
    const float TopLine = -20,
        MiddleOfRow = -39;

    public void Init(Prize prize, string? eventTitle)
    {
        Describe(prize, eventTitle, "GACHA_MODAL_CARDLIST_NORMAL_EVENT");
        // Reads the texts that Describe has just written, so it has to come after that call.
        var isNameAlone = textChara.Value == "" && textEvent.Value == "";
        // Sets the height in both cases, because a reused row keeps the one from its last prize.
        if (textName.Exists())
            textName.Node.AnchoredPosition = textName.Node.AnchoredPosition with { Y = isNameAlone ? MiddleOfRow : TopLine };
        icon.Show(prize.Lot.card_id, 0, prize.Lot.item_id, 0);
    }
}

/// <summary>The large row: both prints of a card, its tempers and its skills.</summary>
public sealed class PickupCardInfo : CardRow
{
    public required CardLUI nonAwakenCardLS,
        awakenCardLS;
    public required Node awakenObj,
        nonAwakenText;
    public List<Text> paramTexts = [];
    public required SkillTile activeSkill,
        passiveSkill;

    public void Init(Prize prize, string? eventTitle)
    {
        Describe(prize, eventTitle, "GACHA_MODAL_CARDLIST_PICKUP_EVENT");
        var card = prize.Card;
        var type = card.IsChara ? CardLUI.Type.CharacterNoUser : CardLUI.Type.MemoryNoUser;
        nonAwakenCardLS.Init(type, card.CardId, card.ImageNo, isMoveStill: false);
        nonAwakenText.Active = card.IsChara;
        awakenObj.Active = card.IsChara;
        // The awakened print has the image number after the plain one: 1 is followed by 2. Only
        // characters have it, so other cards hide its node and the label of the plain print.
        if (card.IsChara)
            awakenCardLS.Init(type, card.CardId, card.ImageNo + 1, isMoveStill: false);
        // Needs card data, which holds as ModalCardList sends only whole cards here. The first
        // value is skipped: label 0 shows values[1], so there must be one value more than there
        // are labels.
        var values = card.Data!.LevelParams(1);
        foreach (var (i, label) in paramTexts.Index())
            SetText(label, $"{values[i + 1]:#,0}");
        // Equal levels make both descriptions the same, so the tile shows no arrows. It is filled
        // first and hidden if the card has no such skill.
        activeSkill.Node.Active = activeSkill.ShowActive(card.Data as CardDataManager.CharaCardData, 1, 1);
        passiveSkill.Node.Active = passiveSkill.ShowPassive(card, 1, 1);
    }
}
