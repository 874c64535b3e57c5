namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Common;
using KITRA.Network.Response;
using KITRA.Phone.FriendList;
using VemraUtil.Scene;
using Result = KITRA.Network.FriendRequestResult;

/// <summary>A player who can be asked, or whose request can be answered.</summary>
public sealed class FriendSearchAddItemUI : UIBase
{
    public required Modal.Button approveBtn,
        rejectBtn,
        requestBtn;
    public required FriendListParts friendListParts;

    Friend.List? friendData;
    Action<int>? deleteAct;

    /// <summary>Takes an answered request off its list.</summary>
    public void SetDeleteAct(Action<int> action) => deleteAct = action;

    public void Init(Friend.List friend, TargetAccess? access, bool isSearch)
    {
        friendData = friend;
        friendListParts.Init(friend, access);
        requestBtn.Node.Active = isSearch;
        approveBtn.Node.Active = !isSearch;
        rejectBtn.Node.Active = !isSearch;
        approveBtn.SetButtonListener(() => Run(AddFriend(friend.id, deleteAct)), false);
        rejectBtn.SetButtonListener(() => Run(FriendSearchAddApiManager.RejectFriend(friend.id, _ =>
                    {
                        Toast("FRIEND_REJECTED_TEXT");
                        deleteAct?.Invoke(friend.id);
                    })), false);
        ShowRequestButton();
    }

    void ShowRequestButton()
    {
        if (friendData is not { } friend)
            return;
        requestBtn.Init(
            LocalizeManager.Get(
                friend.IsFriend ? "FRIEND_REQUEST_BTN_FRIEND"
                : friend.CanRequest ? "FRIEND_REQUEST_BTN"
                : "FRIEND_REQUEST_BTN_END"
            ),
            () => Run(ApplicationFriend(friend)),
            false
        );
        requestBtn.ButtonInteractable = friend.CanRequest;
    }

    IEnumerator ApplicationFriend(Friend.List friend) => FriendSearchAddApiManager.ApplicationFriend(friend.id, call =>
        {
            var answer = call.response_data.friend_request_result;
            switch ((Result)answer.result)
            {
                case Result.MyFriendFull:
                    Toast("FRIEND_REQUEST_MYLIST_MAX_TEXT");
                    break;
                case Result.FriendFull:
                    Toast("FRIEND_REQUEST_LIST_MAX_TEXT");
                    break;
                default:
                    friend.is_request = 1;
                    friend.is_friend = answer.is_friend;
                    SePlayer.PlaySE(friend.IsFriend ? SeId.FriendWon : SeId.FriendAsked, false);
                    if (friend.IsFriend)
                    {
                        Toast("FRIEND_ADD_SUCCESS_TEXT");
                        FriendListSetting.UpdateFriend = true;
                        FriendListSetting.UpdateHeaderFriendNum(call.response_data.friend);
                    }
                    ShowRequestButton();
                    break;
            }
        });

    static IEnumerator AddFriend(int friendId, Action<int>? deleteAct) => FriendSearchAddApiManager.AddFriend(friendId, call =>
        {
            var result = (Result)call.response_data.friend_add_result.result;
            if (result == Result.FriendFull)
                Toast("FRIEND_ADD_FAILED_TEXT");
            if (result != Result.Success)
                return;
            SePlayer.PlaySE(SeId.FriendWon, false);
            Toast("FRIEND_ADD_SUCCESS_TEXT");
            FriendListSetting.UpdateFriend = true;
            FriendListSetting.UpdateHeaderFriendNum(call.response_data.friend);
            deleteAct?.Invoke(friendId);
        });

    static void Run(IEnumerator flow) => SceneManager.StartCoroutineByInstance(flow);

    static void Toast(string key) => ToastCommonManager.SetToastCommon(LocalizeManager.Get(key));
}
