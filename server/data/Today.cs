namespace GameServer;

using System.Globalization;

/// <summary>
/// The player's game day: it turns at four in the morning on the player's own clock. What is counted per day lives
/// here and starts anew with the day.
/// </summary>
sealed class Today
{
    public const int BorderHour = 4;

    /// <summary>How far the player's clock was from universal time at the login.</summary>
    public int UtcOffsetMinutes { get; set; }

    /// <summary>Tells when summer time begins and ends. Empty if the server cannot go by it: then the offset stays.</summary>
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

    /// <summary>Takes the device's own time. Its zone counts only if by the server's rules it has that time, too.</summary>
    public void SetClock(string now, string zoneName)
    {
        _ = DateTimeOffset.TryParse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var local);
        UtcOffsetMinutes = (int)local.Offset.TotalMinutes;
        TimeZone = ZoneOf(zoneName)?.GetUtcOffset(local) == local.Offset ? zoneName : "";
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

    TimeSpan OffsetAt(DateTimeOffset time) => ZoneOf(TimeZone)?.GetUtcOffset(time) ?? TimeSpan.FromMinutes(UtcOffsetMinutes);

    /// <summary>By a name such as "Europe/Berlin". The system looks for a file of that name, which must not lead elsewhere.</summary>
    static TimeZoneInfo? ZoneOf(string name) =>
        name != ""
        && !name.StartsWith('/')
        && name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '/' or '_' or '-' or '+')
        && TimeZoneInfo.TryFindSystemTimeZoneById(name, out var zone)
            ? zone
            : null;
}
