namespace Tests.Content;

using System.Text.Json;
using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network.Response;
using Pack.Tables;
using Tests.Server;

/// <summary>A new player on a server of their own that runs the game's real tables. The seed decides all their luck.</summary>
sealed class Season : IAsyncDisposable
{
    /// <summary>How things stand after an evening.</summary>
    public sealed record Day(int Story, int Secret, int Letters, int Tokens, int Gems, int News, int Contests, bool HadOpening);

    readonly string folder = Directory.CreateTempSubdirectory("season").FullName;
    readonly TestClock clock = new();
    Host host = null!;
    PlainClient client = null!;
    bool hasOwnDuels;

    public DateTimeOffset Now => clock.Now;
    public RealDuels Duels { get; private set; } = null!;
    public Evening Player { get; private set; } = null!;
    public List<Day> Days { get; } = [];

    /// <param name="seed">Decides the player's luck and first day.</param>
    /// <param name="duels">Those of another player; null for this one's own.</param>
    public static async Task<Season> Begin(int seed, RealDuels? duels = null)
    {
        var season = new Season();
        await season.Start(seed, duels);
        return season;
    }

    async Task Start(int seed, RealDuels? duels)
    {
        // Players begin on different weekdays and at different points of the events.
        clock.Now = new DateTimeOffset(2026, 3, 2, 11, 0, 0, TimeSpan.Zero).AddDays(seed * 5);
        new Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).WriteTo(folder);
        host = await Host.StartAsync(
            new HostOptions
            {
                DataFolder = folder,
                ContentFolder = folder,
                TablesFolder = folder,
                Time = clock,
                Seed = seed,
            }
        );
        client = new PlainClient(host.BaseUrl);
        await client.Login();
        hasOwnDuels = duels == null;
        Duels = duels ?? new RealDuels(await client.Do("meta/getData", new { language_id = 2 }));
        Player = new Evening(client, clock, new Random(seed), folder, Duels);
    }

    public async Task PlayPrologue()
    {
        await Player.Ask("user/setUserName", new { name = "Mira", birthday = "2000-10-09 00:00:00 +00:00" });
        await Player.Ask("gacha/buy", new { mode_id = 101 });
        await Player.Ask("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 19 });
    }

    /// <summary>All orders of the game's missions.</summary>
    public IEnumerable<MasterMission.Tab.Mission.Order> Orders =>
        host.game.Tables.All<MasterMission.Tab>().SelectMany(tab => tab.mission).SelectMany(mission => mission.order);

    public Task<JsonObject> Send(string path, object? fields = null) => client.Send(path, fields);

    /// <summary>Writes down all accounts as they are, with codes by which the player signs in.</summary>
    public void SaveTo(string folder)
    {
        var accounts = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "server")).FullName, Database.FileName);
        File.Delete(accounts);
        host.ledger.Read(database =>
        {
            database.CopyTo(accounts);
            return 0;
        });
        var codes = new { auth_code = "code-of-an-old-device", term_id = "id-of-an-old-device" };
        using (var copy = Database.OpenCopy(accounts))
        {
            copy.Run("UPDATE device SET auth = $1, term = $2", Sessions.Hash(codes.auth_code), Sessions.Hash(codes.term_id));
            copy.Run("VACUUM");
        }
        File.WriteAllText(Path.Combine(folder, "installation.json"), JsonSerializer.Serialize(codes));
    }

    /// <summary>Returns the evening's line for the log.</summary>
    public async Task<string> PlayEvening(bool isImpatient = false)
    {
        var (news, contests) = (Player.News, Player.Contests);
        await (isImpatient ? Player.Rush() : Player.Play());
        clock.Now += TimeSpan.FromDays(1);
        var day = new Day(
            Player.ClearedScenes(1),
            Player.ClearedScenes(2),
            Player.Draws,
            Player.Count(3),
            Player.Count(1),
            Player.News - news,
            Player.Contests - contests,
            Player.HadOpening
        );
        Days.Add(day);
        return $"{Days.Count, 2}: level {Player.Level}, power {Player.Troupe([]).Power:0}, story {day.Story}, secret {day.Secret}, "
            + $"new tonight {day.News}, contests {day.Contests}, "
            + $"duels {Player.Duels} lost {Player.Losses}, letters {day.Letters}, cards {Player.Cards.Count}, gems {day.Gems}, "
            + $"tokens {day.Tokens}, notes {Player.Count(41)}/{Player.Count(42)}, scraps {Player.Count(4)}, "
            + $"calls to come {Player.AwaitedCalls}, stories opened {Player.OpenedStories} of {Player.LockedStories}, keys left {Player.Count(45)}";
    }

    /// <summary>The most evenings in a row on which the story did not go on.</summary>
    public int LongestStop => Days.GroupBy(day => day.Story).Max(same => same.Count()) - 1;

    public async ValueTask DisposeAsync()
    {
        if (hasOwnDuels)
            Duels.Dispose();
        client.Dispose();
        await host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }
}
