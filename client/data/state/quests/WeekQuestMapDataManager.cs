namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The map of the weekly quests, and when it is out of date.</summary>
public static class WeekQuestMapDataManager
{
    public static WeekQuestMap? Data { get; set; }
    public static DateTime NextUpdateTime { get; set; } = DateTime.MinValue;
    public static DateTime DataReceiveTime { get; set; } = DateTime.MinValue;

    public static void Set(WeekQuestMap? data) => Data = data;

    // Not the full time: that is when AP is full, and a map that opens before then would never be fetched.
    public static void Set(ApiResponseBase.ServerTime serverTime)
    {
        NextUpdateTime = serverTime.LoginBaseTime;
        DataReceiveTime = serverTime.BaseTime;
    }

    /// <summary>At the time of this answer the map's day was over.</summary>
    public static bool IsOutdatedAt(ApiResponseBase.ServerTime serverTime) => serverTime.BaseTime >= NextUpdateTime;

    public static void Reset()
    {
        Data = null;
        NextUpdateTime = DateTime.MinValue;
        DataReceiveTime = DateTime.MinValue;
    }
}
