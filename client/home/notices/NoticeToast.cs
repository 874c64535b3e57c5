namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;
using KITRA.Common;
using KITRA.SceneHome.UI.MenuIcon;

/// <summary>The bar that comes in when notices are due, and the tassel that pulls the shade.</summary>
public sealed class NoticeToast : UIBase
{
    const float ComesInSeconds = .15f,
        GoesInSeconds = .05f,
        SecondsBesideReading = 1;

    public required Group group;
    public required ClipPlayer animation;
    public required Button buttonNoticeWid;

    /// <summary>The bar.</summary>
    public required NoticeContent toastInfo;
    public required NoticeToastButton buttonNoticeToast;

    /// <summary>How many notices the bar has yet to show, with the one it shows.</summary>
    public required BadgeNumIcon badge;

    [Runtime]
    public Action? actionButtonNoticeWid;

    bool enable,
        isSentAway;

    public Action ActionNoticeToast
    {
        set => buttonNoticeToast.buttonAction = value;
    }

    public Vector3 ToastPosition => toastInfo.Node.Position;

    public bool EnableNoticeButton
    {
        get => enable;
        set
        {
            enable = value;
            buttonNoticeWid.Node.Active = value;
            SetButtonInteractable(buttonNoticeWid, value);
        }
    }

    public bool IsShowing { get; private set; }

    /// <summary>The last notice had to give way before it had been in view for long enough, all its showings together.</summary>
    public bool IsCutShort { get; private set; }

    /// <summary>The bar gives way to all else that stands in its place.</summary>
    public static bool MayCome => BarPlace.IsFree && !Relation.RelationInfoUI.IsDue;

    protected override void OnCreate()
    {
        SetButtonListener(buttonNoticeWid, () => actionButtonNoticeWid?.Invoke());
        buttonNoticeToast.closeToastAction = PlayCloseToast;
    }

    /// <summary>Below a dialog's veil the bar would be a grey box, and take taps that are meant for the dialog.</summary>
    protected override void OnFrame()
    {
        group.Alpha += Clock.UnscaledDelta / (BarPlace.IsBelowDialog ? -GoesInSeconds : ComesInSeconds);
        group.BlocksTouches = !BarPlace.IsBelowDialog;
    }

    /// <summary>Shows a notice, and in the same bar those that follow it. Ends when the bar has gone.</summary>
    /// <param name="takeNext">Gives the next notice that may be shown now.</param>
    public IEnumerator PlayOpenToast(ToastInfo? info, Func<ToastInfo?> takeNext, Func<int> countWaiting)
    {
        bool IsStaying() => !isSentAway && BarPlace.MayStay && !Relation.RelationInfoUI.IsDue;
        IsShowing = true;
        isSentAway = false;
        buttonNoticeToast.ToastInteractable = true;
        BarPlace.Put(toastInfo.Node);
        toastInfo.Node.Active = true;
        SePlayer.PlaySE(SeId.Notice, false);
        for (var clip = "Notice_On"; info != null; clip = "Notice_Next")
        {
            toastInfo.Show(info);
            // A click that was on its way to the notice before must not open this one.
            buttonNoticeToast.Node.SeenSince = Clock.UnscaledTime;
            animation.Play(clip);
            var waiting = countWaiting();
            badge.SetBadgeNum = waiting > 0 ? waiting + 1 : 0;
            var since = Clock.Time;
            var reading = KITRA.Adv.ReadingPace.SecondsFor(toastInfo.textNotice.Value);
            yield return Wait.Until(() => Clock.Time > since + reading + SecondsBesideReading || !IsStaying());
            info.SecondsSeen += Clock.Time - since;
            IsCutShort = info.SecondsSeen < reading && !isSentAway;
            info = IsStaying() ? takeNext() : null;
        }
        buttonNoticeToast.ToastInteractable = false;
        if (!isSentAway)
            animation.Play("Notice_Off");
        yield return Wait.While(() => animation.IsPlaying);
        toastInfo.Node.Active = false;
        IsShowing = false;
    }

    public void PlayCloseToast()
    {
        if (!IsShowing || isSentAway)
            return;
        isSentAway = true;
        animation.Play("Notice_Out");
        buttonNoticeToast.ToastInteractable = false;
    }

    public void EnableToastWid(bool flag, bool eventTop)
    {
        if (HomeSystem.IsInHome && !eventTop)
            EnableNoticeButton = flag;
        else if (!flag)
            buttonNoticeWid.Node.Active = false;
        toastInfo.Node.Active = flag && IsShowing;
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

/// <summary>The cord follows a drag downwards, and opens the notices when it is let go.</summary>
public sealed class ShadeCord : UIBase, IDrag, IEndDrag
{
    /// <summary>How far it gives way; its picture ends as far above the screen.</summary>
    const float Reach = 40;

    const float SpringSeconds = .4f;

    public required Picture cord;

    public void OnDrag(PointerEvent e)
    {
        Tween.Of(cord.Node, TweenKind.Call)?.Stop();
        Pull(Math.Clamp(e.PressPosition.Y - e.Position.Y, 0, Reach));
    }

    public void OnEndDrag(PointerEvent e)
    {
        var pulled = -cord.Node.Shift.Y;
        Tween.Run(cord.Node, share => Pull(pulled * (1 - share)), SpringSeconds, Curve.Spring);
        // Let go over the button, it has been tapped as well. A drag also ends when the game takes no more touches.
        if (pulled >= Reach && !NoticeWidManager.IsOpen && InputSystem.Enabled)
            Node.Get<Button>()?.Click();
    }

    protected override void OnDisable() => Pull(0);

    void Pull(float distance) => cord.Node.Shift = new(0, -distance);
}
