/*
 * Measures how content reaches the client: packing it, downloading the bundles for the first time,
 * and loading pictures, with the memory they take and give back. Run asks the server for its
 * addresses and loads the manifest and the asset list before the measurements that read them.
 * Waiting goes through Frame, which holds each step to a sixtieth of a second, so counts of frames
 * stand for real time.
 */
namespace Bench;

using System.Collections;
using System.Diagnostics;
using AssetBundles;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using VemraUtil;

/// <summary>The first download of everything, and pictures out of the cache, in frames of a sixtieth of a second as in the window.</summary>
static class Downloads
{
    // What the options screen leaves to the moment when a card is seen.
    static readonly string[] later = ["card/", "cardstory/", "battle/cutin/card", "collection/bg", "still"];

    public static void Run(string content) => OwnServer.Run("new", content, server =>
        {
            NetworkManager.Reset();
            AssetPathManager.Reset();
            ServerConfig.UseServer(server.BaseUrl);
            // Each of the three is waited for before the next starts. MeasureDownload reads
            // Manager.AllDatas and MeasurePictures reads AssetList.Instance, so neither can run
            // earlier.
            Wait(Call(new SystemGetUrl()));
            Wait(Manager.DownloadManifest());
            Wait(AssetList.Load());
            MeasurePacking(content);
            MeasureDownload();
            MeasurePictures();
            static IEnumerator Call(Base api)
            {
                yield return api.Send(false);
            }
        });

    static int Wait(IEnumerator routine) => OwnServer.Wait(routine, Frame);

    static void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        FrameLoop.Step(1 / 60.0);
        // A step of 4 ms leaves about 12.7 ms to sleep. Without the sleep, frames would race ahead
        // of network and disk and their count would mean nothing.
        var left = 1000 / 60.0 - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (left > 0)
            Thread.Sleep(TimeSpan.FromMilliseconds(left));
    }

    /// <summary>The packer as it runs after a change that concerns no content.</summary>
    static void MeasurePacking(string content)
    {
        // Found relative to the content folder, so a Release build of the packer must be there.
        var packer = Path.Combine(content, "../../tools/pack/bin/Release/net10.0/Pack.dll");
        double Pack()
        {
            var start = Stopwatch.GetTimestamp();
            using var program = Process.Start(new ProcessStartInfo("dotnet", [packer]) { RedirectStandardOutput = true })!;
            // Read to the end before waiting, or a full pipe could hold up the packer and the wait
            // with it.
            program.StandardOutput.ReadToEnd();
            program.WaitForExit();
            return program.ExitCode == 0
                ? Stopwatch.GetElapsedTime(start).TotalSeconds
                : throw new InvalidOperationException("packing failed");
        }
        // This run takes in whatever had changed, so that the second one finds the content
        // unchanged.
        Pack();
        Report.Line("packing of unchanged content", Pack(), "s");
    }

    static void MeasureDownload()
    {
        var names = Manager
            .AllDatas!.Select(bundle => bundle.assetbundleName)
            .Where(name => !later.Any(name.StartsWith))
            .Take(Effort.Of(int.MaxValue, brief: 50))
            .ToArray();
        var start = Stopwatch.GetTimestamp();
        // ToArray starts all the downloads at once. Left lazy, each would start only when Every
        // came to it, one after another.
        var loads = names.Select(Manager.DownloadAsset).ToArray();
        var frames = Wait(Every());
        Report.Line($"first download of {names.Length} bundles", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
        Report.Line($"first download of {names.Length} bundles, frames", frames, "frames");
        IEnumerator Every()
        {
            // Waiting in list order is enough: all are already running, so the loop ends with the
            // slowest.
            foreach (var load in loads)
            {
                yield return load;
                if (load.Error != AssetBundleError.None)
                    throw new IOException($"a download ended with {load.Error}");
            }
        }
    }

    static void MeasurePictures()
    {
        var names = AssetList
            .Instance.datas.Where(file => file.path.StartsWith("General_img/"))
            .Select(file => file.path[12..^4])
            .Take(Effort.Of(int.MaxValue, brief: 100))
            .ToArray();
        // Brings every picture in once, so that the frames counted below hold no download.
        Wait(Load(names));
        var frames = new Times();
        // Takes every fourth picture, or in a brief run every hundredth, which of its 100 names is
        // just the first.
        foreach (var name in names.Where((_, i) => i % Effort.Of(4, brief: 100) == 0))
        {
            Wait(GeneralImageManager.ClearCacheAll());
            frames.Add(FramesTo(name));
        }
        Report.Line("picture from the cache, median", frames.At(.5), "frames");
        Report.Line("picture from the cache, 99th percentile", frames.At(.99), "frames");

        // What the allocator keeps moves by some MB from visit to visit: only many of them show a leak.
        var lastOnes = Effort.Of(8);
        // Needs at least a hundred names, or the range throws.
        names = names[..100];
        var full = 0.0;
        var left = new List<double>();
        // With 8 for lastOnes there are 24 visits. The first 8 only settle memory; the averages of
        // the next 8 and the last 8 lie 8 visits apart, hence the division by lastOnes.
        for (var visit = 0; visit < 3 * lastOnes; visit++)
        {
            Wait(Load(names));
            full = Memory();
            GeneralImageManager.ClearCacheByTagWithout("home");
            left.Add(Memory());
        }
        Report.Line($"memory given back when {names.Length} pictures are left", full - left[^1], "MB");
        Report.Line(
            "memory gained by each further visit",
            (left[^lastOnes..].Average() - left[^(2 * lastOnes)..^lastOnes].Average()) / lastOnes,
            "MB"
        );
    }

    /// <summary>From the frame that asks to the one that shows it.</summary>
    static int FramesTo(string name)
    {
        // Stays 0 when the callback comes during Load itself, since the loop tests before it
        // steps.
        var frames = 0;
        var isThere = false;
        GeneralImageManager.Load(name, _ => isThere = true, GeneralImageManager.LoadType.LoadOrDownload, "bench", false, null);
        for (; !isThere; frames++)
            Frame();
        return frames;
    }

    static IEnumerator Load(string[] names)
    {
        // Counts down with each callback and ends at zero, at once for an empty list. A callback
        // that never came would keep it waiting.
        var open = names.Length;
        foreach (var name in names)
            GeneralImageManager.Load(name, _ => open--, GeneralImageManager.LoadType.LoadOrDownload, "bench", false, null);
        while (open > 0)
            yield return null;
    }

    static double Memory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The second collection frees what the finalizers have just let go. The working set is
        // read because it also holds memory outside the managed heap.
        GC.Collect();
        using var me = Process.GetCurrentProcess();
        return me.WorkingSet64 / 1048576.0;
    }
}
