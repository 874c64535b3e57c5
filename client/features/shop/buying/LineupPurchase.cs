namespace KITRA.Shop;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Modal;
using VemraUtil.Scene;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>Leads a tap on a lineup to the purchase that fits it, one at a time, and keeps notice toasts off meanwhile.</summary>
/// <param name="onFinishedBuy">Runs after a purchase, whatever its outcome.</param>
/// <param name="onListFetched">Runs when an offer had ended and the shop list was fetched again.</param>
public sealed class LineupPurchase(Action onFinishedBuy, Action onListFetched)
{
    /// <summary>A purchase is under way.</summary>
    Hold? alone;

    public bool IsShopButtonVisible { get; set; } = true;
    public bool IsConfirmModalVisible { get; set; } = true;

    public void Buy(Lineup lineup, MasterLineup master)
    {
        if (alone != null)
            return;
        alone = new Hold(Off.Notices);
        // The cell's record may be older than the last shop list.
        lineup = Utility.FindLineup(lineup.id) ?? lineup;
        if (lineup.IsCloseTimeOver())
            Run(UpdateByShopGetList());
        else if (master.IsVipProduct() && !UserManager.IsVipUser())
            Run(OfferVip());
        else if (lineup.IsProduct())
            Run(BuyInStore(lineup, master));
        else if (lineup.IsSet())
            ShopTradeController.TradeSet(
                IsConfirmModalVisible ? ShopDialogs.GetModalBuySet() : null,
                master,
                OnFinishedBuy,
                IsShopButtonVisible,
                IsConfirmModalVisible,
                null
            );
        else
            ShopTradeController.Trade(
                IsConfirmModalVisible ? ShopDialogs.GetModalBuy() : null,
                master,
                OnFinishedBuy,
                IsShopButtonVisible,
                IsConfirmModalVisible,
                null
            );
    }

    static void Run(IEnumerator routine) => SceneManager.StartCoroutineByInstance(routine);

    IEnumerator BuyInStore(Lineup lineup, MasterLineup master)
    {
        var isAllowed = false;
        yield return ShopBuyController.SpendingChecks(lineup.product_id, allowed => isAllowed = allowed);
        if (isAllowed)
            yield return ShopBuyController.BuyLineup(master, null);
        OnFinishedBuy();
    }

    IEnumerator OfferVip()
    {
        var dialog = ModalManager.OpenVip();
        yield return Wait.While(() => dialog.Exists());
        OnFinishedBuy();
    }

    IEnumerator UpdateByShopGetList()
    {
        var dialog = ShopTexts.OpenMessage("SHOP_MODAL_LIMITOVER_MESSAGE", "SHOP_MODAL_LIMITOVER_BUTTON_OK");
        dialog?.SetBgButtonListener(null);
        yield return Wait.While(() => dialog.Exists());
        yield return ApiManager.ShopGetList(null, true, true);
        End();
        onListFetched();
    }

    void End()
    {
        alone?.Dispose();
        alone = null;
    }

    void OnFinishedBuy()
    {
        End();
        onFinishedBuy();
    }
}
