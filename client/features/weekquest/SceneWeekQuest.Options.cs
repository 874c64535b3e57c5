namespace KITRA.SceneWeekQuest;

// What other screens set before they open the app.
public sealed partial class SceneWeekQuest
{
    /// <summary>The item that the player is collecting, and how many: a toast tells when they are there.</summary>
    public static int NeedItemId { get; set; }
    public static int NeedItemNum { get; set; }

    /// <summary>The order whose dialog opens by itself.</summary>
    public static int InitialWeekQuestId { get; set; }

    /// <summary>The item is wanted for raising a card's level limit, which the toast then says.</summary>
    public static bool IsLevelLimitExceed { get; set; }

    /// <summary>The map must be fetched again.</summary>
    public static bool IsNeedApi { get; set; }

    /// <summary>The order that was interrupted; its game starts again without costing week AP.</summary>
    public static int ResumeWeekQuestId { get; set; }

    /// <summary>The day has turned, and the player is being told.</summary>
    public static bool IsOpenUpdateModal { get; private set; }

    /// <summary>At the title: an order resumed before may have been given up or belong to another account.</summary>
    public static void ResetOption()
    {
        NeedItemId = 0;
        NeedItemNum = 0;
        InitialWeekQuestId = 0;
        IsLevelLimitExceed = false;
        IsNeedApi = false;
        ResumeWeekQuestId = 0;
    }
}
