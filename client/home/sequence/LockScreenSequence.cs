namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.LoginBonus.Animation;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Scene;
using static KITRA.SceneHome.UI.HomeUI.CanvasNumber;

/// <summary>The arrival at the locked door, before which the login bonus is handed over.</summary>
public sealed class LockScreenSequence : HomeSequenceBase
{
    public override IEnumerator Execute()
    {
        SetTouchEnable(false);
        Sound.Manager.StopBGM(0, true);
        Sound.Manager.StopVoice();
        SetPhoneRenderType(PhoneUIManager.RenderType.TypeModal);
        HomeUI.PlayLockScreenApproach();
        yield return Wait.Seconds(.3f);
        yield return HomeUI.PlayLockScreenAnimation();

        if (!SceneHome.IsHomeTutorial(false) && !EventTopModalSetting.IsOpenEventTopModal)
            yield return scene.PlayLoginBonus();
        yield return AppSceneManager.IsBusy ? ExecuteLoginBonus() : Unlock();
        Next(SequenceType.MAIN);
    }

    IEnumerator Unlock()
    {
        SetTouchEnable(false);
        scene.Sharpen();
        var isOpen = false;
        HomeUI.PlayHomeAnimation(HomeUI.HomeAnimationNumber.HOME_START, () => isOpen = true);
        yield return Wait.Until(() => isOpen);
        SetPhoneRenderType(PhoneUIManager.RenderType.TypeUI);
    }

    IEnumerator ExecuteLoginBonus()
    {
        HomeUI.SetCanvasLockScreenType = HomeUI.CanvasLockScreenType.LoginBonus;
        var isUnlocked = false;
        LineRootAnimation.OnFinishedLineInOneShot = () =>
        {
            isUnlocked = true;
            HomeUI.PlayHomeAnimation(HomeUI.HomeAnimationNumber.HOME_START, null);
        };
        yield return Wait.While(static () => !SceneManager.IsLoaded(SceneId.SceneLogin) && AppSceneManager.IsBusy);
        scene.Sharpen();
        yield return Wait.While(static () => SceneManager.IsLoaded(SceneId.SceneLogin) || AppSceneManager.IsBusy);
        scene.Blur();
        LineRootAnimation.OnFinishedLineInOneShot = null;
        SetTouchEnable(false);
        yield return Wait.Seconds(.4f);
        SetActiveCanvases(true, BG, CHARA, UI);
        NoticeWidManager.Enable = true;
        LoadingManager.SetSimpleLoading(false);
        // If the bonus was skipped before its window opened, home is still locked. Otherwise it stays blurred for what may open next.
        if (!isUnlocked)
            yield return Unlock();
    }
}
