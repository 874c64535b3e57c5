namespace GameServer;

/// <summary>Everything a call may need besides its player.</summary>
sealed class Game
{
    public required HostOptions Options { get; init; }
    public required ServerClock Clock { get; init; }
    public required Tables Tables { get; init; }

    public required Rules Rules { get; init; }

    readonly Once<Type> remembered = new();

    /// <summary>Something worked out from the tables once, kept by its type.</summary>
    public T Remember<T>(Func<T> make)
        where T : class => remembered.Get(typeof(T), make);

    /// <summary>Draws and drops; used on the ledger's thread only.</summary>
    public required Random Random { get; init; }

    /// <summary>What is given out under /content/.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Base address of the running server, ending with a slash.</summary>
    public string BaseUrl { get; set; } = "";
}
