namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Friend;
using KITRA.Network.Api;

/// <summary>The calls for finding players and answering their requests. Callbacks run only on success.</summary>
public static class FriendSearchAddApiManager
{
    /// <summary>An empty code brings suggestions.</summary>
    public static IEnumerator SearchList(string friendCode, bool bLoading, Action<UserSearchFriend> onSuccess) =>
        Send(new() { post_data = { friend_code = friendCode } }, QueueType.Less, bLoading, onSuccess);

    public static IEnumerator ApplicationFriend(int friendId, Action<UserRequestFriend> onSuccess) =>
        Send(new() { post_data = { friend_id = friendId } }, QueueType.Sync, true, onSuccess);

    public static IEnumerator AwaitingApprovalList(Action<UserAwaitingApprovalFriend> onSuccess) =>
        Send(new(), QueueType.Less, false, onSuccess);

    public static IEnumerator AddFriend(int friendId, Action<UserAddFriend> onSuccess) =>
        Send(new() { post_data = { friend_id = friendId } }, QueueType.Sync, true, onSuccess);

    public static IEnumerator RejectFriend(int friendId, Action<UserRejectionFriend> onSuccess) =>
        Send(new() { post_data = { friend_id = friendId } }, QueueType.Sync, true, onSuccess);

    static IEnumerator Send<T>(T call, QueueType queue, bool bLoading, Action<T> onSuccess)
        where T : Base => FriendApiManager.Send(call, queue, bLoading, _ =>
        {
            if (call.Status == Status.Success)
                onSuccess(call);
        });
}
