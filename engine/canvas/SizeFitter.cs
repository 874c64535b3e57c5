namespace Engine;

/// <summary>Gives its node the size of its group's content, its text or else its children, on each axis that the anchors do not span.</summary>
public sealed class SizeFitter : Component, INodePart
{
    [Field]
    internal bool width = true,
        height = true;

    public bool FitsWidth
    {
        get => width;
        set
        {
            width = value;
            Node?.MarkLayout(around: true);
        }
    }
    public bool FitsHeight
    {
        get => height;
        set
        {
            height = value;
            Node?.MarkLayout(around: true);
        }
    }

    internal bool Widens => width && Node.AnchorMin.X == Node.AnchorMax.X;
    internal bool Heightens => height && Node.AnchorMin.Y == Node.AnchorMax.Y;

    void INodePart.Attached()
    {
        Node.fitter = this;
        Node.MarkLayout(around: true);
    }

    protected internal override void OnEnable() => Node.MarkLayout(around: true);

    internal void FitWidth()
    {
        if (Widens)
            Node.SizeDelta = new(WidthOf(Node), Node.SizeDelta.Y);
    }

    internal void FitHeight()
    {
        if (Heightens)
            Node.SizeDelta = new(Node.SizeDelta.X, HeightOf(Node));
    }

    /// <summary>The width that a child has or, where it follows its contents, will have.</summary>
    internal static float NaturalWidth(Node child)
    {
        var spans = child.AnchorMin.X != child.AnchorMax.X;
        return spans || child.ActiveFitter is { width: true } ? WidthOf(child) : child.Size.X;
    }

    static float WidthOf(Node node)
    {
        if (node.ActiveGroup is { } group)
            return group.ContentWidth;
        if (node.Get<ILayoutSize>() is { } own)
            return own.PreferredSize(float.PositiveInfinity).X;
        float widest = 0;
        foreach (var child in node.children)
            if (child.Active)
                widest = Math.Max(
                    widest,
                    Room(
                        child.AnchorMin.X,
                        child.AnchorMax.X,
                        child.Pivot.X,
                        child.AnchoredPosition.X,
                        child.SizeDelta.X,
                        NaturalWidth(child)
                    )
                );
        return widest;
    }

    static float HeightOf(Node node)
    {
        if (node.ActiveGroup is { } group)
            return group.ContentHeight;
        if (node.Get<ILayoutSize>() is { } own)
            return own.PreferredSize(node.Size.X).Y;
        float highest = 0;
        foreach (var child in node.children)
        {
            if (!child.Active)
                continue;
            Layout.SettleInner(child);
            var natural = child.AnchorMin.Y != child.AnchorMax.Y ? HeightOf(child) : child.Size.Y;
            highest = Math.Max(
                highest,
                Room(child.AnchorMin.Y, child.AnchorMax.Y, child.Pivot.Y, child.AnchoredPosition.Y, child.SizeDelta.Y, natural)
            );
        }
        return highest;
    }

    /// <summary>How long the parent must be on an axis so that the child lies inside it.</summary>
    static float Room(float min, float max, float pivot, float position, float delta, float length)
    {
        if (max > min)
            return (length - delta) / (max - min);
        float room = 0;
        if (min > 0)
            room = (pivot * length - position) / min;
        if (min < 1)
            room = Math.Max(room, ((1 - pivot) * length + position) / (1 - min));
        return room;
    }
}
