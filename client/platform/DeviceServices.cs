// What features ask the device about, by the names they know.

namespace VemraUtil.Locale
{
    using Engine;

    public static class LocaleInfo
    {
        public static string GetCurrentTimeZoneString() => Device.TimeZone;

        public static string GetCountryCode() => Device.Country;
    }
}

namespace VemraUtil.Battery
{
    using Engine;

    /// <summary>Reads the battery at intervals, for those who show it in every frame.</summary>
    public sealed class BatteryManager : BehaviourSingleton<BatteryManager>
    {
        float updateInterval = 1;
        double next;
        bool isRunning = true;

        /// <summary>0 to 100.</summary>
        public static float BatteryPower { get; private set; }
        public static bool IsChargingBattery { get; private set; }

        public static void StartBatteryManagement() => Instance.isRunning = true;

        protected override void OnCreate() => Read();

        protected override void OnFrame()
        {
            if (isRunning && Clock.RealTime >= next)
                Read();
        }

        void Read()
        {
            next = Clock.RealTime + updateInterval;
            BatteryPower = Device.BatteryLevel;
            IsChargingBattery = Device.IsCharging;
        }
    }
}

/// <summary>Rights that the device's owner can give.</summary>
public static class AndroidPermission
{
    public const string WRITE_EXTERNAL_STORAGE = "WRITE_EXTERNAL_STORAGE",
        POST_NOTIFICATIONS = "POST_NOTIFICATIONS";

    public static bool IsGranted(string permission) => Engine.Platform.Permissions.IsGranted(permission);

    /// <summary>The answer, "true" or "false", goes to a method of a node, both by name.</summary>
    public static void RequestPermission(string permission, string goName, string funcName) =>
        Engine.Platform.Permissions.Request(permission, goName, funcName);
}
