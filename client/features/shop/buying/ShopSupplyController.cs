namespace KITRA.Shop;

using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Shop.Modal;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>Turns premium currency into AP or tokens without leaving the screen.</summary>
public static class ShopSupplyController
{
    /// <summary>What tells the two top-ups apart. The texts are the keys that begin with the prefix.</summary>
    sealed record Goods(
        ItemType Type,
        int ItemId,
        ServerSettingType Rate,
        MaxVisible Cap,
        string KeyPrefix,
        Func<int, ApiManager.ShopSupplyResultCallback, IEnumerator> Send
    );

    static readonly Goods ap = new(
        ItemType.Ap,
        ItemId: 5,
        ServerSettingType.ApRecoveryHc,
        MaxVisible.AP,
        "COMMON_AP_SHOP_",
        ApiManager.ShopSupplyAp
    );

    static readonly Goods tokens = new(
        ItemType.Virtual,
        ItemId: 3,
        ServerSettingType.ScRecoveryHc,
        MaxVisible.VIRTUAL,
        "COMMON_VIRTUAL_SHOP_",
        ApiManager.ShopSupplyCoin
    );

    /// <summary>The premium units that cover a shortage of AP.</summary>
    public static int CalcDefaultPayCount(int shortageCount) =>
        ServerSettingManager.Get(ap.Rate) is { value: > 0 } rate ? (int)MathF.Ceiling((float)shortageCount / rate.value) : 0;

    /// <summary>Run it on a host that outlives the screen; onFinish runs once, whatever the outcome.</summary>
    /// <param name="type">AP or tokens.</param>
    public static IEnumerator Supply(CurrencyType type, Action? onFinish, int payCount = 1)
    {
        var goods = type == CurrencyType.AP ? ap : tokens;
        using var alone = new Hold(Off.Notices);
        yield return ApiManager.EnsureShopList();
        var rate = ServerSettingManager.Get(goods.Rate)?.value ?? 0;
        bool isPaying = false,
            isSupplied = false;
        var dialog = ShopDialogs.Load<ModalCommonBuy>("Modal/Modal_Shop_Quantity");
        if (dialog != null)
            Describe(dialog, goods, payCount, rate);
        while (dialog.Exists())
        {
            bool? isOk = null;
            dialog.Init(
                rate,
                ItemDataManager.TotalCountByItemType(goods.Type),
                (int)goods.Cap,
                _ => isOk ??= true,
                () => isOk ??= false,
                null,
                payCount
            );
            yield return Wait.While(() => isOk == null && dialog.Exists());
            if (isOk != true)
                break;
            payCount = dialog.PayCount;
            var shortageCount = payCount - ItemDataManager.RurerEdevTotalCount;
            isPaying = shortageCount <= 0;
            if (isPaying)
                break;
            var isShop = false;
            SePlayer.PlaySE(SeId.Select, false);
            yield return ShopShortageController.ShortageProc(
                shortageCount,
                ItemType.RurerEdev,
                null,
                null,
                () => isShop = true,
                true,
                null
            );
            if (isShop)
            {
                SceneShop.ShowBillingTabIfOpen();
                break;
            }
        }
        // The counters wait until the dialog has gone.
        using (isPaying ? new Hold(Off.Counters) : null)
        {
            if (isPaying)
            {
                SePlayer.PlaySE(SeId.DecideBuy, false);
                yield return goods.Send(payCount, api => isSupplied = api.Status == Status.Success);
            }
            if (dialog.Exists())
                yield return dialog.Finish(true);
        }
        if (isSupplied)
            ToastCommonManager.SetToastCommon(LocalizeManager.Format(goods.KeyPrefix + "GET_TEXT", (long)rate * payCount));
        onFinish?.Invoke();
    }

    static void Describe(ModalCommonBuy dialog, Goods goods, int payCount, int rate)
    {
        dialog.titleText.Value = LocalizeManager.Get(goods.KeyPrefix + "TITLE");
        dialog.messageText.Value = LocalizeManager.Format(goods.KeyPrefix + "MESSAGE", payCount, rate);
        if (goods == ap)
            dialog.messageText.Value += CheaperWays();
        dialog.buyText.Value = LocalizeManager.Get(goods.KeyPrefix + "BUY_TEXT");
        dialog.payText.Value = LocalizeManager.Get("COMMON_SHOP_PAY_TEXT");
        Utility.LoadHeaderIcon(goods.ItemId, dialog.imageIconBuy);
    }

    /// <summary>What restores AP without gems, on new lines, the free way first; empty if the player has nothing of the kind.</summary>
    static string CheaperWays()
    {
        var gain = ServerSettingManager.Get(ServerSettingType.ApCountByAd)?.value ?? 0;
        var teas = ItemDataManager.TotalCountByItemType(ItemType.ApRecovery);
        return (AdDataManager.RestoresAp ? "\n" + LocalizeManager.Format("COMMON_AP_SHOP_VIDEO", gain) : "")
            + (teas > 0 ? "\n" + LocalizeManager.Format("COMMON_AP_SHOP_TEA", teas) : "");
    }
}
