namespace Tests.Server;

using System.Diagnostics;
using System.Text.RegularExpressions;
using GameServer;
using Microsoft.Data.Sqlite;
using Shouldly;
using Xunit;

/// <summary>Whatever happens to an accounts file, it is noticed and the last copy brings the accounts back.</summary>
public sealed class DamageTests : ServerTests
{
    readonly List<string> errors = [];
    bool isPersonal = true;

    protected override HostOptions Options => base.Options with { IsPersonal = isPersonal, ReportError = errors.Add };

    string Accounts => Path.Combine(Options.DataFolder, "server.db");

    [Theory]
    [InlineData("zeroed page"), InlineData("garbage"), InlineData("cut"), InlineData("empty"), InlineData("deleted")]
    [InlineData("{ bad json"), InlineData("[1]"), InlineData("null"), InlineData("{\"new\": [null]}")]
    [InlineData("zeroed page", false)]
    public async Task Damage_stops_the_start_and_the_copy_mends_it(string damage, bool isPersonal = true)
    {
        this.isPersonal = isPersonal;
        await Restart();
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira" });
        await Host.StopAsync();
        Damage(damage);

        // Twice: a start that failed must have let go of the folder.
        for (var i = 0; i < 2; i++)
            (await Should.ThrowAsync<StorageException>(() => Host.StartAsync(Options))).Trouble.ShouldBe(StorageTrouble.Damaged);
        var backups = new Backups(Options.DataFolder);
        var later = Path.Combine(Options.DataFolder, "backups", "server-2099-01-01.db");
        File.WriteAllText(later, "unsound");
        var copy = backups.FindLatest().ShouldNotBeNull();
        copy.Time.ShouldBe(Clock.Now);
        backups.Restore(copy);
        File.Exists(later).ShouldBeFalse();

        Host = await Host.StartAsync(Options);
        client.Retarget(Host.BaseUrl);
        ((string)(await client.Login())["user"]!["list"]![0]!["name"]!).ShouldBe("Mira");
        File.Exists(Path.Combine(Options.DataFolder, "damaged-1", "server.db")).ShouldBe(damage != "deleted");
    }

    [Fact]
    public async Task A_running_shared_server_does_not_follow_a_long_leap_of_its_computer_s_clock()
    {
        isPersonal = false;
        await Restart();
        using var client = Client();
        await client.Login();
        var start = Host.game.Clock.Now;
        foreach (var leap in new[] { 365, 0 })
        {
            Clock.Error = TimeSpan.FromDays(leap);
            Clock.Now += TimeSpan.FromHours(1);
            await client.Do("info/getHomeData");
        }
        (Host.game.Clock.Now - start).TotalHours.ShouldBe(2);
        errors.ShouldHaveSingleItem().ShouldContain("leapt to 2027");

        Clock.Now += TimeSpan.FromDays(40);
        (Host.game.Clock.Now - start).TotalDays.ShouldBe(40, 0.1, "nobody has called for long");
    }

    [Fact]
    public async Task What_is_played_after_a_restart_is_copied_within_the_hour()
    {
        isPersonal = false;
        await Restart();
        using var client = Client();
        await client.Login();
        await Restart();
        client.Retarget(Host.BaseUrl);
        await client.Do("info/getHomeData");
        await client.Do("user/setUserName", new { name = "Mira" });
        await Host.LookAfterAccounts();

        using var copy = Database.OpenFile(new Backups(Options.DataFolder).FindLatest().ShouldNotBeNull().File);
        copy.One<string>("SELECT CAST(json AS TEXT) FROM part WHERE name = 'User'").ShouldNotBeNull().ShouldContain("Mira");
    }

    /// <summary>After a power cut the changes since then lie in a journal, which must not be taken for that of the copy.</summary>
    [Fact]
    public async Task The_readme_s_way_back_to_a_copy_works_each_time()
    {
        isPersonal = false;
        await Restart();
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira" });
        await Restart();
        var copy = $"server-{Clock.Now:yyyy-MM-dd}.db";
        Clock.Now += TimeSpan.FromDays(1);
        client.Retarget(Host.BaseUrl);
        await client.Login();
        await client.Do("user/setUserName", new { name = "Wendel" });

        var readme = File.ReadAllText(Path.Combine(Settings.Find().Root, "server", "README.md"));
        var lines = Regex.Match(readme, "```\n(cd .data.*?)```", RegexOptions.Singleline).Groups[1].Value;
        var folder = Path.Combine(Folder, ".data", "server");
        for (var i = 0; i < 2; i++)
        {
            Directory.CreateDirectory(Path.Combine(folder, "backups"));
            foreach (var file in new[] { "server.db", "server.db-wal", Path.Combine("backups", copy) })
                File.Copy(Path.Combine(Options.DataFolder, file), Path.Combine(folder, file), overwrite: true);
            using var shell = Process.Start(
                new ProcessStartInfo("bash", ["-c", Regex.Replace(lines, @"server-\d.*?\.db", copy)])
                {
                    WorkingDirectory = Folder,
                }
            )!;
            await shell.WaitForExitAsync();

            await using var restored = await Host.StartAsync(Options with { DataFolder = folder });
            client.Retarget(restored.BaseUrl);
            ((string)(await client.Login())["user"]!["list"]![0]!["name"]!).ShouldBe("Mira");
        }
    }

