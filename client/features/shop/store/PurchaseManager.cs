namespace KITRA.Util.Purchasing;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>The game's one wrapper around the in-app store. This file sets the store up and keeps its catalogue.</summary>
public sealed partial class PurchaseManager : BehaviourSingleton<PurchaseManager>, IStoreListener
{
    readonly Dictionary<string, StoreProduct> m_dProductList = [];
    readonly List<StoreProduct> m_vsPaymentSubscriptionProduct = [];
    bool m_bInit;
    bool m_bDispLoading = true;
    Lineup[] m_asLineup = [];
    Action<List<StoreProduct>>? m_sOnInitialized;

    /// <summary>What the store knows of a subscription that was bought.</summary>
    public sealed record SubscriptionInfo(bool IsFreeTrial);

    public static bool IsInitialized => Instance.m_bInit;

    /// <summary>While it is off the wrapper never touches the loading overlay.</summary>
    public static bool DispLoading
    {
        set => Instance.m_bDispLoading = value;
    }

    public static List<StoreProduct> Products => [.. Instance.m_dProductList.Values];
    public static string StoreName => "";

    /// <summary>A subscription has renewed or ended since the store was last asked.</summary>
    public static bool IsSubscriptionOutdated =>
        IsExistInstance
        && Instance.m_vsPaymentSubscriptionProduct.Exists(product => product.ExpiryDate?.UtcDateTime <= GameTimer.Now);

    /// <summary>Sets the store up, or fetches its products again. The callback runs whatever the outcome.</summary>
    public static void Initialize(Lineup[]? productList, Action<List<StoreProduct>>? onInitialized, bool dispLoading)
    {
        DispLoading = dispLoading;
        Instance.Fetch(productList ?? [], onInitialized);
    }

    public static bool HasProduct(string productId) => Instance.m_dProductList.ContainsKey(productId);

    public static StoreProduct? GetProduct(string? productId)
    {
        var product = Instance.m_dProductList.GetValueOrDefault(productId ?? "");
        if (product == null)
            LogFailure($"[PurchaseManager.GetProduct] Failed get product. productId={productId}");
        return product;
    }

    public static bool IsYen(StoreProduct product) => product.Currency.Equals("jpy", StringComparison.OrdinalIgnoreCase);

    public static SubscriptionInfo? GetSubscriptionInfo(StoreProduct product) =>
        product is { Kind: ProductKind.Subscription, PurchaseDate: not null }
        && CheckIfProductIsAvailableForSubscriptionManager(product.Receipt)
            ? new(product.IsFreeTrial)
            : null;

    public static StoreProduct? GetLatestSubscription() =>
        Instance.m_vsPaymentSubscriptionProduct.Where(product => product.Receipt != "").MaxBy(product => product.PurchaseDate);

    public static string GetLatestSubscriptionReceipt()
    {
        if (GetLatestSubscription() is not { } latest)
            return "";
        GetSignature(latest.Receipt, out _, out var data);
        return data;
    }

    void Fetch(Lineup[] productList, Action<List<StoreProduct>>? onInitialized)
    {
        ForgetPurchases();
        m_vsPaymentSubscriptionProduct.Clear();
        m_sOnInitialized = onInitialized;
        m_asLineup = productList;
        m_bInit = false;
        SetLoading(true);

        List<(string, ProductKind)> wanted = [];
        foreach (var lineup in productList)
        {
            if (ShopUtility.FindMaster(lineup.id) is { } master)
                wanted.Add((lineup.product_id, master.subscription_type > 0 ? ProductKind.Subscription : ProductKind.Consumable));
            else
                LogFailure($"[PurchaseManager.Fetch] MasterShop.List.Lineup not found. lineupId={lineup.id}");
        }
        if (wanted.Count == 0)
        {
            OnInitializeFailed(StoreFailure.NoProductsAvailable);
            return;
        }
        Platform.Store.Fetch(wanted, this, failure =>
        {
            if (failure is { } reason)
                OnInitializeFailed(reason);
            else
                StartRoutine(OnInitialized());
        });
    }

    IEnumerator OnInitialized()
    {
        var setUp = SetUp();
        yield return setUp;
        // Whoever waits for the products hears of a fault, too.
        m_bInit = setUp.Failure() == null;
        SetLoading(false);
        m_sOnInitialized?.Invoke(Products);
    }

    IEnumerator SetUp()
    {
        InitProductList();
        yield return SendSubscriptionReceipt();
    }

    void OnInitializeFailed(StoreFailure reason)
    {
        SetLoading(false);
        m_sOnInitialized?.Invoke(Products);
        LogFailure($"[PurchaseManager.OnInitializeFailed] error={reason}");
    }

    void InitProductList()
    {
        m_dProductList.Clear();
        foreach (var product in Platform.Store.Products.Where(product => product.IsAvailable))
        {
            m_dProductList[product.Id] = product;
            if (GetSubscriptionInfo(product) != null)
                m_vsPaymentSubscriptionProduct.Add(product);
        }
    }

    /// <summary>Shows the server each paid subscription, from which VIP follows; without one it only learns the currency.</summary>
    IEnumerator SendSubscriptionReceipt()
    {
        var currency = m_dProductList.Values.LastOrDefault(product => product.Currency != "")?.Currency ?? "";
        var receipts = m_vsPaymentSubscriptionProduct
            .Except(m_vPendingList)
            .Select(product => product.Receipt)
            .DefaultIfEmpty("")
            .ToArray();
        var vip = VipState;
        foreach (var receipt in receipts)
        {
            var api = new ShopSetReceipt();
            if (receipt != "")
                GetSignature(receipt, out api.post_data.signature, out api.post_data.receipt);
            api.post_data.currency = currency;
            yield return api.Send(false);
        }
        if (VipState == vip)
            yield break;
        // A subscriber has other offers in the shop, and a stamp card of their own.
        global::KITRA.SceneLoginBonus.SceneLoginBonus.ResetLastLoginBonusTime();
        yield return global::KITRA.Shop.ApiManager.ShopGetList(null, false, false);
    }

    static (bool, bool, string) VipState =>
        (UserManager.IsVipUser(), UserManager.IsSubscriptionStateCancel(), UserManager.GetVipExpiresDateTimeString());

    void SetLoading(bool isShown)
    {
        if (m_bDispLoading)
            LoadingManager.SetSimpleLoading(isShown);
    }

    static void LogFailure(string message) => Hub.CrashlyticsLogException(new InvalidOperationException(message));
}
