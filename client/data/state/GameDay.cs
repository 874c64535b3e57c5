namespace KITRA.Data;

using KITRA.App;

/// <summary>The player's day as the server counts it: it turns in the small hours, not at midnight.</summary>
public static class GameDay
{
    public static bool HasTurnedSince(DateTime time) => Of(GameTimer.Now) > Of(time);

    /// <summary>Until the next one begins.</summary>
    public static TimeSpan Left => Of(GameTimer.Now).AddDays(1) - SinceTurn(GameTimer.Now);

    static DateTime Of(DateTime time) => SinceTurn(time).Date;

    /// <summary>The time on a clock that shows midnight when the day turns.</summary>
    static DateTime SinceTurn(DateTime time)
    {
        var turn = ResponseCache.UserLogin?.border_time;
        return time.ToLocalTime().AddHours(-(turn?.border_h ?? 0)).AddMinutes(-(turn?.border_m ?? 0));
    }
}
