namespace KITRA.SceneQuest.UI.Event;

using KITRA.Localize;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Formats the texts that several event screens share.</summary>
public static class EventTexts
{
    public const string Blank = "-";

    public static string Format(string key, params object[] values) => string.Format(LocalizeManager.Get(key), values);

    /// <summary>Fills in year, month, day, hour and minute in the device's time zone.</summary>
    public static string Date(string key, DateTime utc)
    {
        var time = utc.ToLocalTime();
        return Format(key, time.Year, time.Month, time.Day, time.Hour, time.Minute);
    }

    /// <summary>Whole days from two days on; below that hours, minutes and seconds.</summary>
    public static string Countdown(TimeSpan left, Func<int, string> days, string timeKey) =>
        left.TotalDays >= 2 ? days((int)left.TotalDays) : Format(timeKey, (int)left.TotalHours, left.Minutes, left.Seconds);

    public static string Rank(EventData data, int rank) =>
        rank > 0 && data.IsJoining ? Format("EVENT_TOP_NOW_RANK_TEXT", rank) : Blank;
}
