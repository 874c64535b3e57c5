namespace GameServer;

/// <summary>Looks after the data folder: copies it while somebody plays, and notices when it fails.</summary>
sealed class Caretaker(Game game, Ledger ledger)
{
    /// <summary>A copy reads everything that all players have.</summary>
    readonly TimeSpan interval = game.Options.IsPersonal ? TimeSpan.FromMinutes(15) : TimeSpan.FromHours(1);

    readonly Backups backups = new(game.Options.DataFolder);
    readonly Lock saving = new();
    DateTimeOffset due;
    Task running = Task.CompletedTask;

    /// <summary>Somebody has played since the last copy.</summary>
    bool isCopyOwed;

    /// <summary>Set once the folder of a player's own server has failed; it must then be started anew.</summary>
    public StorageException? Trouble { get; private set; }

    /// <summary>What the caller is told of a failure of the data folder; null for any other failure.</summary>
    public AppStatus? Notice(Exception failure)
    {
        if (StorageException.From(failure, game.Options.DataFolder) is not { } trouble)
            return null;
        // Starting over brings the player to the title, which names the trouble and offers a way on.
        if (game.Options.IsPersonal)
        {
            Trouble ??= trouble;
            return AppStatus.Reboot;
        }
        // The players of a shared server can mend nothing: they wait, and go on as soon as its folder is in order.
        game.Errors.Report(trouble.Message, trouble.Message);
        return trouble.Trouble == StorageTrouble.Damaged ? AppStatus.Maintenance : AppStatus.Retry;
    }

    /// <summary>
    /// Copies begin with a login, or with a player who is still signed in from before this start: an earlier one might hold no
    /// account. What a player has paid for is copied at once; on a shared server that would be too much to read.
    /// </summary>
    public void AfterCall(string path)
    {
        lock (saving)
        {
            isCopyOwed |= path == "user/login" || !Routes.Open.Contains(path);
            var hasPaid = game.Options.IsPersonal && path is "shop/buy" or "shop/subscriptionBuy";
            if (hasPaid || (isCopyOwed && game.Clock.Now >= due && running.IsCompleted))
                BeginCopy();
        }
    }

    void BeginCopy()
    {
        due = game.Clock.Now + interval;
        running = running.ContinueWith(_ => Save(), TaskScheduler.Default);
    }

    /// <summary>The server has run until now, though nobody may have called it for long.</summary>
    public async Task KeepTime()
    {
        try
        {
            await ledger.Run(Ledger.Server, database =>
            {
                game.Clock.Keep(database);
                return 0;
            });
        }
        catch (Exception failure)
        {
            // At worst the next start asks for the date.
            if (Notice(failure) == null)
                game.Options.ReportError($"[server] the time was not kept: {failure.Message}");
        }
    }

    /// <summary>Copies what was played since the last copy, as no call may come for long.</summary>
    public Task CopyRest()
    {
        lock (saving)
        {
            if (isCopyOwed && Trouble == null)
                BeginCopy();
            return running;
        }
    }

    void Save()
    {
        // What is played from here on may miss this copy.
        lock (saving)
            isCopyOwed = false;
        try
        {
            ledger.Read(reader =>
            {
                backups.Save(reader, game.Clock.Now);
                return 0;
            });
        }
        catch (Exception failure)
        {
            isCopyOwed = true;
            var trouble = StorageException.From(failure, game.Options.DataFolder) ?? failure;
            // A copy that cannot be written is no reason to stop playing.
            if (trouble is StorageException { Trouble: StorageTrouble.Damaged })
                Notice(trouble);
            else
                game.Options.ReportError($"[server] no backup was made: {trouble.Message}");
        }
    }
}
