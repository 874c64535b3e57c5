namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Friend;
using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The players who have asked to become friends.</summary>
public sealed class FriendAwaitingUI : UIBase
{
    public required ScrollView scrollRect;
    public required FriendSearchAddItemUI listItem;

    PooledRows<FriendSearchAddItemUI>? rows;
    List<Friend.List> list = [];
    TargetAccess? access;
    Action<int>? badgeNumChange;
    Action<bool>? onTextNoneActive;

    public void Init(
        UserAwaitingApprovalFriend.ResponseData answer,
        Action<int> badgeNumChangeAct,
        Action<bool> textNoneActiveAct
    )
    {
        list = [.. answer.friend.list ?? []];
        access = answer.target_access;
        badgeNumChange = badgeNumChangeAct;
        onTextNoneActive = textNoneActiveAct;
        CreateList();
    }

    void CreateList()
    {
        rows ??= new(scrollRect, listItem);
        rows.Show(list, (row, user) =>
        {
            row.Init(user, access, isSearch: false);
            row.SetDeleteAct(RemoveListItem);
        });
        NoneCheck();
        ListCheck();
    }

    /// <summary>Says that nobody has asked, but only while this page is chosen.</summary>
    public void NoneCheck() => onTextNoneActive?.Invoke(Node.Active && list.Count == 0);

    void ListCheck() => badgeNumChange?.Invoke(list.Count);

    void RemoveListItem(int friendId)
    {
        list.RemoveAll(user => user.id == friendId);
        if (this.Exists())
            CreateList();
    }
}
