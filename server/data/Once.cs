namespace GameServer;

using System.Collections.Concurrent;

/// <summary>Things made at first use and kept. Each is made once, however many callers come for it at the same moment.</summary>
sealed class Once<TKey>
    where TKey : notnull
{
    readonly ConcurrentDictionary<TKey, Lazy<object>> made = new();

    public T Get<T>(TKey key, Func<T> make)
        where T : class => (T)(made.TryGetValue(key, out var known) ? known : made.GetOrAdd(key, new Lazy<object>(make))).Value;
}
