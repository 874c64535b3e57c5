namespace KITRA.SceneCardStory;

using global::UI;
using KITRA.Common;

/// <summary>A long list that makes only the rows in view, and slides aside for its twin when the tab changes.</summary>
public abstract class SlidingList : UIBase
{
    const float SlideSeconds = .25f,
        LookAhead = 50;

    public required ScrollView scrollRect;
    public float topPadding,
        spacing;

    LazyScrollController? lazyScrollController;

    public Action<SwipeScrollRect.SwipeDir>? OnSwipe
    {
        set => (scrollRect as SwipeScrollRect)?.OnSwipe = value;
    }

    protected override void OnDestroy()
    {
        lazyScrollController?.Dispose();
        base.OnDestroy();
    }

    /// <summary>Puts the rows below one another, scrolls to a position and makes those in view.</summary>
    protected void Fill(IEnumerable<LazyScrollItem> rows, float position)
    {
        var height = topPadding;
        List<LazyScrollItem?> items = [];
        foreach (var row in rows)
        {
            row.pos = new(0, -height, 0);
            height += row.size.Y + spacing;
            items.Add(row);
        }
        lazyScrollController ??= new(scrollRect, 0, LookAhead, true);
        lazyScrollController.SetItem(items);
        scrollRect.StopMovement();
        scrollRect.Content!.Height = height;
        scrollRect.VerticalPosition = position;
        lazyScrollController.OnScrollValueChanged(default);
    }

    public IEnumerator ResetScrollPos()
    {
        scrollRect.StopMovement();
        using (new Hold(Off.Taps))
            yield return scrollRect.MoveVertical(1);
    }

    /// <summary>Makes the list and a hidden copy of it the two of a buffer.</summary>
    public static void Double<T>(T list, DoubleBuffer<T> buffer)
        where T : SlidingList
    {
        buffer.Buffer[0] = list;
        buffer.Buffer[1] = Instantiate(list, list.Node.Parent)!;
        buffer.Back.Node.PlaceAfter(list.Node);
        buffer.Back.Node.Active = false;
    }

    /// <summary>The current list comes from the right (1) or the left (-1), and the spare leaves to the other side.</summary>
    public static IEnumerator MoveWindow<T>(DoubleBuffer<T> buffer, int direction)
        where T : SlidingList
    {
        var coming = buffer.Current;
        var leaving = buffer.Back;
        var way = direction * Screen.Width;
        void Pose(float share)
        {
            coming.scrollRect.Node.Shift = new(way * (1 - share), 0);
            leaving.scrollRect.Node.Shift = new(-way * share, 0);
        }
        try
        {
            Pose(0);
            using (new Hold(Off.Input))
                yield return Tween.Run(coming.scrollRect.Node, Pose, SlideSeconds, Curve.Names["out"]);
        }
        finally
        {
            SetActive(buffer.Back, false);
        }
    }
}
