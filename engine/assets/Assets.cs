namespace Engine;

using System.Collections.Concurrent;

/// <summary>Everything content offers, found by path in the mounted packages. Case counts.</summary>
public static partial class Assets
{
    static readonly ConcurrentDictionary<(string, AssetKind), object?> found = new();
    static Package[] packages = [];

    /// <summary>Makes a package's assets available; of two with one name the later mounted counts.</summary>
    public static Package Mount(Package package)
    {
        packages = [package, .. packages];
        Forget();
        return package;
    }

    /// <summary>Mounts all packages of a folder.</summary>
    public static void MountFolder(string folder)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.pack") : [];
        if (files.Length == 0)
            Log.Error($"{folder}: no content packages");
        Array.Sort(files, StringComparer.Ordinal);
        var opened = new Package?[files.Length];
        for (var i = 0; i < files.Length; i++)
        {
            try
            {
                opened[i] = Package.Open(files[i]);
            }
            catch (Exception e) when (e is IOException or InvalidDataException)
            {
                Log.Error(e.Message);
            }
        }
        packages = [.. opened.OfType<Package>().Reverse(), .. packages];
        Forget();
    }

    public static void Unmount(Package package, bool destroyTaken = true)
    {
        packages = [.. packages.Where(p => p != package)];
        Forget();
        package.Unload(destroyTaken);
    }

    public static Sprite? Sprite(string path) => (Sprite?)Find(path, AssetKind.Sprite);

    public static Texture? Texture(string path) => (Texture?)Find(path, AssetKind.Texture);

    public static string? Text(string path) => (string?)Find(path, AssetKind.Text);

    /// <summary>Encoded sound as it lies in its file.</summary>
    public static byte[]? Sound(string path) => (byte[]?)Find(path, AssetKind.Sound);

    public static byte[]? Data(string path) => (byte[]?)Find(path, AssetKind.Data);

    /// <summary>Every asset of a kind whose path begins so.</summary>
    public static IEnumerable<string> Names(string start, AssetKind kind) =>
        packages
            .SelectMany(p => p.Contents)
            .Where(e => e.Kind == kind && e.Name.StartsWith(start, StringComparison.Ordinal))
            .Select(e => e.Name)
            .Distinct();

    /// <summary>Tells whether it is there without reporting that it is not.</summary>
    public static bool Has(string path, AssetKind kind)
    {
        foreach (var package in packages)
            if (package.Has(path, kind))
                return true;
        return Aliases.TryGetValue(path, out var other) && Has(other, kind);
    }

    /// <summary>The asset, or null and one reported line. A second look-up costs no garbage.</summary>
    public static object? Find(string path, AssetKind kind)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (found.TryGetValue((path, kind), out var known))
            return known;
        object? asset;
        try
        {
            asset = Load(path, kind);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            Log.Once($"{kind.ToString().ToLowerInvariant()} \"{path}\" cannot be read: {e.Message}");
            return null;
        }
        if (asset == null)
            Log.Once($"no {kind.ToString().ToLowerInvariant()} \"{path}\"");
        found[(path, kind)] = asset;
        return asset;
    }

    static object? Load(string path, AssetKind kind)
    {
        foreach (var package in packages)
            if (package.Load(path, kind) is { } asset)
                return asset;
        if (Aliases.TryGetValue(path, out var other))
            return Load(other, kind);
        // Whoever needs a texture of its own may ask for a picture that shares one.
        return kind == AssetKind.Texture && Load(path, AssetKind.Sprite) is Sprite sprite ? sprite.ToTexture() : null;
    }

    /// <summary>Other paths of assets: lines "path, tab, the asset's own path" of the texts named "aliases".</summary>
    static Dictionary<string, string> Aliases =>
        aliases ??= packages
            .Select(p => p.Load("aliases", AssetKind.Text))
            .OfType<string>()
            .SelectMany(text => text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            .Select(line => line.TrimEnd('\r').Split('\t'))
            .Where(cells => cells.Length == 2)
            .DistinctBy(cells => cells[0])
            .ToDictionary(cells => cells[0], cells => cells[1]);

    static Dictionary<string, string>? aliases;

    static void Forget()
    {
        found.Clear();
        aliases = null;
    }

    /// <summary>Closes all packages and forgets what was found.</summary>
    internal static void Reset()
    {
        foreach (var package in packages)
            package.Dispose();
        packages = [];
        Forget();
        Round = 0;
    }
}
