namespace GameServer;

/// <summary>Everything a call may need besides its player.</summary>
sealed class Game
{
    public required HostOptions Options { get; set; }
    public required ServerClock Clock { get; init; }
    public required ErrorLog Errors { get; init; }
    public required string TablesFolder { get; init; }

    /// <summary>Replaced whenever the next event starts.</summary>
    public Tables Tables { get; private set; } = null!;

    public bool IsCalendarDue => Tables == null || Clock.Now >= Tables.ValidUntil;

    public required Rules Rules { get; init; }

    /// <summary>What the store signs its receipts with.</summary>
    public required string StoreKey { get; init; }

    /// <summary>Something worked out from the tables once, kept by its type.</summary>
    public T Remember<T>(Func<T> make)
        where T : class => Tables.Derived.Get(typeof(T), make);

    /// <summary>Reads the tables with the dates of the present moment; clients notice their new version and fetch them.</summary>
    public Tables TurnCalendar(Database database)
    {
        if (!IsCalendarDue)
            return Tables;
        var now = Clock.Now;
        var tables = new Tables(TablesFolder, now);
        Clock.Keep(database);
        Tables = tables;
        return tables;
    }

    /// <summary>New accounts cost nothing but the server's disk.</summary>
    public Quota NewDevices { get; } = new(60, TimeSpan.FromDays(1));

    /// <summary>Wrong passwords and linked sign-ins.</summary>
    public Quota WrongSignIns { get; } = new(10, TimeSpan.FromDays(1));

    /// <summary>Draws and drops; used on the ledger's thread only.</summary>
    public required Random Random { get; init; }

    /// <summary>What is given out under /content/.</summary>
    public required string ContentFolder { get; init; }
}
