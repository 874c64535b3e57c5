namespace Engine;

using System.Collections;
using System.Reflection;

/// <summary>The parts of one copy while it is made.</summary>
sealed class Copy(Node[] nodes, Component[] components)
{
    public Node[] Nodes => nodes;
    public Component[] Components => components;
}

/// <summary>Gives a field its value in each copy.</summary>
abstract class Source
{
    public abstract object? Get(Copy copy);
}

sealed class Constant(object? value) : Source
{
    public object? Value => value;

    public override object? Get(Copy copy) => value;
}

sealed class TextKey(string written) : Source
{
    public string Written => written;

    public override object? Get(Copy copy) => TextKeys.Read(written);
}

sealed class Asset(Func<string, object?> find, string path) : Source
{
    public string Path => path;

    public override object? Get(Copy copy) => find(path);
}

/// <summary>A node of the copy, or one of its components.</summary>
sealed class Reference(int node, int component) : Source
{
    public override object? Get(Copy copy) => component < 0 ? copy.Nodes[node] : copy.Components[component];
}

/// <summary>Another template as something to copy from: made once, never in a scene.</summary>
sealed class Prototype(string path, Type wanted) : Source
{
    public override object? Get(Copy copy)
    {
        var node = Templates.PrototypeOf(path);
        return wanted == typeof(Node) ? node : node?.Get(wanted);
    }
}

sealed class ListSource(Type type, Type entry) : Source
{
    public List<Source?> Items { get; } = [];

    public void Put(int index, Source item)
    {
        while (Items.Count <= index)
            Items.Add(null);
        Items[index] = item;
    }

    public override object? Get(Copy copy)
    {
        var array = type.IsArray ? Array.CreateInstance(entry, Items.Count) : null;
        var list = array ?? (IList)Activator.CreateInstance(type)!;
        for (var i = 0; i < Items.Count; i++)
        {
            var value = Items[i]?.Get(copy) ?? (entry.IsValueType ? Activator.CreateInstance(entry) : null);
            if (array != null)
                array.SetValue(value, i);
            else
                list.Add(value);
        }
        return list;
    }
}

sealed class RecordSource(Type type) : Source
{
    public Dictionary<FieldInfo, Source> Fields { get; } = [];

    public override object? Get(Copy copy)
    {
        var record = Activator.CreateInstance(type, true)!;
        foreach (var (field, source) in Fields)
            field.SetValue(record, source.Get(copy));
        return record;
    }
}
