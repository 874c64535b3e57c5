using GameServer;
using Xunit;

namespace Tests.Server;

/// <summary>Base of tests that talk to a running server over HTTP; each test has its own accounts.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    protected readonly string Folder = Directory.CreateTempSubdirectory("server-test").FullName;
    protected Host Host = null!;

    protected virtual HostOptions Options => new()
    {
        DataFolder = Path.Combine(Folder, "data"), ContentFolder = Path.Combine(Folder, "content"), Seed = 1,
    };

    public async ValueTask InitializeAsync() => Host = await Host.StartAsync(Options);

    internal PlainClient Client() => new(Host.BaseUrl);

    protected async Task Restart()
    {
        await Host.StopAsync();
        Host = await Host.StartAsync(Options);
    }

    public async ValueTask DisposeAsync()
    {
        await Host.StopAsync();
        Directory.Delete(Folder, recursive: true);
    }
}
