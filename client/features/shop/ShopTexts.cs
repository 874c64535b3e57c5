namespace KITRA.Shop;

using KITRA.Modal;

/// <summary>Texts that several shop screens build alike.</summary>
public static class ShopTexts
{
    /// <summary>A count of an item. Premium currency has its own key, ending in "_2", with a plural form.</summary>
    public static string Count(string key, bool isRurerEdev, int count) =>
        isRurerEdev ? LocalizeManager.FormatPlural(key + "_2", count) : LocalizeManager.Format(key, count);

    public static bool IsRurerEdev(int itemId) => ResponseCache.GetMasterItem(itemId)?.item_type == (int)ItemType.RurerEdev;

    /// <summary>An item's title, with "paid" or "free" where the two are shown apart.</summary>
    public static string ItemName(int itemId) => ResponseCache.GetMasterItem(itemId)?.title + PaidSuffix(itemId);

    public static string PaidSuffix(int itemId) =>
        SpendingMode.IsOn && IsPaid(itemId) is { } isPaid
            ? LocalizeManager.Get(isPaid ? "SHOP_PRODUCT_REWARD_PAID" : "SHOP_PRODUCT_REWARD_NO_PAID")
            : "";

    /// <summary>Null for an item that is not a listed kind of currency.</summary>
    public static bool? IsPaid(int itemId)
    {
        var tables = ResponseCache.MetaGetData;
        var flag = (ItemType?)ResponseCache.GetMasterItem(itemId)?.item_type switch
        {
            ItemType.RurerEdev => tables?.master_debit_card.list?.FirstOrDefault(row => row.item_id == itemId)?.is_paid,
            ItemType.Virtual => tables?.master_coin.list?.FirstOrDefault(row => row.item_id == itemId)?.is_paid,
            _ => null,
        };
        return flag == null ? null : flag == 1;
    }

    /// <summary>Opens a message without a title that is only acknowledged.</summary>
    public static ModalCommon? OpenMessage(string textKey, string buttonKey, Action? action = null, Size size = Size.S) =>
        ModalManager.Open1Button(size, "", LocalizeManager.Get(textKey), LocalizeManager.Get(buttonKey), action);
}

/// <summary>The mode of a store that sells in yen: monthly limits apply, and paid and free currency are shown apart.</summary>
public static class SpendingMode
{
    public static bool IsOn => ResponseCache.UserLogin?.user_config.Get(ConfigTypeId.JpyModeSwitch) == 1;
}
