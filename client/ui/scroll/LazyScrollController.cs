namespace UI;

using System.Numerics;

/// <summary>One row of a long list: its view is made when it comes near.</summary>
public sealed class LazyScrollItem
{
    /// <summary>Makes or fetches the view at a place.</summary>
    public Func<Vector3, Component?>? onEnter;

    /// <summary>Takes the view back.</summary>
    public Action<Component?>? onExit;

    /// <summary>Upper left corner in the content, y downwards negative.</summary>
    public Vector3 pos;
    public Vector2 size;
    internal Component? param;
    internal bool bIn;
}

/// <summary>Keeps only those rows of a scroll view that are seen, or nearly.</summary>
public sealed class LazyScrollController : IDisposable
{
    readonly ScrollView? scrollRect;
    readonly float paddingTop,
        paddingBottom;
    readonly bool bReuseItem;
    List<LazyScrollItem?>? items;

    public LazyScrollController(ScrollView? scrollRect, float paddingTop, float paddingBottom, bool bReuseItem)
    {
        this.scrollRect = scrollRect;
        this.paddingTop = paddingTop;
        this.paddingBottom = paddingBottom;
        this.bReuseItem = bReuseItem;
        if (scrollRect.Exists())
            scrollRect.Changed.Add(OnScrollValueChanged);
    }

    public List<LazyScrollItem?>? Items => items;

    public void SetItem(List<LazyScrollItem?> items) => this.items = items;

    /// <summary>Call it once after SetItem to fill the first screen.</summary>
    public void OnScrollValueChanged(Vector2 position)
    {
        if (!scrollRect.Exists() || !scrollRect.Content.Exists() || items == null)
            return;
        var view = scrollRect.Viewport.Size.Y;
        var scrolled = (scrollRect.Content.Size.Y - view) * (1 - scrollRect.VerticalPosition);
        var top = paddingTop - scrolled;
        var bottom = -scrolled - view - paddingBottom;
        List<LazyScrollItem>? done = null;
        // A view that is made may change the list.
        for (var i = 0; i < items.Count; i++)
        {
            if (items[i] is not { } row)
                continue;
            var isIn = row.pos.Y >= bottom && row.pos.Y - row.size.Y <= top;
            if (isIn == row.bIn)
                continue;
            row.bIn = isIn;
            if (!isIn)
                row.onExit?.Invoke(row.param);
            else
            {
                if (row.onEnter != null)
                    row.param = row.onEnter(row.pos);
                if (!bReuseItem)
                    (done ??= []).Add(row);
            }
        }
        if (done != null)
            items.RemoveAll(row => row != null && done.Contains(row));
    }

    public void Dispose()
    {
        if (scrollRect.Exists())
            scrollRect.Changed.Remove(OnScrollValueChanged);
    }
}
