namespace Engine;

using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using SkiaSharp;

/// <summary>Collects assets and writes them as one <see cref="Package"/> file; the same assets always give the same bytes.</summary>
public sealed class PackageWriter
{
    readonly List<(Package.Entry Entry, byte[] Bytes)> assets = [];

    public int Count => assets.Count;

    /// <summary>Sprites added so far and where they lie in their textures.</summary>
    public IEnumerable<(string Name, SKRectI Source)> Sprites =>
        assets.Where(a => a.Entry.Kind == AssetKind.Sprite).Select(a => (a.Entry.Name, a.Entry.Source));

    public void Add(string name, AssetKind kind, byte[] bytes) =>
        assets.Add(
            (
                new()
                {
                    Name = name,
                    Kind = kind,
                    Length = bytes.Length,
                },
                bytes
            )
        );

    public void Add(string name, string text) => Add(name, AssetKind.Text, Encoding.UTF8.GetBytes(text));

    /// <summary>Adds a picture by its pixels as <see cref="Pack"/> gave them.</summary>
    public void AddTexture(string name, int width, int height, byte[] packed) =>
        assets.Add(
            (
                new()
                {
                    Name = name,
                    Kind = AssetKind.Texture,
                    Length = packed.Length,
                    Width = width,
                    Height = height,
                },
                packed
            )
        );

    public void AddSprite(string name, string texture, SKRectI source, SKSize size, SKRect box, Edges slice) =>
        assets.Add(
            (
                new()
                {
                    Name = name,
                    Kind = AssetKind.Sprite,
                    TextureName = texture,
                    Source = source,
                    Size = size,
                    Box = box,
                    Slice = slice,
                },
                []
            )
        );

    /// <summary>Adds a picture of its own that may lose a little: for large ones without clear parts.</summary>
    public void AddPhoto(string name, SKBitmap picture, int quality = 90)
    {
        using var pixels = picture.PeekPixels();
        using var webp = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, quality))
            ?? throw new InvalidOperationException($"{name} cannot be encoded");
        AddTexture(name, picture.Width, picture.Height, webp.ToArray());
    }

    /// <summary>Pixels in the form packages hold them.</summary>
    public static byte[] Pack(SKBitmap picture)
    {
        if (picture.ColorType != SKColorType.Bgra8888 || picture.RowBytes != picture.Width * 4)
            throw new ArgumentException("needs plain BGRA pixels", nameof(picture));
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal))
            deflate.Write(picture.GetPixelSpan());
        return packed.ToArray();
    }

    public void Save(string path) => File.WriteAllBytes(path, ToArray());

    public byte[] ToArray()
    {
        assets.Sort(
            (a, b) => string.CompareOrdinal(a.Entry.Name, b.Entry.Name) is var c and not 0 ? c : a.Entry.Kind - b.Entry.Kind
        );
        // Offsets have a fixed width, so a first pass tells how long the list will be.
        var index = WriteIndex().Length;
        long place = Package.HeaderSize + index;
        foreach (var (entry, bytes) in assets)
        {
            entry.Offset = place;
            place += bytes.Length;
        }

        var file = new byte[place];
        BinaryPrimitives.WriteUInt32LittleEndian(file, Package.Magic);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), index);
        BinaryPrimitives.WriteInt64LittleEndian(file.AsSpan(8), place);
        WriteIndex().CopyTo(file, Package.HeaderSize);
        foreach (var (entry, bytes) in assets)
            bytes.CopyTo(file, entry.Offset);
        return file;
    }

    byte[] WriteIndex()
    {
        var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes, Encoding.UTF8);
        writer.Write(assets.Count);
        foreach (var (entry, _) in assets)
            entry.Write(writer);
        writer.Flush();
        return bytes.ToArray();
    }
}
