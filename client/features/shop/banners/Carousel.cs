namespace KITRA.Shop.UI;

using System.Numerics;

/// <summary>On a scroll view's content: keeps a row of items around the middle of the view, so that it never ends.</summary>
public sealed class InfiniteScroll : UIBase
{
    /// <summary>How faint an item is that lies a whole page from the middle.</summary>
    const float SideAlpha = .4f;

    public required Node itemPrototype;

    /// <summary>From one item to the next.</summary>
    public float itemScale;

    readonly List<Node> itemList = [];
    float? placedAt;

    public int ItemCount => itemList.Count;

    public Node? AddItem(int index)
    {
        if (Instantiate(itemPrototype, Node) is not { } item)
            return null;
        item.Name = $"Banner{index}";
        item.Active = true;
        itemList.Add(item);
        placedAt = null;
        return item;
    }

    public void Clear()
    {
        foreach (var item in itemList)
            item.Destroy();
        itemList.Clear();
    }

    public void ResetPosition()
    {
        Node.AnchoredPosition = Vector2.Zero;
        Place();
    }

    protected override void OnLateFrame() => Place();

    void Place()
    {
        var offset = Node.AnchoredPosition.X;
        if (offset == placedAt || itemScale <= 0)
            return;
        placedAt = offset;
        for (var i = 0; i < itemList.Count; i++)
        {
            var fromMiddle = MathF.IEEERemainder(i * itemScale + offset, ItemCount * itemScale);
            itemList[i].AnchoredPosition = new(fromMiddle - offset, 0);
            itemList[i].Need<Group>().Alpha = float.Lerp(1, SideAlpha, Math.Min(1, Math.Abs(fromMiddle) / itemScale));
        }
    }
}

/// <summary>On a horizontal scroll view: when a drag ends, glides to a whole page and tells which item is centred.</summary>
public sealed class CenterOnChild : UIBase, IBeginDrag, IEndDrag
{
    /// <summary>A last movement of this much turns the page, however short the drag was.</summary>
    const float Flick = .5f;
    const float Arrived = .05f;

    public required ScrollView scrollView;
    public required InfiniteScroll container;
    public float speed = 10;

    [Runtime]
    public Action<int>? OnCenterIndex;

    int prevPageIndex;
    bool dragging;

    public void ResetTargetPosition() => prevPageIndex = 0;

    public void OnBeginDrag(PointerEvent e) => dragging = true;

    public void OnEndDrag(PointerEvent e)
    {
        dragging = false;
        if (container is not { ItemCount: > 0 and var count, itemScale: > 0 and var pageWidth })
            return;
        scrollView.StopMovement();
        var offset = container.Node.AnchoredPosition.X;
        var page = (int)MathF.Round(offset / pageWidth);
        if (page == prevPageIndex && Math.Abs(e.Delta.X) >= Flick && !MultiScroller.IsVertical(e))
            page += Math.Sign(e.Delta.X);
        prevPageIndex = page;
        OnCenterIndex?.Invoke((-page % count + count) % count);
    }

    protected override void OnDisable() => dragging = false;

    protected override void OnFrame()
    {
        if (dragging || !container.Exists())
            return;
        var target = prevPageIndex * container.itemScale;
        var offset = container.Node.AnchoredPosition.X;
        if (offset == target)
            return;
        var next = float.Lerp(offset, target, Math.Clamp(speed * Clock.UnscaledDelta, 0, 1));
        container.Node.AnchoredPosition = new(Math.Abs(target - next) < Arrived ? target : next, 0);
    }
}

/// <summary>A horizontal scroll view inside a vertical one: it passes vertical drags and the wheel up.</summary>
public sealed class MultiScroller : ScrollView
{
    bool routeParent;

    ScrollView? Outer => Node.Parent?.GetAbove<ScrollView>();

    public static bool IsVertical(PointerEvent e) =>
        Math.Abs(e.Position.Y - e.PressPosition.Y) > Math.Abs(e.Position.X - e.PressPosition.X);

    public override void OnBeginDrag(PointerEvent e)
    {
        routeParent = IsVertical(e);
        if (routeParent)
            Outer?.OnBeginDrag(e);
        else
            base.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (routeParent)
            Outer?.OnDrag(e);
        else
            base.OnDrag(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (routeParent)
            Outer?.OnEndDrag(e);
        else
            base.OnEndDrag(e);
        routeParent = false;
    }

    public override void OnWheel(PointerEvent e) => Outer?.OnWheel(e);
}
