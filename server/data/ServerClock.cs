namespace GameServer;

/// <summary>The server's time. It follows the host's clock at a distance, and never runs back, restarts included.</summary>
sealed class ServerClock(TimeProvider time)
{
    long aheadTicks;

    public DateTimeOffset Now => time.GetUtcNow().AddTicks(Volatile.Read(ref aheadTicks));

    /// <summary>Continues the stored time; a new accounts file begins at the given date, if there is one.</summary>
    public void Restore(Database database, DateTimeOffset? firstDate)
    {
        var host = time.GetUtcNow().UtcTicks;
        var last = database.One<long>("SELECT value FROM fact WHERE name = 'time'");
        if (last == 0 && firstDate is { } date)
            database.Run("INSERT OR REPLACE INTO fact VALUES ('ahead', $1)", date.UtcTicks - host);
        aheadTicks = Math.Max(database.One<long>("SELECT value FROM fact WHERE name = 'ahead'"), last - host);
        Keep(database);
    }

    public void Advance(TimeSpan by) => Interlocked.Add(ref aheadTicks, Math.Max(0, by.Ticks));

    public void Keep(Database database) => database.Run("INSERT OR REPLACE INTO fact VALUES ('time', $1)", Now.UtcTicks);
}
