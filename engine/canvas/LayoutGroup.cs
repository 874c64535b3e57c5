namespace Engine;

using System.Numerics;

/// <summary>
/// Places its node's shown children in written order. Switched off, they stay where code puts them. A child that fills
/// both axes, such as a background, is left alone.
/// </summary>
public abstract class LayoutGroup : Component, INodePart
{
    [Field]
    internal Edges padding;

    [Field]
    internal TextAlign align = TextAlign.Left | TextAlign.Top;

    public Edges Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }
    public TextAlign Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>What the children need, padding included; the height holds after Arrange.</summary>
    internal abstract float ContentWidth { get; }
    internal float ContentHeight { get; private protected set; }

    /// <summary>Places the children in the node's present width.</summary>
    internal abstract void Arrange();

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node?.MarkLayout();
    }

    /// <summary>Generic code for vectors is not compiled ahead: its first use would hold up the frame.</summary>
    private protected void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Node?.MarkLayout();
    }

    void INodePart.Attached()
    {
        Node.group = this;
        Node.MarkLayout(around: true);
    }

    protected internal override void OnEnable() => Node.MarkLayout();

    protected internal override void OnDisable()
    {
        // Changes made before it was switched off still count.
        if (enabled || !Node.ActiveInTree || Node.layoutState != Layout.State.Marked)
            return;
        enabled = true;
        Layout.SettleFor(Node);
        enabled = false;
    }

    private protected static bool IsPlaced(Node child) =>
        child.Active && !(child.AnchorMin.X != child.AnchorMax.X && child.AnchorMin.Y != child.AnchorMax.Y);

    /// <summary>What all children side by side need.</summary>
    private protected float RowWidth(float gap)
    {
        var content = padding.Left + padding.Right;
        var count = 0;
        foreach (var child in Node.children)
            if (IsPlaced(child))
                content += SizeFitter.NaturalWidth(child) + (count++ > 0 ? gap : 0);
        return content;
    }

    private protected float FreeHeight(float content) => Node.ActiveFitter is { Heightens: true } ? 0 : Node.Size.Y - content;

    private protected float Across(float room) =>
        align.HasFlag(TextAlign.Left) ? 0
        : align.HasFlag(TextAlign.Right) ? room
        : room / 2;

    private protected float Down(float room) =>
        align.HasFlag(TextAlign.Top) ? 0
        : align.HasFlag(TextAlign.Bottom) ? room
        : room / 2;

    /// <summary>Puts a child of this size at a place from the group's top left corner, y down.</summary>
    private protected static void Place(Node child, float x, float y, Vector2 size)
    {
        var corner = new Vector2(0, 1);
        child.PlaceInGroup(corner, corner, new(x + child.Pivot.X * size.X, -y - (1 - child.Pivot.Y) * size.Y), size);
    }
}
