namespace KITRA.Sale.Modal;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Sale.UI;
using KITRA.Shop;
using KITRA.Shop.UI;
using KITRA.Util.Sound;
using DialogButton = KITRA.Modal.Button;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using ModalBase = KITRA.Shop.Modal.ModalBase;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>The dialog of every sale. It only displays; its controller decides what is shown and what the buttons do.</summary>
public sealed class ModalSale : ModalBase
{
    const int MostIcons = 5,
        MostLargeIcons = 3;

    public Node? objImageBannerDefault,
        timeLimitObj,
        singleLayoutObj,
        beforeCostObj;
    public RawPicture? imageBannerSale;
    public DialogButton? buttonClose,
        buttonShop,
        buttonOK;
    public Text? textMessage,
        textTimeLimit,
        textLimitNumTimes;
    public SaleProductCostUI? saleCostUI;
    public ProductCostUI? buttonCostUI;
    public SaleMarkUI? objSaleMark;

    /// <summary>Templates of a reward's icon: in the row of large ones, and in the rows of small ones.</summary>
    public ItemSaleS? objItemSale01Clone,
        objItemSale02Clone;
    public SaleLayoutSet? saleLayoutSet;
    public HideFilter? hideFilter;

    readonly PhoneFrameHold phoneFrame = new();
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
        SetActive(singleLayoutObj, true);
        if (ShopUtility.FindMaster(lineupId) is not { } master)
            return;
        var lineup = ShopUtility.FindLineup(lineupId);
        CreateIcons(master, lineup, saleType);
        if (lineup == null)
            return;
        SetCost(master, lineup);
        SetActive(objSaleMark, lineup.IsOff());
        SetText(objSaleMark?.numText, ShopTexts.Format("SALE_MODAL_DISCOUNT_NUM", lineup.best_value));
        SetText(objSaleMark?.offText, LocalizeManager.Get("SALE_MODAL_DISCOUNT"));
    }

    /// <summary>Shows how often an offer can still be bought. The result is whether it is sold out.</summary>
    public bool ShowLimit(int lineupId) => ItemSaleSet.ShowLimit(textLimitNumTimes, lineupId);

    public void UpdateSaleCloseTime(DateTime close)
    {
        SetActive(timeLimitObj, true);
        countdown = new(textTimeLimit, close, "SALE_MODAL_PERIOD_LIMITTIME", "SALE_MODAL_PERIOD_LIMITTIME_OVER");
        countdown.Update();
    }

    void CreateIcons(MasterLineup master, Lineup? lineup, SaleType saleType)
    {
        List<Action<ItemSaleS>> itemDatas = [];
        if (master.card_id > 0)
            itemDatas.Add(icon => icon.InitByCard(master.card_id));
        foreach (var reward in (lineup?.reward_item ?? []).Where(reward => ItemDataManager.Get(reward.item_id) != null))
            itemDatas.Add(icon => icon.InitByItem(reward.item_id, reward.count));
        foreach (var reward in master.reward_collection)
            itemDatas.Add(icon => icon.InitByCollection(reward.collection_id));
        var template =
            saleType == SaleType.GuerillaLvup || itemDatas.Count > MostLargeIcons ? objItemSale02Clone : objItemSale01Clone;
        foreach (var fill in itemDatas.Take(MostIcons))
        {
            if (Instantiate(template, template?.Node.Parent) is not { } icon)
                return;
            SetActive(icon, true);
            fill(icon);
        }
    }

    void SetCost(MasterLineup master, Lineup lineup)
    {
        var percentOff = lineup.IsOff() ? lineup.best_value : 0;
        if (lineup.IsProduct())
        {
            ShopUtility.GetCurrencyUnitAndPrice(lineup.product_id, percentOff, out var unit, out var price, out var originPrice);
            saleCostUI?.Init(unit, price, originPrice);
            buttonCostUI?.Init(unit, price);
        }
        else
        {
            saleCostUI?.Init(master.cost_item_id, ShopUtility.CostBeforeSale(master, percentOff), master.cost_count);
            buttonCostUI?.Init(master.cost_item_id, master.cost_count);
        }
        SetActive(saleCostUI, true);
        SetActive(beforeCostObj, percentOff > 0 || master.original_count > 0);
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
        phoneFrame.Hold();
    }

    protected override void OnLateFrame() => countdown?.Update();

    protected override void OnDestroy()
    {
        phoneFrame.Release();
        base.OnDestroy();
    }
}
