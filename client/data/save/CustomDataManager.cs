namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Api;

/// <summary>Tells the home screen whether something has changed since it last fetched its data.</summary>
public static class CustomDataManager
{
    static DateTime lastUpdate = DateTime.MaxValue,
        nextRelease = DateTime.MaxValue,
        lastCheckDate = DateTime.MinValue;

    public static void Set(ApiResponseBase.Custom custom)
    {
        // An empty text keeps the earlier date.
        if (custom.last_update != "")
            lastUpdate = custom.LastUpdate;
        if (custom.next_release != "")
            nextRelease = custom.NextRelease;
    }

    /// <summary>
    /// With an update at 10:00 and a check at 9:00, this turns true at 10:00 and false after
    /// UpdateCache. A passed nextRelease keeps it true whatever the last check, until Set brings a
    /// later one.
    /// </summary>
    public static bool IsNeedSync() => lastCheckDate < lastUpdate && GameTimer.Now >= lastUpdate || GameTimer.Now >= nextRelease;

    public static void UpdateCache() => lastCheckDate = GameTimer.Now;

    public static void Reset()
    {
        lastUpdate = DateTime.MaxValue;
        nextRelease = DateTime.MaxValue;
        lastCheckDate = DateTime.MinValue;
    }
}
