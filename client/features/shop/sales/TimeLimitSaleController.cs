namespace KITRA.Sale;

using KITRA.App;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Sale.Modal;
using KITRA.Shop;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using SaleRecord = KITRA.Network.Response.Sale.List;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>Shows a sale that runs for a time: buy its offer, go to the shop, or close.</summary>
public sealed class TimeLimitSaleController : SaleController<TimeLimitSaleController>
{
    /// <summary>Ends when the dialog is gone.</summary>
    /// <param name="listSale">The sale.</param>
    /// <param name="isCallViewSaleApi">Tell the server that it was seen, so that it pops up no more.</param>
    /// <param name="onShop">Runs when the player goes to the shop.</param>
    /// <param name="bSetNotice">Keep notices and the launcher off meanwhile.</param>
    /// <param name="bViewHideBar">Offer "don't show again".</param>
    /// <param name="popupId">The server popup behind this showing, or 0.</param>
    /// <param name="beforeOpening">Runs while the dialog, still hidden, loads its pictures.</param>
    public static IEnumerator Execute(
        SaleRecord listSale,
        bool isCallViewSaleApi,
        Action? onShop,
        bool bSetNotice,
        bool bViewHideBar = false,
        int popupId = 0,
        IEnumerator? beforeOpening = null
    )
    {
        using var alone = bSetNotice ? new Hold(Off.Overlays) : null;
        yield return Instance.Show(listSale, isCallViewSaleApi, onShop, bViewHideBar, popupId, beforeOpening);
    }

    IEnumerator Show(
        SaleRecord sale,
        bool isCallViewSaleApi,
        Action? onShop,
        bool bViewHideBar,
        int popupId,
        IEnumerator? beforeOpening
    )
    {
        var master = ResponseCache.MetaGetData?.GetMasterSale(sale.sale_id);
        // A list from before the sale began would show the last round's counts.
        if (
            master?.lineup is [var offer, ..]
            && ShopUtility.FindLineup(offer.lineup_id) is var lineup
            && (lineup == null || !lineup.IsDisplay() || lineup.IsCloseTimeOver())
        )
            yield return global::KITRA.Shop.ApiManager.ShopGetList(null, true, true);
        if (!OpenDialog())
            yield break;
        if (isCallViewSaleApi)
        {
            new InfoViewSale { post_data = { sale_id = sale.sale_id } }.Send(false);
            sale.is_popup = 0;
        }
        Setup(modalSale!, sale, master, bViewHideBar, popupId);
        yield return beforeOpening;
        yield return Run(choice =>
            choice switch
            {
                Choice.Buy => IsOver(sale) ? RefuseEndedSale() : BuyProcess(master),
                Choice.Shop => ShopProcess(master, onShop),
                _ => CloseProcess(),
            }
        );
    }

    IEnumerator RefuseEndedSale()
    {
        var refusal = ShopTexts.OpenMessage("SALE_MODAL_DISABLE_MESSAGE", "SALE_MODAL_DISABLE_BUTTON_OK");
        refusal?.SetBgButtonListener(null);
        yield return Wait.While(() => refusal.Exists());
        yield return CloseProcess();
    }

    IEnumerator CloseProcess()
    {
        ModalOut();
        yield return Wait.While(() => modalSale.Exists());
    }

    protected override void OnPurchase_Success(Lineup lineup)
    {
        if (lineup.IsProduct())
            SePlayer.PlaySE(SeId.DecideBuy, false);
        base.OnPurchase_Success(lineup);
    }

    static bool IsOver(SaleRecord sale) => sale.close != "" && GameTimer.Now >= sale.Close;

    void Setup(ModalSale modal, SaleRecord sale, MasterSale.List? master, bool bViewHideBar, int popupId)
    {
        if (sale.background_image != "")
            modal.LoadSaleBannerTexture(sale.SaleModalImagePath);
        modal.PopupId = popupId;
        modal.hideFilter.Node.Active = bViewHideBar;
        if (master?.lineup is [var offer])
        {
            modal.ShowOffer(offer.lineup_id, SaleType.Normal);
            var isSoldOut = modal.ShowLimit(offer.lineup_id);
            if (master.IsBuy && !isSoldOut)
                Offer(modal.buttonOK, "SALE_MODAL_PERIOD_BUTTON_BUY", Choice.Buy);
        }
        else if (master?.lineup.Length > 1)
            modal.saleLayoutSet.Init(master.lineup, master.lineup_id);
        if (master is { lineup.Length: > 1 } or { lineup.Length: 1, IsShop: true })
            Offer(modal.buttonShop, "SALE_MODAL_PERIOD_BUTTON_ZEREDO", Choice.Shop);
        Offer(modal.buttonClose, "SALE_MODAL_PERIOD_BUTTON_CLOSE", Choice.Close);
        UIBase.SetEventTriggerOnClick(modal.eventTriggerBack, () => Choose(Choice.Close), SeId.Cancel);
        if (sale.close != "")
            modal.UpdateSaleCloseTime(sale.Close);
    }

    IEnumerator ShopProcess(MasterSale.List? master, Action? onShop)
    {
        ModalOut();
        if (master != null)
            SceneShop.PlayShopScene(master.lineup_id);
        else
            SceneShop.PlayShopScene(ShopType.Special, false);
        onShop?.Invoke();
        yield break;
    }
}
