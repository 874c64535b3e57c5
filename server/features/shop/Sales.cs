namespace GameServer;

static class SaleType
{
    public const int None = 0,
        Normal = 1,
        Lost = 2,
        LevelUp = 3,
        Ap = 4,
        Drawn = 8;
}

sealed class SaleMaster : IMaster
{
    public static string Table => "master_sale";
    public int Key => sale_id;
    public int sale_id;
    public string sale_code = "";
    public int sale_type;
    public int lineup_id;
    public List<Entry> lineup = [];

    public sealed class Entry
    {
        public int lineup_id;
    }
}

/// <summary>Sales for a time: ordinary ones come round by the calendar, others answer to what happens.</summary>
sealed class Sales
{
    const int HoursOfSurprise = 2;

    /// <summary>End of each surprise sale, in ticks.</summary>
    public SortedDictionary<int, long> Surprises { get; set; } = [];

    /// <summary>End of the sale that was looked at last, by sale.</summary>
    public SortedDictionary<int, string> Shown { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes) =>
        routes["info/viewSale"] = call =>
        {
            var sale = call.Game.Tables.Get<SaleMaster>(call.Int("sale_id"));
            call.Player.Get<Sales>().Shown[sale.sale_id] = Wire.Date(EndOf(call, sale));
            return [];
        };

    static DateTimeOffset? EndOf(Call call, SaleMaster sale)
    {
        if (sale.sale_type == SaleType.Normal)
        {
            const int firstDay = 4; // 1970 began on a Thursday
            var days = call.Game.Rules.Get<ShopRules>("shop").sale_days;
            var today = Today.Of(call);
            var left = Enumerable.Range(0, 7).TakeWhile(i => days.Contains((today.Day + firstDay + i) % 7)).Count();
            return left == 0 ? null : today.End.AddDays(left - 1);
        }
        var end = call.Player.Get<Sales>().Surprises.GetValueOrDefault(sale.sale_id);
        return end > call.Now.UtcTicks ? new DateTimeOffset(end, TimeSpan.Zero) : null;
    }

    /// <summary>When a lineup of a running sale goes; empty while it is not on sale.</summary>
    public static string CloseOf(Call call, int lineup) =>
        Wire.Date(
            call.Game.Tables.All<SaleMaster>()
                .Where(sale => sale.lineup_id == lineup || sale.lineup.Exists(entry => entry.lineup_id == lineup))
                .Select(sale => EndOf(call, sale))
                .Max()
        );

    public static object Record(Call call)
    {
        var shown = call.Player.Get<Sales>().Shown;
        return Wire.List(
            call.Game.Tables.All<SaleMaster>()
                .Select(sale => (sale, End: EndOf(call, sale)))
                .Where(sale => sale.End != null)
                .Select(sale => new
                {
                    sale.sale.sale_id,
                    background_image = sale.sale.sale_code,
                    close = Wire.Date(sale.End),
                    is_popup = shown.GetValueOrDefault(sale.sale.sale_id) == Wire.Date(sale.End) ? 0 : 1,
                })
        );
    }

    /// <summary>Opens the surprise sales of one kind, each at most once a day, and lists them.</summary>
    public static object Trigger(Call call, int type)
    {
        var mine = call.Player.Get<Sales>();
        var opened = call
            .Game.Tables.All<SaleMaster>()
            .FindAll(sale => type != SaleType.None && sale.sale_type == type && Today.Of(call)[$"sale{sale.sale_id}"]++ == 0);
        foreach (var sale in opened)
            mine.Surprises[sale.sale_id] = call.Now.AddHours(HoursOfSurprise).UtcTicks;
        return Wire.List(opened.Select(sale => new { sale.sale_id }));
    }
}
