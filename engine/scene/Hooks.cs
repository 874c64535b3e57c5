namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Runs the life-cycle hooks in their order. Only overridden hooks are ever visited.</summary>
static class Hooks
{
    [Flags]
    enum Kind
    {
        None = 0,
        Frame = 1,
        Late = 2,
        First = 4,
    }

    static readonly ConcurrentDictionary<Type, Kind> kinds = new();
    static readonly HookList frame = new(c => c.OnFrame()),
        late = new(c => c.OnLateFrame());
    static readonly Stack<List<Component>> spare = new();
    static List<Component> due = [],
        dueNow = [];

    // ---- showing and hiding

    /// <summary>A subtree became active or inactive: all created hooks run before the first enabled hook.</summary>
    public static void SwitchTree(Node root, bool on)
    {
        var list = Take();
        Gather(root, on, list);
        Tree.Changed();
        if (on)
            StartAll(list);
        else
            foreach (var c in list)
            {
                Switch(c, false);
                Routines.StopAll(c);
            }
        Give(list);
    }

    /// <summary>Brings all roots of a new scene in as one tree.</summary>
    public static void Enter(Scene scene, IEnumerable<Node> roots)
    {
        var list = Take();
        foreach (var root in roots)
        {
            scene.Join(root);
            if (root.Active)
                Gather(root, true, list);
        }
        Tree.Changed();
        StartAll(list);
        Give(list);
    }

    /// <summary>A component was added to an active node.</summary>
    public static void Start(Component c)
    {
        var list = Take();
        list.Add(c);
        StartAll(list);
        Give(list);
    }

    static void StartAll(List<Component> list)
    {
        // Hooks may add to nodes on the way; the lists hold those present at the start.
        foreach (var c in list)
            if (c.Life == Component.State.New)
                Create(c);
        foreach (var c in list)
            if (c.Life == Component.State.Created && c.enabled && c.Node.ActiveInTree)
                Switch(c, true);
    }

    static void Gather(Node node, bool on, List<Component> list)
    {
        node.ActiveInTree = on;
        if (on)
            node.SeenSince = Clock.UnscaledTime;
        if (on && node.layoutState == Layout.State.Marked)
            Layout.Enqueue(node);
        list.AddRange(node.components);
        var children = node.children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Active)
                Gather(children[i], on, list);
    }

    static void Create(Component c)
    {
        if (c is ISingleton && !Singletons.Claim(c))
            return;
        c.Life = Component.State.Created;
        Guard(c, static x => x.OnCreate());
    }

    public static void Switch(Component c, bool on)
    {
        if (c.IsOn == on || c.Life != Component.State.Created)
            return;
        c.IsOn = on;
        var kind = KindOf(c.GetType());
        if ((kind & Kind.Frame) != 0)
            frame.Set(c, on);
        if ((kind & Kind.Late) != 0)
            late.Set(c, on);
        if (on)
        {
            if (!c.HasFirstFrame && (kind & Kind.First) != 0)
                due.Add(c);
            Guard(c, static x => x.OnEnable());
        }
        else
            Guard(c, static x => x.OnDisable());
    }

    public static void Destroy(Node root)
    {
        var list = Take();
        All(root, list);
        foreach (var c in list)
        {
            Routines.StopAll(c);
            if (c.Life == Component.State.Created)
                Guard(c, static x => x.OnDestroy());
            Singletons.Release(c);
        }
        Give(list);
    }

    public static void Destroy(Component c)
    {
        if (c.Life == Component.State.Destroyed)
            return;
        Switch(c, false);
        Routines.StopAll(c);
        if (c.Life == Component.State.Created)
            Guard(c, static x => x.OnDestroy());
        Singletons.Release(c);
        c.Node.Remove(c);
    }

    static void All(Node node, List<Component> list)
    {
        list.AddRange(node.components);
        foreach (var child in node.children)
            All(child, list);
    }

    // ---- each frame

    public static void RunFrame() => frame.Run();

    public static void RunLate() => late.Run();

    /// <summary>First-frame hooks that are due; those that they make due wait for the next call.</summary>
    public static void RunFirst()
    {
        if (due.Count == 0)
            return;
        (due, dueNow) = (dueNow, due);
        foreach (var c in dueNow)
        {
            if (!c.IsOn || c.HasFirstFrame || c.Life != Component.State.Created)
                continue;
            c.HasFirstFrame = true;
            try
            {
                if (c.OnFirstFrame() is { } routine)
                    c.StartRoutine(routine);
            }
            catch (Exception e)
            {
                Log.Error(c.ToString(), e);
            }
        }
        dueNow.Clear();
    }

    /// <summary>Calls a hook on every enabled component of the loaded scenes: pause, resume, quit, low memory.</summary>
    public static void Broadcast(Action<Component> hook)
    {
        var list = Take();
        foreach (var scene in Scenes.All)
        foreach (var root in scene.roots)
            if (root.ActiveInTree)
                All(root, list);
        foreach (var c in list)
            if (c.IsOn)
                Guard(c, hook);
        Give(list);
    }

    static void Guard(Component c, Action<Component> hook)
    {
        try
        {
            hook(c);
        }
        catch (Exception e)
        {
            Log.Error(c.ToString(), e);
        }
    }

    static Kind KindOf(Type type)
    {
        if (kinds.TryGetValue(type, out var kind))
            return kind;
        if (Overrides(type, nameof(Component.OnFrame)))
            kind |= Kind.Frame;
        if (Overrides(type, nameof(Component.OnLateFrame)))
            kind |= Kind.Late;
        if (Overrides(type, nameof(Component.OnFirstFrame)))
            kind |= Kind.First;
        kinds[type] = kind;
        return kind;
    }

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType
        != typeof(Component);

    static List<Component> Take() => spare.TryPop(out var list) ? list : [];

    static void Give(List<Component> list)
    {
        list.Clear();
        spare.Push(list);
    }

    internal static void Reset()
    {
        frame.Clear();
        late.Clear();
        due.Clear();
    }
}

/// <summary>Components visited each frame in creation order; it may change while it is walked.</summary>
sealed class HookList(Action<Component> hook)
{
    readonly List<Component?> items = [];
    readonly List<Component> added = [];
    bool walking,
        holes;

    public void Set(Component c, bool on)
    {
        if (on)
        {
            if (walking)
                added.Add(c);
            else
                Insert(c);
            return;
        }
        if (added.Remove(c))
            return;
        var at = Place(c);
        if (at >= items.Count || items[at] != c)
            at = items.IndexOf(c);
        if (at < 0)
            return;
        if (walking || holes)
        {
            items[at] = null;
            holes = true;
        }
        else
            items.RemoveAt(at);
    }

    public void Run()
    {
        walking = true;
        for (var i = 0; i < items.Count; i++)
        {
            if (items[i] is not { IsOn: true } c)
                continue;
            try
            {
                hook(c);
            }
            catch (Exception e)
            {
                Log.ErrorOnce(c.ToString(), e);
            }
        }
        walking = false;
        if (holes)
            items.RemoveAll(static c => c == null);
        holes = false;
        foreach (var c in added)
            Insert(c);
        added.Clear();
    }

    void Insert(Component c)
    {
        if (items.Count == 0 || items[^1]!.Sequence < c.Sequence)
            items.Add(c);
        else
            items.Insert(Place(c), c);
    }

    int Place(Component c)
    {
        if (holes)
            return 0;
        var low = 0;
        var high = items.Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (items[middle]!.Sequence < c.Sequence)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    public void Clear()
    {
        items.Clear();
        added.Clear();
        holes = false;
    }
}
