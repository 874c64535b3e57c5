namespace Tests;

using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>The tests expect one clock and one way to write numbers, wherever they run.</summary>
static class SameEverywhere
{
    [ModuleInitializer]
    internal static void Begin()
    {
        Environment.SetEnvironmentVariable("TZ", "UTC");
        TimeZoneInfo.ClearCachedData();
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
