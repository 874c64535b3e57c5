namespace GameServer;

/// <summary>Things that wait, handed out in rounds of one for each caller: whoever brings many holds up nobody else.</summary>
sealed class Turns<T>
{
    readonly Dictionary<string, Queue<T>> waiting = [];
    readonly Queue<string> callers = [];

    public bool IsEmpty => callers.Count == 0;

    public void Add(string caller, T thing)
    {
        if (!waiting.TryGetValue(caller, out var own))
        {
            waiting[caller] = own = [];
            callers.Enqueue(caller);
        }
        own.Enqueue(thing);
    }

    /// <summary>The next thing of each caller, of at most so many; who had a turn goes to the end.</summary>
    public IEnumerable<T> TakeRound(int most)
    {
        for (var left = Math.Min(most, callers.Count); left > 0; left--)
        {
            var caller = callers.Dequeue();
            var own = waiting[caller];
            yield return own.Dequeue();
            if (own.Count > 0)
                callers.Enqueue(caller);
            else
                waiting.Remove(caller);
        }
    }
}