    [Fact]
    public void Trouble_is_known_by_extended_codes_too()
    {
        const int noSizeForSharedMemory = 4874; // as on a full disk
        var failure = new SqliteException("disk I/O error", noSizeForSharedMemory);
        StorageException.From(failure, Options.DataFolder).ShouldNotBeNull().Trouble.ShouldBe(StorageTrouble.NotWritable);
    }

    [Fact]
    public async Task A_copy_that_cannot_be_written_names_the_trouble_and_leaves_everything_as_it_was()
    {
        using var client = Client();
        await client.Login();
        await Host.StopAsync();
        var backups = new Backups(Options.DataFolder);
        var copy = backups.FindLatest().ShouldNotBeNull();
        var obstacle = Directory.CreateDirectory(Accounts + ".restored-journal");
        Should.Throw<StorageException>(() => backups.Restore(copy)).Trouble.ShouldBe(StorageTrouble.NotWritable);
        File.Exists(Accounts + ".restored").ShouldBeFalse();
        File.Exists(Accounts).ShouldBeTrue();
        obstacle.Delete();
        backups.Restore(copy);
        Host = await Host.StartAsync(Options);
    }

    [Fact]
    public async Task Damage_during_play_sends_the_player_to_the_title_and_spoils_no_copy()
    {
        using var client = Client();
        await client.Login();
        await Restart();
        client.Retarget(Host.BaseUrl);
        await client.Login();
        Damage("{ bad json");
        PlainClient.Status(await client.Send("info/getHomeData")).ShouldBe(-1);
        Host.Trouble.ShouldNotBeNull().Trouble.ShouldBe(StorageTrouble.Damaged);
        await Host.StopAsync();

        var backups = new Backups(Options.DataFolder);
        backups.FindLatest().ShouldNotBeNull();
        backups.BeginAnew();
        Host = await Host.StartAsync(Options);
        client.Retarget(Host.BaseUrl);
        ((int)(await client.Login())["login"]!["is_created"]!).ShouldBe(1);
    }

    [Fact]
    public async Task What_was_given_up_for_a_new_game_comes_back_but_is_no_copy_of_that_game()
    {
        await Host.StopAsync();
        var backups = new Backups(Options.DataFolder);
        foreach (var name in new[] { "Mira", "Wendel", "Mira", "Wendel" })
        {
            Host = await Host.StartAsync(Options with { OwnersCodes = [(name, name)] });
            using var player = Client();
            (player.AuthCode, player.TermId) = (name, name);
            var login = await player.Login();
            if ((int)login["login"]!["is_created"]! == 1)
                await player.Do("user/setUserName", new { name });
            else
                ((string)login["user"]!["list"]![0]!["name"]!).ShouldBe(name);
            Clock.Now += TimeSpan.FromHours(1);
            await Host.StopAsync();
            if (backups.FindGivenUp() is [var givenUp, ..])
                backups.Return(givenUp);
            else
            {
                Damage("garbage");
                backups.BeginAnew();
            }
        }
        backups.FindGivenUp().Count.ShouldBe(2, "each of the two once, whoever was given up last");
        Damage("garbage");
        backups.FindLatest().ShouldBeNull();
        backups.BeginAnew();
        Host = await Host.StartAsync(Options);
    }

    [Fact]
    public async Task A_lost_folder_is_no_first_start()
    {
        await Host.StopAsync();
        Directory.Delete(Options.DataFolder, recursive: true);
        (
            await Should.ThrowAsync<StorageException>(() => Host.StartAsync(Options with { ExpectsAccounts = true }))
        ).Trouble.ShouldBe(StorageTrouble.Damaged);
        Host = await Host.StartAsync(Options);
    }

    [Fact]
    public async Task A_first_evening_that_was_still_in_the_journal_comes_back_from_the_copy()
    {
        using var client = Client();
        await client.Login();
        await Host.StopAsync();
        using (var accounts = Database.OpenCopy(Accounts))
            GameServer.Accounts.Delete(accounts, client.PlayerId);
        (
            await Should.ThrowAsync<StorageException>(() => Host.StartAsync(Options with { ExpectsAccounts = true }))
        ).Trouble.ShouldBe(StorageTrouble.Damaged);
        var backups = new Backups(Options.DataFolder);
        backups.Restore(backups.FindLatest().ShouldNotBeNull());
        Host = await Host.StartAsync(Options with { ExpectsAccounts = true });
        Host.IsNew.ShouldBeFalse();
    }

