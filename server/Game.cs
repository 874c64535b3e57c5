namespace GameServer;

/// <summary>Everything a call may need besides its player.</summary>
sealed class Game
{
    public required HostOptions Options { get; init; }
    public required ServerClock Clock { get; init; }
    public required Tables Tables { get; init; }

    /// <summary>Draws and drops; used on the ledger's thread only.</summary>
    public required Random Random { get; init; }

    /// <summary>Base address of the running server, ending with a slash.</summary>
    public string BaseUrl { get; set; } = "";
}
