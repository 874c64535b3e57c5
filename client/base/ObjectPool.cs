namespace VemraUtil;

/// <summary>Copies of one node that are used again instead of being made anew: rows, icons, hearts.</summary>
public sealed class ObjectPool<T>(Node? template) : IDisposable
    where T : Component
{
    readonly Stack<T> pool = [];

    /// <summary>Every copy, lent or waiting.</summary>
    public List<T> All { get; } = [];

    /// <summary>Reuses the copy that was returned last, at its old place, or makes a new one below the parent.</summary>
    public T? Get(Node? parent)
    {
        T? copy = null;
        while (copy == null && pool.Count > 0)
            if (pool.Pop() is var known && known.Exists())
                copy = known;
        if (copy == null && BehaviourBase.Instantiate(template, parent)?.Get<T>() is { } made)
        {
            copy = made;
            All.Add(made);
        }
        BehaviourBase.SetActive(copy, true);
        return copy;
    }

    public void Return(T? obj)
    {
        if (!obj.Exists())
            return;
        BehaviourBase.SetActive(obj, false);
        pool.Push(obj);
    }

    public void Clear()
    {
        foreach (var copy in All)
            if (copy.Exists())
                copy.Node.Destroy();
        All.Clear();
        pool.Clear();
    }

    public void Dispose() => Clear();
}
