namespace GameServer;

/// <summary>Looks after the data folder of a player's own server: copies it as the player plays, and notices when it fails.</summary>
sealed class Caretaker(Game game, Ledger ledger)
{
    static readonly TimeSpan Interval = TimeSpan.FromMinutes(15);

    readonly Backups backups = new(game.Options.DataFolder);
    readonly Lock saving = new();
    DateTimeOffset due;
    Task running = Task.CompletedTask;
    bool hasPlayed;

    /// <summary>Set once the folder has failed; the server must then be started anew.</summary>
    public StorageException? Trouble { get; private set; }

    /// <summary>True if the failure is one of the data folder.</summary>
    public bool Notice(Exception failure)
    {
        var trouble = StorageException.From(failure, game.Options.DataFolder);
        Trouble ??= trouble;
        return trouble != null;
    }

    /// <summary>The first copy is made at the login, as a copy from before it might hold no account.</summary>
    public void AfterCall(string path)
    {
        lock (saving)
        {
            hasPlayed |= path == "user/login";
            if (!hasPlayed || game.Clock.Now < due || !running.IsCompleted)
                return;
            due = game.Clock.Now + Interval;
            running = Task.Run(Save);
        }
    }

    public async Task SaveLastCopy()
    {
        await running;
        if (hasPlayed && Trouble == null)
            Save();
    }

    void Save()
    {
        try
        {
            ledger.Read(reader =>
            {
                backups.Save(reader, game.Clock.Now);
                return 0;
            });
        }
        catch (Exception failure) when (StorageException.From(failure, game.Options.DataFolder) is { } trouble)
        {
            // A copy that cannot be written is no reason to stop playing.
            if (trouble.Trouble == StorageTrouble.Damaged)
                Trouble ??= trouble;
            else
                game.Options.ReportError($"[server] no backup was made: {trouble.Message}");
        }
    }
}
