namespace GameServer;

/// <summary>Sales for a time: ordinary ones come round by the calendar, others answer to what happens.</summary>
sealed class Sales
{
    const int HoursOfSurprise = 2;

    /// <summary>Counted while the player has gained a level today and not yet seen its offer.</summary>
    public const string NewLevel = "new level";

    const string Offered = "sale offered",
        NotYet = "no sales yet";

    /// <summary>End of each surprise sale, in ticks.</summary>
    public SortedDictionary<int, long> Surprises { get; set; } = [];

    /// <summary>End of the sale that was looked at last, by sale.</summary>
    public SortedDictionary<int, string> Shown { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes) =>
        routes["info/viewSale"] = call =>
        {
            var sale = call.Game.Tables.Get<MasterSale.List>(call.Read<InfoViewSaleRequest>().sale_id);
            call.Player.Get<Sales>().Shown[sale.sale_id] = Wire.Date(EndOf(call, sale));
            Today.Of(call)[Offered] = 1;
            return [];
        };

    static ShopRules.Turn? TurnOf(Call call, MasterSale.List sale) =>
        ShopRules.Of(call).sales.Find(turn => turn.id == sale.sale_id);

    /// <summary>What an ordinary sale is called below its icon.</summary>
    public static string TitleOf(Call call, MasterSale.List sale) => TurnOf(call, sale)?.title.For(call) ?? "";

    /// <summary>Null while the sale does not run.</summary>
    public static DateTimeOffset? EndOf(Call call, MasterSale.List sale)
    {
        if (sale.sale_type == (int)SaleType.Normal)
            return TurnOf(call, sale)?.EndOf(Today.Of(call));
        var end = call.Player.Get<Sales>().Surprises.GetValueOrDefault(sale.sale_id);
        return end > call.Now.UtcTicks ? new DateTimeOffset(end, TimeSpan.Zero) : null;
    }

    public static bool Runs(Call call, int saleId) =>
        call.Game.Tables.Find<MasterSale.List>(saleId) is { } sale && IsOffered(call, sale) && EndOf(call, sale) != null;

    /// <summary>
    /// Nobody is offered anything before the first chapter is cleared, which opens its secret map, nor on that evening: its end
    /// belongs to the story.
    /// </summary>
    public static bool HaveBegun(Call call) => QuestMap.HasSecretMap(call) && Today.Of(call)[NotYet] == 0;

    static bool IsOffered(Call call, MasterSale.List sale) =>
        HaveBegun(call)
        && (Purchases.IsSelling(call) || Shops.FindOrNull(call, sale.lineup_id) is not { cost_type: (int)ShopCostType.Product });

    /// <summary>A sale's icon that came in the middle of an evening would have home ask to put all icons in order.</summary>
    public static void BeginTomorrow(Call call) => Today.Of(call)[NotYet] = 1;

    /// <summary>One sale an evening opens by itself, at home or as a surprise.</summary>
    public static bool WasOfferedToday(Call call) => Today.Of(call)[Offered] != 0;

    /// <summary>The ordinary sales that run. Each opens by itself once, and then waits behind its icon. A surprise sale is shown once, by the answer that opens it.</summary>
    public static Sale Record(Call call)
    {
        var shown = call.Player.Get<Sales>().Shown;
        return new()
        {
            list =
            [
                .. from sale in call.Game.Tables.All<MasterSale.List>()
                where sale.sale_type == (int)SaleType.Normal && Runs(call, sale.sale_id)
                select new Sale.List
                {
                    sale_id = sale.sale_id,
                    background_image = sale.sale_code,
                    close = Wire.Date(EndOf(call, sale)),
                    is_popup =
                        TurnOf(call, sale)!.pops && !shown.ContainsKey(sale.sale_id) && !Popups.HasOpenedToday(call) ? 1 : 0,
                },
            ],
        };
    }

    /// <summary>A surprise sale is offered only once, and so only to somebody who can pay for it at that moment.</summary>
    static bool IsAffordable(Call call, MasterSale.List sale) =>
        Shops.FindOrNull(call, sale.lineup_id) is not { } lineup
        || !lineup.Costs(ShopCostType.Item)
        || call.Player.Get<Items>().Count(lineup.cost_item_id) >= lineup.cost_count;

    /// <summary>Opens a surprise sale of one kind or for a level just gained, unless something was on offer today. Visits have their own.</summary>
    public static GuerillaSale Trigger(Call call, SaleType? type = null)
    {
        var mine = call.Player.Get<Sales>();
        if (type != SaleType.Suggestion && WasOfferedToday(call))
            return new() { list = [] };
        List<SaleType?> types = [type];
        // After a draw and in a visit the client shows only their own offers.
        if (Today.Of(call)[NewLevel] > 0 && type is not (SaleType.GuerillaGachaExecution or SaleType.Suggestion))
        {
            Today.Of(call)[NewLevel] = 0;
            types.Add(SaleType.GuerillaLvup);
        }
        var opened = call
            .Game.Tables.All<MasterSale.List>()
            .Where(sale =>
                types.Contains((SaleType)sale.sale_type)
                && IsOffered(call, sale)
                && IsAffordable(call, sale)
                && Today.Of(call)[$"sale{sale.sale_id}"] == 0
            )
            .Take(1)
            .ToList();
        foreach (var sale in opened)
        {
            Today.Of(call)[$"sale{sale.sale_id}"] = 1;
            if (type != SaleType.Suggestion)
                Today.Of(call)[Offered] = 1;
            mine.Surprises[sale.sale_id] = call.Now.AddHours(HoursOfSurprise).UtcTicks;
            // One from late at night can end on the same day as the next, which has a limit of its own.
            call.Player.Get<Shops>().Bought.Remove(sale.lineup_id);
        }
        return new()
        {
            list =
            [
                .. opened.Select(sale => new GuerillaSale.List { sale_id = sale.sale_id, close = Wire.Date(EndOf(call, sale)) }),
            ],
        };
    }
}
