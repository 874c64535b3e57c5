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
            Accounts.WasHere(call, id, LastVisit(no, call.Now));
        events.ForEach(row => Collect(call, row));
    }

    /// <summary>Plays an earlier run of an event to its end, if no player was here to see that.</summary>
    public static void PlayToEnd(Call call, MasterEvent.List row, string start) =>
        Collect(
            call,
            new()
            {
                id = row.id,
                start = start,
                end = Wire.Date(Wire.Date(start) + (Wire.Date(row.end) - Wire.Date(row.start))),
            }
        );

    static void Collect(Call call, MasterEvent.List run)
    {
        foreach (var (id, no) in All(call.Database))
            if (PointsOf(no, run, call.Now) is > 0 and var points)
                Rankings.Set(call, run, id, points);
    }

    /// <summary>Everyone comes on five days of six, a little sooner or later each time.</summary>
    static DateTimeOffset LastVisit(int no, DateTimeOffset now)
    {
        DateTimeOffset On(int day) => DateTimeOffset.UnixEpoch.AddDays(day + no * 7 % 24 / 24.0 + Keenness(no * 31 + day) / 3);
        var day = (now - DateTimeOffset.UnixEpoch).Days;
        while ((no + day) % 6 == 0 || On(day) > now)
            day--;
        return On(day);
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
