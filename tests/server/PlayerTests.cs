namespace Tests.Server;

using GameServer;
using Xunit;

/// <summary>Base of tests in which one player is logged in to a server with the game's own tables, and lives in the time zone of the first date.</summary>
public abstract class PlayerTests(string profile, DateTimeOffset firstDate) : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("player-test").FullName;

    protected TestClock Clock { get; } = new();
    protected Host Host { get; private set; } = null!;
    private protected PlainClient Client { get; private set; } = null!;

    public virtual async ValueTask InitializeAsync()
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
        Client = new(Host.BaseUrl) { Offset = firstDate.Offset };
        await Client.Login();
    }

    /// <summary>What the player has paid and gained by a deed, as notes of <see cref="Purse"/>.</summary>
    protected Task<string[]> Changes(Func<Task> deed) => Host.Changes(Client, deed);

    /// <summary>Makes the player a subscriber for a month, without the plan's gems.</summary>
    protected Task JoinVip()
    {
        var receipt = new SignedReceipt($"{Client.PlayerId}", "season_month", "t")
        {
            IsDelivered = true,
            PaidUntil = Host.game.Clock.Now.AddMonths(1),
        };
        return Client.Do("shop/setReceipt", new { receipt = receipt.Data, signature = receipt.Signature });
    }

    public async ValueTask DisposeAsync()
    {
        Client.Dispose();
        await Host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }
}
