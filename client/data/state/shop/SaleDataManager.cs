namespace KITRA.Data;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The sales that run for a time.</summary>
public static class SaleDataManager
{
    static readonly List<SaleData> sales = [];

    public static void Set(Sale? sale)
    {
        Refresh();
        foreach (var row in sale?.list ?? [])
            sales.Add(new SaleData { Data = row });
    }

    /// <summary>Also empties the entries that a screen may still hold.</summary>
    public static void Refresh()
    {
        foreach (var sale in sales)
            sale.Data = null;
        sales.Clear();
    }

    public static void Reset() => sales.Clear();

    public static SaleData? Get(int saleId) => sales.Find(x => x.SaleId == saleId);

    /// <summary>Whether a running sale holds the product.</summary>
    public static bool ExistsTimeLimitSales(int lineupId) =>
        sales.Exists(x =>
            x is { SaleType: (int)SaleType.Normal, Data: { } row }
            && !row.IsCloseTimeOver()
            && x.MasterData!.lineup.Any(l => l.lineup_id == lineupId)
        );

    /// <summary>Reports a purchase that an event's sale brought about.</summary>
    public static void NoticeEventLimitedSale(int lineupId)
    {
        if (ExistsTimeLimitSales(lineupId) && ResponseCache.ShopGetList?.GetLineup(lineupId, false) is { event_id: > 0 } lineup)
            Hub.Event_LimitedTimeSale(lineup.event_id);
    }

    /// <summary>One sale.</summary>
    public sealed class SaleData : Entry<Sale.List>
    {
        public int SaleId => Data?.sale_id ?? -1;
        public int SaleType => MasterData?.sale_type ?? -1;
        public MasterSale.List? MasterData => ResponseCache.MetaGetData?.GetMasterSale(SaleId);
    }
}

/// <summary>The surprise sales that the last draw, battle or touch has opened.</summary>
public static class GuerillaSaleDataManager
{
    public static readonly List<GuerillaSaleData> sales = [];

    public static void Set(GuerillaSale? sale)
    {
        Refresh();
        foreach (var row in sale?.list ?? [])
            sales.Add(new GuerillaSaleData { Data = row });
    }

    /// <inheritdoc cref="SaleDataManager.Refresh"/>
    public static void Refresh()
    {
        foreach (var sale in sales)
            sale.Data = null;
        sales.Clear();
    }

    public static void Reset() => sales.Clear();

    /// <summary>Null when there is no such sale of any kind.</summary>
    public static List<GuerillaSaleData>? Get(int saleType) =>
        sales.Count == 0 ? null : sales.FindAll(x => x.SaleType == saleType);

    /// <summary>One surprise sale.</summary>
    public sealed class GuerillaSaleData : Entry<GuerillaSale.List>
    {
        public int SaleId => Data?.sale_id ?? -1;
        public int SaleType => MasterData?.sale_type ?? 0;
        public MasterSale.List? MasterData => ResponseCache.MetaGetData?.GetMasterSale(SaleId);
    }
}
