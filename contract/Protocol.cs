namespace KITRA.Network;

/// <summary>What game and server must agree on before they talk.</summary>
public static class Protocol
{
    /// <summary>Raise it with a change after which a game and a server of different builds would misunderstand each other: they then say so.</summary>
    public const int Version = 176;
}
