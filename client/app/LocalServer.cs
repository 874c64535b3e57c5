using Engine;
using KITRA.Network;

namespace KITRA.App;

/// <summary>The game server inside this process, started on a worker once the window is open.</summary>
static class LocalServer
{
    static StartOptions options = new();
    static BackgroundWork? start;

    /// <summary>Null on a shared server, and until the start has finished.</summary>
    public static GameServer.Host? Running { get; private set; }

    /// <summary>Finished once calls can be sent, or when it could not start.</summary>
    public static IOperation Started => start ?? (IOperation)Routine.Empty;

    /// <summary>Why there is no server: a full disk, a damaged folder, missing content.</summary>
    public static Exception? Error => start is { IsFinished: true } ? start.Error : null;

    static string Folder => Path.Combine(Files.Persistent, "server");

    /// <summary>The players' progress cannot be read.</summary>
    public static bool IsDamaged =>
        Error
            is Microsoft.Data.Sqlite.SqliteException
            {
                SqliteErrorCode: SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB
            };

    /// <summary>Puts unreadable progress beside itself, so that a new game can begin.</summary>
    public static void SetAside()
    {
        foreach (var file in Directory.GetFiles(Folder, "server.db*"))
            if (!file.EndsWith(".broken", StringComparison.Ordinal))
                File.Move(file, file + ".broken", overwrite: true);
    }

    public static void Start(StartOptions from)
    {
        options = from;
        Start();
    }

    /// <summary>Also tries again.</summary>
    public static void Start() =>
        start = Background.Run(async () =>
        {
            if (options.Server != null)
            {
                ServerConfig.UseServer(options.Server);
                return;
            }
            Running = await GameServer.Host.StartAsync(
                new()
                {
                    DataFolder = Folder,
                    Profile = options.Profile,
                    Seed = options.Seed,
                    FirstDate = options.Date,
                    Townsfolk = options.Townsfolk,
                    ReportError = Log.Error,
                    ReportRefusal = options.Drive == null ? null : Console.WriteLine,
                    Time = options.Headless ? new GameTime() : TimeProvider.System,
                }
            );
            ServerConfig.UseServer(Running.BaseUrl);
        });

    public static void Stop() => Running?.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(5));

    /// <summary>Headless hours pass on the server too.</summary>
    sealed class GameTime : TimeProvider
    {
        readonly DateTimeOffset start = DateTimeOffset.UtcNow;

        public override DateTimeOffset GetUtcNow() => start.AddSeconds(Clock.RealTime);
    }
}
