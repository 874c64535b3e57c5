namespace KITRA.Shop.UI;

using System.Collections;
using Engine;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Util.Purchasing;
using DialogButton = KITRA.Modal.Button;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;
using ShopRecord = KITRA.Network.Response.Shop;
using TabType = MenuViewController.TabType;

/// <summary>The shop's screen: the tab row, the view of the chosen tab, and the button of the legal notices.</summary>
public sealed class ShopTopUI : UIBase
{
    /// <summary>Told whether the exchange tab is shown.</summary>
    public delegate void OnChangeItemUpdate(bool visible);

    public Text? subTitleText;
    public MenuViewController? menuView;
    public TabLineUI? tabLineUI;
    public SpecialViewController? specialView;
    public RurerEdevViewController? devidCardView;
    public VipViewController? vipView;
    public ItemViewController? itemView,
        exchangeView;
    public DialogButton? importantButton;

    /// <summary>The shopkeeper's side of the stall; he steps out where real money is spent.</summary>
    public Shopkeeper? shopkeeper;

    [Runtime]
    public OnChangeItemUpdate? OnChangeItemUpdateAct;

    TabType? shownTab;
    bool areViewsBuilt;

    /// <summary>Runs once at the end of Init.</summary>
    public Action? OnSelect { private get; set; }
    public MenuViewController? MenuView => menuView;

    public void Init()
    {
        SetText(subTitleText, LocalizeManager.Get("SHOP_TOP_SUB_TITLE"));
        menuView?.OnMoveLine = On_MoveTabLine;
        menuView?.Init(OnTabChanged);
        UpdateImportantButtonVisible();
        importantButton?.Init(LocalizeManager.Get("SHOP_BTN_IMPORTANT"), OnClick_Important, false);
        OnSelect?.Invoke();
        OnSelect = null;
    }

    /// <summary>Fills the views from the last shop list.</summary>
    public void InitViews()
    {
        static ShopRecord.List[]? ShopsOf(ShopType type) => ResponseCache.ShopGetList?.GetShopByShopType((int)type);
        menuView?.UpdateTabs();
        specialView?.Init(ShopsOf(ShopType.Special));
        if (PurchaseManager.IsInitialized)
        {
            devidCardView?.Init(ShopsOf(ShopType.RurerEdev));
            vipView?.Init();
        }
        itemView?.Init(ShopsOf(ShopType.Item), false);
        menuView?.SetBadge(TabType.Item, itemView?.IsPickupNew() ?? false);
        exchangeView?.Init(ShopsOf(ShopType.Exchange), true);
        areViewsBuilt = true;
        ShowStart();
    }

    public void UpdateView() => ViewOf(shownTab)?.UpdateView();

    public void UpdateImportantButtonVisible() => SetActive(importantButton, SpendingMode.IsOn);

    TabView? ViewOf(TabType? tab) =>
        tab switch
        {
            TabType.Special => specialView,
            TabType.RurerEdev => devidCardView,
            TabType.Vip => vipView,
            TabType.Item => itemView,
            TabType.Exchange => exchangeView,
            _ => null,
        };

    void OnTabChanged(TabType tab)
    {
        if (tab == shownTab)
            return;
        SetActive(ViewOf(shownTab), false);
        shownTab = tab;
        SetActive(ViewOf(tab), true);
        SetActive(shopkeeper, tab is not (TabType.RurerEdev or TabType.Vip));
        OnChangeItemUpdateAct?.Invoke(tab == TabType.Exchange);
        if (areViewsBuilt)
            ShowStart();
    }

    void On_MoveTabLine(int index, int inactiveToggles) => tabLineUI?.Move(index, inactiveToggles);

    /// <summary>Refreshes the shown view and scrolls it to what the shop was opened for, or to the top.</summary>
    void ShowStart()
    {
        UpdateView();
        ViewOf(shownTab)?.ScrollToStart(SceneShop.option.LineupId, SceneShop.option.ItemType);
        SceneShop.option.ClearTarget();
    }

    void OnClick_Important() => CoroutineManager.StartCoroutineByInstance(ShowLegalNotices());

    static IEnumerator ShowLegalNotices()
    {
        if (ShopDialogs.GetModalImportantSubjects() is not { } dialog)
            yield break;
        yield return dialog.Open();
        dialog.Setup(null);
        yield return dialog.WaitForAnswer();
        yield return dialog.Finish(true);
    }
}
