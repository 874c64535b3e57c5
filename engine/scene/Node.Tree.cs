namespace Engine;

public sealed partial class Node
{
    /// <summary>For a node that is made before it is known where it will stand: it takes the layer of its first parent.</summary>
    internal const int ParentsLayer = -1;

    Scene? scene;
    int layer;

    /// <summary>The scene of the node's root; null before it has a parent or scene.</summary>
    public Scene? Scene => Parent != null ? Parent.Scene : scene;

    /// <summary>Drawing layer, 0 to 31.</summary>
    public int Layer
    {
        get => Math.Max(layer, 0);
        set => Tree.Set(ref layer, Math.Clamp(value, ParentsLayer, 31));
    }

    public void SetLayerOfTree(int value)
    {
        Layer = value;
        foreach (var child in children)
            child.SetLayerOfTree(value);
    }

    void TakeLayer(int value)
    {
        if (layer != ParentsLayer)
            return;
        Layer = value;
        foreach (var child in children)
            child.TakeLayer(value);
    }

    /// <summary>Moves the node below another; local placement is kept, or the place in the world if asked.</summary>
    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (IsDestroyed || parent is { IsDestroyed: true })
            return;
        if (parent == Parent && (parent != null || scene != null))
            return;
        if (parent?.IsWithin(this) == true)
        {
            Log.Warn($"{Path} cannot lie below itself");
            return;
        }
        var world = keepWorld ? LocalToWorld : default;
        var old = Parent;
        var target = parent == null ? Scene ?? Scenes.Active : null;
        Detach();
        if (parent != null)
        {
            Parent = parent;
            parent.children.Add(this);
            TakeLayer(parent.layer);
        }
        else
            scene = target;
        scene?.roots.Add(this);
        Invalidate(true);
        if (keepWorld)
            SetWorld(world);
        old?.MarkLayout();
        parent?.MarkLayout();
        Tree.Changed();
        Activate();
    }

    internal void SetScene(Scene target)
    {
        if (IsDestroyed || (Parent == null && scene == target))
            return;
        Detach();
        scene = target;
        target.roots.Add(this);
        Invalidate(true);
        Tree.Changed();
        Activate();
    }

    internal void JoinScene(Scene target)
    {
        scene = target;
        target.roots.Add(this);
    }

    void Activate()
    {
        var show = active && (Parent != null ? Parent.ActiveInTree : scene != null);
        if (show != ActiveInTree)
            Hooks.SwitchTree(this, show);
    }

    void Detach()
    {
        if (Parent != null)
            Parent.children.Remove(this);
        else
            scene?.roots.Remove(this);
        Parent = null;
        scene = null;
        Tree.Changed();
    }

    // ---- order among siblings

    List<Node>? Siblings => Parent?.children ?? scene?.roots;

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } all)
                return;
            var from = all.IndexOf(this);
            var to = Math.Clamp(value, 0, all.Count - 1);
            if (from == to)
                return;
            all.RemoveAt(from);
            all.Insert(to, this);
            Parent?.MarkLayout();
            Tree.Changed();
        }
    }

    public void SetFirst() => SiblingIndex = 0;

    public void SetLast() => SiblingIndex = int.MaxValue;

    public void PlaceBefore(Node other) => Beside(other, 0);

    public void PlaceAfter(Node other) => Beside(other, 1);

    void Beside(Node other, int offset)
    {
        if (other == this || other.Siblings is not { } all || all != Siblings)
            return;
        var mine = all.IndexOf(this);
        var place = all.IndexOf(other) + offset;
        SiblingIndex = mine < place ? place - 1 : place;
    }

    // ---- search: the node itself, then depth first

    /// <summary>Whether it is that node or lies below it.</summary>
    public bool IsWithin(Node other)
    {
        for (var node = this; node != null; node = node.Parent)
            if (node == other)
                return true;
        return false;
    }

    /// <summary>Finds "Name" or "Parent/Child" on this node or below it.</summary>
    public Node? Find(string path, bool hidden = true)
    {
        if (!hidden && !ActiveInTree)
            return null;
        if (Fits(path))
            return this;
        foreach (var child in children)
            if (child.Find(path, hidden) is { } found)
                return found;
        return null;
    }

    /// <summary>True if the end of the node's path reads so.</summary>
    public bool Fits(ReadOnlySpan<char> path)
    {
        var cut = path.LastIndexOf('/');
        if (cut < 0)
            return path.SequenceEqual(Name);
        return path[(cut + 1)..].SequenceEqual(Name) && Parent != null && Parent.Fits(path[..cut]);
    }

    public T? GetBelow<T>(bool hidden = true)
        where T : class
    {
        if (!hidden && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
            if (child.GetBelow<T>(hidden) is { } found)
                return found;
        return null;
    }

    public T? GetAbove<T>()
        where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Adds all components of a type on this node and below it to the list.</summary>
    public void GetAll<T>(List<T> into, bool hidden = true)
        where T : class
    {
        if (!hidden && !ActiveInTree)
            return;
        foreach (var c in components)
            if (c is T found)
                into.Add(found);
        foreach (var child in children)
            child.GetAll(into, hidden);
    }

    public List<T> GetAll<T>(bool hidden = true)
        where T : class
    {
        var all = new List<T>();
        GetAll(all, hidden);
        return all;
    }

    public Node? Child(int index) => (uint)index < (uint)children.Count ? children[index] : null;
}
