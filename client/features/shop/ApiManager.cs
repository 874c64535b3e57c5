namespace KITRA.Shop;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Util.Purchasing;
using Hub = KITRA.Util.Ad.Event.Manager;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

/// <summary>The shop's server calls, except those that carry store receipts. Callers test the outcome.</summary>
public static class ApiManager
{
    public delegate void ShopGetListResultCallback(ShopGetList api);
    public delegate void ShopTradeResultCallback(ShopTrade api);
    public delegate void ShopSupplyResultCallback(ShopSupply api);
    public delegate void ShopSelectCallback(ShopSelect api);

    /// <summary>What a top-up buys with premium currency.</summary>
    public enum SupplyType
    {
        Ap = 1,
        Coin,
    }

    public static IEnumerator ShopGetList(ShopGetListResultCallback? callback, bool isDisplayModalIfFailed, bool isSimpleLoading)
    {
        var api = new ShopGetList { IsDisplayModalIfFailed = isDisplayModalIfFailed };
        api.post_data.receipt = PurchaseManager.GetLatestSubscriptionReceipt();
        yield return isSimpleLoading ? api.SendCovered() : api.Send(false);
        callback?.Invoke(api);
    }

    /// <summary>Fetches the shop list unless one is stored.</summary>
    public static IEnumerator EnsureShopList()
    {
        if (!ShopDataManager.IsExistShop)
            yield return ShopGetList(null, true, true);
    }

    /// <param name="lineupId">What to buy.</param>
    /// <param name="callback">Gets the outcome.</param>
    /// <param name="tellsRefused">The refusals of which the caller tells the player.</param>
    public static IEnumerator ShopTrade(int lineupId, ShopTradeResultCallback? callback, params AppStatus[] tellsRefused)
    {
        var api = new ShopTrade { HandledStatuses = tellsRefused };
        api.post_data.lineup_id = lineupId;
        api.post_data.debug_text = DebugText(lineupId, Utility.FindLineup(lineupId));
        yield return api.SendCovered();
        if (api.Status == Status.Success)
            Hub.PurchaseItem(lineupId);
        callback?.Invoke(api);
        yield return api.Status == Status.Success ? Engine.Outcome.True : Engine.Outcome.False;
    }

    /// <summary>What the client believed about a lineup's limit, for the server's log.</summary>
    public static string DebugText(int lineupId, Lineup? lineup) =>
        $"lineupId={lineupId}, limitCount={Utility.FindMaster(lineupId)?.limit_count.ToString() ?? "null"}, "
        + $"buyCount={lineup?.buy_count.ToString() ?? "null"}";

    public static IEnumerator ShopSupply(SupplyType type, int quantity, ShopSupplyResultCallback? callback)
    {
        var api = new ShopSupply();
        api.post_data.type = (int)type;
        api.post_data.quantity = quantity;
        yield return api.SendCovered();
        callback?.Invoke(api);
    }

    public static IEnumerator ShopSupplyAp(int quantity, ShopSupplyResultCallback? callback) =>
        ShopSupply(SupplyType.Ap, quantity, callback + ReportOnSuccess(() => Hub.PurchaseAP(quantity)));

    public static IEnumerator ShopSupplyCoin(int quantity, ShopSupplyResultCallback? callback) =>
        ShopSupply(SupplyType.Coin, quantity, callback + ReportOnSuccess(() => Hub.PurchaseVozed(quantity)));

    static ShopSupplyResultCallback ReportOnSuccess(Action report) =>
        api =>
        {
            if (api.Status == Status.Success)
                report();
        };

    /// <summary>Tells the server which lineups the player has seen.</summary>
    public static IEnumerator ShopSelect(IReadOnlyCollection<int>? lineupIds, ShopSelectCallback? callback)
    {
        if (lineupIds is not { Count: > 0 })
            yield break;
        var api = new ShopSelect();
        api.post_data.lineup = [.. lineupIds.Where(id => id > 0).Select(id => new ShopSelectRequest.Lineup { lineup_id = id })];
        yield return api.Send(false);
        callback?.Invoke(api);
    }

    public static IEnumerator UserSetAge(int type, Action<bool> callback)
    {
        var api = new UserSetAge();
        api.post_data.age_id = type;
        yield return api.SendCovered();
        callback(api.Status == Status.Success);
    }

    /// <summary>Asks whether the server would take a payment. The caller tells of a limit that is reached and of a sale that is over.</summary>
    public static IEnumerator ShopCheck(int yen, Action<AppStatus> onRefused)
    {
        var api = new ShopCheck { HandledStatuses = [AppStatus.ShopRefresh] };
        api.post_data.yen = yen;
        yield return api.SendCovered();
        if (api.Status != Status.Success)
            onRefused((AppStatus)api.response_data.api_status.api_status);
    }
}
