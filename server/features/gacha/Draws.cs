namespace GameServer;

/// <summary>Which card or item a draw gives.</summary>
static class Draws
{
    const int Sr = 3,
        Ssr = 4;
    public const int Ur = 5;
    const int Person = 1;

    static int RarityOf(Game game, GachaMaster.Lot lot) =>
        lot.lot_type == GachaMaster.Card ? game.Tables.Card(lot.card_type, lot.card_id)?.rarity ?? 0 : 0;

    /// <summary>Lowest rarity that a ticket draws.</summary>
    static int TicketRarity(GachaMaster.Mode mode) =>
        mode.gacha_mode_filter_type switch
        {
            GachaModeFilterType.SSR => Ssr,
            GachaModeFilterType.UR or GachaModeFilterType.URPlus => Ur,
            _ => 0,
        };

    /// <summary>Lowest rarity of at least one card among ten.</summary>
    static int TenRarity(GachaMaster gacha) =>
        gacha.multipul_filter_type switch
        {
            MultipulFilterType.SR => Sr,
            MultipulFilterType.SSR or MultipulFilterType.Specify => Ssr,
            MultipulFilterType.UR => Ur,
            _ => 0,
        };

    /// <summary>Only people come as UR+.</summary>
    static bool IsPlus(Game game, GachaMaster.Lot lot) =>
        lot.card_type == Person
        && game.Tables.Find<MasterCharaCard.List>(lot.card_id) is { } card
        && (card.IsAnim() || card.IsMovieStill);

    /// <summary>What a way to draw can give.</summary>
    public static List<GachaMaster.Lot> Pool(Game game, GachaMaster gacha, GachaMaster.Mode mode) =>
        Pool(game, gacha, TicketRarity(mode), mode.gacha_mode_filter_type == GachaModeFilterType.URPlus);

    public static List<GachaMaster.Lot> Pool(Game game, GachaMaster gacha, int rarity, bool plusOnly = false)
    {
        var pool = gacha.lot.FindAll(lot => lot.weight > 0 && RarityOf(game, lot) >= rarity && (!plusOnly || IsPlus(game, lot)));
        return pool.Count > 0 || rarity == 0 ? pool : Pool(game, gacha, plusOnly ? rarity : rarity - 1);
    }

    /// <summary>The chances of a pool in percent, as the rates page shows them.</summary>
    public static IEnumerable<(GachaMaster.Lot Lot, double Rate)> Rates(List<GachaMaster.Lot> pool)
    {
        var sum = Math.Max(1, pool.Sum(lot => (long)lot.weight));
        return pool.Select(lot => (lot, Math.Round(lot.weight * 100d / sum, 4)));
    }

    /// <summary>Draws as many lots as the mode says; the last of ten keeps the gacha's promise if the others did not.</summary>
    public static List<GachaMaster.Lot> Draw(Game game, GachaMaster gacha, GachaMaster.Mode mode, bool isSpecified)
    {
        var pool = Pool(game, gacha, mode);
        if (pool.Count == 0)
            throw new InvalidOperationException($"gacha {gacha.gacha_id} has nothing to draw");
        var lots = Enumerable.Range(0, mode.Draws).Select(_ => One(game, pool)).ToList();
        var promised =
            isSpecified ? Ur
            : mode.IsTen ? TenRarity(gacha)
            : 0;
        // The button says "UR+" as soon as the board has one.
        var keepers = Pool(game, gacha, promised, isSpecified);
        if (promised > 0 && !lots.Exists(keepers.Contains))
            lots[^1] = One(game, keepers);
        return lots;
    }

    static GachaMaster.Lot One(Game game, List<GachaMaster.Lot> pool)
    {
        var point = game.Random.NextInt64(pool.Sum(lot => (long)lot.weight));
        return pool.First(lot => (point -= lot.weight) < 0);
    }
}
