/*
 * Shows the subscription page in a shop tab when the shop list offers VIP. Init creates the page
 * and hands it to a VipPurchaseViewController; UpdateView refreshes that controller once an
 * outdated subscription has been brought up to date.
 */
namespace KITRA.Shop;

using KITRA.Shop.Vip;
using KITRA.Util.Purchasing;

/// <summary>The VIP tab: a frame around the page that sells the subscription.</summary>
public sealed class VipViewController : TabView
{
    public required Node parentTrans;
    VipPurchaseViewController? controller;

    static bool IsOffered => ResponseCache.ShopGetList?.IsVip() == true;

    public void Init()
    {
        // Either miss leaves controller null, and Refresh then has no page to update.
        if (!IsOffered || VipPurchaseView.Create(parentTrans) is not { } view)
            return;
        controller = new();
        controller.Init(view, null);
    }

    public override void UpdateView()
    {
        if (IsOffered)
            CoroutineManager.StartCoroutineByInstance(Refresh());
    }

    IEnumerator Refresh()
    {
        if (PurchaseManager.IsSubscriptionOutdated)
            yield return PurchaseInitializer.InitAndWait(null, true);
        controller?.UpdateView();
    }
}
