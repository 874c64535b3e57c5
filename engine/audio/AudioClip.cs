namespace Engine;

using System.Buffers.Binary;
using System.Buffers.Text;
using System.Runtime.CompilerServices;

/// <summary>A sound that players can play: OGG Vorbis as it lies in its file, decoded while it is in use.</summary>
public sealed class AudioClip : IShared
{
    const double LongestEffect = 15;
    const double LongestAllowed = 20 * 60;

    static readonly ConditionalWeakTable<byte[], AudioClip> found = [];

    readonly byte[] vorbis;
    readonly WeakReference<DecodedSound> last = new(null!);
    DecodedSound? kept;

    public string Name { get; }
    public int SampleRate { get; }
    public int Channels { get; }

    /// <summary>Samples of one channel.</summary>
    public int Frames { get; }
    public double Seconds => (double)Frames / SampleRate;

    /// <summary>Music, not an effect or a line.</summary>
    public bool IsLong => Seconds > LongestEffect;

    /// <summary>A loop goes back to its start when it reaches its end, exact to the sample.</summary>
    public int LoopStart
    {
        get;
        init { field = Math.Clamp(value, 0, Frames - 1); }
    }
    public int LoopEnd
    {
        get;
        init { field = Math.Clamp(value, LoopStart + 1, Frames); }
    }

    AudioClip(string name, byte[] vorbis, int rate, int channels, int frames)
    {
        Name = name;
        this.vorbis = vorbis;
        SampleRate = rate;
        Channels = channels;
        Frames = frames;
        LoopEnd = frames;
    }

    /// <summary>The sound at this path of the mounted content, null if there is none. Its name is the last part of the path.</summary>
    public static AudioClip? Find(string path) => Find(path, Assets.Sound(path));

    /// <summary>The same of one package.</summary>
    public static AudioClip? Find(string path, Package package) => Find(path, (byte[]?)package.Load(path, AssetKind.Sound));

    static AudioClip? Find(string path, byte[]? content)
    {
        if (content == null)
            return null;
        lock (found)
        {
            if (found.TryGetValue(content, out var known))
                return known;
            var clip = Read(path[(path.LastIndexOf('/') + 1)..], content);
            if (clip != null)
                found.Add(content, clip);
            return clip;
        }
    }

    /// <summary>Null and one reported line if this is no sound. Decodes nothing yet.</summary>
    public static AudioClip? Read(string name, byte[] vorbis)
    {
        // The first page opens with a block that names channels and rate; the last one counts the samples.
        var first = vorbis.AsSpan(0, Math.Min(vorbis.Length, 128));
        var head = first.IndexOf("\u0001vorbis"u8);
        var end = vorbis.AsSpan().LastIndexOf("OggS"u8);
        if (first.StartsWith("OggS"u8) && head > 0 && head + 16 <= first.Length && end + 14 <= vorbis.Length)
        {
            int channels = first[head + 11],
                rate = BinaryPrimitives.ReadInt32LittleEndian(first[(head + 12)..]);
            var frames = BinaryPrimitives.ReadInt64LittleEndian(vorbis.AsSpan(end + 6));
            if (channels is 1 or 2 && rate is >= 4000 and <= 192000 && frames > 0 && frames <= LongestAllowed * rate)
                return new(name, vorbis, rate, channels, (int)frames) { LoopStart = ReadLoopStart(vorbis) };
        }
        Log.Once($"sound \"{name}\" cannot be played: not OGG Vorbis, damaged, or longer than 20 minutes");
        return null;
    }

    /// <summary>The file's own tag, as other players of loops read it too.</summary>
    static int ReadLoopStart(byte[] vorbis)
    {
        const int headEnd = 4096;
        var head = vorbis.AsSpan(0, Math.Min(vorbis.Length, headEnd));
        var tag = "LOOPSTART="u8;
        var at = head.IndexOf(tag);
        return at >= 0 && Utf8Parser.TryParse(head[(at + tag.Length)..], out int frame, out _) ? frame : 0;
    }

    /// <summary>The samples, which a worker goes on filling; it is always far ahead of what plays.</summary>
    internal DecodedSound Decoded
    {
        get
        {
            lock (last)
            {
                if (last.TryGetTarget(out var decoded))
                    return decoded;
                decoded = new DecodedSound(Frames, Channels);
                last.SetTarget(decoded);
                // Of music only what plays now stays decoded, as a track takes 14 MB.
                if (!IsLong)
                    kept = decoded;
                Background.Run(() => decoded.Fill(Name, vorbis));
                return decoded;
            }
        }
    }

    /// <summary>Whether it can start there at once. Asking has it decoded, which takes long music a moment.</summary>
    public bool IsReadyAt(double seconds) =>
        !AudioOutput.IsHeard || Decoded is var decoded && decoded.Ready >= Math.Min(decoded.End, seconds * SampleRate + 1);

    public override string ToString() => Name;
}
