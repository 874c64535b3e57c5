namespace GameServer;

/// <summary>Which card or item a draw gives.</summary>
static class Draws
{
    static int RarityOf(Game game, MasterGacha.List.Lot lot) =>
        lot.IsCard ? game.Tables.Card(lot.card_type, lot.card_id)?.rarity ?? 0 : 0;

    /// <summary>Lowest rarity that a ticket draws.</summary>
    static int TicketRarity(MasterGacha.List.Mode mode) =>
        (GachaModeFilterType)mode.gacha_mode_filter_type switch
        {
            GachaModeFilterType.SSR => (int)Rarity.SSR,
            GachaModeFilterType.UR or GachaModeFilterType.URPlus => (int)Rarity.UR,
            _ => 0,
        };

    /// <summary>Lowest rarity of at least one card among ten.</summary>
    static int TenRarity(MasterGacha.List gacha) =>
        (MultipulFilterType)gacha.multipul_filter_type switch
        {
            MultipulFilterType.SR => (int)Rarity.SR,
            MultipulFilterType.SSR or MultipulFilterType.Specify => (int)Rarity.SSR,
            MultipulFilterType.UR => (int)Rarity.UR,
            _ => 0,
        };

    /// <summary>Only people come as UR+.</summary>
    static bool IsPlus(Game game, MasterGacha.List.Lot lot) =>
        lot.card_type == (int)CardType.Character
        && game.Tables.Find<MasterCharaCard.List>(lot.card_id) is { } card
        && (card.IsAnim() || card.IsMovieStill);

    /// <summary>What a way to draw can give.</summary>
    public static List<MasterGacha.List.Lot> Pool(Game game, MasterGacha.List gacha, MasterGacha.List.Mode mode) =>
        Pool(game, gacha, TicketRarity(mode), mode.gacha_mode_filter_type == (int)GachaModeFilterType.URPlus);

    public static List<MasterGacha.List.Lot> Pool(Game game, MasterGacha.List gacha, int rarity, bool plusOnly = false)
    {
        var pool = gacha
            .lot.Where(lot => lot.weight > 0 && RarityOf(game, lot) >= rarity && (!plusOnly || IsPlus(game, lot)))
            .ToList();
        return pool.Count > 0 || rarity == 0 ? pool : Pool(game, gacha, plusOnly ? rarity : rarity - 1);
    }

    /// <summary>The chances of a pool in percent, as the rates page shows them.</summary>
    public static IEnumerable<(MasterGacha.List.Lot Lot, double Rate)> Rates(List<MasterGacha.List.Lot> pool)
    {
        var sum = Math.Max(1, pool.Sum(lot => (long)lot.weight));
        return pool.Select(lot => (lot, Math.Round(lot.weight * 100d / sum, 4)));
    }

    /// <summary>Draws as many lots as the mode says; the last of ten keeps the gacha's promise if the others did not.</summary>
    public static List<MasterGacha.List.Lot> Draw(Game game, MasterGacha.List gacha, MasterGacha.List.Mode mode, bool isSpecified)
    {
        var pool = Pool(game, gacha, mode);
        if (pool.Count == 0)
            throw new InvalidOperationException($"gacha {gacha.gacha_id} has nothing to draw");
        var lots = Enumerable.Range(0, mode.Draws).Select(_ => One(game, pool)).ToList();
        var promised =
            isSpecified ? (int)Rarity.UR
            : mode.IsTen ? TenRarity(gacha)
            : 0;
        // The button says "UR+" as soon as the board has one.
        var keepers = Pool(game, gacha, promised, isSpecified);
        if (promised > 0 && !lots.Exists(keepers.Contains))
            lots[^1] = One(game, keepers);
        return lots;
    }

    static MasterGacha.List.Lot One(Game game, List<MasterGacha.List.Lot> pool)
    {
        var point = game.Random.NextInt64(pool.Sum(lot => (long)lot.weight));
        return pool.First(lot => (point -= lot.weight) < 0);
    }
}
