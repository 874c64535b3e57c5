namespace GameServer;

/// <summary>The server's time. It follows the host's clock but never runs back, restarts included.</summary>
sealed class ServerClock(TimeProvider time)
{
    TimeSpan ahead;

    public DateTimeOffset Now => time.GetUtcNow() + ahead;

    public void Restore(Database database)
    {
        var last = database.One<long>("SELECT value FROM fact WHERE name = 'time'");
        var behind = TimeSpan.FromTicks(last - time.GetUtcNow().UtcTicks);
        if (behind > TimeSpan.Zero)
            ahead = behind;
    }

    public void Keep(Database database) => database.Run("INSERT OR REPLACE INTO fact VALUES ('time', $1)", Now.UtcTicks);
}
