namespace Engine;

/// <summary>
/// One sound that plays. While it is heard the sound card sets its pace, else the frame clock, so that it always
/// ends in time.
/// </summary>
sealed class Voice
{
    /// <summary>Seconds that lie ready at the sound card: no hitch of the game is as long.</summary>
    const double Ahead = .3;

    /// <summary>Music that is broken off still fades for so many seconds: a hard end sounds like a fault.</summary>
    const double MusicRingOut = .5;

    static long count;

    readonly AudioClip clip;
    readonly float speed;
    DecodedSound? samples;
    AudioStream? stream;
    int next; // the frame that is fed next, or the one the clock has reached
    double since,
        part;
    bool loop,
        paused,
        hasLooped,
        hasFlushed,
        hasEnded;
    float gain;

    public readonly long Number = Interlocked.Increment(ref count);
    public readonly int Priority;

    public Voice(AudioClip clip, bool loop, float gain, int priority, double from, float speed)
    {
        this.clip = clip;
        this.speed = speed;
        next = (int)Math.Clamp(from * clip.SampleRate, 0, clip.Frames - 1);
        this.loop = loop;
        this.gain = gain;
        Priority = priority;
        since = Clock.UnscaledTime;
        // Nobody hears a headless game: it decodes only what somebody looks at.
        if (AudioOutput.IsHeard)
            samples = clip.Decoded;
        AudioOutput.Add(this);
    }

    double RingOut => clip.IsLong ? MusicRingOut : AudioStream.ShortRingOut;

    public bool Loop
    {
        set
        {
            lock (this)
            {
                Move();
                loop = value;
            }
        }
    }

    public float Gain
    {
        set
        {
            lock (this)
            {
                if (gain == value)
                    return;
                gain = value;
                if (stream != null)
                    stream.Gain = value;
            }
        }
    }

    public bool Paused
    {
        get => paused;
        set
        {
            lock (this)
            {
                Move();
                paused = value;
                if (stream != null)
                    stream.Paused = value;
            }
        }
    }

    public bool HasEnded
    {
        get
        {
            lock (this)
            {
                Move();
                return hasEnded;
            }
        }
    }

    /// <summary>The frame that sounds now.</summary>
    public int Position
    {
        get
        {
            lock (this)
            {
                Move();
                return stream == null ? next : Back(next, stream.Queued);
            }
        }
    }

    /// <summary>Whether the sound card plays it; changing over keeps its place.</summary>
    public bool IsHeard
    {
        set
        {
            lock (this)
            {
                // First, as it may find that the sound has played to its end.
                Move();
                if (value == (stream != null) || hasEnded)
                    return;
                if (value)
                {
                    stream = AudioStream.Open(clip.SampleRate, clip.Channels, RingOut, isMusic: Priority == 0);
                    if (stream == null)
                        return;
                    stream.Speed = speed;
                    stream.Gain = gain;
                    stream.Paused = paused;
                }
                else
                {
                    next = Back(next, stream!.Queued);
                    hasFlushed = false;
                    stream.Dispose();
                    stream = null;
                }
            }
        }
    }

    public void Stop()
    {
        lock (this)
        {
            hasEnded = true;
            stream?.Dispose();
            stream = null;
        }
    }

    /// <summary>Hands decoded samples on until enough lie ready; false if the decoder is not there yet.</summary>
    public bool Feed()
    {
        lock (this)
        {
            if (stream == null || samples == null || hasFlushed)
                return true;
            for (var room = (int)((Ahead + RingOut) * clip.SampleRate) - stream.Queued; room > 0; )
            {
                var end = Math.Min(samples.End, loop ? clip.LoopEnd : clip.Frames);
                if (next >= end)
                {
                    if (loop && end > clip.LoopStart)
                    {
                        next = clip.LoopStart;
                        hasLooped = true;
                        continue;
                    }
                    stream.Flush();
                    hasFlushed = true;
                    return true;
                }
                var length = Math.Min(room, Math.Min(samples.Ready, end) - next);
                if (length <= 0)
                    return false;
                stream.Put(samples.Slice(next, length));
                next += length;
                room -= length;
            }
            return true;
        }
    }

    /// <summary>The samples of a channel up to the one that sounds now, as they are before the volume.</summary>
    public void CopyTo(Span<float> into, int channel)
    {
        var decoded = samples ??= clip.Decoded;
        channel = Math.Clamp(channel, 0, clip.Channels - 1);
        var frame = Position;
        for (var i = into.Length - 1; i >= 0; i--)
        {
            frame = Back(frame, 1);
            into[i] = frame >= 0 && frame < decoded.Ready ? decoded.Slice(frame, 1)[channel] / 32768f : 0;
        }
    }

    int Back(int frame, int by)
    {
        frame -= by;
        return hasLooped && frame < clip.LoopStart ? frame + clip.LoopEnd - clip.LoopStart : frame;
    }

    void Move()
    {
        var now = Clock.UnscaledTime;
        var passed = now - since;
        since = now;
        if (hasEnded || paused)
            return;
        if (stream != null)
        {
            if (hasFlushed && stream.Queued == 0)
                Stop();
            return;
        }
        part += passed * clip.SampleRate * speed;
        var moved = (long)part;
        part -= moved;
        var place = next + moved;
        if (loop && place >= clip.LoopEnd)
        {
            place = clip.LoopStart + (place - clip.LoopEnd) % (clip.LoopEnd - clip.LoopStart);
            hasLooped = true;
        }
        if (place >= clip.Frames)
            Stop();
        next = (int)Math.Min(place, clip.Frames);
    }
}
