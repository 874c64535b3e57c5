/*
 * Runs the shop scene from opening to closing. Callers enter through the static PlayShopScene
 * forms, which pack their wish into an opening that StartTab later turns into a tab. Prepare
 * starts the list request and the step sequence side by side, and IsApiFinished is how the
 * sequence learns that the request has ended. While the scene lives, OnFrame renews an outdated
 * list, and static delegates let other code reach this instance. Release reports the lineups seen
 * and clears what the shop shared.
 */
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
    /// <summary>The shop opens on a tab or a category; with an id alone, on that lineup.</summary>
    public sealed record SceneOption : AppOpening
    {
        public ShopType Type { get; init; } = ShopType.Special;
        /// <summary>
        /// Any value but Invalid overrides Type: RurerEdev leads to the tab of the same name, other
        /// kinds to the Item tab.
        /// </summary>
        public ItemType ItemType { get; init; }
        public bool IsFromAdv { get; init; }

        /// <summary>Runs when the shop closes.</summary>
        public Action? OnFinish { get; init; }
    }

    /// <summary>Before a list that has run out is asked for again, should the answer still be the old one.</summary>
    const float RenewalPause = 10;

    public required ShopTopUI topUI;
    public required ShopHeaderViewController headerView;
    /// <summary>
    /// Undoes the frame switch made in Prepare. It stays null if the scene is destroyed before
    /// that, hence the null check in OnDestroy.
    /// </summary>
    Action? restorePhoneFrame;
    Routine? renewal;

    public static bool IsFromEvent { get; set; }

    // These three are set while a shop scene exists.
    public static Action? OnBillingByShopScene { get; private set; }
    public static Action? OnVipByShopScene { get; private set; }
    public static Action? OnUpdateImportantVisibleByShopScene { get; private set; }

    /// <summary>Lineups whose cells the player has seen during this visit.</summary>
    public HashSet<int> viewLineups { get; } = [];

    public bool IsFromAdv => Opening is SceneOption { IsFromAdv: true };
    public bool IsApiFinished { get; private set; }
    public override string LocalizeLabel => "HOME_APP_SHOP";
    public override SceneId SceneID => SceneId.SceneShop;
    public override string BgmPath => "bgm003";

    static bool IsCurrent => SceneManager.CurrentSceneId == SceneId.SceneShop;

    /// <summary>Opens the shop on a tab. Like the other two forms it does nothing inside the shop.</summary>
    public static void PlayShopScene(ShopType shopType, bool bFromAdv = false, Action? onFinish = null) =>
        Play(
            new SceneOption
            {
                Type = shopType,
                IsFromAdv = bFromAdv,
                OnFinish = onFinish,
            }
        );

    /// <summary>Opens the shop where a kind of item is sold.</summary>
    public static void PlayShopScene(ItemType itemType) => Play(new SceneOption { ItemType = itemType });

    /// <summary>Opens the shop at one lineup.</summary>
    public static void PlayShopScene(int lineupId) => Play(new(lineupId));

    static void Play(AppOpening opening)
    {
        if (!IsCurrent)
            AppSceneManager.LoadAppScene(SceneId.SceneShop, SplashScreen.SplashScreenManager.TextureType.NONE, opening: opening);
    }

    public static void ShowBillingTabIfOpen()
    {
        if (IsCurrent)
            OnBillingByShopScene?.Invoke();
    }

    public void OnBilling() => topUI.MenuView?.SelectTab(ShopType.RurerEdev);

    public void OnVip() => topUI.MenuView?.SelectTab(ShopType.Vip);

    public void UpdateImportantButtonVisible() => topUI.UpdateImportantButtonVisible();

    public void UpdateView() => topUI.UpdateView();

    public override void SetReturnPrevApp()
    {
        // Coming from a mission, the way back goes through BackMission only when the mission scene
        // is not already below this one; otherwise the usual return is enough.
        if (Opening.IsFromMission && !global::KITRA.SceneMission.SceneMission.IsBelow)
            global::KITRA.SceneMission.SceneMission.BackMission();
        else
            base.SetReturnPrevApp();
    }

    public override IEnumerator Prepare()
    {
        // Must be reset before CallApi starts, because the sequence takes true to mean that this
        // visit's request has ended.
        IsApiFinished = false;
        // Input stays off from here until Intro turns it on again.
        EventSystemInstance.Enabled = false;
        // Kept off during the first setup and delivery; ShopMainSequence turns it on once the tabs
        // are filled.
        PurchaseManager.DispLoading = false;
        LoadingManager.SetSimpleLoading(true, bProgress: true);
        restorePhoneFrame = PhoneFrame.Switch();
        // Started, not waited for, so a slow server does not hold up the rest of Prepare.
        StartRoutine(CallApi());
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
            headerView.Init(IsFromAdv);
        }
        if (topUI.Exists())
        {
            topUI.OnSelect = () => topUI.MenuView?.SelectTab(StartTab());
            // An opening that is not a SceneOption carries only an id, so its item type is given
            // as Invalid.
            topUI.Target = (Opening.Id, (Opening as SceneOption)?.ItemType ?? ItemType.Invalid);
            topUI.OnChangeItemUpdateAct = visible => headerView.SetChangeItem(visible);
            topUI.Init();
        }
        new Sequence.SequenceManager().Start(this);
        yield break;
    }

    /// <summary>
    /// The order of the arms matters: the plain SceneOption arm would swallow the two above it. An
    /// opening with only an id uses the shop type of that lineup, or Special if the id has no
    /// master row. FindMaster finds a row only when MetaGetData is loaded, which is what the "!"
    /// relies on.
    /// </summary>
    ShopType StartTab() =>
        Opening switch
        {
            SceneOption { ItemType: ItemType.Invalid } tab => tab.Type,
            SceneOption { ItemType: ItemType.RurerEdev } => ShopType.RurerEdev,
            SceneOption => ShopType.Item,
            _ when ShopUtility.FindMaster(Opening.Id) != null => ResponseCache.MetaGetData!.master_shop.GetShopType(Opening.Id),
            _ => ShopType.Special,
        };

    IEnumerator CallApi()
    {
        ShopGetList? list = null;
        yield return global::KITRA.Shop.ApiManager.ShopGetList(api => list = api, true, false);
        // The store is set up with the product ids of the list, so this has to follow the request.
        // A failed request or a list without products skips it.
        if (list?.Status == Status.Success && list.response_data.shop.GetProductIdLineups() is { Length: > 0 } products)
            yield return PurchaseInitializer.InitAndWait(products, false);
        // Set after a failure too; otherwise the sequence would go on waiting for a list that is
        // not coming.
        IsApiFinished = true;
    }

    public override IEnumerator Intro()
    {
        SePlayer.PlaySE(SeId.ShopBell, false);
        EventSystemInstance.Enabled = true;
        if (!TutorialManager.IsTutorial(TutorialType.Shop, TutorialStep.Start))
            yield break;
        using (new Hold(Off.Loading))
            yield return TutorialManager.OpenModal(TutorialType.Shop, TutorialStep.Start, null);
        // Recorded only after the modal has ended, so an intro that is cut short leaves the step
        // at Start.
        TutorialManager.SetTutorialStep(TutorialType.Shop, TutorialStep.EndIntroTutorial, true);
    }

    protected override void OnFrame()
    {
        // The routine counts as running during its pause as well, so a list that stays outdated is
        // asked for again about every ten seconds plus the request time, not on every frame.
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
        IsFromEvent = false;
        ShopDialogs.DestroySingleton();
        CoroutineManager.DestroySingleton();
        GeneralImageManager.ClearQueueWithTag(ShopUtility.kGeneralImageTag);
        (Opening as SceneOption)?.OnFinish?.Invoke();
        // Sent once on closing, with the ids gathered over the whole visit.
        yield return global::KITRA.Shop.ApiManager.ShopSelect(viewLineups, null);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // These hooks hold this very scene, so OnDestroy must clear them, or later callers would
        // reach a destroyed one.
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
