namespace VemraUtil;

/// <summary>Keeps the values that were used last; beyond its capacity the oldest is dropped.</summary>
public sealed class LRUCache<T>(int num)
{
    readonly List<T> cache = [];
    readonly int capacity = Math.Max(1, num);

    /// <summary>Told of each value that is pushed out.</summary>
    public Action<T>? OnRemoveCache;

    /// <summary>Makes it the latest.</summary>
    public void Add(T obj)
    {
        var at = cache.IndexOf(obj);
        if (at >= 0)
            cache.RemoveAt(at);
        else if (cache.Count >= capacity)
        {
            OnRemoveCache?.Invoke(cache[^1]);
            cache.RemoveAt(cache.Count - 1);
        }
        cache.Insert(0, obj);
    }

    public void Remove(T obj) => cache.Remove(obj);
}
