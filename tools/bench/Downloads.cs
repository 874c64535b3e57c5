using System.Collections;
using System.Diagnostics;
using AssetBundles;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using VemraUtil;

namespace Bench;

/// <summary>The first download of everything, and pictures out of the cache, in frames of a sixtieth of a second as in the window.</summary>
static class Downloads
{
    // What the options screen leaves to the moment when a card is seen.
    static readonly string[] later = ["card/", "cardstory/", "battle/cutin/card", "collection/bg", "still"];

    sealed class Screen : Component;

    public static void Run(string content)
    {
        var folder = Directory.CreateTempSubdirectory("kitra-bench").FullName;
        Files.Start("bench", folder);
        var server = GameServer.Host.StartAsync(new() { DataFolder = Path.Combine(folder, "server"), ContentFolder = content, Seed = 1 }).GetAwaiter().GetResult();
        try
        {
            NetworkManager.Reset();
            AssetPathManager.Reset();
            ServerConfig.UseServer(server.BaseUrl);
            Wait(Call(new SystemGetUrl()));
            Wait(Manager.DownloadManifest());
            Wait(AssetList.Load());
            MeasureDownload();
            MeasurePictures();
        }
        finally
        {
            FrameLoop.Reset();
            server.StopAsync().GetAwaiter().GetResult();
            Directory.Delete(folder, recursive: true);
        }
        static IEnumerator Call(Base api) { yield return api.Send(false); }
    }

    /// <summary>Steps until the routine has ended; gives the frames.</summary>
    static int Wait(IEnumerator routine)
    {
        var screen = Node.Create("Screen");
        var handle = screen.Add<Screen>().StartRoutine(All());
        var frames = 0;
        for (; !handle.IsFinished; frames++) Frame();
        screen.Destroy();
        return frames;
        IEnumerator All() { yield return routine; }
    }

    static void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        FrameLoop.Step(1 / 60.0);
        var left = 1000 / 60.0 - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (left > 0) Thread.Sleep(TimeSpan.FromMilliseconds(left));
    }

    static void MeasureDownload()
    {
        var names = Manager.AllDatas!.Select(bundle => bundle.assetbundleName).Where(name => !later.Any(name.StartsWith)).ToArray();
        var start = Stopwatch.GetTimestamp();
        var loads = names.Select(Manager.DownloadAsset).ToArray();
        var frames = Wait(Every());
        Report.Line($"first download of {names.Length} bundles", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
        Report.Line($"first download of {names.Length} bundles, frames", frames, "frames");
        IEnumerator Every()
        {
            foreach (var load in loads)
            {
                yield return load;
                if (load.Error != AssetBundleError.None) throw new IOException($"a download ended with {load.Error}");
            }
        }
    }

    static void MeasurePictures()
    {
        var names = AssetList.Instance.datas.Where(file => file.path.StartsWith("General_img/")).Select(file => file.path[12..^4]).ToArray();
        Wait(Load(names));
        var frames = new Times();
        foreach (var name in names)
        {
            Wait(GeneralImageManager.ClearCacheAll());
            frames.Add(Wait(Load([name])));
        }
        Report.Line("picture from the cache, median", frames.At(.5), "frames");
        Report.Line("picture from the cache, 99th percentile", frames.At(.99), "frames");

        GeneralImageManager.ClearCacheByTagWithout("home");
        var empty = Memory();
        Wait(Load(names));
        Report.Line($"memory of {names.Length} pictures", Memory() - empty, "MB");
        GeneralImageManager.ClearCacheByTagWithout("home");
        Report.Line("memory kept after their screen was left", Memory() - empty, "MB");
    }

    static IEnumerator Load(string[] names)
    {
        var open = names.Length;
        foreach (var name in names) GeneralImageManager.Load(name, _ => open--, GeneralImageManager.LoadType.LoadOrDownload, "bench", false, null);
        while (open > 0) yield return null;
    }

    static double Memory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        using var me = Process.GetCurrentProcess();
        return me.WorkingSet64 / 1048576.0;
    }
}
