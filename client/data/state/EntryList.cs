namespace KITRA.Data;

using System.Runtime.InteropServices;

/// <summary>One row of the server in a store. Screens keep the entry; a newer answer changes the row inside it.</summary>
public abstract class Entry<TRow>
    where TRow : class
{
    public TRow? Data { get; set; }
}

/// <summary>The entries of a store in order of arrival, each found at once by its key.</summary>
public sealed class EntryList<T>(Func<T, int> keyOf) : IReadOnlyList<T>
    where T : class
{
    readonly List<T> entries = [];
    readonly Dictionary<int, int> places = [];

    public int Count => entries.Count;
    public T this[int index] => entries[index];

    public T? Get(int key) => places.TryGetValue(key, out var at) ? entries[at] : null;

    public T? Find(Predicate<T> fits) => entries.Find(fits);

    public List<T> FindAll(Predicate<T> fits) => entries.FindAll(fits);

    /// <summary>Takes the place of the entry with the same key, or follows at the end.</summary>
    public void Put(T entry)
    {
        if (places.TryGetValue(keyOf(entry), out var at))
            entries[at] = entry;
        else
            Add(entry);
    }

    public void PutAll(T[]? newer)
    {
        foreach (var entry in newer ?? [])
            if (entry != null)
                Put(entry);
    }

    void Add(T entry)
    {
        places.TryAdd(keyOf(entry), entries.Count);
        entries.Add(entry);
    }

    public void Sort(Comparison<T> order)
    {
        entries.Sort(order);
        FindPlaces();
    }

    /// <summary>By a key that is made only once for each entry.</summary>
    public void SortBy<TKey>(Func<T, TKey> key)
    {
        var keys = new TKey[entries.Count];
        for (var i = 0; i < keys.Length; i++)
            keys[i] = key(entries[i]);
        keys.AsSpan().Sort(CollectionsMarshal.AsSpan(entries));
        FindPlaces();
    }

    public void RemoveAll(Predicate<T> fits)
    {
        if (entries.RemoveAll(fits) > 0)
            FindPlaces();
    }

    public void Clear()
    {
        entries.Clear();
        places.Clear();
    }

    void FindPlaces()
    {
        places.Clear();
        for (var i = 0; i < entries.Count; i++)
            places.TryAdd(keyOf(entries[i]), i);
    }

    // Watchers walk the list in every frame: no garbage.
    public List<T>.Enumerator GetEnumerator() => entries.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => entries.GetEnumerator();
}

static class EntryLists
{
    /// <summary>Gives the row to the entry with its key, which keeps its place; a new key makes a new entry.</summary>
    public static TEntry Take<TEntry, TRow>(this EntryList<TEntry> entries, int key, TRow row)
        where TEntry : Entry<TRow>, new()
        where TRow : class
    {
        var entry = entries.Get(key);
        if (entry != null)
            entry.Data = row;
        else
        {
            entry = new TEntry { Data = row };
            entries.Put(entry);
        }
        return entry;
    }
}
