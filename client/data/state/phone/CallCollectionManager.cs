namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Notice;

/// <summary>When each phone call and chat comes. Chats whose time has come are unlocked here; calls are rung by the home screen.</summary>
public sealed class CallCollectionManager : BehaviourSingleton<CallCollectionManager>
{
    static readonly EntryList<CallCollectionData> callCollections = new(x => x.CollectionID);

    // One pass over the list takes a second, however long it is.
    static int currentIndex;
    static float currentTime;

    public static void Set(ApiResponseBase.CallCollection? calls)
    {
        _ = Instance;
        foreach (var row in calls?.list ?? [])
            if (row is { collection_id: > 0 })
                callCollections.Take(row.collection_id, row);
    }

    public static void Reset()
    {
        callCollections.Clear();
        currentIndex = 0;
        currentTime = 0;
    }

    /// <summary>Marks a call or chat as handled.</summary>
    public static void Unlock(int collection_id)
    {
        if (callCollections.Get(collection_id) is { } call)
            call.IsUnlockProc = true;
    }

    /// <summary>Calls and chats whose time has come, without the handled ones if asked; null if the server has named none yet.</summary>
    public static List<CallCollectionData>? GetReleasedCallCollections(bool include_phone, bool include_sns, bool bCheckUnlock) =>
        callCollections.Count == 0
            ? null
            : callCollections.FindAll(x =>
                x.IsExceedReleaseTime
                && !(bCheckUnlock && x.IsUnlockProc)
                && (include_phone || !x.IsPhoneData)
                && (include_sns || !x.IsSnsData)
            );

    /// <summary>A phone call's time has come and it has not been handled.</summary>
    public static bool HasDueCall() =>
        callCollections.Find(static x => !x.IsUnlockProc && x.PhoneData != null && x.IsExceedReleaseTime) != null;

    protected override void OnFrame()
    {
        if (callCollections.Count == 0 || Notices.MustWait())
            return;
        currentTime += Clock.UnscaledDelta;
        List<int>? due = null;
        for (var limit = (int)(currentTime * callCollections.Count); currentIndex <= limit; currentIndex++)
        {
            if (currentIndex >= callCollections.Count)
            {
                currentIndex = 0;
                currentTime = 0;
                break;
            }
            var call = callCollections[currentIndex];
            if (call.IsUnlockProc || !call.IsSnsData || !call.IsExceedReleaseTime)
                continue;
            call.IsUnlockProc = true;
            (due ??= []).Add(call.CollectionID);
        }
        if (due != null)
            StartRoutine(UnlockedSnsScenario([.. due], () => Notices.Raise(ToastType.Chat, due[0])));
    }

    public static IEnumerator UnlockedSnsScenario(int[] collections, Action? action)
    {
        yield return new CharacterSelectCollection
        {
            post_data =
            {
                collection = [.. collections.Select(id => new CharacterSelectCollectionRequest.Collection { id = id })],
            },
        }.Send(false);
        action?.Invoke();
    }

    /// <summary>One call or chat.</summary>
    public sealed class CallCollectionData : Entry<ApiResponseBase.CallCollection.List>
    {
        /// <summary>Handled: the call has rung or the chat is unlocked. Later answers do not undo it.</summary>
        public bool IsUnlockProc { get; set; }

        public int CollectionID => Data?.collection_id ?? 0;
        public bool IsExceedReleaseTime => Data != null && Data.ReleaseDateTime <= GameTimer.Now;
        public CollectionType Type => (CollectionType)(ResponseCache.GetMasterCollection(CollectionID)?.collection_type ?? 0);
        public bool IsPhoneData => Type == CollectionType.Phone;
        public bool IsSnsData => Type == CollectionType.Chat;
        public MasterPhone.List? PhoneData =>
            IsPhoneData ? ResponseCache.MetaGetData?.GetPhoneByCollectionId(CollectionID) : null;
    }
}
