namespace Engine;

using System.Buffers.Binary;

/// <summary>What the head of an MP4 file says about it. No decoder is needed to read it.</summary>
sealed class MovieHead
{
    const int LargestHead = 32 << 20;

    public double Length { get; private set; }
    public int Width { get; private set; }
    public int Height { get; private set; }
    public bool HasSound { get; private set; }
    public List<TextTrack> Tracks { get; } = [];

    /// <summary>Encoded picture that stands for the movie, null if it brought none.</summary>
    public byte[]? Cover { get; private set; }

    // The track that is being read.
    int width,
        height;
    string language = "",
        kind = "";

    /// <summary>Reads up to the head, wherever it lies; InvalidDataException if this is no MP4 movie.</summary>
    public static MovieHead Read(Stream stream)
    {
        Span<byte> start = stackalloc byte[16];
        for (var first = true; ; first = false)
        {
            if (stream.ReadAtLeast(start[..8], 8, false) < 8)
                throw new InvalidDataException("no movie in this file");
            var size = BinaryPrimitives.ReadUInt32BigEndian(start) - 8L;
            if (size == 1 - 8)
            {
                stream.ReadExactly(start[8..]);
                size = BinaryPrimitives.ReadInt64BigEndian(start[8..]) - 16;
            }
            if (size < 0 || first && !start[4..8].SequenceEqual("ftyp"u8))
                throw new InvalidDataException("no MP4 movie");
            if (start[4..8].SequenceEqual("moov"u8))
            {
                if (size > LargestHead)
                    throw new InvalidDataException("the movie's head is too large");
                var content = new byte[size];
                stream.ReadExactly(content);
                var head = new MovieHead();
                head.Walk(content);
                if (head.Width <= 0 || head.Height <= 0 || head.Length <= 0)
                    throw new InvalidDataException("a movie without pictures");
                return head;
            }
            Skip(stream, size);
        }
    }

    static void Skip(Stream stream, long size)
    {
        if (stream.CanSeek)
        {
            stream.Seek(size, SeekOrigin.Current);
            return;
        }
        var piece = new byte[65536];
        while (size > 0)
        {
            var count = stream.Read(piece, 0, (int)Math.Min(size, piece.Length));
            if (count == 0)
                return;
            size -= count;
        }
    }

    void Walk(ReadOnlySpan<byte> content)
    {
        while (content.Length >= 8)
        {
            var size = BinaryPrimitives.ReadUInt32BigEndian(content);
            if (size < 8 || size > content.Length)
                return;
            Take(content[4..8], content[8..(int)size]);
            content = content[(int)size..];
        }
    }

    void Take(ReadOnlySpan<byte> name, ReadOnlySpan<byte> box)
    {
        // Times have 32 or 64 bits, as the first byte tells.
        var wide = box.Length > 0 && box[0] == 1;
        if (name.SequenceEqual("trak"u8))
        {
            width = 0;
            height = 0;
            language = "";
            kind = "";
            Walk(box);
            if (kind == "vide" && Width == 0)
            {
                Width = width;
                Height = height;
            }
            if (kind == "soun")
                HasSound = true;
            if (kind is "sbtl" or "text" or "subt")
                Tracks.Add(new(language, Tracks.Count));
        }
        else if (
            name.SequenceEqual("mdia"u8)
            || name.SequenceEqual("udta"u8)
            || name.SequenceEqual("ilst"u8)
            || name.SequenceEqual("covr"u8)
        )
            Walk(box);
        else if (name.SequenceEqual("meta"u8) && box.Length > 4)
            Walk(box[4..]);
        else if (name.SequenceEqual("data"u8) && box.Length > 8)
            Cover ??= IsPicture(box[8..]) ? box[8..].ToArray() : null;
        else if (name.SequenceEqual("mvhd"u8) && box.Length >= 32)
        {
            var scale = BinaryPrimitives.ReadUInt32BigEndian(box[(wide ? 20 : 12)..]);
            var length = wide ? BinaryPrimitives.ReadUInt64BigEndian(box[24..]) : BinaryPrimitives.ReadUInt32BigEndian(box[16..]);
            Length = scale == 0 ? 0 : (double)length / scale;
        }
        else if (name.SequenceEqual("tkhd"u8) && box.Length >= 84)
        {
            width = (int)(BinaryPrimitives.ReadUInt32BigEndian(box[^8..]) >> 16);
            height = (int)(BinaryPrimitives.ReadUInt32BigEndian(box[^4..]) >> 16);
        }
        else if (name.SequenceEqual("mdhd"u8) && box.Length >= 24)
        {
            // Three letters of five bits each.
            int letters = BinaryPrimitives.ReadUInt16BigEndian(box[(wide ? 32 : 20)..]);
            language = new([(char)((letters >> 10 & 31) + 96), (char)((letters >> 5 & 31) + 96), (char)((letters & 31) + 96)]);
        }
        else if (name.SequenceEqual("hdlr"u8) && box.Length >= 12 && kind == "")
            kind = System.Text.Encoding.Latin1.GetString(box[8..12]);
    }

    static bool IsPicture(ReadOnlySpan<byte> data) =>
        data.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]) || data.StartsWith((ReadOnlySpan<byte>)[0x89, 0x50, 0x4E, 0x47]);
}
