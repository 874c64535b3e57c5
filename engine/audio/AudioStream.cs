namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>
/// Samples on their way to the sound card, which mixes all streams. Safe on any thread, also after its end. The owner only
/// notes how it is to be: the sound thread follows, as a card that starts or stalls holds up whoever deals with it.
/// </summary>
sealed unsafe partial class AudioStream : IDisposable
{
    /// <summary>Long enough to be heard as an end, not as a cut.</summary>
    public const double ShortRingOut = .12;

    static readonly HashSet<AudioStream> all = [];
    static readonly Queue<AudioStream> changed = [];

    readonly int frameSize;
    readonly double ringOut;
    readonly SDL_AudioSpec spec;
    SDL_AudioStream* stream;

    // As the owner wants it.
    bool isPaused = true,
        isOver;
    float gain = 1;

    /// <summary>Frames that have been put in.</summary>
    long put;

    AudioStream(SDL_AudioStream* stream, SDL_AudioSpec spec, double ringOut)
    {
        this.stream = stream;
        this.spec = spec;
        this.ringOut = ringOut;
        frameSize = spec.channels * sizeof(short);
        lock (all)
            all.Add(this);
    }

    /// <summary>A paused stream, or null where nobody listens.</summary>
    /// <param name="ringOut">Seconds in which it fades when it is broken off; as much must lie ready in it.</param>
    public static AudioStream? Open(int rate, int channels, double ringOut = ShortRingOut, bool isMusic = false)
    {
        if (!AudioOutput.Open())
            return null;
        return Create(
            new()
            {
                format = SDL_AUDIO_S16,
                channels = channels,
                freq = rate,
            },
            ringOut,
            isMusic
        );
    }

    static AudioStream? Create(SDL_AudioSpec spec, double ringOut, bool isMusic)
    {
        var stream = SDL_CreateAudioStream(&spec, &spec);
        if (stream == null)
            return null;
        // SDL would free it below its owner when it looks for a lost sound server.
        SDL_SetBooleanProperty(SDL_GetAudioStreamProperties(stream), SDL_PROP_AUDIOSTREAM_AUTO_CLEANUP_BOOLEAN, false);
        return new(stream, spec, ringOut) { IsMusic = isMusic };
    }

    /// <summary>Frames that have not been played yet.</summary>
    public int Queued
    {
        get
        {
            lock (this)
                return isOver ? 0 : SDL_GetAudioStreamQueued(stream) / frameSize;
        }
    }

    /// <summary>A recording tells the music from the rest.</summary>
    public bool IsMusic { get; init; }

    /// <summary>2 plays twice as fast and an octave higher.</summary>
    public float Speed
    {
        set
        {
            lock (this)
                if (!isOver)
                    SDL_SetAudioStreamFrequencyRatio(stream, value);
        }
    }

    public float Gain
    {
        set
        {
            lock (this)
            {
                if (isOver || value == gain)
                    return;
                gain = value;
            }
            Change();
        }
    }

    public bool Paused
    {
        set
        {
            lock (this)
            {
                if (isOver || value == isPaused)
                    return;
                isPaused = value;
            }
            Change();
        }
    }

    public void Put(ReadOnlySpan<short> samples)
    {
        lock (this)
            fixed (short* data = samples)
                if (!isOver && SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short)))
                    put += samples.Length / spec.channels;
    }

    /// <summary>No more will come for now: play the rest out too.</summary>
    public void Flush()
    {
        lock (this)
            if (!isOver)
                SDL_FlushAudioStream(stream);
    }

    public void Dispose()
    {
        lock (this)
        {
            if (isOver)
                return;
            isOver = true;
            if (isBound)
            {
                Change();
                return;
            }
        }
        End();
    }

    void Change()
    {
        lock (changed)
            changed.Enqueue(this);
        AudioOutput.Wake();
    }
}
