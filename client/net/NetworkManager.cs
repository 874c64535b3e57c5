namespace KITRA.Network;

using KITRA.App;
using KITRA.Network.Api;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Carries every call to the server: six queues side by side, each one call at a time.</summary>
public partial class NetworkManager : BehaviourSingleton<NetworkManager>
{
    const int QueueCount = 6;

    // A newer one of these makes those still waiting pointless.
    static readonly HashSet<Type> cancelApis =
    [
        typeof(InfoGetHomeData),
        typeof(GachaGetList),
        typeof(CharacterGetPhone),
        typeof(InfoGetMissionTabList),
        typeof(CharacterGetChat),
        typeof(InfoGetJobList),
        typeof(InfoGetMissionList),
        typeof(CharacterGetCardStory),
        typeof(EventGetRevivalList),
        typeof(QuestGetChapter),
        typeof(UserGetFriendList),
        typeof(UserSearchFriend),
        typeof(UserAwaitingApprovalFriend),
        typeof(InfoGetTargetAccess),
    ];

    readonly List<ApiQueue>[] queueList = [.. Enumerable.Range(0, QueueCount).Select(_ => new List<ApiQueue>())];
    readonly Routine?[] loops = new Routine?[QueueCount];
    int requestCount,
        sendCount,
        latestChange,
        changeCount,
        currentPlayerId,
        id,
        generation;
    string currentSessionId = "";
    bool isClosed;

    public static int PlayerId => Instance.currentPlayerId;

    /// <summary>The stored master data is enciphered with it too.</summary>
    public static string ApiTripleDesKey { get; } = Deployment.Key("api");

    /// <summary>The server may have read it before a change that was answered after the call went out.</summary>
    static bool IsOvertaken(Api.Base api) => api.OnlyReads && api.ChangesAtSend != Instance.changeCount;

    /// <summary>Whether an answer's time and AP are newer than those the game has.</summary>
    internal static bool TakesTimeFrom(Api.Base api)
    {
        if (api.OnlyReads)
            return !IsOvertaken(api);
        if (api.SendOrder < Instance.latestChange)
            return false;
        Instance.latestChange = api.SendOrder;
        return true;
    }

    /// <summary>A call is on its way, or will be sent. Nobody carries those of a queue whose loop a fault has ended.</summary>
    public static bool IsConnecting =>
        Instance.queueList.Where((x, i) => x.Count > 0 && Instance.loops[i] is { IsRunning: true }).Any();

    public static bool ExistQueue<T>()
        where T : Api.Base => ExistQueue(typeof(T));

    public static bool ExistQueue(Type type) => Instance.queueList.Any(queue => queue.Exists(x => x.api.GetType() == type));

    public static void AddQueue(Api.Base api, QueueType queueType) => Instance.Add(api, queueType);

    void Add(Api.Base api, QueueType queueType)
    {
        if (isClosed)
        {
            api.Drop();
            return;
        }
        if (api.Post != null)
            api.Post.request_counter = ++requestCount;
        var index = queueType switch
        {
            // While the game closes no frame follows in which a queue could send its second call.
            _ when FrameLoop.IsQuitting => Shortest(0),
            QueueType.Sync => 0,
            QueueType.Async => 1,
            QueueType.Less => Shortest(0),
            QueueType.LessOnlyAsync => Shortest(1),
            _ => (int)queueType,
        };
        if (cancelApis.Contains(api.GetType()))
            foreach (var older in queueList.SelectMany(x => x).Where(x => x.api.GetType() == api.GetType() && x.api != api))
                older.api.Cancel();
        queueList[index].Add(new ApiQueue(api));
        Hub.CrashlyticsLog($"[NetworkManager.AddQueue] api={api.ApiPath} queue index={index}");
        // An idle loop begins at once: that saves the caller a frame.
        loops[index]?.Resume();
    }

    int Shortest(int from)
    {
        var best = from;
        for (var i = from + 1; i < QueueCount; i++)
            if (queueList[i].Count < queueList[best].Count)
                best = i;
        return best;
    }

    /// <summary>Empties the first async or the sync queue. The call that is on its way still ends, but is not sent again.</summary>
    public static void ClearQueue(bool bAsync)
    {
        var queue = Instance.queueList[bAsync ? 1 : 0];
        foreach (var entry in queue.Where(x => !x.IsSending).ToArray())
            Drop(queue, entry);
        queue.Clear();
    }

    static void Drop(List<ApiQueue> queue, ApiQueue q)
    {
        q.HasEnded = true;
        queue.Remove(q);
        q.api.Drop();
    }

    /// <summary>The account is gone: whoever still calls, by a clock or on coming back to the window, is dropped until <see cref="Reset"/>.</summary>
    public static void Close() => Instance.isClosed = true;

    /// <summary>Forgets the session and every call; those who wait for one are left behind with their scene.</summary>
    public static void Reset() => Instance.Restart();

    void Restart()
    {
        currentPlayerId = 0;
        currentSessionId = "";
        requestCount = 0;
        isClosed = false;
        generation++;
        foreach (var queue in queueList)
            queue.Clear();
        CloseModal();
        StopAllRoutines();
        StartLoop();
    }

    protected override void OnCreate() => LoadLog();

    protected override void OnPause() => SaveLog();

    /// <summary>One call on its way.</summary>
    public sealed partial class ApiQueue(Api.Base api)
    {
        internal readonly Api.Base api = api;
        internal int id,
            retryCount,
            readAgainCount;
        internal bool bFirstRequest = true,
            IsSending,
            HasEnded;
        internal string postJson = "";
    }
}
