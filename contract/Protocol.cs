namespace KITRA.Network;

/// <summary>What game and server must agree on before they talk.</summary>
public static class Protocol
{
    /// <summary>Raise it with a change after which a game and a server of different builds would misunderstand each other: they then say so.</summary>
    public const int Version = 176;

    /// <summary>These get something that is then no longer there to be got.</summary>
    static readonly string[] taking = ["info/getPresent", "user/getFriendAp", "user/getTakeoverCodeOther"];

    /// <summary>A call named after what it gets changes nothing on the server.</summary>
    public static bool OnlyReads(string path) => path.Contains("/get", StringComparison.Ordinal) && !taking.Contains(path);
}
