namespace Tests.Tools;

using System.Text;
using System.Text.Json;
using Pack;
using Shouldly;
using Xunit;

public sealed class DownloadsTests : IDisposable
{
    const string ManifestKey = "one key string for the manifest",
        ListKey = "another one";
    readonly string root = Directory.CreateTempSubdirectory("pack").FullName;

    public void Dispose() => Directory.Delete(root, true);

    [Fact]
    public void The_game_deciphers_lists_of_all_that_can_be_downloaded()
    {
        Write("settings.json", JsonSerializer.Serialize(new { keys = new { assetManifest = ManifestKey, assetList = ListKey } }));
        Write("out/Android/card/a", "card");
        Write("out/General_img/Icon/b.png", "picture");
        Write("out/ui.pack", "built in");
        Directory.CreateDirectory(Path.Combine(root, "content"));
        var target = Path.Combine(root, "out");
        Downloads.List(target, ["ui.pack", "General_img/Icon/b.png", "Android/card/a"], Path.Combine(root, "content"));

        var manifest = Read(Path.Combine(target, "Android/Android_manifest"), ManifestKey);
        manifest.GetProperty("keys").EnumerateArray().Single().GetString().ShouldBe("card/a");
        var bundle = manifest.GetProperty("values")[0];
        (
            bundle.GetProperty("assetbundleName").GetString(),
            bundle.GetProperty("fileSize").GetInt32(),
            bundle.GetProperty("hash").GetString()
        ).ShouldBe(("card/a", 4, Crypt.MD5.Hash("card")));
        var picture = Read(Path.Combine(target, "assetlist.dat"), ListKey).GetProperty("datas").EnumerateArray().Single();
        (picture.GetProperty("path").GetString(), picture.GetProperty("hash").GetString()).ShouldBe(
            ("General_img/Icon/b.png", Crypt.MD5.Hash("picture"))
        );
    }

    static JsonElement Read(string file, string key) =>
        JsonSerializer.Deserialize<JsonElement>(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(key, File.ReadAllBytes(file))));

    void Write(string path, string text)
    {
        var full = Path.Combine(root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }
}
