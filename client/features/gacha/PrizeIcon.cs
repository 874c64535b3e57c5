namespace KITRA.Gacha.UI;

using KITRA.CardCutin;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Gacha.Modal;

/// <summary>The small picture of a card, scraps, an item or a keepsake. A tap opens its details.</summary>
public sealed class PrizeIcon : UIBase
{
    public required CardSUI cardS;
    public required CardPartsSUI cardPartsS;
    public required ItemSUI itemS;

    public static string NameOf(int cardId, int itemId, int collectionId) =>
        cardId > 0
            ? CardFace.Find(cardId).Name
            : ResponseCache.GetMasterItem(itemId)?.title ?? CollectionIcons.TitleOf(collectionId) ?? "";

    /// <summary>Shows the first of card, item and keepsake whose id is set.</summary>
    public void Show(int cardId, int cardLv, int itemId, int count, int collectionId = 0)
    {
        if (cardId > 0)
            ShowCard(cardId, cardLv, () => Manager.OpenCardInfo(CardFace.Find(cardId, cardS.isChara, true).Data));
        else if (itemId > 0)
            ShowItem(itemId, count);
        else
        {
            Choose(itemS);
            itemS.Init(collectionId);
        }
    }

    /// <summary>An awakened card looks as in the player's collection.</summary>
    public static int ChosenImage(int cardId) => CardFace.Find(cardId, CardFace.Find(cardId).IsChara, false).ImageNo;

    public void ShowCard(int cardId, int level, Action onClick)
    {
        Choose(cardS);
        cardS.InitCatalogue(cardId, level, 0, onClick, imageNo: ChosenImage(cardId));
        cardS.SetNewMark(false);
        cardS.SetRankMark(false);
    }

    /// <summary>A count below 1 is left out.</summary>
    public void ShowItem(int itemId, int count)
    {
        var isScrap = CutinEntries.IsScrap(itemId);
        Choose(isScrap ? cardPartsS : itemS);
        if (isScrap)
            cardPartsS.Init(itemId, getCount: count < 1 ? -1 : count);
        else
            itemS.Init(itemId, count);
    }

    void Choose(UIBase icon)
    {
        cardS.Node.Active = icon == cardS;
        cardPartsS.Node.Active = icon == cardPartsS;
        itemS.Node.Active = icon == itemS;
    }
}
