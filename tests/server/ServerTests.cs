namespace Tests.Server;

using GameServer;
using Xunit;

/// <summary>Base of tests that talk to a running server over HTTP; each test has its own accounts.</summary>
public abstract class ServerTests : IAsyncLifetime
{
    protected readonly string Folder = Directory.CreateTempSubdirectory("server-test").FullName;
    protected Host Host = null!;

    protected virtual HostOptions Options =>
        new()
        {
            DataFolder = Path.Combine(Folder, "data"),
            ContentFolder = Path.Combine(Folder, "content"),
            TablesFolder = Path.Combine(Folder, "tables"),
            Profile = Profile,
            Time = Clock,
            Seed = 1,
            TakesFaultOrders = true,
            Townsfolk = false,
        };

    protected virtual string Profile => "new";
    protected readonly TestClock Clock = new();

    public async ValueTask InitializeAsync()
    {
        SmallTables.Write(Options.TablesFolder!);
        Host = await Host.StartAsync(Options);
    }

    internal PlainClient Client() => new(Host.BaseUrl);

    /// <summary>Puts a file of the server's own rules beside the small tables; a restart reads it.</summary>
    protected void WriteRules(string name, string json)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Options.TablesFolder!, "server")).FullName;
        File.WriteAllText(Path.Combine(folder, name + ".json"), json);
    }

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

/// <summary>A clock that stands until a test moves it.</summary>
public sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    /// <summary>How far the date is off; the steady timer knows nothing of it.</summary>
    public TimeSpan Error;

    public override DateTimeOffset GetUtcNow() => Now + Error;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Now.UtcTicks;
}
