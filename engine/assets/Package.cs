namespace Engine;

using System.IO.Compression;
using SkiaSharp;

/// <summary>One file with named, typed assets; what it holds is read when asked for, from any thread.</summary>
public sealed partial class Package : IDisposable
{
    readonly Microsoft.Win32.SafeHandles.SafeFileHandle file;
    readonly Dictionary<(string, AssetKind), Entry> entries;
    readonly Dictionary<(string, AssetKind), object> taken = [];

    Package(string path, Microsoft.Win32.SafeHandles.SafeFileHandle file, List<Entry> entries)
    {
        Path = path;
        this.file = file;
        this.entries = new(entries.Count);
        foreach (var e in entries)
            this.entries[(e.Name, e.Kind)] = e;
    }

    public string Path { get; }
    public bool IsOpen => !file.IsClosed;
    public IEnumerable<(string Name, AssetKind Kind)> Contents => entries.Keys;

    public bool Has(string name, AssetKind kind) => entries.ContainsKey((name, kind));

    /// <summary>Reads the list of contents; throws <see cref="InvalidDataException"/> for a file that is cut off or no package.</summary>
    public static Package Open(string path)
    {
        var file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        try
        {
            return new(path, file, ReadIndex(file, path));
        }
        catch (Exception e)
        {
            file.Dispose();
            if (e is InvalidDataException or IOException and not EndOfStreamException)
                throw;
            throw new InvalidDataException($"{path}: broken package", e);
        }
    }

    public static BackgroundWork<Package> OpenInBackground(string path) => Background.Run(() => Open(path));

    /// <summary>The asset: text as string, texture, sprite, all others as bytes; the same object each time, null if it is not here.</summary>
    public object? Load(string name, AssetKind kind)
    {
        var key = (name, kind);
        lock (this.taken)
            if (this.taken.TryGetValue(key, out var taken))
                return taken;
        if (!entries.TryGetValue(key, out var entry) || !IsOpen)
            return null;
        object made = kind switch
        {
            AssetKind.Text => System.Text.Encoding.UTF8.GetString(Read(entry)),
            AssetKind.Texture => new Texture(name, entry.Width, entry.Height, () => Decode(entry, null)),
            AssetKind.Sprite => MakeSprite(entry),
            _ => Read(entry),
        };
        lock (this.taken)
            return this.taken.TryAdd(key, made) ? made : this.taken[key];
    }

    /// <summary>A texture that was taken before and can be drawn without a wait; null otherwise.</summary>
    public Texture? FindReady(string name)
    {
        lock (taken)
            return taken.GetValueOrDefault((name, AssetKind.Texture)) is Texture texture && texture.IsReady() ? texture : null;
    }

    /// <summary>Closes the file. What was taken from it stays usable unless it is to be destroyed too.</summary>
    public void Unload(bool destroyTaken)
    {
        if (!IsOpen)
            return;
        lock (taken)
        {
            foreach (var (key, asset) in taken)
            {
                if (asset is not Texture texture)
                    continue;
                if (destroyTaken)
                    texture.Release();
                texture.Detach(destroyTaken || texture.IsLoaded ? null : TakeAlong(entries[key]));
            }
            taken.Clear();
        }
        file.Dispose();
    }

    /// <summary>A picture that is not decoded now may never be needed again, so it keeps its bytes instead of the closed file.</summary>
    Func<SKImage?> TakeAlong(Entry entry)
    {
        byte[] bytes;
        try
        {
            bytes = Read(entry);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            bytes = [];
        }
        return () => Decode(entry, bytes);
    }

    public void Dispose() => Unload(true);

    internal void Forget(string folder, int round)
    {
        lock (taken)
            foreach (var ((name, _), asset) in taken)
                if (asset is Texture texture && name.StartsWith(folder, StringComparison.Ordinal))
                    texture.LastUse = round;
    }

    internal void ReleaseBefore(int round)
    {
        lock (taken)
            foreach (var asset in taken.Values)
                if (asset is Texture { IsLoaded: true } texture && texture.LastUse < round)
                    texture.Release();
    }

    Sprite MakeSprite(Entry e)
    {
        if (
            Load(e.TextureName!, AssetKind.Texture) is Texture texture
            && new SKRectI(0, 0, texture.Width, texture.Height).Contains(e.Source)
        )
            return new(e.Name, texture, e.Source, e.Size, e.Box, e.Slice);
        Log.Once($"{Path}: picture {e.Name} lies outside its texture");
        return Sprite.Missing;
    }

    byte[] Read(Entry entry)
    {
        var bytes = new byte[entry.Length];
        var done = 0;
        while (done < bytes.Length)
        {
            var n = RandomAccess.Read(file, bytes.AsSpan(done), entry.Offset + done);
            if (n == 0)
                throw new InvalidDataException($"{Path}: {entry.Name} is cut off");
            done += n;
        }
        return bytes;
    }

    // Inflating plain pixels is three to ten times faster than decoding PNG or WebP, at the same size. Photos are WebP.
    SKImage? Decode(Entry entry, byte[]? bytes)
    {
        try
        {
            if ((long)entry.Width * entry.Height > Texture.MostPixels)
                throw new InvalidDataException("too large");
            var pixels = PixelMemory.Create(entry.Width, entry.Height);
            bytes ??= Read(entry);
            if (bytes.AsSpan().StartsWith("RIFF"u8))
            {
                using var photo = SKCodec.Create(new MemoryStream(bytes));
                if (photo?.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
                    throw new InvalidDataException("broken picture");
            }
            else
            {
                using var inflate = new DeflateStream(new MemoryStream(bytes), CompressionMode.Decompress);
                inflate.ReadExactly(pixels.GetPixelSpan());
            }
            // An immutable bitmap lends its pixels to the image instead of copying them.
            pixels.SetImmutable();
            return SKImage.FromBitmap(pixels);
        }
        catch (Exception e)
        {
            Log.Once($"{Path}: picture {entry.Name}: {e.Message}");
            return null;
        }
    }
}
