public static class DateTimeExtension
{
    public static DateTime ToLocalTime(this DateTime d) => d.ToUniversalTime().ToLocalTime();
}
