namespace KITRA.Network.Response;

/// <summary>Finds rows, or parts of rows, by a key at once; of several the first one. It follows when the table gets new rows.</summary>
public class RowIndex<TKey, TRow, TFound>(Func<TRow[], IEnumerable<TFound>> parts, Func<TFound, TKey> key)
    where TKey : notnull
    where TFound : class
{
    TRow[]? indexed;
    Dictionary<TKey, TFound> found = [];

    public TFound? Find(TRow[]? list, TKey id)
    {
        if (list == null)
            return null;
        if (list != indexed)
        {
            found = new(list.Length);
            foreach (var part in parts(list))
                found.TryAdd(key(part), part);
            indexed = list;
        }
        return found.GetValueOrDefault(id);
    }
}

/// <inheritdoc/>
public sealed class RowIndex<TKey, TRow>(Func<TRow, TKey> key) : RowIndex<TKey, TRow, TRow>(rows => rows, key)
    where TKey : notnull
    where TRow : class;
