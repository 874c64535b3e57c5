namespace KITRA.Phone.FriendList;

using KITRA.Friend;
using KITRA.Network.Response;

/// <summary>Below the friend list: the player's own place, the AP received today, and the buttons for all friends.</summary>
public sealed class FriendListFooterController : UIBase
{
    const float FillSeconds = .6f;

    public required FriendListParts friendListParts;
    public required FriendListRank friendListRank;
    public required KITRA.Modal.Button buttonApReceive,
        buttonApSendAll;
    public required Text textGetAp;
    public required Slider sliderBtnApReceive;
    public required FriendNumBadge friendBadge;
    public required Toggle toggleApBackAuto;
    public required Node apIcon;
    float shownAp;

    /// <summary>Both callbacks get the list as it is afterwards.</summary>
    public void Init(Action<Friend> onSent, Action<Friend> onReceived)
    {
        buttonApReceive.SetButtonListener(() => OnClick_ApReceive(onReceived), false);
        buttonApSendAll.SetButtonListener(() => OnClick_ApSendAll(onSent), false);
        toggleApBackAuto.SetSilently(FriendListSetting.AutoSend);
        SetToggleListener(toggleApBackAuto, OnClick_ApBackAuto);
    }

    static void OnClick_ApReceive(Action<Friend> onFinish) =>
        FriendListSetting.ReceiveApCtrl.ReceiveAp(FriendListSetting.AutoSend, onFinish);

    static void OnClick_ApSendAll(Action<Friend> onFinish)
    {
        var friends = ResponseCache.UserGetFriendList?.friend.GetFriendsWithoutMe() ?? [];
        FriendListSetting.SendApCtrl.SendGroupAp([.. friends.Where(user => user.CanSend).Select(user => user.id)], onFinish);
    }

    static void OnClick_ApBackAuto(bool value)
    {
        FriendListSetting.AutoSend = value;
        SePlayer.PlaySE(SeId.Select, false);
    }

    public void UpdateFooterButtons(Friend? friend)
    {
        var received = friend?.get_ap ?? 0;
        var limit = UserManager.MaxGetFriendAp();
        friendListParts.InitMe();
        friendListRank.SetRank(ResponseCache.UserGetFriendList?.GetMe()?.sort_no ?? 0);
        friendListRank.Node.Active = friend?.GetFriendsWithoutMe() is not [];
        friendBadge.FriendCount = friend?.can_get_ap ?? 0;
        buttonApReceive.ButtonInteractable = friend?.CanReceiveApAll() ?? false;
        buttonApSendAll.ButtonInteractable = friend?.CanSendApAll() ?? false;
        var before = shownAp;
        // What friends gave is counted once its bolts are there.
        Tween.Run(
            sliderBtnApReceive.Node,
            share => ShowReceived(float.Lerp(before, received, share), limit),
            IsActive ? FillSeconds : 0,
            Curve.Names["out"],
            IsActive ? FriendListViewController.FlightSeconds : 0
        );
    }

    void ShowReceived(float count, int limit)
    {
        shownAp = count;
        textGetAp.Value = LocalizeManager.Format("FRIENDLIST_FOOTER_GET_AP", MathF.Round(count), limit);
        sliderBtnApReceive.Value = limit < 1 ? 0 : Math.Clamp(count / limit, 0, 1);
    }
}
