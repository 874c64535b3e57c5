namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;
using global::Common.Modal;
using KITRA.Common;
using KITRA.SceneHome.UI.MenuIcon;
using VemraUtil.Scene;

/// <summary>The bar that comes in when notices are due, and the tassel that pulls the shade.</summary>
public sealed class NoticeToast : UIBase
{
    const float ComesInSeconds = .15f,
        GoesInSeconds = .05f,
        GlideSeconds = .2f,
        StandSeconds = 2.6f,
        SecondsForNext = 1.6f,
        SecondsToRead = 1.2f;

    const float WidestBar = 316,
        MarginAfterWords = 16;

    public required Group group,
        barGroup;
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
        isSentAway,
        isAtFoot;
    float settledFor;

    /// <summary>None while something covers the bar, or has opened beneath it: it hides, and returns to a new place.</summary>
    FreePlace? place;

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

    /// <summary>Nothing covers the bar, and the screen has stood for a moment.</summary>
    public bool HasRoom => settledFor >= FreePlace.SettleSeconds;

    /// <summary>Whether the bar would hide no words and cross no frame. If it would, the notice waits for another screen.</summary>
    public bool FindsPlace()
    {
        var bar = toastInfo.Node;
        if (FreePlace.For(bar, bar.Size with { X = WidestBar }) is { HidesWords: false, CrossesFrame: false })
            return true;
        // The next look comes after a while: it costs too much for each frame.
        settledFor = 0;
        return false;
    }

    protected override void OnCreate()
    {
        SetButtonListener(buttonNoticeWid, () => actionButtonNoticeWid?.Invoke());
        buttonNoticeToast.closeToastAction = PlayCloseToast;
    }

    /// <summary>The bar gives way to what else comes and goes by itself, and to dialogs: below their veil it would be a grey box.</summary>
    public static bool IsCovered =>
        FreePlace.IsBelowDialog || ToastCommonManager.IsToastNow || Relation.RelationInfoUI.IsDue || RewardFlight.IsLevelShown;

    protected override void OnFrame()
    {
        if (IsCovered || !FreePlace.IsScreenShown)
            settledFor = 0;
        else
            settledFor += Clock.UnscaledDelta;
        if (IsShowing)
            KeepPlace();
        Fade(group, FreePlace.IsBelowDialog);
        Fade(barGroup, place == null);
    }

    void KeepPlace()
    {
        if (place == null && HasRoom && FindsPlace())
            TakePlace();
        else if (IsCovered || place?.HasBeenTaken(toastInfo.Node) == true)
        {
            place = null;
            settledFor = 0;
        }
    }

    /// <summary>The bar is as wide as the words need, and stands where there is room for that.</summary>
    void Show(ToastInfo info)
    {
        toastInfo.Show(info);
        var words = toastInfo.textNotice;
        var end = words.Node.AnchoredPosition.X + (words.LineArea?.Right - words.Node.Rect.X ?? words.Node.Width);
        toastInfo.Node.Size = toastInfo.Node.Size with { X = Math.Min(MathF.Ceiling(end) + MarginAfterWords, WidestBar) };
        TakePlace();
    }

    /// <summary>The bar glides to the width of its new words.</summary>
    void ShowNext(ToastInfo info)
    {
        var bar = toastInfo.Node;
        var (oldSize, oldCorner) = (bar.Size, bar.AnchoredPosition);
        Show(info);
        var (size, corner) = (bar.Size, bar.AnchoredPosition);
        void Glide(float share)
        {
            bar.Size = Vector2.Lerp(oldSize, size, share);
            bar.AnchoredPosition = Vector2.Lerp(oldCorner, corner, share);
        }
        Glide(0);
        Tween.Run(bar, Glide, GlideSeconds, Curve.Out);
        animation.Play("Notice_Next");
    }

    void TakePlace()
    {
        var bar = toastInfo.Node;
        var free = FreePlace.For(bar, bar.Size);
        bar.AnchoredPosition = free.Corner;
        isAtFoot = free.IsAtFoot;
        place = free;
    }

    /// <summary>What is leaving takes no taps: they are meant for what lies below.</summary>
    static void Fade(Group? group, bool isLeaving)
    {
        group?.Alpha += Clock.UnscaledDelta / (isLeaving ? -GoesInSeconds : ComesInSeconds);
        group?.BlocksTouches = !isLeaving;
    }

    /// <summary>Shows a notice, and in the same bar those that follow it. Ends when the bar has gone, at the latest with its screen.</summary>
    /// <param name="takeNext">Gives the next notice that may be shown now.</param>
    public IEnumerator PlayOpenToast(ToastInfo info, Func<ToastInfo?> takeNext, Func<int> countWaiting)
    {
        if (!animation.Exists() || !toastInfo.Exists())
            yield break;
        IsShowing = true;
        isSentAway = false;
        var screen = SceneManager.CurrentSceneId;
        bool IsStaying() => !isSentAway && SceneManager.CurrentSceneId == screen;

        Show(info);
        buttonNoticeToast.ToastInteractable = true;
        SePlayer.PlaySE(SeId.Notice, false);
        toastInfo.Node.Active = true;
        animation.Play(isAtFoot ? "Notice_On_Foot" : "Notice_On");
        while (IsStaying())
        {
            for (var stood = 0f; IsStaying() && stood < (countWaiting() > 0 ? SecondsForNext : StandSeconds); )
            {
                var left = countWaiting() + 1;
                badge.SetBadgeNum = left > 1 ? left : 0;
                yield return null;
                if (place != null)
                    stood += Clock.Delta;
                else if (stood < SecondsToRead)
                    stood = 0;
                else
                    break;
            }
            if (!IsStaying() || takeNext() is not { } next)
                break;
            ShowNext(next);
        }
        buttonNoticeToast.ToastInteractable = false;
        if (!isSentAway)
            animation.Play(isAtFoot ? "Notice_Off_Foot" : "Notice_Off");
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
