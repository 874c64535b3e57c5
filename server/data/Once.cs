namespace GameServer;

using System.Collections.Concurrent;

/// <summary>
/// Things made at first use and kept. Each is made once, however many callers come for it at the same moment. What could not
/// be made is tried again by the next caller: another program may just have held the file.
/// </summary>
sealed class Once<TKey>
    where TKey : notnull
{
    readonly ConcurrentDictionary<TKey, Lazy<object>> made = new();

    public T Get<T>(TKey key, Func<T> make)
        where T : class
    {
        var thing = made.TryGetValue(key, out var known) ? known : made.GetOrAdd(key, new Lazy<object>(make));
        try
        {
            return (T)thing.Value;
        }
        catch
        {
            made.TryRemove(new(key, thing));
            throw;
        }
    }
}
