namespace KITRA.Util.Ad.Event;

using System.Globalization;
using System.Text.RegularExpressions;
using KITRA.Util.Ad.Placement;
using VemraUtil.Pf;

/// <summary>The one place through which the client reports events and failures to the outside.</summary>
public static partial class Manager
{
    /// <summary>Low-memory notices that come within this many seconds belong together.</summary>
    const double LowMemoryRun = 60;
    const string TrackerKey = "kAdjustTrackerName";

    static bool isLinkRead,
        isLowMemoryWatched;
    static double lastTime = double.NegativeInfinity;
    static int continueCount;

    [GeneratedRegex(@"popupid=(?<id>\d+)")]
    private static partial Regex PopupLink();

    /// <summary>The server popup that the launching link asks for; 0 for none.</summary>
    public static int PopupId { get; private set; }

    /// <summary>What brought the player to the game, as last heard.</summary>
    public static string AdjustTrackerName
    {
        get => Preferences.GetText(TrackerKey);
        private set => Preferences.SetText(TrackerKey, value);
    }

    /// <summary>Sees whether failures can be reported; if not, the game goes on without.</summary>
    public static IEnumerator RootInit()
    {
        var isChecked = false;
        Platform.Reports.Check(isAvailable =>
        {
            if (!isAvailable)
                Log.Error("failures cannot be reported");
            isChecked = true;
        });
        yield return Wait.Until(() => isChecked);
    }

    /// <summary>Starts what the title needs from outside; the login waits for it.</summary>
    public static IEnumerator Init()
    {
        if (!isLinkRead)
            OpenLink(Platform.DeepLink);
        isLinkRead = true;
        if (Platform.Reports.Tracker is { Length: > 0 } tracker && tracker != AdjustTrackerName)
            AdjustTrackerName = tracker;
        if (!AppLovinManager.IsInitialized)
            AppLovinManager.Init(null);
        yield return Wait.Until(() => AppLovinManager.IsInitialized);
    }

    public static IEnumerator WaitInitAndLaunch()
    {
        yield return Init();
        AppLovinManager.SetUserId(ZorPlugin.AuthCode);
        Launch();
    }

    /// <summary>A link without a popup forgets that of an earlier one.</summary>
    internal static void OpenLink(string link) =>
        PopupId = int.TryParse(PopupLink().Match(link).Groups["id"].Value, CultureInfo.InvariantCulture, out var id) ? id : 0;

    // ---- failures

    /// <summary>A line that helps to understand a later failure. Callers leave secrets out.</summary>
    public static void CrashlyticsLog(string message)
    {
        if (Platform.Reports.IsReady)
            Platform.Reports.Line(message);
    }

    /// <summary>A value that goes with the reports from now on.</summary>
    public static void CrashlyticsSetCustomKey(string key, string value)
    {
        if (Platform.Reports.IsReady)
            Platform.Reports.SetKey(key, value);
    }

    /// <summary>A failure that the game survived.</summary>
    public static void CrashlyticsLogException(Exception exception)
    {
        Log.Error("survived", exception);
        CrashlyticsReport(exception);
    }

    /// <summary>A mishap that is worth a report but is no fault of the game, such as a declined card.</summary>
    public static void CrashlyticsReport(Exception exception)
    {
        if (Platform.Reports.IsReady)
            Platform.Reports.Failure(exception);
    }

    public static void SetLowMemoryCallback()
    {
        if (isLowMemoryWatched)
            return;
        isLowMemoryWatched = true;
        Host.LowMemory += ApplicationLowMemoryProc;
    }

    internal static void ApplicationLowMemoryProc()
    {
        var now = Clock.RealTime;
        if (now - lastTime > LowMemoryRun)
        {
            lastTime = now;
            continueCount = 0;
        }
        continueCount++;
        CrashlyticsSetCustomKey("LowMemory_SystemMemorySize", Device.MemoryMegabytes.ToString(CultureInfo.InvariantCulture));
        CrashlyticsSetCustomKey("LowMemory_ContinueCount", continueCount.ToString(CultureInfo.InvariantCulture));
        CrashlyticsLogException(new InvalidOperationException("Application.lowMemory Callbacked."));
    }

    /// <summary>Before each test.</summary>
    internal static void Forget()
    {
        isLinkRead = false;
        PopupId = 0;
        lastTime = double.NegativeInfinity;
        continueCount = 0;
    }
}
