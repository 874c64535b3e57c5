namespace Engine;

/// <summary>The game cannot open here; the message is meant for the player.</summary>
public sealed class HostException(string message) : Exception(message)
{
    /// <summary>What the process should answer.</summary>
    public const int ExitCode = 3;
}
