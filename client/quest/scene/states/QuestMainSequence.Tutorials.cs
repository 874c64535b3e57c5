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
        LeadTo(MasterQuestDataManager.GetPartID_Tutorial23_15(), Say("TUTORIAL_MESSAGE_23_15", 5, Message.Position.Bottom), () =>
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.TeamEdit1, true)
        );

    /// <summary>Leads to the second duel.</summary>
    static IEnumerator Tutorial23_20() =>
        LeadTo(MasterQuestDataManager.GetPartID_Tutorial23_20(), Say("TUTORIAL_MESSAGE_23_20", 2, Message.Position.Center), () =>
            TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.TeamEdit2, true)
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

    static IEnumerator Say(string key, int count, Message.Position position)
    {
        if (TutorialManager.CreateMessage(null) is not { } message)
            yield break;
        message.SetPos(position);
        for (var i = 0; i < count; i++)
        {
            yield return message.Open(LocalizeManager.Get($"{key}_{i}"));
            yield return message.WaitTap();
        }
        yield return message.Close();
    }

    /// <summary>Shades the map but for one lantern, says what there is to say, and lets only that lantern be tapped.</summary>
    static IEnumerator LeadTo(int partID, IEnumerator? talk = null, Action? onTap = null)
    {
        // A shade whose only hole lies over nothing could never be left.
        if (ComaDataManager.GetTutorialComa(partID) is not { } lantern)
            yield break;
        NoticeWidManager.EnableNoticeToast = false;
        QuestSystem.SetScrollEnabled(false);
        var filter = TutorialManager.CreateFilter();
        yield return QuestSystem.AutoScreenScroll(partID);
        if (filter.Exists() && TutorialManager.CreateArrow(filter.Node) is { } arrow)
            SetArrowAndMaskInfo(arrow, filter, lantern);
        ComaDataManager.SetPartTapEvent_Tutorial(partID, () =>
        {
            TutorialManager.RemoveAll();
            QuestSystem.SetScrollEnabled(true);
            onTap?.Invoke();
        });
        if (talk == null)
            yield break;
        using (new Hold(Off.Taps))
            yield return talk;
        Message.PressIfTappedAwayOn(lantern.comaButton);
    }

    // All cameras see the same rectangle, and a hole follows its node.
    static void SetArrowAndMaskInfo(Arrow arrow, Filter filter, BaseComa lantern)
    {
        arrow.SetDir(ArrowDir.BottomRight);
        arrow.SetTarget(lantern.comaButton.Node, 16, -16);
        filter.SetUnmaskOval(lantern.tutorialHole);
    }
}
