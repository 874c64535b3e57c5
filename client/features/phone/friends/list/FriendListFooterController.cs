namespace KITRA.Phone.FriendList;

using Engine;
using KITRA.Data;
using KITRA.Friend;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.Util.Sound;

/// <summary>Below the friend list: the player's own place, the AP received today, and the buttons for all friends.</summary>
public sealed class FriendListFooterController : UIBase
{
    const float FillSeconds = .6f;

    public FriendListParts? friendListParts;
    public FriendListRank? friendListRank;
    public KITRA.Modal.Button? buttonApReceive,
        buttonApSendAll;
    public Text? textGetAp;
    public Slider? sliderBtnApReceive;
    public FriendNumBadge? friendBadge;
    public Toggle? toggleApBackAuto;
    public Node? apIcon;

    public void Init(Action onReceive, Action onSendAll)
    {
        buttonApReceive?.SetButtonListener(onReceive, false);
        buttonApSendAll?.SetButtonListener(onSendAll, false);
        toggleApBackAuto?.SetSilently(FriendListSetting.AutoSend);
        SetToggleListener(toggleApBackAuto, isOn =>
        {
            FriendListSetting.AutoSend = isOn;
            SePlayer.PlaySE(SeId.Select, false);
        });
    }

    public void UpdateFooterButtons(Friend? friend)
    {
        var received = friend?.get_ap ?? 0;
        var limit = UserManager.MaxGetFriendAp();
        friendListParts?.InitMe();
        friendListRank?.SetRank(ResponseCache.UserGetFriendList?.GetMe()?.sort_no ?? 0);
        friendBadge?.FriendCount = friend?.can_get_ap ?? 0;
        SetText(textGetAp, string.Format(LocalizeManager.Get("FRIENDLIST_FOOTER_GET_AP"), received, limit));
        buttonApReceive?.ButtonInteractable = friend?.CanReceiveApAll() ?? false;
        buttonApSendAll?.ButtonInteractable = friend?.CanSendApAll() ?? false;
        if (sliderBtnApReceive is not { Value: var from } gauge)
            return;
        var to = limit < 1 ? 0 : Math.Clamp((float)received / limit, 0, 1);
        Tween.Run(gauge.Node, share => gauge.Value = float.Lerp(from, to, share), IsActive ? FillSeconds : 0, Curve.Names["out"]);
    }
}
