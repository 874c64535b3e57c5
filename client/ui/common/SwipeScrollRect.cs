namespace KITRA.Common;

/// <summary>A scroll view that tells of a swipe sideways, once a drag; from then on that drag no longer scrolls.</summary>
public sealed class SwipeScrollRect : ScrollView
{
    public enum SwipeDir
    {
        None,
        Left,
        Right,
    }

    [Runtime]
    public Action<SwipeDir>? OnSwipe;
    SwipeDir swipeDir;

    /// <summary>The direction of a drag; None if it is short or mostly upright.</summary>
    public static SwipeDir SwipeProc(PointerEvent eventData)
    {
        var way = eventData.Position - eventData.PressPosition;
        if (way.Length() < InputSystem.DragThreshold || Math.Abs(way.X) <= Math.Abs(way.Y))
            return SwipeDir.None;
        return way.X > SettingValue.swipeJudgmentDistance ? SwipeDir.Right
            : way.X < -SettingValue.swipeJudgmentDistance ? SwipeDir.Left
            : SwipeDir.None;
    }

    public override void OnPotentialDrag(PointerEvent e)
    {
        base.OnPotentialDrag(e);
        swipeDir = SwipeDir.None;
    }

    public override void OnDrag(PointerEvent e)
    {
        if (IsHeld || swipeDir != SwipeDir.None)
            return;
        base.OnDrag(e);
        swipeDir = SwipeProc(e);
        if (swipeDir != SwipeDir.None)
            OnSwipe?.Invoke(swipeDir);
    }
}
