namespace Engine;

using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

public sealed partial class Package
{
    internal const uint Magic = 0x314B504B; // "KPK1"
    internal const int HeaderSize = 16;

    /// <summary>Counts up with each change of the file format.</summary>
    public const int Format = 1;

    /// <summary>A line of the list of contents.</summary>
    internal sealed class Entry
    {
        public required string Name;
        public required AssetKind Kind;
        public long Offset;
        public int Length;
        public int Width,
            Height;
        public string? TextureName;
        public SKRectI Source;
        public SKSize Size;
        public SKRect Box;
        public Edges Slice;

        public void Write(BinaryWriter to)
        {
            to.Write(Name);
            to.Write((byte)Kind);
            if (Kind == AssetKind.Sprite)
            {
                to.Write(TextureName!);
                foreach (var v in new[] { Source.Left, Source.Top, Source.Right, Source.Bottom })
                    to.Write((ushort)v);
                foreach (
                    var v in new[]
                    {
                        Size.Width,
                        Size.Height,
                        Box.Left,
                        Box.Top,
                        Box.Right,
                        Box.Bottom,
                        Slice.Left,
                        Slice.Top,
                        Slice.Right,
                        Slice.Bottom,
                    }
                )
                    to.Write(v);
                return;
            }
            to.Write(Offset);
            to.Write(Length);
            if (Kind == AssetKind.Texture)
            {
                to.Write((ushort)Width);
                to.Write((ushort)Height);
            }
        }

        public static Entry Read(BinaryReader from)
        {
            var e = new Entry { Name = from.ReadString(), Kind = (AssetKind)from.ReadByte() };
            if (e.Kind == AssetKind.Sprite)
            {
                e.TextureName = from.ReadString();
                e.Source = new(from.ReadUInt16(), from.ReadUInt16(), from.ReadUInt16(), from.ReadUInt16());
                e.Size = new(from.ReadSingle(), from.ReadSingle());
                e.Box = new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
                e.Slice = new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
                return e;
            }
            e.Offset = from.ReadInt64();
            e.Length = from.ReadInt32();
            if (e.Kind == AssetKind.Texture)
            {
                e.Width = from.ReadUInt16();
                e.Height = from.ReadUInt16();
            }
            return e;
        }
    }

    // Header: magic, length of the list, length of the whole file. The list comes first, then the assets.
    static List<Entry> ReadIndex(Microsoft.Win32.SafeHandles.SafeFileHandle file, string path)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        var length = RandomAccess.GetLength(file);
        if (RandomAccess.Read(file, header, 0) < HeaderSize || BinaryPrimitives.ReadUInt32LittleEndian(header) != Magic)
            throw new InvalidDataException($"{path}: no package");
        var index = BinaryPrimitives.ReadInt32LittleEndian(header[4..]);
        if (BinaryPrimitives.ReadInt64LittleEndian(header[8..]) != length || index < 0 || index > length - HeaderSize)
            throw new InvalidDataException($"{path}: package is cut off");
        var bytes = new byte[index];
        RandomAccess.Read(file, bytes, HeaderSize);
        using var reader = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
        var count = reader.ReadInt32();
        var entries = new List<Entry>(Math.Clamp(count, 0, index));
        for (var i = 0; i < count; i++)
        {
            var e = Entry.Read(reader);
            if (e.Kind != AssetKind.Sprite && (e.Length < 0 || e.Offset < HeaderSize + index || e.Offset > length - e.Length))
                throw new InvalidDataException($"{path}: {e.Name} lies outside the package");
            entries.Add(e);
        }
        return entries;
    }
}
