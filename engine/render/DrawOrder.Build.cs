namespace Engine;

public static partial class DrawOrder
{
    static readonly List<Camera> cameras = [];
    static readonly List<Node> byDepth = [];
    static Camera? single;
    static readonly Comparison<Camera> deeper = static (a, b) =>
        a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Sequence.CompareTo(b.Sequence);

    /// <summary>Enabled cameras, lowest depth first.</summary>
    internal static List<Camera> Cameras => cameras;

    /// <summary>Where in the order a walk stands.</summary>
    struct Place
    {
        public Canvas? Canvas;
        public Camera? Camera;
        public int Layer,
            Order,
            Scope;
    }

    static void Build()
    {
        version = Tree.Version;
        Builds++;
        cameras.Clear();
        cameras.AddRange(Camera.All);
        cameras.Sort(deeper);
        Sort();
    }

    /// <summary>All that one camera's layers show, whatever else draws them; call <see cref="Forget"/> afterwards.</summary>
    internal static void BuildFor(Camera camera)
    {
        cameras.Clear();
        cameras.Add(camera);
        single = camera;
        Sort();
        single = null;
    }

    static void Sort()
    {
        var before = count;
        var scopesBefore = scopeCount;
        count = 0;
        scopeCount = 0;
        var scenes = Scenes.All;
        for (var i = 0; i < scenes.Count; i++)
            Walk(scenes[i].roots, new Place { Scope = -1 });
        Array.Sort(keys, found, 0, count);
        (entries, found) = (found, entries);
        // What is gone must not be held in memory by its old place.
        if (before > count)
            Array.Clear(entries, count, Math.Min(before, entries.Length) - count);
        Array.Clear(found);
        if (scopesBefore > scopeCount)
            Array.Clear(scopes, scopeCount, scopesBefore - scopeCount);
    }

    static void Walk(List<Node> nodes, in Place place)
    {
        if (HasDepth(nodes, place.Canvas == null))
        {
            WalkByDepth(nodes, place);
            return;
        }
        for (var i = 0; i < nodes.Count; i++)
            if (nodes[i].Active)
                Walk(nodes[i], place);
    }

    static void Walk(Node node, Place place)
    {
        var parts = node.components;
        for (var i = 0; i < parts.Count; i++)
            if (parts[i] is Canvas { IsOn: true } canvas)
                Enter(canvas, ref place);
        Group? group = null;
        ClipMask? mask = null;
        for (var i = 0; i < parts.Count; i++)
        {
            if (parts[i] is Group g)
                group = g;
            else if (parts[i] is ClipMask m)
                mask = m;
            else if (parts[i] is ScrollBar)
                place.Scope = Beside(node, place.Scope);
        }
        // A group fades its own node's graphic too; a mask cuts only what lies below.
        if (group != null)
            place.Scope = AddScope(new(place.Scope, group, null));
        if (node.IsVeiled)
            place.Scope = AddScope(new(place.Scope, Veils.Cover, null));
        for (var i = 0; i < parts.Count; i++)
            if (parts[i] is Graphic graphic)
                Add(graphic, place);
        if (mask != null)
            place.Scope = AddScope(new(place.Scope, null, mask));
        if (node.children.Count > 0)
            Walk(node.children, place);
    }

    /// <summary>A scroll bar may lie beside its view, which clips only the content.</summary>
    static int Beside(Node bar, int scope) =>
        scope >= 0 && scopes[scope].Mask is { } mask && mask.Node == bar.Parent ? scopes[scope].Outer : scope;

    static void Enter(Canvas canvas, ref Place place)
    {
        if (canvas.IsRoot)
        {
            place.Camera = canvas.Camera;
            place.Layer = Math.Max(0, Array.IndexOf(Canvas.SortingLayers, canvas.SortingLayer));
            place.Order = canvas.Order;
        }
        else if (canvas.SortingLayer != "" || canvas.Order != 0)
        {
            if (canvas.SortingLayer != "")
                place.Layer = Math.Max(0, Array.IndexOf(Canvas.SortingLayers, canvas.SortingLayer));
            place.Order = canvas.Order;
        }
        place.Canvas = canvas;
    }

    static void Add(Graphic graphic, in Place place)
    {
        var layer = graphic.Node.Layer;
        if (place.Canvas == null || single != null)
        {
            for (var i = 0; i < cameras.Count; i++)
                if (cameras[i].Sees(layer))
                    Add(graphic, place, i);
            return;
        }
        if (place.Camera == null)
        {
            Add(graphic, place, cameras.Count);
            return;
        }
        // Its canvas's camera shows it. Where that does not draw this layer, the frontmost camera that does steps in.
        var camera = place.Camera.IsOn && place.Camera.Sees(layer) ? cameras.IndexOf(place.Camera) : -1;
        for (var i = cameras.Count - 1; i >= 0 && camera < 0; i--)
            if (cameras[i].Sees(layer))
                camera = i;
        if (camera >= 0)
            Add(graphic, place, camera);
    }

    static void Add(Graphic graphic, in Place place, int camera)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref found, count * 2);
        }
        if (found.Length < keys.Length)
            Array.Resize(ref found, keys.Length);
        // Camera, sorting layer, order, place in the tree: 8 + 4 + 28 + 23 bits.
        long order = Math.Clamp(graphic.OwnOrder ?? place.Order, -(1 << 27), (1 << 27) - 1) + (1 << 27);
        keys[count] = (long)Math.Min(camera, 255) << 55 | (long)place.Layer << 51 | order << 23 | (long)count;
        found[count++] = new(graphic, camera < cameras.Count ? cameras[camera] : null, place.Canvas, place.Scope);
    }

    static int AddScope(in DrawScope scope)
    {
        if (scopeCount == scopes.Length)
            Array.Resize(ref scopes, scopeCount * 2);
        scopes[scopeCount] = scope;
        return scopeCount++;
    }

    /// <summary>Whether z decides: always in the world, in a canvas only between characters.</summary>
    static bool HasDepth(List<Node> nodes, bool world)
    {
        if (nodes.Count < 2)
            return false;
        var z = nodes[0].Z;
        for (var i = 1; i < nodes.Count; i++)
            if (nodes[i].Z != z)
                return world || nodes.Exists(static n => IsCharacter(n));
        return false;
    }

    static bool IsCharacter(Node node) => node.GetBelow<Graphic>(hidden: false) is { SortsByZ: true };

    static void WalkByDepth(List<Node> nodes, in Place place)
    {
        var start = byDepth.Count;
        foreach (var node in nodes)
        {
            if (!node.Active)
                continue;
            // Others keep their place; a character moves before those that stand in front of it.
            var at = byDepth.Count;
            var moves = place.Canvas == null || IsCharacter(node);
            while (moves && at > start && byDepth[at - 1].Z < node.Z && (place.Canvas == null || IsCharacter(byDepth[at - 1])))
                at--;
            byDepth.Insert(at, node);
        }
        var end = byDepth.Count;
        for (var i = start; i < end; i++)
            Walk(byDepth[i], place);
        byDepth.RemoveRange(start, end - start);
    }
}
