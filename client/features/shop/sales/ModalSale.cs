namespace KITRA.Sale.Modal;

using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Sale.UI;
using KITRA.SceneHome.UI;
using KITRA.Shop.UI;
using DialogButton = KITRA.Modal.Button;
using ModalBase = KITRA.Shop.Modal.ModalBase;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>The dialog of every sale. It only displays; its controller decides what is shown and what the buttons do.</summary>
public sealed partial class ModalSale : ModalBase
{
    public required Node objImageBannerDefault,
        timeLimitObj,
        singleLayoutObj,
        beforeCostObj;
    public required RawPicture imageBannerSale;
    public required DialogButton buttonClose,
        buttonShop,
        buttonOK;
    public required Text textMessage,
        textTimeLimit,
        textLimitNumTimes;
    public required SaleProductCostUI saleCostUI;
    public required ProductCostUI buttonCostUI;
    public required SaleMarkUI objSaleMark;

    public required SaleLayoutSet saleLayoutSet;
    public required HideFilter hideFilter;

    Action? restorePhoneFrame;
    Action? closeAction;
    Countdown? countdown;

    /// <summary>The server popup behind this showing; 0 for none.</summary>
    public int PopupId { get; set; }

    /// <summary>Shows the filled dialog.</summary>
    public void Open(Action closeAction)
    {
        this.closeAction = closeAction;
        Show();
    }

    public void LoadSaleBannerTexture(string saleBannerPath) =>
        ShopUtility.LoadImage(saleBannerPath, imageBannerSale, objImageBannerDefault, isUrgent: true);

    public void LoadGuerillaBannerTexture(SaleType saleType) =>
        LoadSaleBannerTexture(
            $"Sale/{(saleType == SaleType.GuerillaLvup ? "Banner_Sale_000002" : "Banner_Sale_000001")}_{SaveData.Language}"
        );

    /// <summary>Shows one offer: its rewards, its price before and after, and its discount.</summary>
    public void ShowOffer(int lineupId, SaleType saleType)
    {
        singleLayoutObj.Active = true;
        if (ShopUtility.FindMaster(lineupId) is not { } master)
            return;
        var lineup = ShopUtility.FindLineup(lineupId);
        AddRewards(master, lineup);
        CreateIcons(saleType);
        if (lineup == null)
            return;
        var percentOff = lineup.IsOff() ? lineup.best_value : 0;
        if (lineup.IsProduct())
            SetProductCost(lineup.product_id, percentOff);
        else if (master.original_count < 1)
            SetCostByBestValue(master.cost_item_id, master.cost_count, percentOff);
        else
            SetCost(master.cost_item_id, master.original_count, master.cost_count);
        saleCostUI.Node.Active = true;
        objSaleMark.Node.Active = lineup.IsOff();
        objSaleMark.numText.Value = LocalizeManager.Format("SALE_MODAL_DISCOUNT_NUM", lineup.best_value);
        objSaleMark.offText.Value = LocalizeManager.Get("SALE_MODAL_DISCOUNT");
    }

    /// <summary>Shows how often an offer can still be bought. The result is whether it is sold out.</summary>
    public bool ShowLimit(int lineupId) => ItemSaleSet.ShowLimit(textLimitNumTimes, lineupId);

    public void UpdateSaleCloseTime(DateTime close)
    {
        timeLimitObj.Active = true;
        countdown = new(textTimeLimit, close, "SALE_MODAL_PERIOD_LIMITTIME", "SALE_MODAL_PERIOD_LIMITTIME_OVER");
        countdown.Update();
    }

    /// <summary>A price in items. The old price is left out when it is 0.</summary>
    void SetCost(int itemId, int beforeCostCount, int afterCostCount)
    {
        saleCostUI.Init(itemId, beforeCostCount, afterCostCount);
        buttonCostUI.Init(itemId, afterCostCount);
        beforeCostObj.Active = beforeCostCount > 0;
    }

    /// <summary>A price in items whose old price follows from the discount.</summary>
    void SetCostByBestValue(int itemId, int costCount, int bestValue)
    {
        ShopUtility.GetCostByBestValue(costCount, bestValue, out var beforeCostCount);
        SetCost(itemId, bestValue > 0 ? beforeCostCount : 0, costCount);
    }

    /// <summary>The store's price.</summary>
    void SetProductCost(string productId, int percentOffValue)
    {
        ShopUtility.GetCurrencyUnitAndPrice(productId, percentOffValue, out var unit, out var price, out var originPrice);
        saleCostUI.Init(unit, price, originPrice);
        buttonCostUI.Init(unit, price);
        beforeCostObj.Active = percentOffValue > 0;
    }

    protected override void OnBackKey()
    {
        SePlayer.PlaySE(SeId.Select, false);
        closeAction?.Invoke();
    }

    protected override IEnumerator _Finish()
    {
        if (PopupId != 0 && hideFilter is { Node.Active: true, IsOn: true })
            new InfoClosePopup { post_data = { popup_id = PopupId } }.Send(false);
        return base._Finish();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        restorePhoneFrame = PhoneFrame.Switch();
    }

    protected override void OnLateFrame() => countdown?.Update();

    protected override void OnDestroy()
    {
        restorePhoneFrame?.Invoke();
        base.OnDestroy();
    }
}
