namespace KITRA.Shop;

using System.Text.RegularExpressions;
using KITRA.Modal;
using KITRA.Util.Purchasing;
using VemraUtil;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using ShopRecord = KITRA.Network.Response.Shop;

/// <summary>Prices, pictures and details that the shop and the sales share.</summary>
public static partial class Utility
{
    /// <summary>Tag of the shop's pictures; their queue is cleared when the shop closes.</summary>
    public const string kGeneralImageTag = "shop";

    [GeneratedRegex("[0-9０-９,.]")]
    private static partial Regex PriceDigits();

    /// <summary>A lineup of the last shop list, displayed or not.</summary>
    public static Lineup? FindLineup(int lineupId) => ResponseCache.ShopGetList?.GetLineup(lineupId, false);

    public static MasterLineup? FindMaster(int lineupId) => ResponseCache.MetaGetData?.GetLineupMaster(lineupId);

    /// <summary>The lineups that a tab may list: shop by shop, in sort order, without products unknown to the store.</summary>
    public static IEnumerable<(Lineup Lineup, MasterLineup Master)> ListedLineups(ShopRecord.List[]? shops) =>
        from shop in (shops ?? []).OrderBy(shop => shop.sort_no)
        from lineup in shop.lineup.OrderBy(lineup => lineup.sort_no)
        where lineup.IsDisplay() && (!lineup.IsProduct() || lineup.IsValidProduct())
        let master = FindMaster(lineup.id)
        where master != null
        select (lineup, master);

    public static void GetCurrencyUnitAndPrice(
        string productId,
        int percentOffValue,
        out string currencyStr,
        out string priceStr,
        out string originPriceStr
    )
    {
        currencyStr = "";
        priceStr = "";
        originPriceStr = "";
        if (string.IsNullOrEmpty(productId) || PurchaseManager.GetProduct(productId) is not { } product)
            return;
        var isYen = PurchaseManager.IsYen(product);
        var format = isYen ? "#,0" : "#,0.00";
        var origin = BeforeDiscount(product.Price, percentOffValue);
        currencyStr = CurrencyUnit(product);
        priceStr = product.Price.ToString(format);
        originPriceStr = (isYen ? Math.Floor(origin) : origin).ToString(format);
    }

    /// <summary>The store's price text without its number.</summary>
    public static string CurrencyUnit(StoreProduct product) => PriceDigits().Replace(product.PriceText, "");

    public static void GetCostByBestValue(int costCount, int bestValue, out int originCostCount) =>
        originCostCount = (int)Math.Floor(BeforeDiscount(costCount, bestValue));

    /// <summary>What an item-paid lineup cost before its sale: as its row says, else worked out from the discount.</summary>
    public static int CostBeforeSale(MasterLineup master, int percentOff)
    {
        GetCostByBestValue(master.cost_count, percentOff, out var workedOut);
        return master.original_count > 0 ? master.original_count : workedOut;
    }

    /// <summary>What the player holds of each item that a lineup brings.</summary>
    public static Dictionary<int, int> HeldCounts(MasterLineup master) =>
        master
            .reward_item.DistinctBy(item => item.item_id)
            .ToDictionary(item => item.item_id, item => ItemDataManager.HeldCount(item.item_id));

    static decimal BeforeDiscount(decimal price, int percentOff) =>
        percentOff is > 0 and < 100 ? price * 100 / (100 - percentOff) : price;

    /// <summary>Loads a picture into a view, which replaces the placeholder when it arrives.</summary>
    public static void LoadImage(
        string? path,
        RawPicture? image,
        Node? placeholder = null,
        Action? onMissing = null,
        string tag = "",
        bool isUrgent = false
    )
    {
        SetShown(image, placeholder, false);
        if (string.IsNullOrEmpty(path))
        {
            onMissing?.Invoke();
            return;
        }
        GeneralImageManager.Load(
            path,
            texture =>
            {
                if (texture != null)
                    ShowTexture(texture, image, placeholder);
                else if (image.Exists())
                    onMissing?.Invoke();
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            tag,
            isUrgent,
            null,
            image?.Node
        );
    }

    static void ShowTexture(Texture? texture, RawPicture? image, Node? placeholder)
    {
        if (texture == null)
            return;
        UIBase.SetTexture(image, texture);
        SetShown(image, placeholder, true);
    }

    static void SetShown(RawPicture? image, Node? placeholder, bool isShown)
    {
        BehaviourBase.SetActive(image, isShown);
        BehaviourBase.SetActive(placeholder, !isShown);
    }

    /// <summary>The small picture of an item that stands beside a price.</summary>
    public static void LoadHeaderIcon(int itemId, RawPicture? image) =>
        LoadImage(ResponseCache.GetMasterItem(itemId)?.ItemHeaderIconPath, image);

    /// <summary>While the store is not set up, tells the player and tries again if asked to. The result is whether it still is not.</summary>
    public static IEnumerator OpenGoogleAcountCheck(Action<bool>? onChecked)
    {
        var triesAgain = true;
        while (triesAgain && !PurchaseManager.IsInitialized)
        {
            var answer = ModalManager.Ask(
                Size.M,
                LocalizeManager.Get("SHOP_GOOGLEACOUNT_CHECK_TITLE"),
                LocalizeManager.Get("SHOP_GOOGLEACOUNT_CHECK_SENTENCE"),
                LocalizeManager.Get("SHOP_GOOGLEACOUNT_BUTTON_CANCEL"),
                LocalizeManager.Get("SHOP_GOOGLEACOUNT_BUTTON_OK")
            );
            yield return answer;
            triesAgain = answer.Result<bool>();
            if (triesAgain)
                yield return PurchaseInitializer.InitAndWait(null, true);
        }
        onChecked?.Invoke(!PurchaseManager.IsInitialized);
    }
}

/// <summary>Runs shop routines that must outlive a tab; it ends with the shop.</summary>
public sealed class CoroutineManager : BehaviourSingleton<CoroutineManager>;
