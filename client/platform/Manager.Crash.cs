namespace KITRA.Util.Ad.Event;

using Engine;

/// <summary>The one place through which the client reports events and failures.</summary>
public static partial class Manager
{
    static readonly Dictionary<string, string> customKeys = [];

    /// <summary>A line that helps to understand a later failure. Callers leave secrets out.</summary>
    public static void CrashlyticsLog(string message) => Log.Info(message);

    /// <summary>A value that goes with the reports from now on.</summary>
    public static void CrashlyticsSetCustomKey(string key, string value) => customKeys[key] = value;

    /// <summary>A failure that the game survived.</summary>
    public static void CrashlyticsLogException(Exception exception) =>
        Log.Error(string.Join(' ', customKeys.Where(x => x.Value != "").Select(x => $"{x.Key}={x.Value}").Prepend("survived")), exception);

    /// <summary>Waits until the back end has said whether it is ready.</summary>
    public static System.Collections.IEnumerator RootInit() { yield break; }
}
