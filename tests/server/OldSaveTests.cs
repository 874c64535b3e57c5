namespace Tests.Server;

using System.Text.Json;
using System.Text.Json.Nodes;
using GameServer;
using Pack.Tables;
using Shouldly;
using Xunit;

/// <summary>
/// Players of earlier versions who go on with the present game. If this fails, a step in <see cref="Schema"/> is missing: the
/// files in tests/saves stay as they are.
/// </summary>
public sealed class OldSaveTests : IDisposable
{
    const int Gems = 1,
        Tokens = 3;

    const string PlayedOnce = "played-once",
        BusyWeeks = "busy-weeks",
        DatedChats = "dated-chats";

    static readonly string saves = Path.Combine(Pack.Source.FindRoot(), "tests", "saves");

    readonly string folder = Directory.CreateTempSubdirectory("old-save").FullName;
    readonly TestClock clock = new() { Now = new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero) };

    string Accounts => Path.Combine(folder, "server.db");

    HostOptions Options =>
        new()
        {
            DataFolder = folder,
            ContentFolder = folder,
            TablesFolder = folder,
            Time = clock,
            IsPersonal = true,
        };

    void Take(string save) => File.Copy(Path.Combine(saves, save, "server", "server.db"), Accounts, overwrite: true);

    async Task<Host> Start(string save)
    {
        Take(save);
        new Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).WriteTo(folder);
        return await Host.StartAsync(Options);
    }

    static PlainClient Return(Host host, string save)
    {
        var codes = JsonNode.Parse(File.ReadAllText(Path.Combine(saves, save, "installation.json")))!;
        return new(host.BaseUrl) { AuthCode = (string)codes["auth_code"]!, TermId = (string)codes["term_id"]! };
    }

    [Fact]
    public async Task An_evening_is_found_whole_and_the_next_day_is_played()
    {
        await using var host = await Start(PlayedOnce);
        using var client = Return(host, PlayedOnce);
        foreach (var day in new int[2])
        {
            var user = (await client.Login())["user"]!["list"]![0]!;
            ((string)user["friend_code"]!).ShouldBe("RJL98HKQ5");
            ((int)user["level"]!).ShouldBe(10);
            await client.Do("user/sendFriendAp", new { friend = new[] { new { id = 4 } } });
            var home = await client.Do("info/getHomeData");
            Count(home, Gems).ShouldBeGreaterThanOrEqualTo(3000);
            Count(home, Tokens).ShouldBeGreaterThanOrEqualTo(202_080);
            var rooms = (await client.Do("character/getChat"))["chat"]!["timeline_list"]!.AsArray();
            rooms.Count.ShouldBe(8, "nobody who had written falls silent");
            await client.Do("quest/startPart", new { part_id = 11108 });
            await client.Do("quest/retirePart", new { part_id = 11108 });
            clock.Now += TimeSpan.FromDays(1);
        }
        await client.Login();
        await client.Do("info/receiveJob", new { job_id = 4 });
    }

    [Fact]
    public async Task Drawers_letters_vip_and_a_duel_in_progress_are_as_they_were_left()
    {
        const int fogBall = 4,
            secondDrawer = 202,
            bossDuel = 11108;
        clock.Now = new(2026, 3, 20, 11, 0, 0, TimeSpan.Zero);
        await using var host = await Start(BusyWeeks);
        using var client = Return(host, BusyWeeks);
        ((int)(await client.Login())["user"]!["list"]![0]!["is_vip"]!).ShouldBe(1);
        ((int)(await client.Do("gacha/getBoxList", new { event_id = fogBall }))["box_gacha"]!["box_id"]!).ShouldBe(secondDrawer);
        var home = await client.Do("info/getHomeData");
        ((int)home["part_save"]!["id"]!).ShouldBe(bossDuel);
        ((int)home["part_save"]!["battle_status"]!).ShouldBe(1);
        // The map has been given ways since then: what follows a lantern that was won is open.
        await client.Do("quest/startPart", new { part_id = 11203 });
        host.ledger.Read(database => new Player(database, client.PlayerId).Get<Gachas>().History.Count).ShouldBeGreaterThan(50);
    }

    [Theory]
    [InlineData(40, 0, 40, 4)]
    [InlineData(10, 30, 30, 3)]
    [InlineData(40, 50, 50, 4)]
    public async Task Of_letters_that_were_counted_apart_the_further_count_stays(int own, int late, int letters, int tens)
    {
        Take(BusyWeeks);
        using (var old = Database.OpenCopy(Accounts))
            old.Run(
                "UPDATE part SET json = CAST($1 AS BLOB) WHERE name = 'Gachas'",
                $$"""{ "ByMode": { "202": {{own}}, "1104": {{late}} }, "ByGacha": { "2": {{own}}, "11": {{late}} } }"""
            );
        await using var ledger = new Ledger(folder);
        var boards = ledger.Read(database =>
            new Player(database, database.One<int>("SELECT player FROM part WHERE name = 'Gachas'")).Get<Gachas>()
        );
        (boards.ByGacha[2], boards.Tens[2]).ShouldBe((letters, tens));
    }

    static int Count(JsonObject home, int item) =>
        home["item"]!["list"]!
            .AsArray()
            .Where(row => (int)row!["id"]! == item)
            .Sum(row => (int)row!["free_count"]! + (int)row["paid_count"]!);

    [Fact]
    public async Task Tables_become_those_of_a_new_player_and_every_stored_field_has_a_reader()
    {
        await new Ledger(Path.Combine(folder, "new")).DisposeAsync();
        using var fresh = Database.OpenReader(Path.Combine(folder, "new"));
        var strict = new JsonSerializerOptions(Wire.Json)
        {
            UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        };
        var documents = new List<(Type Type, JsonElement Json)>();
        foreach (var save in new[] { PlayedOnce, BusyWeeks, DatedChats })
        {
            Take(save);
            await new Ledger(folder).DisposeAsync();
            using var old = Database.OpenFile(Accounts);
            Columns(old).ShouldBe(Columns(fresh), save);
            foreach (
                var (name, json) in old.All("SELECT name, CAST(json AS TEXT) FROM part", row =>
                    (row.GetString(0), row.GetString(1))
                )
            )
            {
                var type = typeof(Player).Assembly.GetType($"{nameof(GameServer)}.{name}").ShouldNotBeNull(name);
                JsonSerializer.Deserialize(json, type, strict);
                documents.Add((type, JsonElement.Parse(json)));
            }
        }
        StoredRecords
            .Documents.SelectMany(type =>
                StoredRecords.Missing(type, [.. documents.Where(one => one.Type == type).Select(one => one.Json)], type.Name)
            )
            .ShouldBeEmpty("no save holds these records: tests/saves/README.md says how to make one that does");
    }

    static List<string> Columns(Database database) =>
        database.All(
            """
            SELECT entry.type || ' ' || entry.name || ': ' || coalesce(column.name || ' ' || column.type, '')
            FROM sqlite_master AS entry LEFT JOIN pragma_table_info(entry.name) AS column
            UNION ALL
            SELECT 'key ' || entry.name || ': ' || group_concat(part.name)
            FROM sqlite_master AS entry JOIN pragma_index_info(entry.name) AS part WHERE entry.type = 'index' GROUP BY entry.name
            ORDER BY 1
            """,
            row => row.GetString(0)
        );

    [Fact]
    public async Task A_newer_games_file_is_left_alone()
    {
        Take(PlayedOnce);
        await new Ledger(folder).DisposeAsync();
        using (var database = Database.Open(folder))
            database.Run("PRAGMA user_version = 1000");
        var before = await File.ReadAllBytesAsync(Accounts);
        Should.Throw<StorageException>(() => new Ledger(folder)).Trouble.ShouldBe(StorageTrouble.FromNewerGame);
        (await File.ReadAllBytesAsync(Accounts)).ShouldBe(before);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
