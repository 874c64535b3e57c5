using System.Text.Json;

namespace GameServer;

/// <summary>The chances of a gacha as its rates page shows them. They are the same for every player, so they are serialized once.</summary>
sealed record Chances(List<int> Best, JsonElement lot, JsonElement rarity_lot, JsonElement mode_lot)
{
    public static Dictionary<int, Chances> Of(Game game) =>
        game.Remember(() => game.Tables.All<GachaMaster>().ToDictionary(gacha => gacha.gacha_id, gacha => Make(game, gacha)));

    /// <summary>The cards that come oftener than others of their kind, the rarest first; on an even board, its UR cards.</summary>
    static List<int> Featured(Game game, GachaMaster gacha)
    {
        var kinds = gacha
            .lot.Where(lot => lot.lot_type == GachaMaster.Card)
            .GroupBy(lot => (Type: lot.card_type, Rarity: game.Tables.Card(lot.card_type, lot.card_id)?.rarity))
            .OrderBy(kind => kind.Key.Type)
            .ThenByDescending(kind => kind.Key.Rarity)
            .ToList();
        var raised = kinds.SelectMany(kind => kind.Where(lot => lot.weight > kind.Min(other => other.weight))).ToList();
        var best = raised.Count > 0 ? raised : kinds.Where(kind => kind.Key.Rarity == Draws.Ur).SelectMany(kind => kind);
        return [.. best.Select(lot => lot.card_id).Distinct()];
    }

    static Chances Make(Game game, GachaMaster gacha)
    {
        var all = Draws.Rates(Draws.Pool(game, gacha, 0)).ToList();
        return new(
            Featured(game, gacha),
            Write(Lots(all)),
            Write(
                all.Where(lot => lot.Lot.lot_type == GachaMaster.Card)
                    .GroupBy(lot => game.Tables.Card(lot.Lot.card_type, lot.Lot.card_id)!.rarity)
                    .OrderByDescending(group => group.Key)
                    .Select(group => new { rarity = group.Key, rate = Math.Round(group.Sum(lot => lot.Rate), 3) })
            ),
            Write(gacha.mode.Select(mode => new { mode.mode_id, lot = Lots(Draws.Rates(Draws.Pool(game, gacha, mode))) }))
        );
    }

    static IEnumerable<object> Lots(IEnumerable<(GachaMaster.Lot Lot, double Rate)> rates) =>
        rates.Select(lot => new { id = lot.Lot.lot_id, rate = lot.Rate });

    static JsonElement Write(object rows) => JsonSerializer.SerializeToElement(rows, Wire.Json);
}
