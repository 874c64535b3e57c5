namespace KITRA.Gacha;

using KITRA.CardCutin;
using KITRA.Common.Card;
using KITRA.Network.Response;

/// <summary>One thing that a board can give. Card is the card itself or the one that the scraps belong to; blank for other items.</summary>
public sealed record Prize(MasterGacha.List.Lot Lot, CardFace Card, MasterItem.List? Item)
{
    public bool IsCard => Item == null;

    /// <summary>UR+ counts one above UR; plain items are 0.</summary>
    public int Rank => Card.Rarity + (Card.IsURPlus ? 1 : 0);
    public string Name => Card.IsKnown ? Card.Name : Item!.title;
    public string RarityText =>
        LocalizeManager.Get(
            !Card.IsKnown ? "INFO_ITEM"
            : Card.IsURPlus ? "GACHA_RARITY_06"
            : $"GACHA_RARITY_{Card.Rarity:D2}"
        );

    /// <summary>Null if the tables know neither its card nor its item.</summary>
    public static Prize? Of(MasterGacha.List.Lot? lot)
    {
        if (lot is { card_id: > 0 })
            return CardFace.Find(lot.card_id, lot.card_type == (int)CardType.Character, true) is { IsKnown: true } card
                ? new(lot, card, null)
                : null;
        if (lot == null || ResponseCache.GetMasterItem(lot.item_id) is not { } item)
            return null;
        return new(
            lot,
            CutinEntries.IsScrap(lot.item_id)
                ? CardFace.Of(CardDataManager.GetCardFragmentByItemId(lot.item_id))
                : CardFace.Blank,
            item
        );
    }

    /// <summary>Cards before items, the rarest first, and among equals the likeliest.</summary>
    public static IEnumerable<Prize> Sorted(IEnumerable<MasterGacha.List.Lot?> lots) =>
        lots.Select(Of)
            .OfType<Prize>()
            .OrderBy(x => !x.IsCard)
            .ThenByDescending(x => x.Rank)
            .ThenByDescending(x => x.Lot.weight)
            .ThenBy(x => x.Lot.lot_id);
}
