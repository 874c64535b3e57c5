namespace KITRA.Friend;

using KITRA.Common;
using KITRA.Friend.Modal;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>
/// One thing done to the friend list at a time. It runs on the scene loader, so it goes on while its page is hidden.
/// Callbacks get the list as it now is, and run only when the server has agreed.
/// </summary>
public abstract class FriendFlow : IDisposable
{
    Routine? running;

    protected void Start(IEnumerator flow)
    {
        Dispose();
        running = SceneManager.StartCoroutineByInstance(flow);
    }

    protected static void Toast(string key) => ToastCommonManager.SetToastCommon(LocalizeManager.Get(key));

    public virtual void Dispose()
    {
        running?.Stop();
        GC.SuppressFinalize(this);
    }
}

/// <summary>Sends AP to one friend or to all.</summary>
public sealed class FriendSendApController : FriendFlow
{
    public void SendAp(int userId, Action<Friend> onFinish) => Send([userId], "FRIEND_LIST_SEND_AP", onFinish);

    public void SendGroupAp(int[] userIds, Action<Friend> onFinish) => Send(userIds, "FRIEND_LIST_SEND_AP_COMPLETE", onFinish);

    void Send(int[] userIds, string toastKey, Action<Friend> onFinish)
    {
        if (Array.FindAll(userIds, id => id > 0) is not { Length: > 0 } ids)
            return;
        Start(FriendApiManager.UserSendFriendAp(ids, call =>
            {
                if (call.Status != Status.Success)
                    return;
                // Whoever has ended the friendship meanwhile is in the list no more, and got nothing.
                var friends = call.response_data.friend;
                Toast(friends.HasSentTo(ids) ? toastKey : "FRIEND_LIST_SEND_AP_ENDED");
                onFinish(friends);
            }));
    }
}

/// <summary>Collects the AP that friends have sent.</summary>
public sealed class FriendReceiveApController : FriendFlow
{
    public void ReceiveAp(bool autoSend, Action<Friend> onFinish) => Start(FriendApiManager.UserGetFriendAp(autoSend, call =>
            {
                if (call.Status != Status.Success)
                    return;
                Toast("FRIEND_LIST_GET_AP_COMPLETE");
                onFinish(call.response_data.friend);
            }));
}

/// <summary>Ends a friendship after asking.</summary>
public sealed class FriendDeleteController : FriendFlow
{
    ModalFriendDelete? modal;

    public void Delete(int friendId, Node? dialogTemplate, Action<Friend> onFinish)
    {
        if (friendId > 0)
            Start(DeleteProc(friendId, dialogTemplate, onFinish));
    }

    IEnumerator DeleteProc(int friendId, Node? dialogTemplate, Action<Friend> onFinish)
    {
        var isConfirmed = false;
        modal = BehaviourBase.Instantiate(dialogTemplate)?.Get<ModalFriendDelete>();
        modal?.Init(friendId, () => isConfirmed = true);
        yield return Wait.While(() => modal.Exists());
        if (isConfirmed)
            yield return FriendApiManager.UserDeleteFriend(friendId, call =>
            {
                if (call.Status == Status.Success)
                    onFinish(call.response_data.friend);
            });
    }

    public override void Dispose()
    {
        base.Dispose();
        modal?.Node.Destroy();
    }
}
