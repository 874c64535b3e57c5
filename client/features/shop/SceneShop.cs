namespace KITRA.SceneShop;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.Shop;
using KITRA.Shop.UI;
using KITRA.Tutorial;
using KITRA.Util.Purchasing;
using VemraUtil;
using VemraUtil.Scene;
using ShopDialogs = KITRA.Shop.Modal.Manager;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>The shop app: fetches the shop list, sets the store up and shows the five tabs.</summary>
public sealed class SceneShop : AppSceneBase
{
    /// <summary>How the shop is to open. Callers fill it before the scene loads.</summary>
    public sealed class SceneOption
    {
        public const int NoLineup = -1;

        public ShopType Type = ShopType.Special;

        /// <summary>The category to scroll to.</summary>
        public ItemType ItemType;

        /// <summary>The lineup to bring into view.</summary>
        public int LineupId = NoLineup;
        public bool IsFromAdv;

        /// <summary>Lineups whose cells the player has seen during this visit.</summary>
        public readonly HashSet<int> viewLineups = [];

        /// <summary>Runs once when the shop closes.</summary>
        public Action? OnFinish;

        /// <summary>Forgets where the shop was to scroll to.</summary>
        public void ClearTarget()
        {
            ItemType = ItemType.Invalid;
            LineupId = NoLineup;
        }
    }

    /// <summary>Before a list that has run out is asked for again, should the answer still be the old one.</summary>
    const float RenewalPause = 10;

    public required ShopTopUI topUI;
    public required ShopHeaderViewController headerView;
    Action? restorePhoneFrame;
    Routine? renewal;

    public static SceneOption option { get; private set; } = new();
    public static bool IsFromMission { get; set; }
    public static bool IsFromEvent { get; set; }

    // These three are set while a shop scene exists.
    public static Action? OnBillingByShopScene { get; private set; }
    public static Action? OnVipByShopScene { get; private set; }
    public static Action? OnUpdateImportantVisibleByShopScene { get; private set; }

    public bool IsApiFinished { get; private set; }
    public override string LocalizeLabel => "HOME_APP_SHOP";
    public override SceneId SceneID => SceneId.SceneShop;
    public override string BgmPath => "bgm003";

    static bool IsCurrent => SceneManager.CurrentSceneId == SceneId.SceneShop;

    /// <summary>Opens the shop on a tab. Like the other two forms it does nothing inside the shop.</summary>
    public static void PlayShopScene(ShopType shopType, bool bFromAdv = false) =>
        Play(() =>
        {
            option.Type = shopType;
            option.IsFromAdv = bFromAdv;
        });

    /// <summary>Opens the shop where a kind of item is sold.</summary>
    public static void PlayShopScene(ItemType itemType) => Play(() => option.ItemType = itemType);

    /// <summary>Opens the shop at one lineup.</summary>
    public static void PlayShopScene(int lineupId) => Play(() => option.LineupId = lineupId);

    static void Play(Action fillOption)
    {
        if (IsCurrent)
            return;
        fillOption();
        AppSceneManager.LoadAppScene(SceneId.SceneShop, SplashScreen.SplashScreenManager.TextureType.NONE);
    }

    public static void ShowBillingTabIfOpen()
    {
        if (IsCurrent)
            OnBillingByShopScene?.Invoke();
    }

    public static void ResetOption()
    {
        option = new();
        IsFromMission = false;
        IsFromEvent = false;
    }

    public void OnBilling() => topUI.MenuView?.SelectTab(ShopType.RurerEdev);

    public void OnVip() => topUI.MenuView?.SelectTab(ShopType.Vip);

    public void UpdateImportantButtonVisible() => topUI.UpdateImportantButtonVisible();

    public void UpdateView() => topUI.UpdateView();

    public override void SetReturnPrevApp()
    {
        if (IsFromMission && !global::KITRA.SceneMission.SceneMission.IsBelow)
            global::KITRA.SceneMission.SceneMission.BackMission();
        else
            base.SetReturnPrevApp();
    }

