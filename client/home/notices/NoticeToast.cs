namespace KITRA.SceneHome.UI.NoticeWid;

using System.Collections;
using System.Numerics;
using Engine;
using global::Common.Modal;
using KITRA.Common;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneGacha;
using KITRA.SceneMission;
using KITRA.Util.Sound;

/// <summary>The banner that drops in when a notice is due, and the tassel that pulls the shade.</summary>
public sealed class NoticeToast : UIBase
{
    const float FadeSeconds = .15f;

    public Group? group;
    public ClipPlayer? animation;
    public Button? buttonNoticeWid;

    /// <summary>The banner.</summary>
    public NoticeContent? toastInfo;
    public NoticeToastButton? buttonNoticeToast;

    [Runtime]
    public Action? actionButtonNoticeWid;

    bool enable;

    public Action ActionNoticeToast
    {
        set => buttonNoticeToast?.buttonAction = value;
    }

    public Vector3 ToastPosition => toastInfo?.Node.Position ?? default;

    public bool EnableNoticeButton
    {
        get => enable;
        set
        {
            enable = value;
            if (!IsShowing)
                SetActive(buttonNoticeWid, value);
            SetButtonInteractable(buttonNoticeWid, value);
        }
    }

    public bool IsShowing => animation is { IsPlaying: true };

    protected override void OnCreate()
    {
        SetButtonListener(buttonNoticeWid, () => actionButtonNoticeWid?.Invoke());
        buttonNoticeToast?.closeToastAction = PlayCloseToast;
    }

    // The toast lies between the blur and a dialog's veil, where it would stand as a grey, unreadable box.
    protected override void OnFrame() =>
        group?.Alpha += (ModalBlur.IsAnyOpen || Hold.Has(Off.Notices) ? -1 : 1) * Clock.UnscaledDelta / FadeSeconds;

    /// <summary>Ends when the toast has gone.</summary>
    public IEnumerator PlayOpenToast(ToastInfo info)
    {
        if (!animation.Exists())
            yield break;
        TellApps(info);
        toastInfo?.Show(info);
        SetActive(buttonNoticeWid, true);
        buttonNoticeToast?.ToastInteractable = true;
        SePlayer.PlaySE(SeId.Notice, false);
        SetActive(toastInfo, true);
        animation.Play("Notice_On");
        yield return Wait.While(() => IsShowing);
        buttonNoticeToast?.ToastInteractable = false;
        SetActive(toastInfo, false);
        SetActive(buttonNoticeWid, enable);
    }

    /// <summary>What a notice announces must not be missing from its app's cached data.</summary>
    static void TellApps(ToastInfo info)
    {
        if (info is { targetType: AccessType.Mission, optionId: not 0 })
            MissionApiManager.noticeStartMissions.Add(info.optionId);
        if (info is { targetType: AccessType.Gacha, optionId: not 0 })
            SceneGacha.option.InitCheckGachaIdListAdd(info.optionId);
        if (info.toast_type == ToastType.Mission)
            MissionApiManager.IsNoticeMissionClear = true;
        if (info.toast_type == ToastType.Chat)
            ChatDataManager.IsGetNotice = true;
    }

    public void PlayCloseToast()
    {
        animation?.Play("Notice_Out");
        buttonNoticeToast?.ToastInteractable = false;
    }

    public void EnableToastWid(bool flag, bool eventTop)
    {
        var isHome = HomeSystem.IsInHome && !eventTop;
        if (isHome)
            EnableNoticeButton = flag;
        if (isHome || !flag || IsShowing)
            SetActive(buttonNoticeWid, flag);
        SetActive(toastInfo, flag && IsShowing);
    }
}

/// <summary>The toast's touch area: a tap opens its app, a swipe to the left sends it away.</summary>
public sealed class NoticeToastButton : UIBase, IPointerDown, IPointerClick, IDrag, IEndDrag
{
    [Runtime]
    public Action? buttonAction,
        closeToastAction;

    bool isSwipeChecked;

    public bool ToastInteractable { get; set; }

    public void OnPointerDown(PointerEvent e) => isSwipeChecked = false;

    public void OnDrag(PointerEvent e) => isSwipeChecked |= SwipeScrollRect.SwipeProc(e) == SwipeScrollRect.SwipeDir.Left;

    public void OnPointerClick(PointerEvent e)
    {
        if (!ToastInteractable || isSwipeChecked)
            return;
        TapSound.Ensure(SeId.DecideBig);
        buttonAction?.Invoke();
    }

    // A mouse comes to rest before it is released, so a swipe counts however slowly it ends.
    public void OnEndDrag(PointerEvent e)
    {
        if (ToastInteractable && isSwipeChecked)
            closeToastAction?.Invoke();
    }
}
