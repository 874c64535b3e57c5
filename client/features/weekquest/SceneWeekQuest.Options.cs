namespace KITRA.SceneWeekQuest;

using KITRA.SceneHome;

/// <summary>The app opens on the dialog of an order, for an item that the player is collecting: a toast tells when it is there.</summary>
public sealed record WeekQuestOpening(int InitialWeekQuestId) : AppOpening
{
    public int NeedItemId { get; init; }
    public int NeedItemNum { get; init; }

    /// <summary>The item is wanted for raising a card's level limit, which the toast then says.</summary>
    public bool IsLevelLimitExceed { get; init; }
}

// What has happened elsewhere since the app was last open.
public sealed partial class SceneWeekQuest
{
    /// <summary>The map must be fetched again.</summary>
    public static bool IsNeedApi { get; set; }

    /// <summary>The order that was interrupted; its game starts again without costing week AP.</summary>
    public static int ResumeWeekQuestId { get; set; }

    /// <summary>The day has turned, and the player is being told.</summary>
    public static bool IsOpenUpdateModal { get; private set; }

    /// <summary>At the title: an order resumed before may have been given up or belong to another account.</summary>
    public static void ResetOption()
    {
        IsNeedApi = false;
        ResumeWeekQuestId = 0;
    }
}
