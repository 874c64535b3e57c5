namespace Engine;

using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

public sealed partial class Node
{
    /// <summary>Copies the node with all below it. References into the tree point into the copy, others stay.</summary>
    public Node Clone(Node? parent = null)
    {
        var copy = CloneLoose();
        if (parent != null)
            copy.SetParent(parent);
        else if (Parent != null)
            copy.SetParent(Parent);
        else
            (Scene ?? Scenes.Active).Add(copy);
        return copy;
    }

    /// <summary>A copy that is in no scene yet: fill it before its hooks run.</summary>
    public Node CloneLoose()
    {
        if (IsDestroyed)
            return new Node(Name) { IsDestroyed = true };
        var map = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(map);
        // Copying a component's records adds them to the map.
        foreach (var (from, to) in map.ToArray())
            if (from is Component c)
                Fields.Copy(c, to, map);
        copy.AttachParts();
        return copy;
    }

    Node CopyTree(Dictionary<object, object> map)
    {
        var copy = new Node(Name)
        {
            active = active,
            Tag = Tag,
            layer = layer,
            Source = Source,
            anchorMin = anchorMin,
            anchorMax = anchorMax,
            pivot = pivot,
            position = position,
            sizeDelta = sizeDelta,
            scale = scale,
            turn = turn,
            z = z,
        };
        map[this] = copy;
        foreach (var c in components)
        {
            var twin = (Component)Activator.CreateInstance(c.GetType(), true)!;
            twin.Node = copy;
            copy.components.Add(twin);
            map[c] = twin;
        }
        foreach (var child in children)
        {
            var below = child.CopyTree(map);
            below.Parent = copy;
            copy.children.Add(below);
        }
        return copy;
    }

    /// <summary>Tells engine components of a loose tree about their nodes, once their fields are filled.</summary>
    internal void AttachParts()
    {
        foreach (var c in components)
            (c as INodePart)?.Attached();
        foreach (var child in children)
            child.AttachParts();
    }

    /// <summary>Adds to a loose tree without any hook: templates build with it, then call AttachParts.</summary>
    internal void AddLoose(Node child)
    {
        child.Parent = this;
        children.Add(child);
    }

    internal void AddLoose(Component component)
    {
        component.Node = this;
        components.Add(component);
    }
}

/// <summary>The fields that templates fill and clones copy: public ones and private ones marked so.</summary>
public static class Fields
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> all = new();

    public static FieldInfo[] Of(Type type) => all.GetOrAdd(type, static t =>
        {
            var list = new List<FieldInfo>();
            for (var type = t; type != null && type != typeof(object); type = type.BaseType)
                foreach (
                    var f in type.GetFields(
                        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                    )
                )
                    if (
                        (f.IsPublic || f.IsDefined(typeof(FieldAttribute)))
                        && !f.IsInitOnly
                        && !f.IsDefined(typeof(RuntimeAttribute))
                        && !typeof(Delegate).IsAssignableFrom(f.FieldType)
                    )
                        list.Add(f);
            return [.. list];
        });

    static readonly ConcurrentDictionary<Type, FieldInfo[]> required = new();

    /// <summary>Those that C# calls required: code cannot leave them out, and neither may a template.</summary>
    internal static FieldInfo[] RequiredOf(Type type) =>
        required.GetOrAdd(type, static t =>
            Array.FindAll(Of(t), static field => field.IsDefined(typeof(RequiredMemberAttribute)))
        );

    internal static void Copy(object from, object to, Dictionary<object, object> map)
    {
        foreach (var field in Of(from.GetType()))
            field.SetValue(to, Copied(field.GetValue(from), map));
    }

    static object? Copied(object? value, Dictionary<object, object> map)
    {
        if (value is null or string or IShared)
            return value;
        var type = value.GetType();
        if (type.IsValueType)
            return value;
        if (map.TryGetValue(value, out var twin))
            return twin;
        if (value is Node or Component or Delegate or Type)
            return value;
        if (value is Array array)
        {
            var copy = (Array)array.Clone();
            for (var i = 0; i < copy.Length; i++)
                copy.SetValue(Copied(copy.GetValue(i), map), i);
            return copy;
        }
        if (value is IList list && type.IsGenericType)
        {
            var copy = (IList)Activator.CreateInstance(type)!;
            foreach (var item in list)
                copy.Add(Copied(item, map));
            return copy;
        }
        if (type.GetConstructor(Type.EmptyTypes) == null)
            return value;
        var record = Activator.CreateInstance(type)!;
        map[value] = record;
        Copy(value, record, map);
        return record;
    }
}
