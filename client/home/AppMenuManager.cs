namespace KITRA.SceneHome.UI;

using KITRA.Data;
using KITRA.Network;
using KITRA.Tutorial;

/// <summary>The app grid of the home screen.</summary>
public partial class AppMenuManager
{
    public static bool IsFinishedCompulsoryTutorial() => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End);

    /// <summary>From then on all apps and notices are there.</summary>
    public static bool IsFinishedQuestTutorial() =>
        TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.End)
        && QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: 1 };
}
