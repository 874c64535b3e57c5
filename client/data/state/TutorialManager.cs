namespace KITRA.Tutorial;

using KITRA.Network.Api;
using Row = KITRA.Network.Response.Tutorial.List;

/// <summary>How far the player is in each tutorial: the server's numbers, kept until the next login.</summary>
public static class TutorialManager
{
    static readonly List<Row> tutorialSteps = [];

    public static void Reset() => tutorialSteps.Clear();

    public static void Set(KITRA.Network.Response.Tutorial? tutorial)
    {
        foreach (var row in tutorial?.list ?? [])
        {
            tutorialSteps.RemoveAll(known => known.type == row.type);
            tutorialSteps.Add(row);
        }
    }

    static int StepOf(TutorialType type) => tutorialSteps.Find(row => row.type == (int)type)?.step ?? 0;

    /// <summary>No other tutorial counts until the prologue is over.</summary>
    static bool Counts(TutorialType type) =>
        type == TutorialType.Prologue || StepOf(TutorialType.Prologue) > (int)TutorialStep.TeamEdit2;

    public static bool IsTutorial(TutorialType type, int step) => Counts(type) && StepOf(type) == step;

    public static bool IsTutorial(TutorialType type, TutorialStep step) => IsTutorial(type, (int)step);

    /// <summary>At this step or before it.</summary>
    public static bool IsTutorialLess(TutorialType type, int step) => Counts(type) && StepOf(type) <= step;

    public static bool IsTutorialLess(TutorialType type, TutorialStep step) => IsTutorialLess(type, (int)step);

    /// <summary>The last part that the tutorials lead through was played to its end.</summary>
    public static bool IsLastPartCleared =>
        QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: 1 };

    /// <summary>The player knows the map: from then on all apps and notices are there.</summary>
    public static bool IsQuestFinished => IsTutorial(TutorialType.Quest, TutorialStep.End) && IsLastPartCleared;

    /// <summary>Keeps the step, and tells the server unless another call does.</summary>
    public static void SetTutorialStep(TutorialType type, TutorialStep step, bool bRequest)
    {
        // Steps of the first start are of no interest later.
        if (type == TutorialType.Startup && !IsTutorialLess(TutorialType.Prologue, TutorialStep.AdvPrologue))
            return;
        if (tutorialSteps.Find(row => row.type == (int)type) is { } known)
            known.step = (int)step;
        else
            tutorialSteps.Add(new() { type = (int)type, step = (int)step });
        if (!bRequest)
            return;
        // Nothing waits for the answer, so a refusal must not interrupt the player.
        var api = new SystemStepTutorial { HandledStatuses = [AppStatus.Ignore] };
        api.post_data.tutorial_type = (int)type;
        api.post_data.tutorial_step = (int)step;
        api.Send(true);
    }
}
