namespace Engine;

/// <summary>A place in the scene tree: name, children, components, rectangle.</summary>
public sealed partial class Node
{
    static int nextId;

    internal readonly LiveList<Component> components = [];
    internal readonly LiveList<Node> children = [];
    bool active = true;

    /// <summary>Makes a node that is not in a scene yet: nothing runs on it until it gets a parent or a scene.</summary>
    public Node(string name)
    {
        Id = ++nextId;
        Name = name;
    }

    /// <summary>Makes a node below a parent, or as a root of the active scene.</summary>
    public static Node Create(string name, Node? parent = null)
    {
        var node = new Node(name);
        if (parent != null)
            node.SetParent(parent);
        else
            Scenes.Active.Add(node);
        return node;
    }

    public int Id { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => children;
    public IReadOnlyList<Component> Components => components;
    public bool IsDestroyed { get; private set; }
    internal bool IsDestroying { get; private set; }

    /// <summary>Free for templates: where the node was written.</summary>
    public string? Source { get; set; }

    /// <summary>Its path, behind the place where it was written.</summary>
    internal string Origin => Source == null ? Path : $"{Source}: {Path}";

    /// <summary>The node's own flag; it shows only while all above it are active too.</summary>
    public bool Active
    {
        get => active && !IsDestroyed;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            Tree.Changed();
            Parent?.MarkLayout();
            var above = Parent != null ? Parent.ActiveInTree : Scene != null;
            if (above)
                Hooks.SwitchTree(this, value);
        }
    }

    public bool ActiveInTree { get; internal set; }

    /// <summary>When it appeared last, began to mean something else, or took a click that another one soon after would repeat or undo; in unscaled time.</summary>
    public double SeenSince { get; set; }

    /// <summary>Names from the root to this node, for messages.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public override string ToString() => Path;

    // ---- components

    public T Add<T>()
        where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        if (IsDestroyed)
        {
            component.Node = this;
            component.Life = Component.State.Destroyed;
            return component;
        }
        component.Node = this;
        components.Add(component);
        (component as INodePart)?.Attached();
        if (ActiveInTree)
        {
            Tree.Changed();
            Hooks.Start(component);
        }
        return component;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var c in components)
            if (c is T found && c.Life != Component.State.Destroyed)
                return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var c in components)
            if (type.IsInstanceOfType(c) && c.Life != Component.State.Destroyed)
                return c;
        return null;
    }

    /// <summary>The component of this type, added if it is missing.</summary>
    public T Need<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    // ---- end of life

    public void Destroy()
    {
        if (IsDestroyed || IsDestroying)
            return;
        IsDestroying = true;
        if (ActiveInTree)
            Hooks.SwitchTree(this, false);
        Hooks.Destroy(this);
        var parent = Parent;
        Detach();
        MarkDestroyed();
        parent?.MarkLayout();
    }

    void MarkDestroyed()
    {
        foreach (var child in children)
        {
            child.MarkDestroyed();
            child.Parent = null;
        }
        children.Clear();
        foreach (var c in components)
            c.Life = Component.State.Destroyed;
        components.Clear();
        IsDestroyed = true;
        ActiveInTree = false;
    }

    internal void Remove(Component component)
    {
        components.Remove(component);
        component.Life = Component.State.Destroyed;
        Tree.Changed();
    }
}

/// <summary>Engine components that must know their node before their hooks run.</summary>
interface INodePart
{
    void Attached();
}

/// <summary>Counts changes of the tree's shape, so that what is sorted or gathered from it can be kept until then.</summary>
public static class Tree
{
    public static int Version { get; private set; }

    public static void Changed() => Version++;

    /// <summary>For settings that decide the order of drawing: code sets some of them each frame, mostly to what they were.</summary>
    internal static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }
}
