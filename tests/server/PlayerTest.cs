namespace Tests.Server;

using GameServer;
using Xunit;

/// <summary>Base of tests in which one player is logged in to a server with the game's own tables.</summary>
public abstract class PlayerTest(string profile, DateTimeOffset firstDate) : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("player-test").FullName;

    protected TestClock Clock { get; } = new();
    protected Host Host { get; private set; } = null!;
    private protected PlainClient Client { get; private set; } = null!;

    public async ValueTask InitializeAsync()
    {
        Host = await Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = profile,
                Time = Clock,
                Seed = 1,
                Townsfolk = false,
                FirstDate = firstDate,
            }
        );
        Client = new(Host.BaseUrl);
        await Client.Login();
    }

    public async ValueTask DisposeAsync()
    {
        Client.Dispose();
        await Host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }
}
