namespace Tests.Client.Assets;

using System.Collections.Concurrent;
using AssetBundles;
using Engine;
using KITRA.Network;
using KITRA.SceneTitle;
using Shouldly;
using Tests.EngineTests;
using VemraUtil.Scene;
using Xunit;

public sealed class BundleTests : ContentStage
{
    protected override void FillContent()
    {
        foreach (var name in new[] { "a", "b", "c", "d", "localize/e" })
            AddBundle("test/" + name, x => x.Add("text", "text of " + name));
        AddBundle("test/sound", x => x.Add("tone", AssetKind.Sound, Tone));
    }

    [Fact]
    public void A_bundle_is_fetched_once_kept_and_released_with_its_screen()
    {
        Wait(Manager.LoadAsset("test/a", "text", null, "home")).Error.ShouldBe(AssetBundleError.ManifestNotFound);
        LoadLists();
        Manager.IsNeedDownload("test/a").ShouldBeTrue();
        LoadText("test/a", tag: "home").ShouldBe("text of a");
        Manager.IsNeedDownload("test/a").ShouldBeFalse();
        Manager.UnloadAssetByTag("other");
        Manager.GetLoadedAssetbundle("test/a").ShouldNotBeNull();
        Manager.UnloadAssetByTag("home");
        Manager.GetLoadedAssetbundle("test/a").ShouldBeNull();

        // From the cache, without asking the server.
        File.Delete(Path.Combine(Content, "Android/test/a"));
        LoadText("test/a").ShouldBe("text of a");
        var sound = Wait(Manager.LoadAsset("test/sound", "tone", null, ""));
        sound.GetAsset<AudioClip>()!.Seconds.ShouldBe(1, .01);
        sound.GetAsset<string>().ShouldBeNull();
        Wait(Manager.LoadAsset("test/a", "nothing", typeof(string), "")).Error.ShouldBe(AssetBundleError.None);
        Logged.Count(x => x.Contains("no String \"nothing\"")).ShouldBe(1);
    }

    /// <summary>All servers' games share the cache: one could give out its own files under the hashes of another.</summary>
    [Fact]
    public void A_file_that_is_not_what_the_list_says_is_fetched_again()
    {
        LoadLists();
        AddBundle("test/a", x => x.Add("text", "forged"));
        LoadText("test/a").ShouldBe("forged");
        Manager.IsNeedDownload("test/a").ShouldBeTrue();
    }

    [Fact]
    public void Three_transfers_run_at_once()
    {
        LoadLists();
        var running = 0;
        var most = 0;
        using var server = new LineServer(
            async (_, stream) =>
            {
                most = Math.Max(most, Interlocked.Increment(ref running));
                await Task.Delay(150);
                Interlocked.Decrement(ref running);
                await LineServer.Send(stream, "HTTP/1.1 200 OK\r\nContent-Length: 2\r\nConnection: close\r\n\r\nok");
            }
        );
        UseServer(server);
        var loads = "abcde".Select(x => Manager.DownloadAsset("test/" + x)).ToArray();
        foreach (var load in loads)
            Wait(load).Error.ShouldBe(AssetBundleError.None);
        most.ShouldBe(3);
        Manager.GetLoadedAssetbundle("test/a").ShouldBeNull();
        foreach (var name in "abcde")
            Manager.IsExistFile("test/" + name).ShouldBeTrue();
    }

    [Fact]
    public void The_opening_film_comes_after_what_somebody_waits_for()
    {
        LoadLists();
        var asked = new ConcurrentQueue<string>();
        using var server = new LineServer(
            async (request, stream) =>
            {
                asked.Enqueue(request.Split('?')[0].Split('/')[^1]);
                await LineServer.Send(stream, "HTTP/1.1 200 OK\r\nContent-Length: 2\r\nConnection: close\r\n\r\nok");
            }
        );
        UseServer(server);
        SceneManager.StartCoroutineByInstance(OpeningMovieManager.Download());
        // A story's screen opens before it asks for files, and it asks for the next when it has read the one before.
        FrameLoop.Run(30);
        foreach (var name in "abc")
            Wait(Manager.DownloadAsset("test/" + name)).Error.ShouldBe(AssetBundleError.None);
        for (var i = 0; i < 500 && asked.Count < 4; i++)
            FrameLoop.Run(1);
        asked.ShouldBe(["a", "b", "c", OpeningMovieManager.FilePath]);
    }

    static void UseServer(LineServer server)
    {
        ServerConfig.SetAssetUrl(server.Url);
        ServerConfig.SetApiAssetUrl(server.Url);
    }

