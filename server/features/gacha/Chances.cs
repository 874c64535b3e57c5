namespace GameServer;

using TypeGacha = Response.Gacha.List.TypeGacha;

/// <summary>The chances of a gacha as its rates page shows them. They are the same for every player, so they are worked out once.</summary>
sealed record Chances(List<int> Best, TypeGacha.Lot[] Lots, TypeGacha.RarityLot[] Rarities, TypeGacha.ModeLot[] Modes)
{
    public static Dictionary<int, Chances> Of(Game game) =>
        game.Remember(() =>
            game.Tables.All<MasterGacha.List>().ToDictionary(gacha => gacha.gacha_id, gacha => Make(game, gacha))
        );

    /// <summary>The cards that come oftener than others of their kind, the rarest first; on an even board, its UR cards.</summary>
    static List<int> Featured(Game game, MasterGacha.List gacha)
    {
        var kinds = gacha
            .lot.Where(lot => lot.IsCard)
            .GroupBy(lot => (Type: lot.card_type, Rarity: game.Tables.Card(lot.card_type, lot.card_id)?.rarity))
            .OrderBy(kind => kind.Key.Type)
            .ThenByDescending(kind => kind.Key.Rarity)
            .ToList();
        var raised = kinds.SelectMany(kind => kind.Where(lot => lot.weight > kind.Min(other => other.weight))).ToList();
        var best = raised.Count > 0 ? raised : kinds.Where(kind => kind.Key.Rarity == (int)Rarity.UR).SelectMany(kind => kind);
        return [.. best.Select(lot => lot.card_id).Distinct()];
    }

    static Chances Make(Game game, MasterGacha.List gacha)
    {
        var all = Draws.Rates(Draws.Pool(game, gacha, 0)).ToList();
        return new(
            Featured(game, gacha),
            [.. all.Select(lot => new TypeGacha.Lot { id = lot.Lot.lot_id, rate = (float)lot.Rate })],
            [
                .. all.Where(lot => lot.Lot.IsCard)
                    .GroupBy(lot => game.Tables.Card(lot.Lot.card_type, lot.Lot.card_id)!.rarity)
                    .OrderByDescending(group => group.Key)
                    .Select(group => new TypeGacha.RarityLot
                    {
                        rarity = group.Key,
                        rate = (float)Math.Round(group.Sum(lot => lot.Rate), 3),
                    }),
            ],
            [
                .. gacha.mode.Select(mode => new TypeGacha.ModeLot
                {
                    mode_id = mode.mode_id,
                    lot =
                    [
                        .. Draws
                            .Rates(Draws.Pool(game, gacha, mode))
                            .Select(lot => new TypeGacha.ModeLot.Lot { id = lot.Lot.lot_id, rate = (float)lot.Rate }),
                    ],
                }),
            ]
        );
    }
}
