namespace KITRA.Common;

using KITRA.Common.Card;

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
