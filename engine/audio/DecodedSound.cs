namespace Engine;

using NVorbis;

/// <summary>Samples of a sound from its start to where the decoder has come.</summary>
sealed class DecodedSound
{
    readonly int channels;
    short[] samples = [];
    volatile int ready,
        end;

    public DecodedSound(int frames, int channels)
    {
        this.channels = channels;
        end = frames;
    }

    /// <summary>So many frames can be read.</summary>
    public int Ready => ready;

    /// <summary>So many there will be: less than announced if the file turns out to be damaged.</summary>
    public int End => end;

    public ReadOnlySpan<short> Slice(int from, int count) => samples.AsSpan(from * channels, count * channels);

    public void Fill(string name, byte[] vorbis)
    {
        var frames = end;
        // Here and not in the constructor: a track takes 14 MB, which would hold up the frame that asks for it.
        samples = GC.AllocateUninitializedArray<short>(frames * channels);
        var piece = new float[4096 * channels];
        try
        {
            using var reader = new VorbisReader(new MemoryStream(vorbis), true);
            while (ready < frames)
            {
                var count = reader.ReadSamples(piece, 0, Math.Min(piece.Length, (frames - ready) * channels)) / channels;
                if (count <= 0)
                    break;
                var into = samples.AsSpan(ready * channels, count * channels);
                for (var i = 0; i < into.Length; i++)
                    into[i] = (short)Math.Clamp(piece[i] * 32768f, short.MinValue, short.MaxValue);
                ready += count;
            }
        }
        catch (Exception e)
        {
            Log.Once($"sound \"{name}\" is damaged after {ready} of {frames} samples: {e.Message}");
        }
        end = ready;
    }
}
