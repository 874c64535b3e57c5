/*
 * Ties three lessons to a tutorial type and step, asking TutorialManager at each read, so that an
 * answer is not kept after the player moves on.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Tutorial;

/// <summary>Which lesson about battle preparation the player is due.</summary>
static class PrepareTutorials
{
    public static bool IsFirstTour => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.TeamEdit1);
    public static bool IsStickTour => TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.TeamEdit2);
    public static bool IsSkipLesson => TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.Adv1_7);
}
