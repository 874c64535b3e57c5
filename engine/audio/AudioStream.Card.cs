namespace Engine;

using SDL;
using static SDL.SDL3;

// What the sound thread does with the card, or a recording in its place.
sealed unsafe partial class AudioStream
{
    /// <summary>What is left of sounds that were broken off.</summary>
    static readonly List<AudioStream> ringing = [];

    // As the card has it.
    bool isBound;
    float heardGain = 1;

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
}
