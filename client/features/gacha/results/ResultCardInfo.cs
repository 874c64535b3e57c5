namespace KITRA.Gacha.UI;

using KITRA.CardCutin;
using KITRA.Common.Card;
using KITRA.Gacha.Modal;
using KITRA.Network.Response;

/// <summary>One prize of the results. A duplicate that became an item shows the card first.</summary>
public sealed class ResultCardInfo : UIBase
{
    public required ClipPlayer anim;
    public required PrizeIcon icon;
    public required Picture glow;

    /// <summary>The card that has become the item, which lies on its lower half.</summary>
    public required CardSUI originCard;
    public required Node origin,
        tile,
        useSkillObj,
        goMarkNew,
        goMarkPickup;

    // An item that a card has become leaves the card's face free.
    const float ConvertedItemY = -41,
        ConvertedItemScale = .95f;

    CardResult? shownCard;
    CardResult.Item? convertedItem;

    /// <summary>The player may have changed the picture of a card, which other letters may show too.</summary>
    [Runtime]
    public Action? OnDetailsClosed;

    public bool IsConvert => convertedItem != null;

    /// <summary>The card if the result names one, else the item, else the keepsake.</summary>
    public void Init(CardResult card, int itemId, int getCount, int collectionId = 0, bool isNewKeepsake = false)
    {
        var type = card.card_id > 0 ? (GachaResultType)card.result_type : default;
        useSkillObj.Active = type == GachaResultType.Overlaid;
        goMarkNew.Active = type == GachaResultType.Gain || isNewKeepsake;
        var converted = type == GachaResultType.Release ? card.item.FirstOrDefault() : null;
        if (converted != null && CutinEntries.IsScrap(converted.id))
            icon.ShowItem(converted.id, converted.count);
        else if (card.card_id > 0)
            ShowCard(card, converted);
        else
        {
            icon.Show(0, 0, itemId, getCount, collectionId);
            tile.Active = !CutinEntries.IsScrap(itemId);
        }
    }

    /// <summary>Shows the picture that the player has chosen for the card, also below an item that it has become.</summary>
    public void ShowPicture()
    {
        if (shownCard == null)
            return;
        if (!origin.Active)
            icon.ShowCard(shownCard.card_id, shownCard.card_lv, On_ClickCard);
        if (origin.Active || IsConvert)
            originCard.InitCatalogue(shownCard.card_id, imageNo: PrizeIcon.ChosenImage(shownCard.card_id));
    }

    public void SetSpecial(bool bSpecial) => goMarkPickup.Active = bSpecial;

    public void ItemChange() => anim.Play("Item_Change");

    public bool IsPlaying() => anim.IsPlaying;

    /// <summary>The clip calls it while the card stands edge-on.</summary>
    public void ShowConverted()
    {
        icon.ShowItem(convertedItem!.id, convertedItem.count);
        icon.Node.AnchoredPosition = new(0, ConvertedItemY);
        icon.Node.Scale = new(ConvertedItemScale);
        origin.Active = true;
        convertedItem = null;
    }

    /// <summary>A card that is about to turn into an item takes no tap.</summary>
    void On_ClickCard()
    {
        if (!IsConvert)
            OpenCardInfoModal();
    }

    /// <summary>Shows the player's own copy, with the skill level that this draw gave it.</summary>
    void OpenCardInfoModal() =>
        Manager.OpenCardInfo(CardFace.Find(icon.cardS.Face.CardId, icon.cardS.isChara, false).Data, OnDetailsClosed);

    void ShowCard(CardResult card, CardResult.Item? converted)
    {
        shownCard = card;
        convertedItem = converted;
        ShowPicture();
        var rarity = (Rarity)icon.cardS.Face.Rarity;
        CardMarks.Show(glow, rarity < Rarity.SR ? null : Assets.Sprite(rarity == Rarity.SR ? "Gacha/glow-sr" : "Gacha/glow-ssr"));
    }
}
