namespace GameServer;

/// <summary>What a call does: reads and changes its player, and answers with records.</summary>
delegate Answer Handler(Call call);

/// <summary>Every call by its path.</summary>
static class Routes
{
    public static readonly Dictionary<string, Handler> All = new(StringComparer.Ordinal);

    /// <summary>Calls that come before a session exists.</summary>
    public static readonly HashSet<string> Open = ["system/getUrl", "user/connectPf", "user/login"];

    /// <summary>Calls that bring what a story has kept; all others are small.</summary>
    public static readonly HashSet<string> Large = ["scenario/break", "scenario/end"];

    static Routes()
    {
        foreach (
            var area in (Action<Dictionary<string, Handler>>[])
                [
                    Startup.Add,
                    Login.Add,
                    Devices.Add,
                    HomeData.Add,
                    Notices.Add,
                    Popups.Add,
                    Toasts.Add,
                    Access.Add,
                    Parts.Add,
                    Battles.Add,
                    Teams.Add,
                    Tries.Add,
                    StoryCalls.Add,
                    CardCalls.Add,
                    Gachas.Add,
                    BoxGachas.Add,
                    Shops.Add,
                    Sales.Add,
                    Missions.Add,
                    Presents.Add,
                    LoginBonuses.Add,
                    Jobs.Add,
                    WeekQuests.Add,
                    Events.Add,
                    Talks.Add,
                    Calls.Add,
                    Friends.Add,
                    Suggestions.Add,
                    CardStories.Add,
                    Movies.Add,
                    Dressup.Add,
                    Profile.Add,
                    Takeovers.Add,
                ]
        )
            area(All);
    }
}
