using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Samples on their way to the sound card, which mixes all streams. Safe on any thread, also after its end.</summary>
sealed unsafe class AudioStream : IDisposable
{
    static readonly HashSet<AudioStream> all = [];

    readonly int frameSize;
    SDL_AudioStream* stream;
    bool isPaused = true;

    AudioStream(SDL_AudioStream* stream, int channels)
    {
        this.stream = stream;
        frameSize = channels * sizeof(short);
        lock (all) all.Add(this);
    }

    /// <summary>A paused stream, or null where there is no sound.</summary>
    public static AudioStream? Open(int rate, int channels)
    {
        if (!AudioOutput.Open()) return null;
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = channels, freq = rate };
        var stream = SDL_CreateAudioStream(&spec, &spec);
        return stream == null ? null : new(stream, channels);
    }

    /// <summary>Before the system's sound library ends: it would free them below those who still write.</summary>
    public static void DisposeAll()
    {
        AudioStream[] left;
        lock (all) left = [.. all];
        foreach (var stream in left) stream.Dispose();
    }

    /// <summary>Frames that have not been played yet.</summary>
    public int Queued { get { lock (this) return stream == null ? 0 : SDL_GetAudioStreamQueued(stream) / frameSize; } }

    public float Gain { set { lock (this) if (stream != null) SDL_SetAudioStreamGain(stream, value); } }

    public bool Paused
    {
        set
        {
            lock (this)
            {
                if (stream == null || value == isPaused) return;
                isPaused = value;
                if (value) SDL_UnbindAudioStream(stream);
                else SDL_BindAudioStream(AudioOutput.Device, stream);
            }
        }
    }

    public void Put(ReadOnlySpan<short> samples)
    {
        lock (this)
            fixed (short* data = samples)
                if (stream != null) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
    }

    /// <summary>No more will come for now: play the rest out too.</summary>
    public void Flush() { lock (this) if (stream != null) SDL_FlushAudioStream(stream); }

    public void Dispose()
    {
        lock (this)
        {
            if (stream != null) SDL_DestroyAudioStream(stream);
            stream = null;
        }
        lock (all) all.Remove(this);
    }
}
