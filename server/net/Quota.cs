namespace GameServer;

/// <summary>Lets each network address do only so many things in a period. A restart begins the period anew.</summary>
sealed class Quota(int most, TimeSpan period)
{
    readonly Dictionary<string, HashSet<string>> done = [];
    readonly Lock gate = new();
    DateTimeOffset end;

    /// <summary>False if that would be too many. The same thing again costs nothing.</summary>
    public bool Take(Call call, string thing)
    {
        lock (gate)
        {
            if (call.Now >= end)
            {
                done.Clear();
                end = call.Now + period;
            }
            if (!done.TryGetValue(call.Address, out var things))
                done[call.Address] = things = [];
            return things.Contains(thing) || (things.Count < most && things.Add(thing));
        }
    }

    public void GiveBack(Call call, string thing)
    {
        lock (gate)
            done.GetValueOrDefault(call.Address)?.Remove(thing);
    }
}
