namespace UI;

using Engine;

/// <summary>Put beside a scroll view: fades its bars out after a second of rest, and in again when the content moves.</summary>
public sealed class ScrollBarAutoHide : UIBase, IBeginDrag, IEndDrag
{
    const float hideSecThreshold = 1,
        FadeTime = .1f,
        Moved = .001f,
        Resized = .01f;

    readonly ScrollBar?[] scrollbars = new ScrollBar?[2];
    readonly float[] times = new float[2],
        lastValues = new float[2],
        lastSizes = new float[2];
    readonly bool[] isHidden = new bool[2];
    bool bDrag;

    protected override void OnCreate()
    {
        var scrollRect = Node.Get<ScrollView>();
        scrollbars[0] = scrollRect?.VerticalBar;
        scrollbars[1] = scrollRect?.HorizontalBar;
    }

    protected override void OnEnable() => Reset();

    public void Reset()
    {
        bDrag = false;
        for (var i = 0; i < 2; i++)
            if (scrollbars[i] is { } bar && bar.Exists())
            {
                Note(i, bar);
                // Fades the group, because a handle may be half transparent by itself.
                isHidden[i] = bar.Node.Need<Group>().Alpha <= 0;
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
        if (bDrag || Math.Abs(bar.Value - lastValues[i]) > Moved || Math.Abs(bar.HandleSize - lastSizes[i]) > Resized)
        {
            Note(i, bar);
            Hide(i, bar, false);
        }
        else if (!isHidden[i] && (times[i] += Clock.UnscaledDelta) >= hideSecThreshold)
            Hide(i, bar, true);
    }

    void Note(int i, ScrollBar bar) => (lastValues[i], lastSizes[i], times[i]) = (bar.Value, bar.HandleSize, 0);

    void Hide(int i, ScrollBar bar, bool flag)
    {
        if (isHidden[i] == flag)
            return;
        isHidden[i] = flag;
        Tween.Fade(bar.Node, flag ? 0 : 1, FadeTime);
    }
}
