namespace GameServer;

/// <summary>
/// The server's time. It goes on by what the host's clock has counted since the last look, also while the server was
/// closed, and never runs back: not even when a host that was ahead is put right. A host that went back and comes
/// forward again is put right too, so that leap is no passing time.
/// </summary>
sealed class ServerClock(TimeProvider time)
{
    /// <summary>Whoever sets a clock by hand may stay a little short of the right time.</summary>
    const double NearlyAll = .99;

    readonly Lock gate = new();
    DateTimeOffset now = time.GetUtcNow(),
        hostThen = time.GetUtcNow();

    /// <summary>How far the host went back each time, as far as it has not made up for that; the latest on top.</summary>
    Stack<TimeSpan> setbacks = [];

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
            {
                var host = time.GetUtcNow();
                if (host < hostThen)
                    setbacks.Push(hostThen - host);
                else
                    now += WithoutCorrections(host - hostThen);
                hostThen = host;
                return now;
            }
        }
    }

    TimeSpan WithoutCorrections(TimeSpan step)
    {
        while (setbacks.TryPeek(out var setback) && step >= setback * NearlyAll)
        {
            setbacks.Pop();
            if (step < setback)
            {
                setbacks.Push(setback - step);
                return TimeSpan.Zero;
            }
            step -= setback;
        }
        return step;
    }

    /// <summary>Continues the stored time; a new accounts file begins at the given date, if there is one.</summary>
    public void Restore(Database database, DateTimeOffset? firstDate)
    {
        lock (gate)
            if (Read(database, "time") is [var last] && Read(database, "host") is [var host])
            {
                now = new(last, TimeSpan.Zero);
                hostThen = new(host, TimeSpan.Zero);
                setbacks = new(Read(database, "setbacks").Select(TimeSpan.FromTicks));
            }
            else if (firstDate is { } date)
                now = date.ToUniversalTime();
        Keep(database);
    }

    static long[] Read(Database database, string fact) =>
        [
            .. (database.One<string>("SELECT value FROM fact WHERE name = $1", fact) ?? "")
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(long.Parse),
        ];

    public void Advance(TimeSpan by)
    {
        lock (gate)
            now += by > TimeSpan.Zero ? by : default;
    }

    public void Keep(Database database)
    {
        lock (gate)
            database.Run(
                "INSERT OR REPLACE INTO fact VALUES ('time', $1), ('host', $2), ('setbacks', $3)",
                Now.UtcTicks,
                hostThen.UtcTicks,
                string.Join(' ', setbacks.Reverse().Select(setback => setback.Ticks))
            );
    }
}
