namespace KITRA.Sale;

using global::Common.Modal;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.Sale.Modal;
using Hub = KITRA.Util.Ad.Event.Manager;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

/// <summary>Shows the one-shot offers that a duel, a level-up or a draw has brought, one after another.</summary>
public sealed class GuerillaSaleController : SaleController<GuerillaSaleController>
{
    /// <summary>Ends when each offer was bought or declined.</summary>
    public static IEnumerator Execute(GuerillaSale.List[]? listGuerillaSales)
    {
        // They may have waited for hours, as at a duel's result.
        var offers = Array.FindAll(listGuerillaSales ?? [], offer => !offer.IsOver);
        if (offers.Length == 0)
            yield break;
        using var series = new DialogSeries();
        using var alone = new Hold(Off.Overlays);
        yield return global::KITRA.Shop.ApiManager.EnsureShopList();
        foreach (var offer in offers)
            yield return Instance.Show(ResponseCache.MetaGetData?.GetMasterSale(offer.sale_id));
    }

    IEnumerator Show(MasterSale.List? sale)
    {
        if (!OpenDialog())
            yield break;
        Setup(modalSale!, sale);
        yield return Run(choice => choice == Choice.Buy ? BuyProcess(sale) : CancelProcess());
    }

    void Setup(ModalSale modal, MasterSale.List? sale)
    {
        if (sale != null)
            modal.LoadGuerillaBannerTexture((SaleType)sale.sale_type);
        modal.textMessage.Value = LocalizeManager.Get("SALE_MODAL_GUERILLA_WARNING");
        modal.textMessage.Node.Active = true;
        if (sale?.lineup is [var offer, ..])
            modal.ShowOffer(offer.lineup_id, (SaleType)sale.sale_type);
        Offer(modal.buttonOK, "SALE_MODAL_GUERILLA_OK_BTN", Choice.Buy);
        Offer(modal.buttonClose, "SALE_MODAL_GUERILLA_CANCEL_BTN", Choice.Close);
    }

    IEnumerator CancelProcess()
    {
        var isDeclined = false;
        var question = ModalManager.Open2Button(
            Size.S,
            "",
            LocalizeManager.Get("SALE_MODAL_GUERILLA_CONFIRM_MESSAGE"),
            LocalizeManager.Get("SALE_MODAL_GUERILLA_CONFIRM_BUTTON_CANCEL"),
            null,
            LocalizeManager.Get("SALE_MODAL_GUERILLA_CONFIRM_BUTTON_OK"),
            () => isDeclined = true
        );
        yield return Wait.While(() => question.Exists() && !isDeclined);
        if (isDeclined)
            ModalOut();
    }

    protected override void OnPaying() => SePlayer.PlaySE(SeId.DecideBuy, false);

    protected override void OnPurchase_Success(Lineup lineup)
    {
        Hub.Event_GuerrillaSale(lineup.event_id);
        base.OnPurchase_Success(lineup);
    }
}
