namespace KITRA.App;

/// <summary>The server's time: what it last told plus the real time since; the device's until then.</summary>
public static partial class GameTimer
{
    /// <summary>The device's own clock; headless runs put the game's in its place.</summary>
    public static TimeProvider Device { get; set; } = TimeProvider.System;

    public static DateTime DeviceTime => Device.GetUtcNow().UtcDateTime;

    public static DateTime ServerBaseTime { get; private set; } = DateTime.MaxValue;

    /// <summary>The real-time clock when the server's time came.</summary>
    public static double StartupSettingElapsedTime { get; private set; }

    public static DateTime Now =>
        ServerBaseTime == DateTime.MaxValue ? DeviceTime : ServerBaseTime.AddSeconds(Clock.RealTime - StartupSettingElapsedTime);

    public static void SettingServerBaseTime(string base_time)
    {
        if (!base_time.TryDateTime(out var time))
        {
            Log.Error($"the server's time is unreadable: {base_time}");
            time = DeviceTime;
        }
        ServerBaseTime = time;
        StartupSettingElapsedTime = Clock.RealTime;
    }

    /// <summary>Before each test.</summary>
    internal static void Forget() => ServerBaseTime = DateTime.MaxValue;
}
