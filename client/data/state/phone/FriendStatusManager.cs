namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>What waits from friends; the last answer feeds the badges.</summary>
public static class FriendStatusManager
{
    static FriendStatus? last;

    public static int BadgeNum => last?.can_get_ap ?? 0;

    public static int RequestCount
    {
        get => last?.request_count ?? 0;
        set => last?.request_count = value;
    }

    public static void Set(FriendStatus status) => last = status;

    public static void Clear() => last = null;
}
