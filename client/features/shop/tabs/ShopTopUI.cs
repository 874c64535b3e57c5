namespace KITRA.Shop.UI;

using KITRA.Network.Api;
using KITRA.Util.Purchasing;
using DialogButton = KITRA.Modal.Button;
using ShopDialogs = KITRA.Shop.Modal.Manager;
using ShopRecord = KITRA.Network.Response.Shop;
using TabType = MenuViewController.TabType;

/// <summary>The shop's screen: the tab row, the view of the chosen tab, and the button of the legal notices.</summary>
public sealed class ShopTopUI : UIBase
{
    /// <summary>Told whether the exchange tab is shown.</summary>
    public delegate void OnChangeItemUpdate(bool visible);

    const float SlideDistance = 72,
        SlideSeconds = .3f;

    public required Text subTitleText;
    public required MenuViewController menuView;
    public required TabLineUI tabLineUI;
    public required SpecialViewController specialView;
    public required RurerEdevViewController devidCardView;
    public required VipViewController vipView;
    public required ItemViewController itemView,
        exchangeView;
    public required DialogButton importantButton;

    /// <summary>The shopkeeper's side of the stall; he steps out where real money is spent.</summary>
    public required Shopkeeper shopkeeper;

    [Runtime]
    public OnChangeItemUpdate? OnChangeItemUpdateAct;

    TabType? shownTab;
    DateTime filledUntil;

    /// <summary>The answer by which the tabs are shown.</summary>
    ShopGetList.ResponseData? tabsOf;
    bool areViewsBuilt,
        isShopkeeperThere = true;

    /// <summary>Runs once at the end of Init.</summary>
    public Action? OnSelect { private get; set; }

    /// <summary>What the shop was opened for: the first tab scrolls there.</summary>
    public (int LineupId, ItemType ItemType) Target { private get; set; }
    public MenuViewController? MenuView => menuView;

    public void Init()
    {
        subTitleText.Value = LocalizeManager.Get("SHOP_TOP_SUB_TITLE");
        menuView.OnMoveLine = On_MoveTabLine;
        menuView.Init(OnTabChanged);
        UpdateImportantButtonVisible();
        importantButton.Init(LocalizeManager.Get("SHOP_BTN_IMPORTANT"), OnClick_Important, false);
        OnSelect?.Invoke();
        OnSelect = null;
    }

    /// <summary>Fills the views from the last shop list.</summary>
    public void InitViews()
    {
        UpdateTabs();
        specialView.Init(ShopsOf(ShopType.Special));
        if (PurchaseManager.IsInitialized)
        {
            devidCardView.Init(ShopsOf(ShopType.RurerEdev));
            vipView.Init();
        }
        itemView.Init(ShopsOf(ShopType.Item), false);
        menuView.SetBadge(TabType.Item, shownTab != TabType.Item && itemView.IsPickupNew());
        exchangeView.Init(ShopsOf(ShopType.Exchange), true);
        areViewsBuilt = true;
        filledUntil = ShopDataManager.NextClose;
        ShowStart();
    }

    public void UpdateView() => ViewOf(shownTab)?.UpdateView();

    protected override void OnFrame()
    {
        if (!areViewsBuilt)
            return;
        // The server may have stopped selling VIP. The store is away for a moment whenever it is set up anew.
        if (PurchaseManager.IsInitialized && tabsOf != ResponseCache.ShopGetList)
            UpdateTabs();
        if (filledUntil != ShopDataManager.NextClose)
            Renew();
    }

    void UpdateTabs()
    {
        tabsOf = ResponseCache.ShopGetList;
        menuView.UpdateTabs();
    }

    /// <summary>Offers have come or gone.</summary>
    void Renew()
    {
        filledUntil = ShopDataManager.NextClose;
        itemView.Renew(ShopsOf(ShopType.Item), false);
        exchangeView.Renew(ShopsOf(ShopType.Exchange), true);
        UpdateView();
    }

    static ShopRecord.List[]? ShopsOf(ShopType type) => ResponseCache.ShopGetList?.GetShopByShopType((int)type);

    public void UpdateImportantButtonVisible() => importantButton.Node.Active = SpendingMode.IsOn;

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
        var before = shownTab;
        SetActive(ViewOf(before), false);
        shownTab = tab;
        SetActive(ViewOf(tab), true);
        if (before != null && ViewOf(tab) is { } view)
            Slide(view.Node, tab > before ? SlideDistance : -SlideDistance);
        ShowShopkeeper(tab is not (TabType.RurerEdev or TabType.Vip));
        // The newest goods stand at the top of the tab.
        if (tab == TabType.Item)
            menuView.SetBadge(tab, false);
        OnChangeItemUpdateAct?.Invoke(tab == TabType.Exchange);
        if (areViewsBuilt)
            ShowStart();
    }

    /// <summary>He steps out to the left, and back in.</summary>
    void ShowShopkeeper(bool isThere)
    {
        if (shopkeeper is not { } person || isShopkeeperThere == isThere)
            return;
        isShopkeeperThere = isThere;
        SetActive(person, true);
        var slide = Slide(person.Node, -SlideDistance, isOut: !isThere);
        if (!isThere)
            slide.OnFinished(() => SetActive(person, false));
    }

    /// <summary>Fades a node in from the side, or out to it.</summary>
    static Tween Slide(Node node, float side, bool isOut = false)
    {
        var group = node.Need<Group>();
        Place(0);
        return Tween.Run(node, Place, SlideSeconds, Curve.Out);

        void Place(float share)
        {
            var away = isOut ? share : 1 - share;
            group.Alpha = 1 - away;
            node.Shift = new(side * away, 0);
        }
    }

    void On_MoveTabLine(int index, int inactiveToggles) => tabLineUI.Move(index, inactiveToggles);

    /// <summary>Refreshes the shown view and scrolls it to what the shop was opened for, or to the top.</summary>
    void ShowStart()
    {
        UpdateView();
        ViewOf(shownTab)?.ScrollToStart(Target.LineupId, Target.ItemType);
        Target = default;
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
