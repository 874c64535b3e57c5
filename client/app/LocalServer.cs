using Engine;
using KITRA.Network;

namespace KITRA.App;

/// <summary>The game server inside this process, started on a worker once the window is open.</summary>
static class LocalServer
{
    static GameServer.Host? running;

    /// <summary>Finished once calls can be sent.</summary>
    public static IOperation Started { get; private set; } = Routine.Empty;

    public static void Start(StartOptions options) => Started = Background.Run(async () =>
    {
        if (options.Server != null)
        {
            ServerConfig.UseServer(options.Server);
            return;
        }
        running = await GameServer.Host.StartAsync(new()
        {
            DataFolder = Path.Combine(Files.Persistent, "server"),
            Profile = options.Profile,
            Seed = options.Seed,
            Time = options.Headless ? new GameTime() : TimeProvider.System,
        });
        ServerConfig.UseServer(running.BaseUrl);
    });

    public static void Stop() => running?.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(5));

    /// <summary>Headless hours pass on the server too.</summary>
    sealed class GameTime : TimeProvider
    {
        readonly DateTimeOffset start = DateTimeOffset.UtcNow;
        public override DateTimeOffset GetUtcNow() => start.AddSeconds(Clock.RealTime);
    }
}
