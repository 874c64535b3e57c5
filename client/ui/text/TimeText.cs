namespace KITRA.Common;

using System.Globalization;

/// <summary>Dates, times of day and times left, as all screens write them: in the device's time zone.</summary>
public static class TimeText
{
    public static string Day(DateTime time) => Local(time, "yyyy/MM/dd");

    public static string DayAndTime(DateTime time) => $"{Day(time)} {Clock(time)}";

    public static string Clock(DateTime time) => Local(time, "H:mm");

    /// <summary>Month, day and weekday in the player's language.</summary>
    public static string Weekday(DateTime time) =>
        InLanguage(
            time,
            SaveData.Language switch
            {
                LanguageId.Japanese or LanguageId.Korean => "M'/'d (ddd)",
                LanguageId.ChineseTraditional => "M'/'d ddd",
                // Elsewhere some read the day first, so the month has its name.
                _ => "ddd d MMM",
            }
        );

    /// <summary>With year, month and weekday, as one would say it in the player's language.</summary>
    public static string LongDay(DateTime time) => InLanguage(time, "D");

    static string InLanguage(DateTime time, string format) =>
        time.ToLocalTime().ToString(format, CultureInfo.GetCultureInfo(Language.Of(SaveData.Language).Culture));

    static string Local(DateTime time, string format) => time.ToLocalTime().ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Fills a text's {0} to {5} with year, month, day, hour, minute and second.</summary>
    public static string Fill(string key, DateTime time)
    {
        var local = time.ToLocalTime();
        return LocalizeManager.Format(key, local.Year, local.Month, local.Day, local.Hour, local.Minute, local.Second);
    }

    /// <summary>Whole days while there are enough; below that hours, minutes and seconds.</summary>
    public static string Left(TimeSpan left, string daysKey, string clockKey, int leastDays = 2) =>
        left.Days >= leastDays
            ? LocalizeManager.FormatPlural(daysKey, left.Days)
            : LocalizeManager.Format(clockKey, (int)left.TotalHours, left.Minutes, left.Seconds);
}
