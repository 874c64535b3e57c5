namespace Engine;

public static partial class Assets
{
    /// <summary>Counts calls of <see cref="ReleaseUnused"/>.</summary>
    internal static int Round { get; private set; }

    /// <summary>Reads and decodes on workers, so that the first frame that shows these pictures does not wait.</summary>
    public static BackgroundWork Preload(params IEnumerable<string> paths)
    {
        string[] wanted = [.. paths];
        return Background.Run(() =>
        {
            Parallel.ForEach(wanted, path =>
            {
                if (Has(path, AssetKind.Sprite))
                    Sprite(path)?.Texture.LoadAhead();
                else if (Has(path, AssetKind.Texture))
                    Texture(path)?.LoadAhead();
                else if (Has(path, AssetKind.Sound))
                    Sound(path);
                else if (Has(path, AssetKind.Text))
                    Text(path);
                else
                    Log.Once($"nothing to load at \"{path}\"");
            });
            Uploads.WaitUntilDone();
        });
    }

    /// <summary>Gives back the pictures that no scene shows or hides and nobody has asked for since the call before; whoever still holds one gets it anew on its next use.</summary>
    public static void ReleaseUnused()
    {
        Renderer.AskForPictures();
        KeepPicturesOfScenes();
        foreach (var package in packages)
            package.ReleaseBefore(Round);
        // The first call comes while the first screen appears, which it would hold up, and finds next to nothing.
        if (Round++ == 0)
            return;
        ReleaseUnreferenced();
        _ = Task.Run(SystemMemory.Trim);
    }

    /// <summary>For what hardly comes again: the next <see cref="ReleaseUnused"/> gives these pictures back although they were shown a moment ago, unless a scene still has them.</summary>
    public static void Forget(string folder)
    {
        foreach (var package in packages)
            package.Forget(folder, Round - 1);
    }

    /// <summary>A screen that lies hidden below another would stand still for all its pictures when it comes back.</summary>
    static void KeepPicturesOfScenes()
    {
        var graphics = new List<Graphic>();
        foreach (var root in Scenes.All.SelectMany(scene => scene.Roots))
            root.GetAll(graphics);
        foreach (var graphic in graphics)
            graphic.HeldTexture?.LastUse = Round;
    }

    /// <summary>Pictures of closed packages, nets and paints live outside of what the collector counts: it would let them pile up.</summary>
    public static void ReleaseUnreferenced() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
}
