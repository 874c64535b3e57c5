namespace KITRA.Common;

using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>Names and shows a card that is given away, whether the player owns it or not.</summary>
public static class RewardCards
{
    /// <summary>Null for an unknown card.</summary>
    public static string? NameOf(int cardId, int cardType) =>
        (CardType)cardType switch
        {
            CardType.Character => ResponseCache.MetaGetData?.GetCharaCard(cardId)?.card_name,
            CardType.Memory => ResponseCache.MetaGetData?.GetMemoryCard(cardId)?.card_name,
            _ => null,
        };

    /// <summary>What came with a card result: the card, or the item that one copy too many turned into, with its count.</summary>
    public static string? ReceivedName(CardResult result) =>
        result.item is [var item, ..]
            ? CountText.Title(item.id, item.count) + LocalizeManager.Format("ITEM_GET_TEXT", item.count)
            : NameOf(result.card_id, result.card_type);

    public static void Show(CardSUI? icon, int cardId, int cardType, int level, Action? onLoaded = null)
    {
        if (icon == null || NameOf(cardId, cardType) == null)
            return;
        icon.Node.Active = true;
        if ((CardType)cardType == CardType.Memory)
            icon.Init(
                CardDataManager.GetMemoryCardByCardID_NoUser(cardId, 1).memoryCard,
                level,
                IsNoUser: true,
                iconLoaded: onLoaded
            );
        else
            icon.Init(
                CardDataManager.GetCharaCardByCardID_NoUser(cardId, 1).charaCard,
                level,
                IsNoUser: true,
                iconLoaded: onLoaded
            );
    }
}
