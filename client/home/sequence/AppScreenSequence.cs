namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;
using static KITRA.SceneHome.UI.HomeUI.CanvasNumber;

/// <summary>Hides home while apps run over it, and refreshes it when the last one has closed.</summary>
public sealed class AppScreenSequence : HomeSequenceBase
{
    static bool IsHomeLoaded => SceneManager.IsLoaded(SceneId.SceneHome);

    public override IEnumerator Execute()
    {
        NoticeWidManager.Enable = false;
        scene.Leave();
        yield return HomeSystem.LeaveSceneHome();
        SetActiveCanvases(false, CHARA, UI, BG, UPPER_TAB);
        HomeUI.SetAvtiveUI(HomeUI.UINumber.MESSAGEBOX, false);
        HomeUI.ClosePlayerLevelUI();

        yield return Wait.While(static () =>
            (AppSceneManager.NumExecuteAppScenes(true) > 0 || AppSceneManager.IsBusy) && IsHomeLoaded
        );
        if (!IsHomeLoaded || SceneManager.IsLoading)
            yield break;

        scene.ComeBack();
        SceneHome.ReleaseOtherAssets();
        Assets.ReleaseUnused();
        SetActiveCanvases(true, CHARA, UI, BG, UPPER_TAB);
        LoadingManager.SetVisibleImage();
        LoadingManager.SetSimpleLoading(true, false, true, true);
        StartReturnProgress();
        HomeUI.AgainSetBackGroundEffectTexture();
        yield return null;
        yield return scene.CallApiByStartHome(true);

        SetProgressText("LOADING_TEXT_UPDATEHOME");
        yield return HomeSystem.UpdateHomeInfo();
        LoadingManager.AddProgressCount();
        NoticeWidManager.EnableNoticeToast = false;
        StopOtherSounds();
        LoadingManager.SetSimpleLoading(false);
        SetTouchEnable(true);
        Next(SequenceType.MAIN);
    }
}
