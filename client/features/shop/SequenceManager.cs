/*
 * Steps the shop scene from a setting step, which only passes on, to the main step that fills the
 * tabs. The main step runs beside the scene's list request and has two paths: fill early if the
 * list is there and no purchase is pending, or show the loading sign, deliver and fill afterwards.
 * Since the player can leave during any wait, IsLeaving is checked again before the views are
 * touched.
 */
namespace KITRA.SceneShop.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.Shop;
using KITRA.Util.Purchasing;
using KITRA.Util.Sequence;
using Launcher = KITRA.Launcher.Launcher;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopUtility = KITRA.Shop.Utility;

/// <summary>The steps of the shop scene.</summary>
public sealed class SequenceManager : SequenceManagerBase<SceneShop>
{
    public const int Setting = 0,
        Main = 1;

    public SequenceManager() => seqs = new() { [Setting] = typeof(ShopSettingSequence), [Main] = typeof(ShopMainSequence) };
}

sealed class ShopSettingSequence : SequenceBase<SceneShop>
{
    public override IEnumerator Execute()
    {
        NextSeq(SequenceManager.Main);
        yield break;
    }

    public override void Exit() { }
}

/// <summary>Fills the tabs, but first delivers what was paid for and never arrived.</summary>
sealed class ShopMainSequence : SequenceBase<SceneShop>
{
    const float SettleSeconds = 1;

    bool IsLeaving => !scene.Exists() || scene.IsReturnHome || scene.IsReturnPrevApp;

    public override IEnumerator Execute()
    {
        // The store settles while the cover opens and the tutorial is read, so the player does not wait for both.
        var settled = Clock.Time + SettleSeconds;
        // Also wakes when the scene change ends before the request does; isFilled is then false
        // and the slower path below takes over.
        yield return Wait.Until(() => scene.IsApiFinished || !AppSceneManager.IsBusy || IsLeaving);
        // Usually the shelves are full before the cover opens.
        var isFilled = !IsLeaving && scene.IsApiFinished && PurchaseManager.PendingProducts.Count == 0;
        if (isFilled)
            scene.topUI.InitViews();
        yield return Wait.While(static () => AppSceneManager.IsBusy);
        if (IsLeaving)
            yield break;
        // Off when the shop was opened from an adv; Exit turns it off in either case.
        Launcher.Enable = !scene.IsFromAdv;
        scene.headerView.In();
        if (!isFilled)
        {
            LoadingManager.SetSimpleLoading(true, bTapBlocker: false);
            yield return Deliver(settled);
            if (IsLeaving)
                yield break;
            LoadingManager.SetSimpleLoading(false);
            scene.topUI.InitViews();
        }
        PurchaseManager.DispLoading = true;
        if (PurchaseManager.IsInitialized)
            yield break;
        yield return ShopUtility.OpenGoogleAcountCheck(null);
        // The tabs were filled while the store was not yet set up, so they are built again if a
        // retry succeeded.
        if (PurchaseManager.IsInitialized && !IsLeaving)
            scene.topUI.InitViews();
    }

    IEnumerator Deliver(double settled)
    {
        yield return Wait.Until(() => scene.IsApiFinished || IsLeaving);
        // With nothing pending the routine ends here, so the settling time is spent only after a
        // delivery.
        if (IsLeaving || PurchaseManager.PendingProducts.Count == 0)
            yield break;
        yield return ShopBuyController.DeliverEarlier(() =>
        {
            if (!IsLeaving)
                scene.UpdateView();
        });
        // Counted from the start of Execute: a delivery done after 0.4 seconds waits 0.6 more, one
        // done after 3 seconds does not wait.
        yield return Wait.Until(() => Clock.Time >= settled);
    }

    public override void Exit() => Launcher.Enable = false;
}
