namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneTouch;
using VemraUtil.Scene;
using static KITRA.SceneHome.UI.HomeUI.CanvasNumber;

/// <summary>Hands the screen to a visit, and refreshes home after it.</summary>
public sealed class SkinShipSequence : HomeSequenceBase
{
    public override IEnumerator Execute()
    {
        SetTouchEnable(false);
        yield return LoadingManager.SetScreenCaptureLoading(false);
        LoadingManager.SetSimpleLoading(true);
        yield return null;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        scene.Leave();
        yield return HomeSystem.LeaveSceneHome();
        SetActiveCanvases(false, UI, CHARA, UPPER_TAB, PHONE);
        HomeUI.SetAvtiveUI(HomeUI.UINumber.MESSAGEBOX, false);
        HomeUI.ClosePlayerLevelUI();
        SceneTouch.PlayTouchScene(SceneId.SceneHome);

        yield return Wait.While(static () => SceneManager.IsLoading);
        yield return Wait.While(static () => SceneManager.IsLoaded(SceneId.SceneTouch));

        SetTouchEnable(false);
        StartReturnProgress();
        if (!LoadingManager.IsScreenCapVisible)
            SceneManager.StartCoroutineByInstance(LoadingManager.SetScreenCaptureLoading(true));
        scene.ComeBack(SceneTouch.CharaID);
        SetActiveCanvases(true, UI, CHARA, UPPER_TAB, PHONE);
        SuggestionSaveDataManager.StartSuggestionID = 0;
        yield return scene.CallApiByStartHome(true);
        SetProgressText("LOADING_TEXT_UPDATEHOME");
        yield return HomeSystem.UpdateHomeInfo();
        LoadingManager.AddProgressCount();
        LoadingManager.SetSimpleLoading(false);
        SetTouchEnable(true);
        Next(SequenceType.MAIN);
    }
}
