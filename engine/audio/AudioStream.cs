namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>Samples on their way to the sound card, which mixes all streams. Safe on any thread, also after its end.</summary>
sealed unsafe class AudioStream : IDisposable
{
    /// <summary>Long enough to be heard as an end, not as a cut.</summary>
    public const double ShortRingOut = .12;

    static readonly HashSet<AudioStream> all = [];
    static readonly List<AudioStream> ringing = [];

    readonly int frameSize;
    readonly double ringOut;
    readonly SDL_AudioSpec spec;
    SDL_AudioStream* stream;
    bool isPaused = true;
    float gain = 1;

    AudioStream(SDL_AudioStream* stream, SDL_AudioSpec spec, double ringOut)
    {
        this.stream = stream;
        this.spec = spec;
        this.ringOut = ringOut;
        frameSize = spec.channels * sizeof(short);
        lock (all)
            all.Add(this);
    }

    /// <summary>A paused stream, or null where there is no sound.</summary>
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
        return stream == null ? null : new(stream, spec, ringOut) { IsMusic = isMusic };
    }

    void Bind()
    {
        if (AudioRecorder.Current is { } recorder)
            recorder.Add(stream, IsMusic);
        else
            SDL_BindAudioStream(AudioOutput.Device, stream);
    }

    void Unbind()
    {
        AudioRecorder.Current?.Remove(stream);
        SDL_UnbindAudioStream(stream);
    }

    /// <summary>Before the system's sound library ends: it would free them below those who still write.</summary>
    public static void DisposeAll()
    {
        AudioStream[] left;
        lock (all)
            left = [.. all];
        foreach (var stream in left)
            stream.Dispose();
        lock (ringing)
            ringing.Clear();
    }

    /// <summary>Frames that have not been played yet.</summary>
    public int Queued
    {
        get
        {
            lock (this)
                return stream == null ? 0 : SDL_GetAudioStreamQueued(stream) / frameSize;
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
                if (stream != null)
                    SDL_SetAudioStreamFrequencyRatio(stream, value);
        }
    }

    public float Gain
    {
        set
        {
            lock (this)
            {
                if (stream == null || value == gain)
                    return;
                // Muted at once it would click like one that is broken off.
                var isCut = value == 0 && !isPaused;
                if (isCut)
                    BreakOff();
                gain = value;
                SDL_SetAudioStreamGain(stream, value);
                if (isCut)
                    Bind();
            }
        }
    }

    public bool Paused
    {
        set
        {
            lock (this)
            {
                if (stream == null || value == isPaused)
                    return;
                isPaused = value;
                if (value)
                    BreakOff();
                else
                    Bind();
            }
        }
    }

    public void Put(ReadOnlySpan<short> samples)
    {
        lock (this)
            fixed (short* data = samples)
                if (stream != null)
                    SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
    }

    /// <summary>No more will come for now: play the rest out too.</summary>
    public void Flush()
    {
        lock (this)
            if (stream != null)
                SDL_FlushAudioStream(stream);
    }

    public void Dispose()
    {
        lock (this)
        {
            if (stream != null && !isPaused)
                BreakOff();
            End();
        }
    }

    void End()
    {
        lock (this)
        {
            if (stream != null)
            {
                Unbind();
                SDL_DestroyAudioStream(stream);
            }
            stream = null;
        }
        lock (all)
            all.Remove(this);
    }

    // Cut off in the middle of a wave, a sound clicks: what would have come next fades out on a stream of its own.
    void BreakOff()
    {
        Unbind();
        fixed (SDL_AudioSpec* own = &spec)
            SDL_SetAudioStreamFormat(stream, own, own);
        var samples = new short[(int)(ringOut * spec.freq) * spec.channels];
        int count;
        fixed (short* data = samples)
            count = SDL_GetAudioStreamData(stream, (nint)data, samples.Length * sizeof(short)) / frameSize;
        if (count <= 0 || !AudioOutput.IsOpen || Create(spec, 0, IsMusic) is not { } tail)
            return;
        for (var i = 0; i < count * spec.channels; i++)
            samples[i] = (short)(samples[i] * (double)(count - i / spec.channels) / (count + 1));
        tail.Put(samples.AsSpan(0, count * spec.channels));
        tail.Flush();
        tail.Paused = false;
        lock (ringing)
        {
            for (var i = ringing.Count - 1; i >= 0; i--)
            {
                if (ringing[i].Queued > 0)
                    continue;
                ringing[i].End();
                ringing.RemoveAt(i);
            }
            ringing.Add(tail);
        }
    }
}
