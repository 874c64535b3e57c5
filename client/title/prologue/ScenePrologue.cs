namespace KITRA.ScenePrologue;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Tutorial;
using KITRA.Util.PushNofitication;
using VemraUtil.Scene;
using QuestApi = KITRA.SceneQuest.ApiManager;

/// <summary>A new player's first evening. Each visit does what belongs to the prologue's step, then leaves for a story or home.</summary>
public sealed partial class ScenePrologue : SceneBase
{
    /// <summary>How far an opening story has come in this run; after a restart it plays again.</summary>
    enum StoryState
    {
        NotStarted,
        Started,

        /// <summary>It broke down the first time. After a second time the evening goes on without it.</summary>
        Repeated,
        Ended,
    }

    static StoryState stepAdvPrologue,
        stepAdv1_2,
        stepAdv1_3;

    public string moviePrefab = "",
        nameEditPrefab = "";
    public required Node canvasUI;

    public static void Reset()
    {
        stepAdvPrologue = StoryState.NotStarted;
        stepAdv1_2 = StoryState.NotStarted;
        stepAdv1_3 = StoryState.NotStarted;
    }

    static bool IsAt(TutorialStep step) => TutorialManager.IsTutorial(TutorialType.Prologue, step);

    static int OpeningPart(int index) => MasterQuestDataManager.GetOpeningPartID()?[index] ?? 0;

    protected override IEnumerator? OnFirstFrame() => Rescue.Need(Run());

    IEnumerator Run()
    {
        if (IsAt(TutorialStep.Start))
            yield return FirstStart();
        // Without a name: the evening begins anew at the title.
        if (IsAt(TutorialStep.Start))
            yield break;
        if (IsAt(TutorialStep.PushNotification))
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv1_2, true);

        if (IsAt(TutorialStep.AdvPrologue))
            yield return Advance(ref stepAdvPrologue, OpeningPart(0), TutorialStep.Home1);
        else if (IsAt(TutorialStep.Adv1_2))
            yield return Advance(ref stepAdv1_2, OpeningPart(1), TutorialStep.HomeChat);
        else if (IsAt(TutorialStep.Adv1_3))
            yield return Advance(ref stepAdv1_3, MasterQuestDataManager.GetOpeningPartID_1_3(), TutorialStep.Home2);
        else
            GoHome();
    }

    /// <summary>Starts the story on the first visit. After it, or if there is no story, returns the routine that ends its part.</summary>
    static IEnumerator? Advance(ref StoryState state, int partId, TutorialStep next)
    {
        StopSound();
        LoadingManager.SetSimpleLoading(true);
        var visit = state switch
        {
            StoryState.NotStarted => StoryState.Started,
            StoryState.Started when !Adv.Manager.HasEnded => StoryState.Repeated,
            _ => StoryState.Ended,
        };
        if (visit != StoryState.Ended && ExecAdv(partId))
        {
            state = visit;
            return null;
        }
        state = StoryState.Ended;
        return EndPart(partId, next);
    }

    static bool ExecAdv(int partId)
    {
        if (
            partId < 1
            || MasterQuestDataManager.GetPartScenario(partId) is not [var first, ..]
            || ResponseCache.GetMasterScenario(first.id) is not { } scenario
        )
            return false;
        SceneManager.StartCoroutineByInstance(
            QuestApi.QuestStartPart(partId, 0, 0, bAsync: false, isDrawLoading: false, isBattle: false)
        );
        Adv.Manager.PlayWithScene(scenario.scenario_code, SceneId.ScenePrologue, bParameter: true);
        return true;
    }

    static IEnumerator EndPart(int partId, TutorialStep tutorialStep)
    {
        if (partId > 0)
        {
            QuestClearDataManager.UpdatePartInfo_Local(partId, true, false, -1);
            var call = new QuestEndPart();
            call.post_data.part_id = partId;
            call.post_data.tutorial_type = (int)TutorialType.Prologue;
            call.post_data.tutorial_step = (int)tutorialStep;
            yield return call.Send(QueueType.Sync);
        }
        // Also after a failure: the player moves on, and a later call tells the server.
        TutorialManager.SetTutorialStep(TutorialType.Prologue, tutorialStep, false);
        GoHome();
    }

    static void GoHome()
    {
        // Nobody else would, had there been no story to open the screen again.
        UI.Fade.In(0);
        SceneManager.Load(SceneId.SceneHome, false, false);
    }

    static void StopSound()
    {
        Sound.Manager.StopBGM(0, true);
        Sound.Manager.StopVoice();
    }

    /// <summary>After the first call: offers notifications, then leads on to the second story.</summary>
    public static IEnumerator TutorialPushNotification()
    {
        var offer = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get("TUTORIAL_MODAL_TEXT_23_10_2"),
            LocalizeManager.Get("TUTORIAL_MODAL_BUTTON_23_10"),
            PushNotificationManager.Initialize
        );
        yield return Wait.While(() => offer.Exists());
        if (OpeningPart(1) is > 0 and var partId)
            yield return QuestApi.QuestStartPart(
                partId,
                (int)TutorialType.Prologue,
                (int)TutorialStep.Adv1_2,
                bAsync: false,
                isDrawLoading: true,
                isBattle: false
            );
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv1_2, false);
        yield return LoadingManager.SetScreenCaptureLoading();
        SceneManager.LoadAsync(SceneId.ScenePrologue, false, false);
    }
}
