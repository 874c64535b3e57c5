namespace KITRA.Phone.FriendList;

using KITRA.Network.Response;

/// <summary>One row of the friend list.</summary>
public sealed class FriendListItem : UIBase
{
    public required Node mybarObj,
        goCanSend,
        goSent;
    public required Modal.Button buttonApSend,
        buttonDelete;
    public required FriendListParts friendListParts;
    public required FriendListRank friendListRank;

    int userId;
    Action<int>? onDelete,
        onSendAp;

    public void Init(Friend.List friend, TargetAccess? targetAccess, Action<int> onDelete, Action<int> onSendAp)
    {
        userId = friend.id;
        this.onDelete = onDelete;
        this.onSendAp = onSendAp;
        var isMe = friend.id == UserManager.GetCurrentUser()?.id;
        if (isMe)
            friendListParts.InitMe();
        else
            friendListParts.Init(friend, targetAccess);
        friendListRank.SetRank(friend.sort_no);
        mybarObj.Active = isMe;
        buttonApSend.Node.Active = !isMe;
        buttonDelete.Node.Active = !isMe;
        var label = LocalizeManager.Get(
            friend.CanSend ? "FRIEND_LIST_INFO_BUTTON_SEND" : "FRIEND_LIST_INFO_BUTTON_SEND_COMPLETE"
        );
        buttonApSend.Init(label, OnClick_ApSend, false);
        buttonApSend.ButtonInteractable = friend.CanSend;
        goCanSend.Active = friend.CanSend;
        goSent.Active = !friend.CanSend;
        buttonDelete.SetButtonListener(OnClick_Delete, false);
    }

    void OnClick_ApSend() => onSendAp?.Invoke(userId);

    void OnClick_Delete() => onDelete?.Invoke(userId);
}