    /// <summary>As from a cloud folder. The next copy of the day would take the place of the only one that has the evening.</summary>
    [Fact]
    public async Task An_older_accounts_file_that_comes_back_gives_way_to_the_copy()
    {
        using var client = Client();
        await client.Login();
        await Host.StopAsync();
        var older = File.ReadAllBytes(Accounts);
        var personal = Options with { ExpectsAccounts = true };
        Host = await Host.StartAsync(personal);
        client.Retarget(Host.BaseUrl);
        Clock.Now += TimeSpan.FromHours(1);
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira" });
        await Host.StopAsync();
        File.WriteAllBytes(Accounts, older);

        (await Should.ThrowAsync<StorageException>(() => Host.StartAsync(personal))).Trouble.ShouldBe(StorageTrouble.Damaged);
        var backups = new Backups(Options.DataFolder);
        backups.Restore(backups.FindLatest().ShouldNotBeNull());
        Host = await Host.StartAsync(personal);
        client.Retarget(Host.BaseUrl);
        ((string)(await client.Login())["user"]!["list"]![0]!["name"]!).ShouldBe("Mira");
    }

    /// <summary>An older version moved the old accounts away before it put others in their place, and was killed in between.</summary>
    [Fact]
    public async Task Accounts_that_made_room_for_others_that_never_came_are_offered()
    {
        using var client = Client();
        await client.Login();
        await Host.StopAsync();
        var replaced = Directory.CreateDirectory(Path.Combine(Options.DataFolder, "replaced-1")).FullName;
        File.Move(Accounts, Path.Combine(replaced, "server.db"));
        Directory.Move(Path.Combine(Options.DataFolder, "backups"), Path.Combine(replaced, "backups"));

        (await Should.ThrowAsync<StorageException>(() => Host.StartAsync(Options))).Trouble.ShouldBe(StorageTrouble.Damaged);
        var backups = new Backups(Options.DataFolder);
        backups.Restore(backups.FindLatest().ShouldNotBeNull());
        Host = await Host.StartAsync(Options);
        Host.IsNew.ShouldBeFalse();

        await Host.StopAsync();
        backups.BeginAnew();
        Host = await Host.StartAsync(Options);
        Host.IsNew.ShouldBeTrue();
    }

    [Fact]
    public async Task A_rules_file_that_another_program_holds_is_read_once_it_is_free()
    {
        WriteRules("word", """["villain"]""");
        using var client = Client();
        await client.Login();
        async Task<int> Check() => (int)(await client.Do("system/ngWordCheck", new { word = "Villain" }))["ng_check"]!["is_ok"]!;
        using (
            File.Open(Path.Combine(Options.TablesFolder!, "server", "word.json"), FileMode.Open, FileAccess.Read, FileShare.None)
        )
            await Should.ThrowAsync<HttpRequestException>(Check);
        (await Check()).ShouldBe(0);
    }

    [Fact]
    public async Task The_players_of_a_shared_server_wait_until_its_disk_has_room_again()
    {
        isPersonal = false;
        await Restart();
        Task Allow(int pages) => Host.ledger.Run(Ledger.Server, database => database.Run($"PRAGMA max_page_count = {pages}"));
        async Task BeRefused()
        {
            using var late = Client();
            (await Should.ThrowAsync<InvalidOperationException>(late.Login)).Message.ShouldEndWith("answered with -2");
        }
        // Whatever room the file has left takes one player.
        using var early = Client();
        await early.Login();
        await Allow(pages: 1);
        await BeRefused();
        await BeRefused();
        errors.ShouldHaveSingleItem().ShouldContain("is full");
        await Allow(int.MaxValue);
        using var client = Client();
        await client.Login();
    }

    [Fact]
    public async Task Lost_codes_lose_no_game()
    {
        using var client = Client();
        await client.Login();
        var player = client.PlayerId;
        await Host.StopAsync();
        Host = await Host.StartAsync(Options with { OwnersCodes = [("new code", "new id")] });

        client.Retarget(Host.BaseUrl);
        (client.AuthCode, client.TermId) = ("new code", "new id");
        await client.Login();
        client.PlayerId.ShouldBe(player);
        client.AuthCode.ShouldBe("new code");
    }

    [Fact]
    public async Task A_second_server_on_the_folder_names_the_cause() =>
        (await Should.ThrowAsync<StorageException>(() => Host.StartAsync(Options))).Trouble.ShouldBe(StorageTrouble.InUse);

    void Damage(string how)
    {
        switch (how)
        {
            case "zeroed page":
                var bytes = File.ReadAllBytes(Accounts);
                bytes.AsSpan(7 * 4096, 4096).Clear();
                File.WriteAllBytes(Accounts, bytes);
                break;
            case "garbage":
                File.WriteAllText(Accounts, new string('x', 9000));
                break;
            case "cut" or "empty":
                File.WriteAllBytes(Accounts, File.ReadAllBytes(Accounts)[..(how == "cut" ? 30_000 : 0)]);
                break;
            case "deleted":
                File.Delete(Accounts);
                break;
            default:
                WriteItems(how);
                break;
        }
    }

    void WriteItems(string json)
    {
        using var connection = new SqliteConnection($"Data Source={Accounts};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand("UPDATE part SET json = $json WHERE name = 'Items'", connection);
        command.Parameters.AddWithValue("$json", json);
        command.ExecuteNonQuery();
    }
}
