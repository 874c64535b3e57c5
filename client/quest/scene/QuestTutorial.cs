namespace KITRA.SceneQuest;

using KITRA.Tutorial;

/// <summary>The places in the first two tutorials at which the map behaves differently.</summary>
public static class QuestTutorial
{
    public static bool IsPrologueOver => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.End);

    /// <summary>The prologue has just ended: the map stands at once, without its animations.</summary>
    public static bool IsStarting => IsPrologueOver && TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.Start);

    /// <summary>Both are over: notices, sales and prompts may appear.</summary>
    public static bool IsOver => IsPrologueOver && TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.End);
}