    [Theory]
    [InlineData(0), InlineData(1), InlineData(.5), InlineData(.999)]
    public void A_download_that_is_cut_is_asked_for_again_and_one_given_up_leaves_nothing(double share)
    {
        LoadLists();
        var whole = File.ReadAllBytes(Path.Combine(Content, "Android/test/sound"));
        var cuts = 3;
        using var server = new LineServer(
            async (_, stream) =>
            {
                await LineServer.Send(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {whole.Length}\r\nConnection: close\r\n\r\n");
                var length =
                    cuts-- > 0
                        ? share == 1
                            ? 1
                            : (int)(whole.Length * share)
                        : whole.Length;
                await stream.WriteAsync(whole.AsMemory(0, length));
            }
        );
        UseServer(server);
        Directory.CreateDirectory(Manager.AssetSavePath);
        Wait(Manager.LoadAsset("test/sound", "tone", null, "")).Error.ShouldBe(AssetBundleError.DownloadFailed);
        Directory.GetFiles(Manager.AssetSavePath, "*", SearchOption.AllDirectories).ShouldBeEmpty();
        cuts = 2;
        Wait(Manager.LoadAsset("test/sound", "tone", null, "")).GetAsset<AudioClip>().ShouldNotBeNull();
        File.ReadAllBytes(Path.Combine(Manager.AssetSavePath, "test/sound")).ShouldBe(whole);
    }

    [Fact]
    public void Pages_of_error_names_that_lead_out_and_full_disks_end_as_errors()
    {
        LoadLists();
        Wait(Manager.LoadAsset("test/missing", "text", null, "")).Error.ShouldBe(AssetBundleError.DownloadFailed);
        Manager.IsExistFile("test/missing").ShouldBeFalse();
        Wait(Manager.LoadAsset("../../outside", "text", null, "")).Error.ShouldBe(AssetBundleError.LoadFailed);

        // A file where the folder should be cannot be written into, like a full disk.
        LoadText("test/c");
        Directory.Move(Manager.AssetSavePath, Manager.AssetSavePath.TrimEnd('/') + "_full");
        File.WriteAllText(Manager.AssetSavePath.TrimEnd('/'), "");
        Wait(Manager.DownloadAsset("test/a")).Error.ShouldBe(AssetBundleError.FileSaveFailed);
        Dialogs.Opened.ShouldBeEmpty();
        foreach (var name in "ab")
            Wait(Manager.LoadAsset("test/" + name, "text", null, "")).Error.ShouldBe(AssetBundleError.FileSaveFailed);
        Dialogs.Opened.ShouldBe(["NETWORK_00002"]);
        File.Delete(Manager.AssetSavePath.TrimEnd('/'));

        // What is damaged on the disk is fetched anew at the second request.
        LoadText("test/a");
        Manager.UnloadAssetAll(true);
        File.WriteAllText(Path.Combine(Manager.AssetSavePath, "test/a"), "broken");
        Wait(Manager.LoadAsset("test/a", "text", null, "")).Error.ShouldBe(AssetBundleError.LoadFailed);
        LoadText("test/a").ShouldBe("text of a");
    }

    [Fact]
    public void Whoever_waits_is_answered_when_a_transfer_is_dropped_or_only_kept_the_file()
    {
        LoadLists();
        var first = Manager.LoadAsset("test/a", "text", null, "");
        var dropped = Manager.LoadAsset("test/b", "text", null, "");
        Manager.ClearQueue("test/b");
        Wait(dropped).Error.ShouldBe(AssetBundleError.Cancel);
        // Another screen still wants this one.
        _ = Manager.LoadAsset("test/a", "text", null, "");
        Manager.ClearQueue("test/a");
        first.MoveNext().ShouldBeTrue();
        Manager.ResetQueue();
        Wait(first).Error.ShouldBe(AssetBundleError.Cancel);

        var file = Manager.DownloadAsset("test/c");
        LoadText("test/c").ShouldBe("text of c");
        Wait(file).Error.ShouldBe(AssetBundleError.None);
    }

    [Fact]
    public void Clearing_the_cache_spares_what_a_pattern_names()
    {
        LoadLists();
        LoadText("test/a");
        LoadText("test/localize/e");
        Run(Manager.DeleteCache(["localize/*"]));
        Directory
            .GetFiles(Manager.AssetSavePath, "*", SearchOption.AllDirectories)
            .Select(x => Path.GetFileName(x))
            .Order()
            .ShouldBe(["e", "e.hash"]);
    }

    [Fact]
    public void A_manifest_that_cannot_be_read_is_no_success()
    {
        File.WriteAllText(Path.Combine(Content, "Android/Android_manifest"), "broken!!");
        Wait(Manager.DownloadManifest()).Error.ShouldBe(AssetBundleError.LoadFailed);
        Manager.IsExistManifest().ShouldBeFalse();
    }
}
