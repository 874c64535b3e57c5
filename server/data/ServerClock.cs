namespace GameServer;

/// <summary>
/// The server's time. It goes on by what the host's clock has counted since the last look, also while the server was
/// closed, and never runs back: not even when a host that was ahead is put right.
/// </summary>
sealed class ServerClock(TimeProvider time)
{
    readonly Lock gate = new();
    DateTimeOffset now = time.GetUtcNow(),
        hostThen = time.GetUtcNow();

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
            {
                var host = time.GetUtcNow();
                if (host > hostThen)
                    now += host - hostThen;
                hostThen = host;
                return now;
            }
        }
    }

    /// <summary>Continues the stored time; a new accounts file begins at the given date, if there is one.</summary>
    public void Restore(Database database, DateTimeOffset? firstDate)
    {
        lock (gate)
            if (Read(database, "time") is { } last && Read(database, "host") is { } host)
                (now, hostThen) = (last, host);
            else if (firstDate is { } date)
                now = date.ToUniversalTime();
        Keep(database);
    }

    static DateTimeOffset? Read(Database database, string fact) =>
        database.One<long?>("SELECT value FROM fact WHERE name = $1", fact) is { } ticks ? new(ticks, TimeSpan.Zero) : null;

    public void Advance(TimeSpan by)
    {
        lock (gate)
            now += by > TimeSpan.Zero ? by : default;
    }

    public void Keep(Database database)
    {
        lock (gate)
            database.Run("INSERT OR REPLACE INTO fact VALUES ('time', $1), ('host', $2)", Now.UtcTicks, hostThen.UtcTicks);
    }
}
