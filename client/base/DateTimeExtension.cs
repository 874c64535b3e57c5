public static class DateTimeExtension
{
    public static DateTime ToLocalTime(this DateTime d) => d.ToUniversalTime().ToLocalTime();

    /// <summary>In the zone nine hours ahead, in which the server counts days.</summary>
    public static DateTime ToJst(this DateTime d) => d.ToUniversalTime().AddHours(9);
}
