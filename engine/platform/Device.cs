namespace Engine;

using System.Globalization;
using static SDL.SDL3;

/// <summary>What the machine and its system say about themselves.</summary>
public static unsafe class Device
{
    const string UnknownCountry = "US";

    /// <summary>While set, the screen does not go dark for want of input; a minimised game does not hold it.</summary>
    public static bool KeepAwake
    {
        get;
        set
        {
            field = value;
            ApplyKeepAwake();
        }
    }

    /// <summary>Tells the system again, after the game was minimised or restored.</summary>
    internal static void ApplyKeepAwake()
    {
        if (Host.Current is WindowHost)
            _ = KeepAwake && !FrameLoop.IsPaused ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    /// <summary>Two letters, such as "ja".</summary>
    public static string Language => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName is var code and not "iv" ? code : "en";

    /// <summary>Two capital letters, such as "JP".</summary>
    public static string Country
    {
        get
        {
            try
            {
                return RegionInfo.CurrentRegion.TwoLetterISORegionName is { Length: 2 } code && code != "IV"
                    ? code
                    : UnknownCountry;
            }
            catch (ArgumentException)
            {
                return UnknownCountry;
            } // a system without any region
        }
    }

    /// <summary>Such as "Asia/Tokyo", on all systems.</summary>
    public static string TimeZone =>
        TimeZoneInfo.TryConvertWindowsIdToIanaId(TimeZoneInfo.Local.Id, out var name) ? name : TimeZoneInfo.Local.Id;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>0 to 100; 100 where there is no battery.</summary>
    public static int BatteryLevel => Battery().Level;

    public static bool IsCharging => Battery().IsCharging;

    public static string Clipboard
    {
        get => Host.Current?.Clipboard ?? "";
        set
        {
            if (Host.Current is { } host)
                host.Clipboard = value;
        }
    }

    /// <summary>A keyboard on the screen would cover so much; here it is a real one.</summary>
    public static float KeyboardHeight => 0;

    static (int Level, bool IsCharging) Battery()
    {
        if (Host.Current is not { Headless: false })
            return (100, false);
        int percent;
        var state = SDL_GetPowerInfo(null, &percent);
        return (
            percent is >= 0 and <= 100 ? percent : 100,
            state is SDL.SDL_PowerState.SDL_POWERSTATE_CHARGING or SDL.SDL_PowerState.SDL_POWERSTATE_CHARGED
        );
    }
}
