namespace KITRA.Network;

/// <summary>How a call ended.</summary>
public enum Status
{
    Success,
    Timeout,
    NetworkError,
    ApiError,
    NetworkNoReachable,
    NullResponse,
    ZeroStatus,
    None,
}

/// <summary>The queue a call is put into: by number, the first of its kind, or the shortest.</summary>
public enum QueueType
{
    SyncQueue,
    AsyncQueue1,
    AsyncQueue2,
    AsyncQueue3,
    AsyncQueue4,
    AsyncQueue5,
    Sync,
    Async,
    Less,
    LessOnlyAsync,
}
