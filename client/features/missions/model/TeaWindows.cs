namespace KITRA.SceneMission;

using KITRA.Network.Response;

/// <summary>The daily hours in which AP can be claimed. They repeat every day and may run past midnight.</summary>
public static class TeaWindows
{
    /// <summary>The index of the window that holds this time, or -1. Its end is outside, as it is for the server.</summary>
    public static int IndexAt(MissionTab.TimeLimit[] windows, DateTime now) =>
        Array.FindIndex(windows, window => Since(window.StartTime, now) < Since(window.StartTime, window.EndTime));

    /// <summary>Whether the last claim was made since the window last opened.</summary>
    public static bool IsClaimed(MissionTab.TimeLimit window, DateTime lastClaim, DateTime now) =>
        lastClaim >= now - Since(window.StartTime, now);

    public static DateTime LastClaim(Mission mission) =>
        mission.time_limit_last_time == "" ? DateTime.MinValue : mission.TimeLimitLastTime;

    public static bool IsWaiting(MissionTab.TimeLimit[] windows, Mission mission, DateTime now) =>
        IndexAt(windows, now) is >= 0 and var index && !IsClaimed(windows[index], LastClaim(mission), now);

    static TimeSpan Since(DateTime start, DateTime time) =>
        new(((time - start).Ticks % TimeSpan.TicksPerDay + TimeSpan.TicksPerDay) % TimeSpan.TicksPerDay);
}
