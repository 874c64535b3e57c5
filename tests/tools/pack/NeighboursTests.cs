namespace Tests.Tools;

using Pack;
using Shouldly;
using Xunit;

public sealed class NeighboursTests : IDisposable
{
    const string Key = "0123456789ABCDEF0123456789ABCDEF";
    readonly string root = Directory.CreateTempSubdirectory("checkouts").FullName;

    public void Dispose() => Directory.Delete(root, true);

    [Fact]
    public void Takes_what_another_checkout_has_made_of_the_same_but_nothing_newer_than_its_list()
    {
        Write("main/.git/worktrees/side/gitdir", Path.Combine(root, "side", ".git") + "\n");
        Write("side/.git", $"gitdir: {Path.Combine(root, "main", ".git", "worktrees", "side")}\n");
        string card = Write("main/.build/content/card", "made"),
            half = Write("main/.build/content/half", "being made");
        var list = Write("main/.build/content/keys", $"{Key} card\n{Key} half\n{Key} gone\n");
        File.SetLastWriteTimeUtc(half, File.GetLastWriteTimeUtc(list).AddSeconds(1));

        var neighbours = new Neighbours(Path.Combine(root, "side"));
        neighbours.Find(Key, "card").ShouldBe(card);
        neighbours.Find(Key, "half").ShouldBeNull();
        neighbours.Find(Key, "gone").ShouldBeNull();
        neighbours.Find(Key.Replace('0', '1'), "card").ShouldBeNull();
    }

    string Write(string path, string text)
    {
        var full = Path.Combine(root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
        return full;
    }
}
