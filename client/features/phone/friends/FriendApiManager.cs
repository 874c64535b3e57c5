namespace KITRA.Friend;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>The calls of the friend list. Callbacks get the finished call, whose status they test.</summary>
public static class FriendApiManager
{
    public static IEnumerator UserGetFriendList(Action<UserGetFriendList>? callback, bool bLoading) =>
        Send(new(), QueueType.Less, bLoading, callback);

    public static IEnumerator UserGetFriendAp(bool autoSend, Action<UserGetFriendAp>? callback) =>
        Send(new() { post_data = { auto_send = autoSend ? 1 : 0 } }, QueueType.Sync, true, callback);

    public static IEnumerator UserSendFriendAp(int[] friendIds, Action<UserSendFriendAp>? callback) =>
        Send(
            new() { post_data = { friend = [.. friendIds.Select(id => new UserSendFriendApRequest.Friend { id = id })] } },
            QueueType.Sync,
            true,
            callback
        );

    public static IEnumerator UserDeleteFriend(int friendId, Action<UserDeleteFriend>? callback) =>
        Send(new() { post_data = { friend_id = friendId } }, QueueType.Sync, true, callback);

    /// <summary>Sends a call, behind the loading overlay if asked to; a captured screen keeps the overlay for itself.</summary>
    public static IEnumerator Send<T>(T call, QueueType queue, bool bLoading, Action<T>? callback)
        where T : Base
    {
        var showsOverlay = bLoading && !LoadingManager.IsScreenCapVisible;
        yield return showsOverlay ? call.SendCovered(queue) : call.Send(queue);
        callback?.Invoke(call);
    }
}
