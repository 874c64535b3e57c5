namespace UI;

/// <summary>Put beside a scroll view: fades its bars out after a second of rest, and in again when the content moves.</summary>
public sealed class ScrollBarAutoHide : UIBase, IBeginDrag, IEndDrag
{
    enum BarState
    {
        Visible,
        Disable,

        /// <summary>Just hidden: the end of a slide, or a nudge, does not bring the bar back.</summary>
        DisableWait,

        /// <summary>The content moves without a finger.</summary>
        VisibleWait,
        Drag,
    }

    const float hideSecThreshold = 1,
        FadeTime = .1f,
        Moved = .001f,
        MovedFar = .1f,
        Resized = .01f;

    // Private, or a template would set them instead of those of the screen around it.
    ScrollView? scrollRect;
    readonly ScrollBar?[] scrollbars = new ScrollBar?[2];
    readonly float[] times = new float[2],
        lastValues = new float[2],
        lastSizes = new float[2];
    readonly BarState[] states = new BarState[2];
    bool bDrag;

    protected override void OnCreate()
    {
        scrollRect = Node.Get<ScrollView>();
        scrollbars[0] = scrollRect?.VerticalBar;
        scrollbars[1] = scrollRect?.HorizontalBar;
    }

    protected override void OnEnable() => Reset();

    public void Reset()
    {
        bDrag = false;
        for (var i = 0; i < 2; i++)
        {
            states[i] = BarState.Visible;
            times[i] = 0;
            if (scrollbars[i] is not { } bar || !bar.Exists())
                continue;
            Remember(i, bar);
            // The group fades, because a handle may be half transparent by itself.
            if (bar.Node.Need<Group>().Alpha <= 0)
                states[i] = BarState.Disable;
        }
    }

    // The scroll view beside it hears of the drag too, and scrolls.
    public void OnBeginDrag(PointerEvent e) => bDrag = true;

    public void OnEndDrag(PointerEvent e) => bDrag = false;

    protected override void OnFrame()
    {
        for (var i = 0; i < 2; i++)
            if (scrollbars[i] is { } bar && bar.Exists())
                Watch(i, bar);
    }

    void Watch(int i, ScrollBar bar)
    {
        if (bDrag && states[i] is not (BarState.Drag or BarState.VisibleWait))
        {
            if (states[i] != BarState.Visible)
                Tween.Fade(bar.Node, 1, FadeTime);
            states[i] = BarState.Drag;
            times[i] = 0;
            return;
        }
        switch (states[i])
        {
            case BarState.Visible:
                times[i] += Clock.UnscaledDelta;
                if (times[i] < hideSecThreshold)
                    return;
                Tween.Fade(bar.Node, 0, FadeTime);
                states[i] = BarState.DisableWait;
                break;
            case BarState.DisableWait:
                if (HasChanged(i, bar, MovedFar))
                    states[i] = BarState.Disable;
                return;
            case BarState.Disable when HasChanged(i, bar, Moved):
                Tween.Fade(bar.Node, 1, FadeTime);
                states[i] = BarState.VisibleWait;
                times[i] = 0;
                break;
            case BarState.VisibleWait when !HasChanged(i, bar, Moved):
                states[i] = BarState.Visible;
                break;
            case BarState.Drag:
                if (!bDrag)
                    states[i] = BarState.Visible;
                return;
        }
        Remember(i, bar);
    }

    bool HasChanged(int i, ScrollBar bar, float distance) =>
        Math.Abs(bar.Value - lastValues[i]) > distance || Math.Abs(bar.HandleSize - lastSizes[i]) > Resized;

    void Remember(int i, ScrollBar bar)
    {
        lastValues[i] = bar.Value;
        lastSizes[i] = bar.HandleSize;
    }
}
