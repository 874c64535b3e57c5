namespace GameServer;

/// <summary>How a server is started: where it listens, what it reads and what clock it follows.</summary>
public sealed record HostOptions
{
    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>Holds the accounts; made when missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>Somebody has played here before: a folder without accounts is no first start.</summary>
    public bool ExpectsAccounts { get; init; }

    /// <summary>Files given out under /content/; the pack output beside settings.json when null.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Master tables; those that tools/pack has made when null.</summary>
    public string? TablesFolder { get; init; }

    /// <summary>What a newly made account looks like: new (before the prologue), played or veteran.</summary>
    public string Profile { get; init; } = "new";

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The time at which a new data folder begins; the host's own when null.</summary>
    public DateTimeOffset? FirstDate { get; init; }

    /// <summary>The computer's clock is right, even if it has gone on by more than a month since the last start.</summary>
    public bool TrustsDate { get; init; }

    /// <summary>Made-up townspeople stand in rankings and friend lists.</summary>
    public bool Townsfolk { get; init; } = true;

    /// <summary>Namesakes are added to the townspeople until there are so many, to try out long rankings.</summary>
    public int Crowd { get; init; }

    public Action<string> ReportError { get; init; } = ErrorLog.Print;

    /// <summary>Hears why the rules said no, which the answer does not tell.</summary>
    public Action<string>? ReportRefusal { get; init; }

    /// <summary>Makes draws and drops repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>It runs inside one player's game, and tells it of trouble with the data folder.</summary>
    public bool IsPersonal { get; init; }

    /// <summary>
    /// The codes by which the game whose server this is may sign in. If the accounts know none of them and hold one player,
    /// that player gets the last ones: whoever has lost the codes has not lost the game.
    /// </summary>
    public IReadOnlyList<(string AuthCode, string TermId)> OwnersCodes { get; init; } = [];

    /// <summary>The address by which clients reach it behind a proxy; when null, each gets the one it came by.</summary>
    public Uri? PublicUrl { get; init; }

    /// <summary>Calls come enciphered by TLS: a certificate with its chain, as PEM or PFX. Null for plain HTTP.</summary>
    public string? Certificate { get; init; }

    /// <summary>The key of a PEM certificate.</summary>
    public string? CertificateKey { get; init; }

    /// <summary>POST /debug/next exists.</summary>
    public bool TakesFaultOrders { get; init; }

    /// <summary>Another one than ours stands for a server of another build.</summary>
    internal int ProtocolVersion { get; init; } = Protocol.Version;

    /// <summary>Listen on every network address, not only on this machine's own.</summary>
    public bool OpenToNetwork { get; init; }

    /// <summary>So many connections one network address may hold: enough for some twenty players behind one router.</summary>
    public int ConnectionsPerAddress { get; init; } = 200;

    /// <summary>A caller who has not sent the whole of a call by then is cut off.</summary>
    internal TimeSpan LongestCall { get; init; } = TimeSpan.FromMinutes(1);

    /// <summary>Sell for the stand-in store's money although others can reach the server.</summary>
    public bool TakesPlayMoney { get; init; }

    /// <summary>Reads a date of the command line, in this machine's time zone unless it names one.</summary>
    public static DateTimeOffset ReadDate(string text) =>
        DateTimeOffset.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out var date)
        && date.Year is >= 2000 and < 2200
            ? date
            : throw new ArgumentException($"'{text}' is no date such as \"2027-03-14 19:00\"");
}
