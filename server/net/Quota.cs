namespace GameServer;

/// <summary>Lets each network address do something only so often an hour. A restart begins the hour anew.</summary>
sealed class Quota(int most)
{
    readonly Dictionary<string, int> taken = [];
    readonly Lock gate = new();
    DateTimeOffset end;

    public bool Take(Call call)
    {
        lock (gate)
        {
            if (call.Now >= end)
            {
                taken.Clear();
                end = call.Now.AddHours(1);
            }
            var count = taken.GetValueOrDefault(call.Address) + 1;
            taken[call.Address] = count;
            return count <= most;
        }
    }
}
