namespace KITRA.Phone.FriendList;

using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network.Response;

/// <summary>One row of the friend list.</summary>
public sealed class FriendListItem : UIBase
{
    public Node? mybarObj;
    public Modal.Button? buttonApSend,
        buttonDelete;
    public FriendListParts? friendListParts;
    public FriendListRank? friendListRank;

    public void Init(Friend.List friend, TargetAccess? targetAccess, Action<int> onDelete, Action<int> onSendAp)
    {
        var isMe = friend.id == UserManager.GetCurrentUser()?.id;
        if (isMe)
            friendListParts?.InitMe();
        else
            friendListParts?.Init(friend, targetAccess);
        friendListRank?.SetRank(friend.sort_no);
        SetActive(mybarObj, isMe);
        SetActive(buttonApSend, !isMe);
        SetActive(buttonDelete, !isMe);
        var label = LocalizeManager.Get(
            friend.CanSend ? "FRIEND_LIST_INFO_BUTTON_SEND" : "FRIEND_LIST_INFO_BUTTON_SEND_COMPLETE"
        );
        buttonApSend?.Init(label, () => onSendAp(friend.id), false);
        buttonApSend?.ButtonInteractable = friend.CanSend;
        buttonDelete?.SetButtonListener(() => onDelete(friend.id), false);
    }
}
