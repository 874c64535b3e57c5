namespace KITRA.Shop;

using KITRA.Network.Api;
using KITRA.Util.Purchasing;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

/// <summary>Runs one set-up of the store at a time, with the store-sold lineups of the shop list.</summary>
public sealed class PurchaseInitializer : BehaviourSingleton<PurchaseInitializer>
{
    Routine? coInitPurchase;

    /// <summary>The title asked for the spending mode, and no set-up has brought products since.</summary>
    bool isYenModeDue;

    public static bool IsInitializing => IsExistInstance && Instance.coInitPurchase is { IsRunning: true };

    /// <summary>Without lineups the shop list is fetched first. A call while one runs is ignored.</summary>
    public static void InitPurhcase(Lineup[]? lineups, bool isSimpleLoading, bool isTitle)
    {
        if (IsInitializing)
            return;
        Instance.isYenModeDue |= isTitle;
        Instance.coInitPurchase = Instance.StartRoutine(Instance.InitPurchaseProc(lineups, isSimpleLoading));
    }

    /// <summary>Starts a set-up and waits for it.</summary>
    public static IEnumerator InitAndWait(Lineup[]? lineups, bool isSimpleLoading, bool isTitle = false)
    {
        InitPurhcase(lineups, isSimpleLoading, isTitle);
        yield return Wait.While(static () => IsInitializing);
    }

    /// <summary>In a game that was left open, the server hears of a renewal.</summary>
    public static void FollowSubscription()
    {
        if (PurchaseManager.IsSubscriptionOutdated)
            InitPurhcase(null, false, false);
    }

    /// <summary>Also forgets the store's state: the next player has other purchases.</summary>
    public static void Reset()
    {
        DestroySingleton();
        PurchaseManager.DestroySingleton();
    }

    public static bool IsJpy() => PurchaseManager.Products.Exists(PurchaseManager.IsYen);

    IEnumerator InitPurchaseProc(Lineup[]? lineups, bool isSimpleLoading)
    {
        if (lineups == null)
        {
            ShopGetList? list = null;
            yield return ApiManager.ShopGetList(api => list = api, false, isSimpleLoading);
            if (list?.Status != Status.Success)
                yield break;
            lineups = list.response_data.shop.GetProductIdLineups();
        }
        var start = Clock.RealTime;
        var isDone = false;
        PurchaseManager.Initialize(lineups, _ => isDone = true, isSimpleLoading);
        yield return Wait.Until(() => isDone);
        NetworkManager.AddNetworkLog("PurchaseManager.Initialize", (long)((Clock.RealTime - start) * 1000));
        if (isYenModeDue && PurchaseManager.Products.Count > 0)
            SetYenMode();
    }

    void SetYenMode()
    {
        isYenModeDue = false;
        var value = IsJpy() ? 1 : 0;
        // A change would have home's data, which are on their way, fetched twice.
        if (ResponseCache.UserLogin?.user_config.Get(ConfigTypeId.JpyModeSwitch) == value)
            return;
        var api = new UserSetConfig();
        api.post_data.config = [new() { id = (int)ConfigTypeId.JpyModeSwitch, value = value }];
        api.Send(QueueType.LessOnlyAsync);
        ResponseCache.UserLogin?.user_config.Set(ConfigTypeId.JpyModeSwitch, value);
    }
}
