namespace KITRA.SceneWeekQuest;

// Stand-in for weekquest: what home hands over; nobody reads it yet.

/// <summary>The weekly quest app.</summary>
public sealed partial class SceneWeekQuest
{
    public static int ResumeWeekQuestId { get; set; }
    public static bool IsNeedApi { get; set; }
}
