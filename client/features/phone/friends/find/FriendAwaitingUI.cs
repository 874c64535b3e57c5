namespace KITRA.Phone.FriendSearchAdd;

using Engine;
using KITRA.Friend;
using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The players who have asked to become friends.</summary>
public sealed class FriendAwaitingUI : UIBase
{
    public ScrollView scrollRect = null!;
    public FriendSearchAddItemUI listItem = null!;
    public Text? textNone;

    PooledRows<FriendSearchAddItemUI>? rows;
    List<Friend.List> list = [];
    TargetAccess? access;
    Action<int>? badgeNumChange;

    public void Init(UserAwaitingApprovalFriend.ResponseData answer, Action<int> badgeNumChangeAct)
    {
        list = [.. answer.friend.list ?? []];
        access = answer.target_access;
        badgeNumChange = badgeNumChangeAct;
        CreateList();
    }

    void CreateList()
    {
        rows ??= new(scrollRect, listItem);
        rows.Show(list, (row, user) => row.Init(user, access, RemoveListItem));
        SetActive(textNone, list.Count == 0);
        badgeNumChange?.Invoke(list.Count);
    }

    void RemoveListItem(int friendId)
    {
        list.RemoveAll(user => user.id == friendId);
        if (this.Exists())
            CreateList();
    }
}
