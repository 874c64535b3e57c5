namespace Engine;

/// <summary>Marks a component of which one exists; a second one destroys its own node.</summary>
public interface ISingleton;

/// <summary>One component per type, made on first use.</summary>
public static class Singletons
{
    static readonly Dictionary<Type, Component> all = [];

    /// <summary>Makes the node that holds a singleton of a type from its template; null where none is registered.</summary>
    public static Func<Type, Node?>? Template { get; set; }

    /// <summary>Asks without making one.</summary>
    public static T? Find<T>()
        where T : Component, ISingleton => Find(typeof(T)) as T;

    static Component? Find(Type type)
    {
        if (all.TryGetValue(type, out var known) && known.Exists())
            return known;
        return null;
    }

    public static T Get<T>()
        where T : Component, ISingleton, new()
    {
        if (Find(typeof(T)) is T known)
            return known;
        if (Template?.Invoke(typeof(T)) is { } made)
        {
            Scenes.Kept.Add(made);
            if (Find(typeof(T)) is T fromTemplate)
                return fromTemplate;
            // Its root is hidden, so it was not created yet: it still is the one.
            if (made.GetBelow<T>() is { } hidden)
            {
                all[typeof(T)] = hidden;
                return hidden;
            }
        }
        var node = new Node(typeof(T).FullName!);
        var component = node.Add<T>();
        Scenes.Kept.Add(node);
        return component;
    }

    internal static bool Claim(Component c)
    {
        if (Find(c.GetType()) is { } known && known != c)
        {
            c.Node.Destroy();
            return false;
        }
        all[c.GetType()] = c;
        if (c.Node.Parent == null && c.Node.Scene != Scenes.Kept)
            Scenes.Keep(c.Node);
        return true;
    }

    internal static void Release(Component c)
    {
        if (c is ISingleton && all.TryGetValue(c.GetType(), out var known) && known == c)
            all.Remove(c.GetType());
    }

    internal static void Reset() => all.Clear();
}
