namespace KITRA.SceneWeekQuest;

// Stand-in for weekquest: what a how-to-get row hands over; nobody reads it yet.
public sealed partial class SceneWeekQuest
{
    public static int NeedItemId { get; set; }
    public static int NeedItemNum { get; set; }
    public static int InitialWeekQuestId { get; set; }
    public static bool IsLevelLimitExceed { get; set; }
}
