namespace GameServer;

/// <summary>What happens by itself as time passes, brought up to date at the start of each call.</summary>
static class Days
{
    const string Greeted = "greeted";

    /// <summary>On how many days the player has come, today included.</summary>
    public static int Played(Call call) =>
        (int)call.Player.Look<Missions>().Done.GetValueOrDefault((int)Deed.Login) + (Today.Of(call)[Greeted] == 0 ? 1 : 0);

    public static void Begin(Call call)
    {
        Subscription.Lapse(call);
        var today = Today.Of(call);
        if (today[Greeted] == 0)
        {
            today[Greeted] = 1;
            Missions.PostUnclaimed(call);
            var last = Accounts.LastLogin(call, call.Player.Id);
            LoginBonuses.Stamp(call, new TimeSpan(call.Now.UtcTicks - last).Days);
            Missions.Count(call, Deed.Login);
        }
        Events.Settle(call);
        if (
            call.Path is "user/login" or "info/getHomeData" or "ranking/getList"
            || call.Path.Contains("Friend", StringComparison.Ordinal)
        )
            Townsfolk.Visit(call);
        Ap.Recover(call);
    }
}
