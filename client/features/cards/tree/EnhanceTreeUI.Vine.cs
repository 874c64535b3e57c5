namespace KITRA.SceneContacts;

using System.Numerics;
using PosData = KITRA.SceneContacts.EnhanceTreeCsvManager.EnhanceTreePosData;

// The nodes, the vine between them, the pin and the scrolling.
public sealed partial class EnhanceTreeUI
{
    /// <summary>Room beside the outermost nodes.</summary>
    const float Margin = 120;
    const float ScrollSeconds = .6f,
        PinHopSeconds = .45f,
        NearShare = 1 / 3f,
        MidShare = .1f;

    public required ScrollView scroll;
    public required EnhanceNode iconTemplate;
    public required EnhanceTreeRoute routeTemplate;

    /// <summary>Holds nodes and vine; the pin lies above it.</summary>
    public required Node iconRootObj;
    public required Node mark,
        nearLayer,
        midLayer;
    readonly List<EnhanceNode> nodeList = [];
    readonly List<EnhanceTreeRoute> routes = [];
    EnhanceNode? scrollTarget;

    EnhanceNode? PinnedNode => nodeList.Find(icon => icon.nodeInfo.node_id == cardTreeInfo.pin_position);

    protected override void OnFrame()
    {
        var offset = Math.Min(0, scroll.Content!.AnchoredPosition.X);
        nearLayer.Shift = new(offset * NearShare, 0);
        midLayer.Shift = new(offset * MidShare, 0);
        if (scroll.IsDragging)
            Tween.Of(scroll.Node, TweenKind.Call)?.Stop();
    }

    void Clear()
    {
        foreach (var child in iconRootObj.Children.ToArray())
            child.Destroy();
        nodeList.Clear();
        routes.Clear();
    }

    void ViewTree()
    {
        Clear();
        // Only the nodes that this card has count: a table is shared by trees of different lengths.
        var rows = cardTreePosInfo.FindAll(row => cardTreeInfo.NodeNo(row.Id) != null);
        var left = rows.Select(row => row.x).Append(0).Min();
        var right = rows.Select(row => row.x).Append(0).Max();
        Vector2 PlaceOf(PosData row) => new(Margin + row.x - left, -row.y);

        foreach (var row in rows)
        {
            var node = cardTreeInfo.NodeNo(row.Id)!;
            var icon = Instantiate(iconTemplate, iconRootObj)!;
            icon.Node.Active = true;
            icon.Node.AnchoredPosition = PlaceOf(row);
            icon.Init(IconTap, node);
            nodeList.Add(icon);
            foreach (var before in rows.Where(other => row.pres.Contains(other.Id)))
            {
                var route = Instantiate(routeTemplate, iconRootObj)!;
                route.Node.Active = true;
                route.Init(PlaceOf(before), node);
                route.SetEndPos(PlaceOf(row));
                routes.Add(route);
            }
        }
        scroll.StopMovement();
        scroll.Content!.SizeDelta = new(right - left + 2 * Margin, 0);
        scroll.Content.AnchoredPosition = default;
        Tween.Of(mark, TweenKind.Call)?.Stop();
        mark.AnchoredPosition = PinnedNode?.Node.AnchoredPosition ?? new(Margin, 0);
    }

    void NodeStatusChange()
    {
        foreach (var icon in nodeList)
            icon.NodeView();
        foreach (var route in routes)
            route.RouteType();
        var from = mark.AnchoredPosition;
        if (PinnedNode?.Node.AnchoredPosition is { } to && to != from)
        {
            Tween.Run(
                mark,
                share => mark.AnchoredPosition = Vector2.Lerp(from, to, share) + new Vector2(0, 200 * share * (1 - share)),
                PinHopSeconds
            );
            SetScrollPos(PinnedNode);
        }
    }

    /// <summary>Glides until the node is in the middle, as far as the vine goes.</summary>
    void SetScrollPos(EnhanceNode? target)
    {
        var (from, to) = GlideTo(target);
        scroll.StopMovement();
        Tween.Run(
            scroll.Node,
            share => scroll.Content!.AnchoredPosition = new(float.Lerp(from, to, share), 0),
            ScrollSeconds,
            Curve.Names["inOut"]
        );
    }

    /// <summary>Over more than one screen the nodes would flicker past.</summary>
    (float From, float To) GlideTo(EnhanceNode? target)
    {
        var content = scroll.Content!;
        var view = scroll.Node.Width;
        var to = -Math.Clamp((target?.Node.AnchoredPosition.X ?? 0) - view / 2, 0, Math.Max(0, content.Width - view));
        return (Math.Clamp(content.AnchoredPosition.X, to - view, to + view), to);
    }
}
