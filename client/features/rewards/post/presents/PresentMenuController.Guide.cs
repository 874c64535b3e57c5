namespace KITRA.ScenePost.UI;

using KITRA.SceneHome;
using KITRA.Tutorial;

// The guide to the present that comes with a new chapter.
public sealed partial class PresentMenuController
{
    /// <summary>The player has followed the guide to "claim all" and is now shown the way out.</summary>
    bool isWayHomeDue;

    static bool IsGuideDue =>
        SceneHome.HasPassed(ServerSettingType.ChapterReleaseDatetime)
        && TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.Start);

    /// <summary>With an empty box the guide would point at a disabled button, so its step is passed over.</summary>
    public void StartGuide()
    {
        if (!IsGuideDue)
            return;
        if (list.Count == 0)
            TutorialManager.SetTutorialStep(TutorialType.ReleaseChapter, TutorialStep.PostReceive, true);
        else
            StartRoutine(Tutorial27_1_0_0());
    }

    void EndFirstGuideStep()
    {
        if (!IsGuideDue)
            return;
        TutorialManager.SetTutorialStep(TutorialType.ReleaseChapter, TutorialStep.PostReceive, true);
        TutorialManager.RemoveAll();
        isWayHomeDue = true;
    }

    protected override void OnDestroy()
    {
        // The back key can close the app while the guide is still shown.
        if (IsGuideDue || isWayHomeDue)
            TutorialManager.RemoveAll();
        base.OnDestroy();
    }

    IEnumerator Tutorial27_1_0_0()
    {
        Lesson.PointAt(buttonReceiveAllPresent.Node, ArrowDir.BottomRight);
        return Lesson.Ask(null, "TUTORIAL_MESSAGE_27_1_0");
    }

    void Tutorial27_1_1()
    {
        if (!isWayHomeDue)
            return;
        header.headerCommon.SetHomeButton(TutorialManager.RemoveAll, true, true);
        Lesson.PointAt(header.headerCommon.ButtonHome?.Node, ArrowDir.TopRight);
    }
}
