using System.Globalization;
using KITRA.App;

/// <summary>Reads what travels as text.</summary>
public static partial class StringExtension
{
    const string DateFormat = "yyyy-MM-dd HH:mm:ss zzz";

    /// <summary>The instant in UTC; an unreadable text gives the device's time, so test for an empty one first.</summary>
    public static DateTime ToDateTime(this string? str) => str.TryDateTime(out var time) ? time : GameTimer.DeviceTime;

    public static bool TryDateTime(this string? str, out DateTime ret) =>
        DateTime.TryParseExact(str, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out ret);

    /// <summary>The form in which dates travel.</summary>
    public static string ToDateText(this DateTime time) => time.ToString(DateFormat, CultureInfo.InvariantCulture);
}
