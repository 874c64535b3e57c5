namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>
/// Samples on their way to the sound card, which mixes all streams. Safe on any thread, also after its end. The owner only
/// notes how it is to be: the sound thread follows, as a card that starts or stalls holds up whoever deals with it.
/// </summary>
sealed unsafe class AudioStream : IDisposable
{
    /// <summary>Long enough to be heard as an end, not as a cut.</summary>
    public const double ShortRingOut = .12;

    /// <summary>A card at work takes samples many times in so many seconds.</summary>
    const double Patience = .3;

    static readonly HashSet<AudioStream> all = [];
    static readonly Queue<AudioStream> changed = [];
    static readonly List<AudioStream> ringing = [];
    static readonly byte[] thrownAway = new byte[32768];
    static double sinceTaken;

    readonly int frameSize;
    readonly double ringOut;
    readonly SDL_AudioSpec spec;
    SDL_AudioStream* stream;

    // As the owner wants it, and as the card has it.
    bool isPaused = true,
        isOver,
        isBound;
    float gain = 1,
        heardGain = 1;
    long put,
        taken;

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

    // ---- the sound thread, or a recording in its place

    /// <summary>Does what the owners have asked for since the last call.</summary>
    public static void FollowAll()
    {
        while (true)
        {
            AudioStream? next;
            lock (changed)
                if (!changed.TryDequeue(out next))
                    return;
            next.Follow();
        }
    }

    void Follow()
    {
        bool plays;
        float loudness;
        lock (this)
        {
            if (stream == null)
                return;
            plays = !isPaused && !isOver;
            loudness = gain;
        }
        // Cut off in the middle of a wave, a sound clicks, and one that is muted at once too.
        var isCut = isBound && (!plays || loudness == 0 && heardGain != 0);
        if (isCut)
            BreakOff();
        lock (this)
        {
            // Not before: its owner ends a stream that is not bound.
            isBound &= !isCut;
            if (!isOver)
            {
                SDL_SetAudioStreamGain(stream, loudness);
                heardGain = loudness;
                if (!plays || isBound || !AudioOutput.IsOpen)
                    return;
                isBound = true;
            }
        }
        if (isOver)
            End();
        else if (AudioRecorder.Current is { } recorder)
            recorder.Add(stream, IsMusic);
        else
            SDL_BindAudioStream(AudioOutput.Device, stream);
    }

    /// <summary>What would have come next fades out on a stream of its own.</summary>
    void BreakOff()
    {
        AudioRecorder.Current?.Remove(stream);
        SDL_UnbindAudioStream(stream);
        fixed (SDL_AudioSpec* own = &spec)
            SDL_SetAudioStreamFormat(stream, own, own);
        var samples = new short[(int)(ringOut * spec.freq) * spec.channels];
        int count;
        fixed (short* data = samples)
            count = SDL_GetAudioStreamData(stream, (nint)data, samples.Length * sizeof(short)) / frameSize;
        if (count <= 0 || Create(spec, 0, IsMusic) is not { } tail)
            return;
        for (var i = 0; i < count * spec.channels; i++)
            samples[i] = (short)(samples[i] * (double)(count - i / spec.channels) / (count + 1));
        tail.Put(samples.AsSpan(0, count * spec.channels));
        tail.Flush();
        tail.isPaused = false;
        tail.Follow();
        for (var i = ringing.Count - 1; i >= 0; i--)
        {
            if (ringing[i].Queued > 0)
                continue;
            ringing[i].End();
            ringing.RemoveAt(i);
        }
        ringing.Add(tail);
    }

    void End()
    {
        SDL_AudioStream* ended;
        lock (this)
        {
            isOver = true;
            ended = stream;
            stream = null;
        }
        lock (all)
            all.Remove(this);
        if (ended == null)
            return;
        AudioRecorder.Current?.Remove(ended);
        SDL_DestroyAudioStream(ended);
    }

    /// <summary>A card has come: what plays already is heard from now on.</summary>
    public static void BindAll()
    {
        foreach (var stream in Existing())
        {
            stream.isBound = false;
            stream.Follow();
        }
    }

    /// <summary>Before the system's sound library ends: it would free them below those who still write.</summary>
    public static void EndAll()
    {
        foreach (var stream in Existing())
            stream.End();
    }

    static AudioStream[] Existing()
    {
        lock (all)
            return [.. all];
    }

    // ---- the game's thread

    /// <summary>
    /// After each frame. Where no card takes the samples, as there is none yet or it stalls, the frame takes its share in the
    /// card's place: every sound and film keeps its time, and what waits for its end goes on.
    /// </summary>
    public static void KeepTime()
    {
        if (AudioRecorder.Current != null)
            return;
        // The sound thread does this too, but not while a card holds it up.
        AudioOutput.FeedOnce();
        lock (all)
        {
            bool isWaiting = false,
                isTaken = false;
            foreach (var stream in all)
                stream.Look(ref isWaiting, ref isTaken);
            if (isTaken)
                sinceTaken = 0;
            else if (isWaiting)
                sinceTaken += Clock.UnscaledDelta;
            if (sinceTaken < Patience)
                return;
            foreach (var stream in all)
                stream.Take(Clock.UnscaledDelta);
        }
    }

    void Look(ref bool isWaiting, ref bool isTaken)
    {
        lock (this)
        {
            if (isPaused || isOver)
                return;
            var queued = Queued;
            isWaiting |= queued > 0;
            isTaken |= put - queued != taken;
            taken = put - queued;
        }
    }

    void Take(double seconds)
    {
        lock (this)
        {
            if (isPaused || isOver)
                return;
            SDL_AudioSpec asked;
            SDL_GetAudioStreamFormat(stream, null, &asked);
            var left = (int)(seconds * asked.freq) * (int)SDL_AUDIO_FRAMESIZE(asked);
            fixed (byte* data = thrownAway)
                while (
                    left > 0 && SDL_GetAudioStreamData(stream, (nint)data, Math.Min(left, thrownAway.Length)) is > 0 and var got
                )
                    left -= got;
            taken = put - Queued;
        }
    }
}
