namespace GameServer;

// They collect event points at their own pace.
static partial class Townsfolk
{
    const double FewestPointsADay = 4,
        MostPointsADay = 520;

    /// <summary>Brings their points and their last visits up to the present hour.</summary>
    public static void Play(Call call)
    {
        var hour = call.Now.UtcTicks / TimeSpan.TicksPerHour;
        if (!call.Game.Options.Townsfolk || call.Database.One<long>("SELECT value FROM fact WHERE name = 'townsfolk'") == hour)
            return;
        call.Database.Run("INSERT OR REPLACE INTO fact VALUES ('townsfolk', $1)", hour);
        var events = call.Game.Tables.All<MasterEvent.List>().FindAll(row => Wire.Date(row.start) <= call.Now && row.end != "");
        foreach (var (id, no) in All(call.Database))
        {
            var away = TimeSpan.FromHours(1 + (1 - Keenness(no)) * 40);
            call.Database.Run("UPDATE player SET last_login = $1 WHERE id = $2", (call.Now - away).UtcTicks, id);
            foreach (var row in events)
                if (PointsOf(no, row, call.Now) is > 0 and var points)
                    Rankings.Set(call, row, id, points);
        }
    }

    /// <summary>Everyone plays once a day at an hour of their own, and likes some rounds of events more than others.</summary>
    static long PointsOf(int no, MasterEvent.List row, DateTimeOffset now)
    {
        var start = Wire.Date(row.start)!.Value;
        var end = Wire.Date(row.end)!.Value;
        var days = ((now < end ? now : end) - start).TotalDays;
        var evenings = Math.Ceiling(days - no * 5 % 24 / 24.0);
        var round = (start - DateTimeOffset.UnixEpoch).Days;
        var liking = 0.7 + 0.6 * Keenness(no * 31 + round);
        return (long)(evenings * liking * (FewestPointsADay + (MostPointsADay - FewestPointsADay) * Math.Pow(Keenness(no), 3)));
    }
}
