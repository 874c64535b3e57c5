namespace GameServer;

/// <summary>
/// The player's game day: it turns at four in the morning on the player's own clock. What is counted per day lives
/// here and starts anew with the day.
/// </summary>
sealed class Today
{
    public const int BorderHour = 4;

    /// <summary>As it was at the login.</summary>
    public int UtcOffsetMinutes { get; set; }

    /// <summary>It knows when summer time begins and ends. Where the server does not know it, the offset stays.</summary>
    public string TimeZone { get; set; } = "";

    /// <summary>Days since 1970; never goes back, so travelling west gives no second day.</summary>
    public int Day { get; set; }

    public SortedDictionary<string, int> Counts { get; set; } = [];

    public int this[string what]
    {
        get => Counts.GetValueOrDefault(what);
        set => Counts[what] = value;
    }

    public static Today Of(Call call)
    {
        var today = call.Player.Get<Today>();
        var day = today.DayOf(call.Now);
        if (day <= today.Day)
            return today;
        today.Day = day;
        today.Counts.Clear();
        return today;
    }

    /// <summary>Sunday is 0; 1970 began on a Thursday.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public int Weekday => (Day + 4) % 7;

    public int DayOf(DateTimeOffset time) => (int)Math.Floor((Local(time) - DateTimeOffset.UnixEpoch).TotalDays);

    /// <summary>When the next day begins.</summary>
    public DateTimeOffset End => WhenClockShows(DateTimeOffset.UnixEpoch.AddDays(Day + 1).AddHours(BorderHour));

    /// <summary>The date on the player's own clock, which turns some hours before the game day does.</summary>
    public DateTime DateOf(DateTimeOffset time) => (time + OffsetAt(time)).UtcDateTime.Date;

    public DateTimeOffset MidnightAfter(DateTimeOffset time) => WhenClockShows(DateOf(time).AddDays(1));

    public static BorderTime Border => new() { border_h = BorderHour };

    DateTimeOffset Local(DateTimeOffset now) => (now + OffsetAt(now)).AddHours(-BorderHour);

    DateTimeOffset WhenClockShows(DateTimeOffset local) => local - OffsetAt(local.AddMinutes(-UtcOffsetMinutes));

    TimeSpan OffsetAt(DateTimeOffset time) =>
        TimeZone != "" && TimeZoneInfo.TryFindSystemTimeZoneById(TimeZone, out var zone)
            ? zone.GetUtcOffset(time)
            : TimeSpan.FromMinutes(UtcOffsetMinutes);
}
