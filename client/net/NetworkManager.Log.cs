namespace KITRA.Network;

using System.Globalization;
using System.Text;
using KITRA.App;

public partial class NetworkManager
{
    const int MaxLogs = 20;

    static int currentLogId;
    NetworkLogList logList = new();

    static string LogPath => Path.Combine(Files.Persistent, Crypt.MD5.Hash("network_log"));

    /// <summary>A line that the server gets with the next call.</summary>
    public static void AddNetworkLog(string text)
    {
        var time = GameTimer.Device.GetLocalNow().ToString("yyyy-MM-dd HH:mm:ss.fff zzz", CultureInfo.InvariantCulture);
        var logs = Instance.logList.logs;
        logs.Add(
            new NetworkLog
            {
                id = ++currentLogId,
                log_time = time,
                text = text,
            }
        );
        Trim(logs);
    }

    public static void AddNetworkLog(string proc, long time) => AddNetworkLog($"{proc} time={time} ms");

    static void Trim(List<NetworkLog> logs) => logs.RemoveRange(0, Math.Max(0, logs.Count - MaxLogs));

    void SetLogText(ApiQueue q)
    {
        q.api.Post!.log_text = Json.Write(logList);
        q.savedLogs = logList.logs;
        logList = new NetworkLogList();
    }

    /// <summary>Lines that went out with a failed call go out again with a later one.</summary>
    void RevertLogs(ApiQueue q)
    {
        if (q.savedLogs.Count == 0)
            return;
        logList.logs = [.. logList.logs.Concat(q.savedLogs).OrderBy(x => x.id)];
        q.savedLogs = [];
        Trim(logList.logs);
    }

    void LoadLog()
    {
        logList = Files.Read(LogPath, bytes =>
            Json.Read<NetworkLogList>(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(LogKey, bytes)))
        ) ?? new();
        Trim(logList.logs);
    }

    /// <summary>Calls on their way may yet fail, so their lines are kept too.</summary>
    void SaveLog()
    {
        var all = new NetworkLogList { logs = [.. logList.logs, .. queueList.SelectMany(x => x).SelectMany(x => x.savedLogs)] };
        try
        {
            Files.Write(LogPath, Crypt.TripleDES.Encrypt(LogKey, Json.Write(all)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The network log cannot be saved", e);
        }
    }

    static string LogKey => Deployment.Key("networkLog");

    public class NetworkLogList
    {
        public List<NetworkLog> logs = [];
    }

    public class NetworkLog
    {
        public int id;
        public string log_time = "",
            text = "";
    }

    public sealed partial class ApiQueue
    {
        internal List<NetworkLog> savedLogs = [];
    }
}
