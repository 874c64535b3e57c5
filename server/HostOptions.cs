namespace GameServer;

/// <summary>How a server is started: where it listens, what it reads and what clock it follows.</summary>
public sealed record HostOptions
{
    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>Holds the accounts; made when missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>Files given out under /content/; the pack output beside settings.json when null.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Master tables; those that tools/pack has made when null.</summary>
    public string? TablesFolder { get; init; }

    /// <summary>What a newly made account looks like: new (before the prologue) or played.</summary>
    public string Profile { get; init; } = "new";

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Makes draws and drops repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>Listen on every network address, not only on this machine's own.</summary>
    public bool OpenToNetwork { get; init; }
}