    public override IEnumerator Prepare()
    {
        IsApiFinished = false;
        EventSystemInstance.Enabled = false;
        PurchaseManager.DispLoading = false;
        LoadingManager.SetSimpleLoading(true, bProgress: true);
        restorePhoneFrame = PhoneFrame.Switch();
        StartRoutine(CallApi());
        var startTab = TakeStartTab();
        if (headerView.Exists())
        {
            headerView.OnHome = SetReturnHome;
            headerView.OnPrevApp = SetReturnPrevApp;
            headerView.OnBilling = OnBilling;
            headerView.OnReturnAdv = () =>
            {
                SetReturnPrevApp();
                IsDestroyOnly = true;
            };
            headerView.Init(option.IsFromAdv);
        }
        if (topUI.Exists())
        {
            topUI.OnSelect = () => topUI.MenuView?.SelectTab(startTab);
            topUI.OnChangeItemUpdateAct = visible => headerView.SetChangeItem(visible);
            topUI.Init();
        }
        new Sequence.SequenceManager().Start(this);
        yield break;
    }

    static ShopType TakeStartTab()
    {
        var tab = option.Type;
        option.Type = ShopType.Special;
        if (option.LineupId < 1)
            return option.ItemType switch
            {
                ItemType.Invalid => tab,
                ItemType.RurerEdev => ShopType.RurerEdev,
                _ => tab == ShopType.Exchange ? tab : ShopType.Item,
            };
        if (ShopUtility.FindMaster(option.LineupId) is not { } master)
            return tab;
        option.ItemType = (ItemType)master.GetLineupItemType();
        return ResponseCache.MetaGetData!.master_shop.GetShopType(option.LineupId);
    }

    IEnumerator CallApi()
    {
        ShopGetList? list = null;
        yield return global::KITRA.Shop.ApiManager.ShopGetList(api => list = api, true, false);
        if (list?.Status == Status.Success && list.response_data.shop.GetProductIdLineups() is { Length: > 0 } products)
            yield return PurchaseInitializer.InitAndWait(products, false);
        IsApiFinished = true;
    }

    public override IEnumerator Intro()
    {
        EventSystemInstance.Enabled = true;
        if (!TutorialManager.IsTutorial(TutorialType.Shop, TutorialStep.Start))
            yield break;
        using (new Hold(Off.Loading))
            yield return TutorialManager.OpenModal(TutorialType.Shop, TutorialStep.Start, null);
        TutorialManager.SetTutorialStep(TutorialType.Shop, TutorialStep.EndIntroTutorial, true);
    }

    protected override void OnFrame()
    {
        if (IsApiFinished && ShopDataManager.IsOutdated && renewal is not { IsRunning: true })
            renewal = StartRoutine(FetchAgain());
    }

    IEnumerator FetchAgain()
    {
        yield return global::KITRA.Shop.ApiManager.ShopGetList(null, false, false);
        yield return Wait.Seconds(RenewalPause);
    }

    public override IEnumerator Release()
    {
        IsFromMission = false;
        IsFromEvent = false;
        ShopDialogs.DestroySingleton();
        CoroutineManager.DestroySingleton();
        GeneralImageManager.ClearQueueWithTag(ShopUtility.kGeneralImageTag);
        option.IsFromAdv = false;
        option.ClearTarget();
        var onFinish = option.OnFinish;
        option.OnFinish = null;
        onFinish?.Invoke();
        yield return global::KITRA.Shop.ApiManager.ShopSelect(option.viewLineups, null);
        option.viewLineups.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnBillingByShopScene = OnBilling;
        OnVipByShopScene = OnVip;
        OnUpdateImportantVisibleByShopScene = UpdateImportantButtonVisible;
    }

    protected override void OnDestroy()
    {
        restorePhoneFrame?.Invoke();
        OnBillingByShopScene = null;
        OnVipByShopScene = null;
        OnUpdateImportantVisibleByShopScene = null;
        base.OnDestroy();
    }
}
