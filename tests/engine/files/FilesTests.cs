namespace Tests.EngineTests;

using System.Text;
using Engine;
using Shouldly;
using Xunit;

public sealed class FilesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("files").FullName;

    public FilesTests() => Files.Start("tests", folder);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("a/b.png", true)]
    [InlineData("a/../b.png", true)]
    [InlineData("..hidden", true)]
    [InlineData("../b.png", false)]
    [InlineData(@"..\b.png", false)]
    [InlineData("a/../../b.png", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("", false)]
    [InlineData("a/..", false)]
    [InlineData("a\0b", false)]
    public void A_name_from_data_stays_in_its_folder(string name, bool allowed)
    {
        if (allowed)
            Files.Inside(folder, name).ShouldStartWith(folder + Path.DirectorySeparatorChar);
        else
            Should.Throw<IOException>(() => Files.Inside(folder, name));
        // A neighbour whose name only begins like the folder's is outside too.
        Should.Throw<IOException>(() => Files.Inside(folder, $"../{Path.GetFileName(folder)}2/x"));
    }

    [Fact]
    public void A_failed_write_keeps_the_old_file_and_leaves_nothing_behind()
    {
        var path = Path.Combine(folder, "deep", "save");
        Files.WriteText(path, "old");
        Directory.CreateDirectory(Path.Combine(folder, "taken"));
        Should.Throw<Exception>(() => Files.WriteText(Path.Combine(folder, "taken"), "new"));
        File.ReadAllText(path).ShouldBe("old");
        Directory.GetFiles(folder).ShouldBeEmpty();
    }

    [Fact]
    public async Task What_is_held_for_a_moment_is_replaced_a_moment_later()
    {
        // Only Windows keeps a file from being replaced while a virus scanner reads it. A folder is in the way everywhere.
        var path = Path.Combine(folder, "save");
        Directory.CreateDirectory(path);
        var release = Task.Run(async () =>
        {
            await Task.Delay(200);
            Directory.Delete(path);
        });
        Files.WriteText(path, "new");
        await release;
        File.ReadAllText(path).ShouldBe("new");
    }

    [Fact]
    public void What_a_killed_writer_left_goes_away_but_not_what_is_being_written()
    {
        var old = Path.Combine(folder, "save", "a.1.tmp");
        var young = Path.Combine(folder, "a.2.tmp");
        Directory.CreateDirectory(Path.GetDirectoryName(old)!);
        foreach (var file in new[] { old, young })
            File.WriteAllText(file, "half");
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-1));
        Files.RemoveUnfinished();
        (File.Exists(old), File.Exists(young)).ShouldBe((false, true));
    }

    [Fact]
    public void A_broken_file_is_set_aside()
    {
        var path = Path.Combine(folder, "count");
        static int Parse(byte[] content) => int.Parse(Encoding.UTF8.GetString(content));
        Files.Read(path, Parse).ShouldBe(0);
        Files.WriteText(path, "7");
        Files.Read(path, Parse).ShouldBe(7);
        Files.WriteText(path, "seven");
        Files.Read(path, Parse).ShouldBe(0);
        File.ReadAllText(path + ".broken").ShouldBe("seven");
        File.Exists(path).ShouldBeFalse();
    }

    [Fact]
    public void Preferences_outlive_a_restart()
    {
        Preferences.SetInt("int", -5);
        Preferences.SetFloat("float", 0.1f);
        Preferences.SetText("text", "灯り \"1\"");
        Preferences.SetText("gone", "x");
        Preferences.Delete("gone");
        Preferences.Save();
        Preferences.SetInt("int", 6);

        Files.Start("tests", folder);

        (Preferences.GetInt("int"), Preferences.GetFloat("float"), Preferences.GetText("text")).ShouldBe(
            (-5, 0.1f, "灯り \"1\"")
        );
        (Preferences.Has("gone"), Preferences.GetInt("text", 3)).ShouldBe((false, 3));
    }
}
