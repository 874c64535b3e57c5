namespace Tests.Server;

using GameServer;
using Shouldly;
using Xunit;

/// <summary>An account that goes to another computer as a file.</summary>
public sealed class TransferTests : ServerTests
{
    const string Code = "ABCD2345WXYZ",
        Password = "lantern7";

    protected override HostOptions Options => base.Options with { IsPersonal = true };

    string Path => System.IO.Path.Combine(Folder, TransferFile.NameOf(Code));

    [Fact]
    public async Task It_arrives_whole_and_the_replaced_account_can_come_back()
    {
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira" });
        File.WriteAllBytes(Path, Host.MakeTransferFile(client.PlayerId, Code, Password));

        var other = Options with { DataFolder = System.IO.Path.Combine(Folder, "other"), OwnersCodes = [("new code", "new id")] };
        await using (var first = await Host.StartAsync(other))
        {
            using var before = new PlainClient(first.BaseUrl);
            await before.Login();
        }
        var arrived = TransferFile.Open(Path, Code, Password, other.DataFolder);
        arrived.LastLogin.ShouldBe(Clock.Now);
        var backups = new Backups(other.DataFolder);
        var replaced = backups.Replace(arrived);
        (await NameThere()).ShouldBe("Mira");
        backups.FindGivenUp().ShouldBeEmpty("nobody had begun to play there");

        backups.Restore(replaced);
        (await NameThere()).ShouldNotBe("Mira");

        async Task<string> NameThere()
        {
            await using var server = await Host.StartAsync(other);
            using var there = new PlainClient(server.BaseUrl) { AuthCode = "new code", TermId = "new id" };
            return (string)(await there.Login())["user"]!["list"]![0]!["name"]!;
        }
    }

    [Fact]
    public async Task An_old_file_that_is_taken_twice_leaves_a_way_back_to_what_was_played_since()
    {
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira" });
        File.WriteAllBytes(Path, Host.MakeTransferFile(client.PlayerId, Code, Password));
        await Host.StopAsync();
        using (var accounts = Database.OpenCopy(System.IO.Path.Combine(Options.DataFolder, Database.FileName)))
        {
            var player = new Player(accounts, client.PlayerId);
            player.Get<User>().rp += 100;
            player.Save();
        }
        var backups = new Backups(Options.DataFolder);
        var played = backups.Replace(TransferFile.Open(Path, Code, Password, Options.DataFolder));
        backups.Replace(TransferFile.Open(Path, Code, Password, Options.DataFolder));
        backups.FindGivenUp().ShouldContain(played);
    }

    [Fact]
    public async Task What_cannot_be_opened_says_why()
    {
        using var client = Client();
        await client.Login();
        File.WriteAllBytes(Path, Host.MakeTransferFile(client.PlayerId, Code, Password));
        var whole = File.ReadAllBytes(Path);

        void Try(TransferTrouble expected, byte[] content, string code = Code, string password = Password)
        {
            File.WriteAllBytes(Path, content);
            Should.Throw<TransferException>(() => TransferFile.Open(Path, code, password, Folder)).Trouble.ShouldBe(expected);
        }
        Try(TransferTrouble.Locked, whole, password: "lantern8");
        Try(TransferTrouble.Locked, whole, code: "ABCD2345WXYA");
        Try(TransferTrouble.Damaged, whole[..^1]);
        Try(TransferTrouble.Damaged, [.. whole[..2000], 1, .. whole[2000..]]);
        Try(TransferTrouble.Foreign, [1, 2, 3]);
        Try(TransferTrouble.Foreign, []);
        whole["KITRA transfer ".Length]++;
        Try(TransferTrouble.FromNewerGame, whole);
    }

    [Fact]
    public async Task A_download_that_broke_off_does_not_hide_the_whole_file()
    {
        using var client = Client();
        await client.Login();
        File.WriteAllBytes(Path, Host.MakeTransferFile(client.PlayerId, Code, Password));
        File.SetLastWriteTimeUtc(Path, Clock.Now.UtcDateTime.AddDays(-1));
        var cut = Path.Replace(".kitra", " (1).kitra");
        File.WriteAllBytes(cut, File.ReadAllBytes(Path)[..3000]);
        KITRA.App.TransferFiles.NewestOf([Folder], Code).ShouldBe(Path);
        File.Delete(Path);
        KITRA.App.TransferFiles.NewestOf([Folder], Code).ShouldBe(cut);
    }

    [Fact]
    public async Task A_full_disk_is_not_taken_for_a_damaged_file()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux has a device that is always full");
        using var client = Client();
        await client.Login();
        File.WriteAllBytes(Path, Host.MakeTransferFile(client.PlayerId, Code, Password));
        var full = Directory.CreateDirectory(System.IO.Path.Combine(Folder, "full")).FullName;
        File.CreateSymbolicLink(System.IO.Path.Combine(full, "arrived.db"), "/dev/full");
        Should
            .Throw<StorageException>(() => TransferFile.Open(Path, Code, Password, full))
            .Trouble.ShouldBe(StorageTrouble.DiskFull);
        Directory.EnumerateFileSystemEntries(full).ShouldBeEmpty();
    }
}
