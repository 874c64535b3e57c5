namespace Tests.Client.Assets;

using System.Collections;
using System.Runtime.CompilerServices;
using AssetBundles;
using Engine;
using KITRA.Network;
using Pack;
using Shouldly;

/// <summary>A client beside a server that gives out a few packages and pictures of the test's own.</summary>
public abstract class ContentStage : ClientStage
{
    readonly HashSet<string> files = [];

    internal static byte[] Tone { get; } = ReadTone();

    static byte[] ReadTone()
    {
        using var stream = typeof(ContentStage).Assembly.GetManifestResourceStream("tone.ogg")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        NetworkManager.TimeoutSec = 300;
        FillContent();
        Publish();
        Send(new KITRA.Network.Api.SystemGetUrl()).Status.ShouldBe(Status.Success);
    }

    protected abstract void FillContent();

    protected void AddBundle(string name, Action<PackageWriter> fill)
    {
        var package = new PackageWriter();
        fill(package);
        AddFile($"{Downloads.Platform}/{name}", package.ToArray());
    }

    protected void AddFile(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(Content, path))!);
        File.WriteAllBytes(Path.Combine(Content, path), bytes);
        files.Add(path);
    }

    /// <summary>Writes the lists, as packing does.</summary>
    protected void Publish([CallerFilePath] string here = "") =>
        Downloads.List(Content, files, Path.Combine(Path.GetDirectoryName(here)!, "../../../content"));

    protected T Wait<T>(T operation)
        where T : IEnumerator
    {
        Run(Step(operation));
        return operation;
    }

    static IEnumerator Step(IEnumerator operation)
    {
        yield return operation;
    }

    protected void LoadLists()
    {
        Wait(Manager.DownloadManifest()).Error.ShouldBe(AssetBundleError.None);
        Run(VemraUtil.AssetList.Load());
    }

    protected string? LoadText(string bundle, string name = "text", string tag = "")
    {
        var load = Wait(Manager.LoadAsset(bundle, name, typeof(string), tag));
        load.Error.ShouldBe(AssetBundleError.None);
        return load.GetAsset<string>();
    }
}
