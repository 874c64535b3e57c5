/*
 * Builds the special-offer tab from the shop list and keeps it current. Init rebuilds cells and
 * banners, while UpdateView only refreshes the cells that exist, after bringing an outdated
 * subscription up to date. Banners are read from ResponseCache, not from the list given to Init,
 * so without a cached list the carousel gets none.
 */
namespace KITRA.Shop;

using KITRA.Util.Purchasing;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopRecord = KITRA.Network.Response.Shop;

/// <summary>The tab of special offers: large cells under a carousel of banners.</summary>
public sealed class SpecialViewController : CellListView
{
    public required Node itemBarLObj,
        itemBarLVipObj;
    public required BannerViewController bannerView;

    public void Init(ShopRecord.List[]? list)
    {
        Clear();
        UpdateBannerView();
        // Sorts the cells below: false comes before true, so `IsVipProduct() != isVip` puts VIP
        // products first for a VIP player and last for others. Equal keys keep the shop order, as
        // the sort is stable.
        var isVip = UserManager.IsVipUser();
        // Hidden lineups get a cell too: it shows itself when its offer begins.
        var lineups =
            from shop in (list ?? []).OrderBy(shop => shop.sort_no)
            from lineup in shop.lineup
            let master = Utility.FindMaster(lineup.id)
            where master != null && (!lineup.IsProduct() || lineup.IsValidProduct())
            orderby master.IsVipProduct() != isVip, lineup.sort_no
            select (lineup, master);
        foreach (var (lineup, master) in lineups)
            AddCell(master.IsVipProduct() ? itemBarLVipObj : itemBarLObj, lineup, master);
    }

    public override void UpdateView()
    {
        if (this.Exists())
            CoroutineManager.StartCoroutineByInstance(Refresh());
    }

    public override void ScrollToStart(int lineupId, ItemType itemType)
    {
        ResetBannerScrollPosition();
        SelectLineupPosition(lineupId);
    }

    public void ResetBannerScrollPosition() => bannerView.ResetPosition();

    public void SelectLineupPosition(int lineupId) => ScrollTo(GetLineupPosY(lineupId));

    /// <summary>
    /// An id without a cell gives a null node and so depth 0, the top of the list.
    /// </summary>
    float GetLineupPosY(int lineupId) => DepthOf(uiList.Find(cell => cell.LineupId == lineupId)?.Node);

    IEnumerator Refresh()
    {
        if (PurchaseManager.IsSubscriptionOutdated)
            yield return PurchaseInitializer.InitAndWait(null, true);
        UpdateBannerView();
        base.UpdateView();
    }

    void UpdateBannerView()
    {
        var banners =
            from banner in ResponseCache.ShopGetList?.shop.banner ?? []
            let master = ResponseCache.GetMasterBanner(banner.banner_id)
            where
                master != null
                && Utility.FindLineup(master.lineup_id) is { } lineup
                && !lineup.IsLimitedBuyCount()
                && !lineup.IsCloseTimeOver()
            orderby master.sort_no
            select master;
        bannerView.Init([.. banners], BuyFromBanner);
    }

    void BuyFromBanner(int lineupId)
    {
        // Checked again at the press, as the offer may have gone since the carousel was filled;
        // the refresh then filters the banners anew. Subscriptions go to the VIP handler and are
        // not bought here.
        if (Utility.FindLineup(lineupId) == null || Utility.FindMaster(lineupId) is not { } master)
            UpdateView();
        else if (master.subscription_type != 0)
            SceneShop.OnVipByShopScene?.Invoke();
        else
            purchase.Buy(Purchase.Of(master));
    }
}
