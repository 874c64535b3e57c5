namespace KITRA.App;

/// <summary>The game server inside this process, started on a worker once the window is open.</summary>
static class LocalServer
{
    static BackgroundWork? start;
    static IDisposable? claim;

    /// <summary>How the program was started.</summary>
    public static StartOptions Options { private get; set; } = new();

    /// <summary>Null on a shared server, and until the start has finished.</summary>
    public static GameServer.Host? Running { get; private set; }

    /// <summary>Finished once calls can be sent, or when it could not start.</summary>
    public static IOperation Started => start ?? (IOperation)Routine.Empty;

    /// <summary>Why there is no server, or one that cannot go on: a full disk, a damaged folder, missing content.</summary>
    public static Exception? Error => start is { IsFinished: true } ? start.Error ?? Running?.Trouble : null;

    /// <summary>The daily copies of the player's progress; restore one only while the server is stopped.</summary>
    public static GameServer.Backups Backups => new(Folder);

    public static string Folder => Path.Combine(Files.Persistent, "server");

    /// <summary>Also tries again, after ending the last server and running the repair, if there is one.</summary>
    public static void Start(Action? repair = null)
    {
        Platform.Account.Server = Options.Server is { } shared ? $"{shared.Scheme}://{shared.Authority}" : "";
        var (codes, isKnown) = ReadAccount();
        start = Background.Run(async () =>
        {
            if (Options.Server != null)
            {
                // Two games would each begin an account there, and the folder keeps the codes of one.
                claim ??= GameServer.FolderClaim.Take(Folder);
                ServerConfig.UseServer(Options.Server.AbsoluteUri);
                return;
            }
            await StopAsync();
            repair?.Invoke();
            Running = await GameServer.Host.StartAsync(
                new()
                {
                    DataFolder = Folder,
                    ContentFolder = Places.Content,
                    TablesFolder = Places.Tables,
                    IsPersonal = true,
                    OwnersCodes = codes,
                    ExpectsAccounts = isKnown,
                    Profile = Options.Profile,
                    Seed = Options.Seed,
                    FirstDate = Options.Date,
                    Townsfolk = Options.Townsfolk,
                    Crowd = Options.Crowd,
                    ReportError = Log.Error,
                    ReportRefusal = Options.Drive == null ? null : Console.WriteLine,
                    Time = Options.Headless ? new GameTime() : TimeProvider.System,
                }
            );
            ServerConfig.UseServer(Running.BaseUrl);
        });
    }

    /// <summary>The codes with which the player may sign in, and whether that has ever been done.</summary>
    static ((string, string)[] Codes, bool HasSignedIn) ReadAccount()
    {
        try
        {
            var account = Platform.Account;
            return ([.. account.Candidates.Select(codes => (codes.AuthCode, codes.TermId))], account.HasSignedIn);
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            return ([], false); // the title reads them again
        }
    }

    public static void Stop() => StopAsync().Wait(TimeSpan.FromSeconds(5));

    static async Task StopAsync()
    {
        var last = Running;
        Running = null;
        if (last != null)
            await last.StopAsync().ConfigureAwait(false);
    }

    /// <summary>How far a headless run's computer clock is off.</summary>
    public static TimeSpan ComputerClockError { get; set; }

    /// <summary>Headless hours pass on the server too.</summary>
    sealed class GameTime : TimeProvider
    {
        readonly DateTimeOffset start = TimeProvider.System.GetUtcNow();

        public override DateTimeOffset GetUtcNow() => start.AddSeconds(Clock.RealTime) + ComputerClockError;
    }
}
