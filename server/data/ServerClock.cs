namespace GameServer;

using System.Collections.Immutable;

/// <summary>
/// The server's time. It goes on by what the host's clock has counted since the last look, also while the server was
/// closed, and never runs back: not even when a host that was ahead is put right. A host that went back and comes
/// forward again is put right too, so that leap is no passing time. After a leap of more than a month only the time passes
/// that the host's steady timer has counted, until somebody has confirmed the date: a wrong one could never be taken back.
/// </summary>
sealed class ServerClock(TimeProvider time)
{
    static readonly TimeSpan longestAbsence = TimeSpan.FromDays(31);

    /// <summary>Whoever sets a clock by hand may stay a little short of the right time.</summary>
    const double NearlyAll = .99;

    readonly Lock gate = new();
    DateTimeOffset now = time.GetUtcNow(),
        hostThen = time.GetUtcNow();
    long timerThen = time.GetTimestamp();

    /// <summary>How far the host went back each time, as far as it has not made up for that; the latest on top.</summary>
    ImmutableStack<TimeSpan> setbacks = [];

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
            {
                Follow(trustsHost: false);
                return now;
            }
        }
    }

    /// <summary>What the host's clock shows, while somebody must confirm that; null otherwise.</summary>
    public DateTimeOffset? DateInDoubt
    {
        get
        {
            lock (gate)
                return Follow(trustsHost: false) ? null : time.GetUtcNow();
        }
    }

    /// <summary>The host's clock is right, so all that time has passed.</summary>
    public void ConfirmDate()
    {
        lock (gate)
            Follow(trustsHost: true);
    }

    /// <summary>Goes on by what the host's clock has counted; false if that is too much to be believed.</summary>
    bool Follow(bool trustsHost)
    {
        var host = time.GetUtcNow();
        var timer = time.GetTimestamp();
        var steady = time.GetElapsedTime(timerThen, timer);
        timerThen = timer;
        if (host < hostThen)
            setbacks = setbacks.Push(hostThen - host);
        else
        {
            var (passed, left) = WithoutCorrections(host - hostThen);
            if (passed - steady > longestAbsence && !trustsHost)
            {
                now += steady;
                hostThen += steady;
                return false;
            }
            now += passed;
            setbacks = left;
        }
        hostThen = host;
        return true;
    }

    /// <summary>The time that has passed in a step of the host's clock, and the setbacks that it has not made up for.</summary>
    (TimeSpan Passed, ImmutableStack<TimeSpan> Left) WithoutCorrections(TimeSpan step)
    {
        var left = setbacks;
        while (!left.IsEmpty && step >= left.Peek() * NearlyAll)
        {
            left = left.Pop(out var setback);
            if (step < setback)
                return (TimeSpan.Zero, left.Push(setback - step));
            step -= setback;
        }
        return (step, left);
    }

    /// <summary>Continues the stored time; a new accounts file begins at the given date, if there is one.</summary>
    public void Restore(Database database, DateTimeOffset? firstDate)
    {
        lock (gate)
            if (Read(database, "time") is [var last] && Read(database, "host") is [var host])
            {
                now = new(last, TimeSpan.Zero);
                hostThen = new(host, TimeSpan.Zero);
                setbacks = [.. Read(database, "setbacks").Select(TimeSpan.FromTicks)];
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
