namespace Engine;

using System.Numerics;

/// <summary>All enabled hit areas: which lie under a point, and which overlap.</summary>
public static class HitAreas
{
    static readonly List<HitArea> all = [],
        listening = [];
    static HashSet<(HitArea, HitArea)> pairs = [],
        before = [];
    static readonly List<(HitArea, HitArea)> started = [],
        lasting = [],
        over = [];

    /// <summary>Adds every area of these layers under a screen point, front first: by z, then by place in the tree.</summary>
    public static void Find(Camera? camera, Vector2 point, int layers, List<HitArea> into)
    {
        var world = Camera.ToWorld(camera, point);
        var start = into.Count;
        foreach (var area in all)
        {
            if ((layers & 1 << area.Node.Layer) == 0 || !area.Contains(world))
                continue;
            var at = start;
            while (at < into.Count && !IsInFront(area.Node, into[at].Node))
                at++;
            into.Insert(at, area);
        }
    }

    /// <summary>The frontmost one under a screen point.</summary>
    public static HitArea? First(Camera? camera, Vector2 point, int layers)
    {
        var world = Camera.ToWorld(camera, point);
        HitArea? front = null;
        foreach (var area in all)
            if (
                (layers & 1 << area.Node.Layer) != 0
                && area.Contains(world)
                && (front == null || IsInFront(area.Node, front.Node))
            )
                front = area;
        return front;
    }

    static bool IsInFront(Node a, Node b)
    {
        if (a.Position.Z != b.Position.Z)
            return a.Position.Z < b.Position.Z;
        var depthA = Depth(a);
        var depthB = Depth(b);
        var x = a;
        var y = b;
        for (; depthA > depthB; depthA--)
            x = x.Parent!;
        for (; depthB > depthA; depthB--)
            y = y.Parent!;
        // What lies below another node is drawn over it.
        if (x == y)
            return a != x;
        while (x.Parent != y.Parent)
        {
            x = x.Parent!;
            y = y.Parent!;
        }
        return x.SiblingIndex > y.SiblingIndex;
    }

    static int Depth(Node node)
    {
        var depth = 0;
        for (var n = node.Parent; n != null; n = n.Parent)
            depth++;
        return depth;
    }

    internal static void Add(HitArea area) => all.Add(area);

    internal static void Remove(HitArea area) => all.Remove(area);

    static bool Listens(HitArea area)
    {
        foreach (var part in area.Node.components)
            if (part.IsOn && part is (IAreaEnter or IAreaStay or IAreaExit))
                return true;
        return false;
    }

    /// <summary>Compares those whose nodes listen with all others, and tells both sides.</summary>
    internal static void Update()
    {
        listening.Clear();
        foreach (var area in all)
            if (Listens(area))
                listening.Add(area);
        if (listening.Count == 0 && pairs.Count == 0)
            return;
        foreach (var area in all)
            area.Measure();
        (pairs, before) = (before, pairs);
        pairs.Clear();
        foreach (var a in listening)
        foreach (var b in all)
        {
            if (a.Node == b.Node || !Polygon.Overlap(a.Corners, b.Corners))
                continue;
            var pair = a.Sequence < b.Sequence ? (a, b) : (b, a);
            if (pairs.Add(pair))
                (before.Contains(pair) ? lasting : started).Add(pair);
        }
        foreach (var pair in before)
            if (!pairs.Contains(pair))
                over.Add(pair);
        // Listeners may switch areas on and off, so the lists are complete before the first one is called.
        foreach (var (a, b) in over)
            Tell<IAreaExit>(a, b, static (x, other) => x.OnAreaExit(other));
        foreach (var (a, b) in lasting)
            Tell<IAreaStay>(a, b, static (x, other) => x.OnAreaStay(other));
        foreach (var (a, b) in started)
            Tell<IAreaEnter>(a, b, static (x, other) => x.OnAreaEnter(other));
        over.Clear();
        lasting.Clear();
        started.Clear();
    }

    static void Tell<T>(HitArea a, HitArea b, Action<T, HitArea> call)
        where T : class
    {
        TellOne(a, b, call);
        TellOne(b, a, call);
    }

    static void TellOne<T>(HitArea to, HitArea other, Action<T, HitArea> call)
        where T : class
    {
        if (!to.Exists())
            return;
        var parts = to.Node.components;
        for (var i = 0; i < parts.Count; i++)
        {
            var part = parts[i];
            if (part is not T listener || !part.IsOn)
                continue;
            try
            {
                call(listener, other);
            }
            catch (Exception e)
            {
                Log.Error(part.ToString(), e);
            }
        }
    }

    internal static void Reset()
    {
        all.Clear();
        listening.Clear();
        pairs.Clear();
        before.Clear();
    }
}
