namespace GameServer;

/// <summary>The rules say no: everything the call did is taken back and the player gets the status.</summary>
sealed class Refusal(AppStatus status, string reason) : Exception(reason)
{
    public AppStatus Status { get; } = status;
}
