namespace UI;

using Engine;

/// <summary>Fades a scroll view's bars out after a second of rest, and in again when something moves.</summary>
public sealed class ScrollBarAutoHide : UIBase, IBeginDrag, IEndDrag
{
    enum BarState
    {
        Visible,
        Disable,
        DisableWait,
        VisibleWait,
        Drag,
    }

    const float hideSecThreshold = 1,
        FadeTime = .1f,
        Still = .001f,
        Left = .1f,
        Resized = .01f;

    public ScrollView? scrollRect;
    public ScrollBar?[] scrollbars = new ScrollBar?[2];
    readonly float[] times = new float[2],
        lastValues = new float[2],
        lastSizes = new float[2];
    readonly BarState[] states = new BarState[2];
    bool bDrag;

    protected override void OnCreate()
    {
        scrollRect ??= Node.Get<ScrollView>();
        if (scrollbars.Length < 2)
            Array.Resize(ref scrollbars, 2);
        scrollbars[0] ??= scrollRect?.VerticalBar;
        scrollbars[1] ??= scrollRect?.HorizontalBar;
    }

    protected override void OnEnable() => Reset();

    public void Reset()
    {
        for (var i = 0; i < 2; i++)
        {
            (states[i], times[i]) = (BarState.Visible, 0);
            if (scrollbars[i] is not { } bar || !bar.Exists())
                continue;
            (lastValues[i], lastSizes[i]) = (bar.Value, bar.HandleSize);
            if (Mark(bar) is { Alpha: <= 0 })
                states[i] = BarState.Disable;
        }
    }

    // It lies on the scroll view's own node, which scrolls by itself.
    public void OnBeginDrag(PointerEvent e) => bDrag = true;

    public void OnEndDrag(PointerEvent e) => bDrag = false;

    static Graphic? Mark(ScrollBar bar) => bar.Handle?.Get<Graphic>() ?? bar.Target;

    protected override void OnFrame()
    {
        for (var i = 0; i < 2; i++)
            if (scrollbars[i] is { } bar && bar.Exists() && Mark(bar) is { } mark && mark.Exists())
                Watch(i, bar, mark.Node);
    }

    void Watch(int i, ScrollBar bar, Node mark)
    {
        var (value, size) = (bar.Value, bar.HandleSize);
        var (moved, resized) = (Math.Abs(value - lastValues[i]), Math.Abs(size - lastSizes[i]) > Resized);
        if (bDrag && states[i] is not (BarState.Drag or BarState.VisibleWait))
        {
            if (states[i] != BarState.Visible)
                Tween.Fade(mark, 1, FadeTime);
            (states[i], times[i]) = (BarState.Drag, 0);
            return;
        }
        switch (states[i])
        {
            case BarState.Visible:
                times[i] += Clock.UnscaledDelta;
                if (times[i] < hideSecThreshold)
                    return;
                Tween.Fade(mark, 0, FadeTime);
                states[i] = BarState.DisableWait;
                break;
            case BarState.Disable:
                if (moved > Still || resized)
                {
                    Tween.Fade(mark, 1, FadeTime);
                    (states[i], times[i]) = (BarState.VisibleWait, 0);
                }
                break;
            case BarState.DisableWait:
                if (moved > Left || resized)
                    states[i] = BarState.Disable;
                return;
            case BarState.VisibleWait:
                if (moved <= Still && !resized)
                    states[i] = BarState.Visible;
                break;
            case BarState.Drag:
                if (!bDrag)
                    states[i] = BarState.Visible;
                return;
        }
        (lastValues[i], lastSizes[i]) = (value, size);
    }
}
