namespace KITRA.SceneHome.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest;
using KITRA.SceneWeekQuest;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>Every arrival: fetches the data, offers to resume an interrupted play, and builds the screen.</summary>
public sealed partial class BeginSequence : HomeSequenceBase
{
    bool isRestartTutorialAdv23_18,
        isRestartQuest,
        isRestartSuggestion,
        isRestartWeekQuest;

    public override IEnumerator Execute()
    {
        NoticeWidManager.EnableNoticeToast = false;
        LoadingManager.AddProgressCount();
        yield return scene.CallApiByStartHome(false);

        if (
            AppMenuManager.IsFinishedCompulsoryTutorial()
            && TutorialManager.IsTutorialLess(TutorialType.Quest, TutorialStep.TeamEdit2)
        )
        {
            SceneManager.Load(SceneId.SceneQuest, false, false);
            yield break;
        }
        if (scene.Arrival.IsFromTitle)
        {
            // A question is no step of loading.
            LoadingManager.SetTouchBlock(true);
            yield return CheckSaveData(
                () => isRestartTutorialAdv23_18 = true,
                () => isRestartQuest = true,
                null,
                () => isRestartSuggestion = true,
                null,
                () => isRestartWeekQuest = true
            );
            LoadingManager.SetSimpleLoading(true, bProgress: true);
        }
        if (isRestartTutorialAdv23_18)
        {
            // Started on its own, because it goes on after home has gone.
            yield return SceneManager.StartCoroutineByInstance(SceneQuest.Option.StartPart_Tutorial23_18());
            if (SceneManager.IsLoading)
                yield break;
        }
        if (isRestartQuest)
        {
            bool? isBooting = null;
            QuestPartSaveSystem.instance.Boot(loads => isBooting = loads);
            yield return Wait.Until(() => isBooting != null);
            if (isBooting == true)
                yield break;
        }

        SetTouchEnable(false);
        HomeUI.Initialize();
        yield return HomeSystem.Initialize(scene.Arrival);
        if (isRestartSuggestion)
        {
            SkipLockScreen();
            Next(SequenceType.SKINSHIP);
        }
        else if (isRestartWeekQuest)
        {
            SkipLockScreen();
            SceneWeekQuest.ResumeWeekQuestId = ResponseCache.InfoGetHomeData!.week_quest_save.week_quest_id;
            AppSceneManager.LoadAppScene(SceneId.SceneDailyQuest, null);
            Next(SequenceType.APP_SCREEN);
        }
        else
            yield return Arrive();
    }

    IEnumerator Arrive()
    {
        SetProgressText("LOADING_TEXT_GETLOGINBONUSLIST");
        yield return scene.CallLoginBonus();
        LoadingManager.AddProgressCount();
        var isLocked = scene.Arrival.IsLocked;
        if (!isLocked)
        {
            SkipLockScreen();
            SetPhoneRenderType(PhoneUIManager.RenderType.TypeUI);
            HomeUI.PlayHomeAnimation(HomeUI.HomeAnimationNumber.HOME_IN, null);
        }
        else if (PhoneUIManager.Instance is { } frame)
            frame.CurrentCanvasType = PhoneUIManager.CanvasType.FrontLockScreen;
        StopOtherSounds();
        LoadingManager.SetSimpleLoading(false);
        Next(isLocked ? SequenceType.LOCK_SCREEN : SequenceType.MAIN);
    }

    void SkipLockScreen()
    {
        HomeUI.SetAvtiveUI(HomeUI.UINumber.LOCK_SCREEN, false);
        scene.Sharpen();
    }
}
