namespace KITRA.Shop;

using KITRA.Common;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>Buys the VIP subscription in the store, and leads to where it is cancelled.</summary>
public sealed class ShopSubscriptionBuyController(MasterLineup master) : ShopBuyController(master)
{
    /// <summary>The trial costs nothing.</summary>
    protected override int Price => ShopDataManager.GetTrialDays() > 0 ? 0 : base.Price;

    /// <summary>The ticket on the page turns over instead.</summary>
    protected override bool HasReceipt => false;

    /// <summary>Opens the store's page of subscriptions, then lets the server know what was decided there.</summary>
    public static IEnumerator Manage()
    {
        var isDone = false;
        Platform.Store.ManageSubscriptions(() => isDone = true);
        yield return Wait.Until(() => isDone);
        var hadCancelled = UserManager.IsSubscriptionStateCancel();
        yield return PurchaseInitializer.InitAndWait(null, true);
        if (!hadCancelled && UserManager.IsSubscriptionStateCancel() && UserManager.TryGetVipExpiresDateTime(out var end))
        {
            var date = end.ToLocalTime();
            ToastCommonManager.SetToastCommon(LocalizeManager.Format("SHOP_VIP_FREETRIAL_END", date.Year, date.Month, date.Day));
        }
    }
}
