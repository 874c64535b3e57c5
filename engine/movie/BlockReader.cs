namespace Engine;

using System.Buffers.Binary;

/// <summary>Reads the blocks of a Matroska stream one after the other: what the decoder writes into its pipe.</summary>
sealed class BlockReader(Stream stream)
{
    const long Unknown = -1;

    readonly byte[] head = new byte[8];
    long cluster;
    int left;

    public int Track { get; private set; }
    public double Time { get; private set; }

    /// <summary>Bytes of the block.</summary>
    public int Length { get; private set; }

    /// <summary>Goes to the next block; what was not read of the last one is skipped. False at the end.</summary>
    public bool Next()
    {
        Skip(left);
        while (true)
        {
            left = 0;
            var id = ReadNumber(keepMark: true);
            if (id < 0)
                return false;
            var size = ReadNumber(keepMark: false);
            switch (id)
            {
                case 0x18538067 or 0x1F43B675 or 0xA0: // segment, cluster, group: go inside
                    break;
                case 0xE7:
                    Fill((int)size);
                    cluster = 0;
                    for (var i = 0; i < size; i++)
                        cluster = cluster << 8 | head[i];
                    break;
                case 0xA3 or 0xA1:
                    Track = (int)ReadNumber(keepMark: false);
                    Fill(3);
                    Time = (cluster + BinaryPrimitives.ReadInt16BigEndian(head)) / 1000.0;
                    left = (int)size - 4;
                    Length = left;
                    return true;
                default:
                    if (size == Unknown)
                        throw new InvalidDataException("unexpected stream");
                    Skip(size);
                    break;
            }
        }
    }

    public void Read(Span<byte> into)
    {
        stream.ReadExactly(into);
        left -= into.Length;
    }

    // The place of the first set bit tells how many bytes the number has.
    long ReadNumber(bool keepMark)
    {
        var first = stream.ReadByte();
        if (first <= 0)
            return -1;
        var more = System.Numerics.BitOperations.LeadingZeroCount((uint)first) - 24;
        long value = keepMark ? first : first & (0x7F >> more);
        var allOnes = (first & (0x7F >> more)) == 0x7F >> more;
        Fill(more);
        for (var i = 0; i < more; i++)
        {
            value = value << 8 | head[i];
            allOnes &= head[i] == 0xFF;
        }
        return allOnes && !keepMark ? Unknown : value;
    }

    void Fill(int count) => stream.ReadExactly(head, 0, count);

    void Skip(long count)
    {
        Span<byte> piece = stackalloc byte[1024];
        for (; count > 0; count -= Math.Min(count, piece.Length))
            stream.ReadExactly(piece[..(int)Math.Min(count, piece.Length)]);
    }
}
