namespace KITRA.SceneQuest.Sequence;

using KITRA.App;
using KITRA.Common;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.Coma;
using KITRA.Tutorial;
using Home = KITRA.SceneHome.SceneHome;

public sealed partial class QuestMainSequence
{
    static bool IsChapterReleased =>
        ServerSettingManager.GetDateTime(ServerSettingType.ChapterReleaseDatetime, out var date) && GameTimer.Now >= date;

    /// <summary>Starts at most one. Pages are waited for; the others end with a tap on a lantern.</summary>
    IEnumerator StartTutorial()
    {
        if (TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit1))
            mainScene.StartRoutine(Tutorial23_15());
        else if (!QuestTutorial.IsPrologueOver)
            yield break;
        else if (IsChapterReleased && QuestTutorial.IsOver && IsReleaseStep(TutorialStep.Start))
            Home.PlayHomeScene(true, false, false, 0);
        else if (IsReleaseStep(TutorialStep.EndIntroTutorial))
            mainScene.StartRoutine(QuestTutorial.IsStarting ? Tutorial23_20() : Tutorial_Adv_1_7());
        else if (IsReleaseStep(TutorialStep.Adv1_7))
            mainScene.StartRoutine(Tutorial_Battle_1_8());
        else if (!QuestTutorial.IsOver)
            mainScene.StartRoutine(Tutorial23_20());
        else if (TutorialManager.IsTutorial(TutorialType.Home, TutorialStep.Start))
            yield return ExplainHome();
        else if (
            TutorialManager.IsTutorial(TutorialType.SecretMap, TutorialStep.Start)
            // The pages point at the map's corner, which events' maps don't have.
            && ComaDataManager.Map.IsMain
            && QuestClearDataManager.IsClearChapter1_Tutorial23_24()
        )
            yield return Tutorial23_24();
    }

    static bool IsReleaseStep(TutorialStep step) => TutorialManager.IsTutorial(TutorialType.ReleaseChapter, step);

    /// <summary>Explains the map and leads to the first duel.</summary>
    static IEnumerator Tutorial23_15() =>
        LeadTo(
            MasterQuestDataManager.GetPartID_Tutorial23_15(),
            Lesson.Ask(Message.Position.Bottom, "TUTORIAL_MESSAGE_23_15_*"),
            () => TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.TeamEdit1, true)
        );

    /// <summary>Leads to the second duel.</summary>
    static IEnumerator Tutorial23_20() =>
        LeadTo(
            MasterQuestDataManager.GetPartID_Tutorial23_20(),
            Lesson.Ask(Message.Position.Center, "TUTORIAL_MESSAGE_23_20_*"),
            () => TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.TeamEdit2, true)
        );

    static IEnumerator Tutorial_Adv_1_7() => LeadTo(MasterQuestDataManager.GetPartID_Tutorial27_Adv_1_7());

    static IEnumerator Tutorial_Battle_1_8() => LeadTo(MasterQuestDataManager.GetPartID_Tutorial27_Battle_1_8());

    /// <summary>The pages about secret maps.</summary>
    static IEnumerator Tutorial23_24()
    {
        using var hold = new Hold(Off.Notices);
        // The toast that announces the map would lie over the pages' button.
        using (new Hold(Off.Taps))
            yield return Wait.While(() => ToastCommonManager.IsToastNow);
        yield return TutorialManager.OpenModal(TutorialType.SecretMap, TutorialStep.Start, null);
        TutorialManager.SetTutorialStep(TutorialType.SecretMap, TutorialStep.EndIntroTutorial, true);
    }

    static IEnumerator ExplainHome()
    {
        using var hold = new Hold(Off.Notices);
        yield return TutorialManager.OpenModal(TutorialType.Home, TutorialStep.Start, null);
        TutorialManager.SetTutorialStep(TutorialType.Home, TutorialStep.EndIntroTutorial_Home_FromQuest, true);
    }

    /// <summary>Lets only one lantern be tapped, and says so.</summary>
    static IEnumerator LeadTo(int partID, IEnumerator? talk = null, Action? onTap = null)
    {
        // A shade whose only hole lies over nothing could never be left.
        if (ComaDataManager.GetTutorialComa(partID) is not { } lantern)
            yield break;
        NoticeWidManager.EnableNoticeToast = false;
        Lesson.Light();
        yield return QuestSystem.AutoScreenScroll(partID);
        Lesson.PointAt(lantern.comaButton.Node, ArrowDir.BottomRight, new(16, -16));
        TutorialManager.CreateFilter()?.SetUnmaskOval(lantern.tutorialHole);
        ComaDataManager.SetPartTapEvent_Tutorial(partID, () =>
        {
            TutorialManager.RemoveAll();
            onTap?.Invoke();
        });
        yield return talk;
    }
}
