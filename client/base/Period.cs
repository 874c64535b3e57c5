namespace KITRA.App;

/// <summary>A time with a beginning and an end, either of which may be open.</summary>
public static class Period
{
    /// <summary>Open from the start on and closed at the very end; an empty text is no bound.</summary>
    public static bool IsOpen(string start, string end, DateTime now) =>
        (start == "" || now >= start.ToDateTime()) && (end == "" || now < end.ToDateTime());
}
