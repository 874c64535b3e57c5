namespace KITRA.CardCutin;

using KITRA.Network.Response;

/// <summary>Turns results into entries. The stores already hold the whole batch, so levels and counts are worked out backwards.</summary>
public static class CutinEntries
{
    public static List<CutinData> Of(IEnumerable<CardResult> results, bool noUser) =>
        Of(results.Select(result => new GachaResult.Lot { lot_type = (int)GachaLotType.Card, card_result = result }), noUser);

    public static List<CutinData> Of(IEnumerable<GachaResult.Lot> lots, bool noUser)
    {
        List<CutinData> entries = [];
        Dictionary<int, int> levels = [];
        Dictionary<int, int> counts = [];
        foreach (var (i, lot) in lots.Index().Reverse())
            if (
                (GachaLotType)lot.lot_type switch
                {
                    GachaLotType.Item => Item(lot),
                    GachaLotType.Card => Card(lot.card_result),
                    _ => null,
                } is
                { } entry
            )
            {
                entry.LotIndex = i;
                entries.Insert(0, entry);
            }
        return entries;

        CutinData? Item(GachaResult.Lot lot) =>
            Count(IsScrap(lot.item_id) ? new CardPartsCutinData() : new ItemCutinData(), lot.item_id, lot.get_count);

        CutinData? Card(CardResult result)
        {
            var card = new CardCutinData(result, noUser);
            if (result.result_type == (int)GachaResultType.Release)
                return result.item is [var item, ..] ? Count(card, item.id, item.count) : null;
            if (result.result_type == (int)GachaResultType.Overlaid)
            {
                card.IsSkillUP = true;
                card.PrevSkillLV = Math.Max(1, levels.GetValueOrDefault(card.CardId, card.SkillLevel) - 1);
                levels[card.CardId] = card.PrevSkillLV;
            }
            return card;
        }

        CutinData? Count(CutinData entry, int itemId, int gain)
        {
            entry.ItemData = ItemDataManager.Get(itemId);
            if (entry.ItemData == null)
                return null;
            var held = IsScrap(itemId)
                ? CardDataManager.GetCardFragmentByItemId(itemId).fragment.have_num
                : entry.ItemData.TotalCount;
            entry.PrevCount = Math.Max(0, counts.GetValueOrDefault(itemId, held) - gain);
            entry.NextCount = entry.PrevCount + gain;
            counts[itemId] = entry.PrevCount;
            return entry;
        }
    }

    public static bool IsScrap(int itemId) => ResponseCache.GetMasterItem(itemId)?.item_type == (int)ItemType.CardFragment;
}
