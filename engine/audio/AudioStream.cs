using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Samples on their way to the sound card, which mixes all streams.</summary>
sealed unsafe class AudioStream : IDisposable
{
    readonly int frameSize;
    SDL_AudioStream* stream;
    bool isPaused = true;

    AudioStream(SDL_AudioStream* stream, int channels)
    {
        this.stream = stream;
        frameSize = channels * sizeof(short);
    }

    /// <summary>A paused stream, or null where there is no sound.</summary>
    public static AudioStream? Open(int rate, int channels)
    {
        if (!AudioOutput.Open()) return null;
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = channels, freq = rate };
        var stream = SDL_CreateAudioStream(&spec, &spec);
        return stream == null ? null : new(stream, channels);
    }

    /// <summary>Frames that have not been played yet.</summary>
    public int Queued => stream == null ? 0 : SDL_GetAudioStreamQueued(stream) / frameSize;

    public float Gain { set { if (stream != null) SDL_SetAudioStreamGain(stream, value); } }

    public bool Paused
    {
        set
        {
            if (stream == null || value == isPaused) return;
            isPaused = value;
            if (value) SDL_UnbindAudioStream(stream);
            else SDL_BindAudioStream(AudioOutput.Device, stream);
        }
    }

    public void Put(ReadOnlySpan<short> samples)
    {
        fixed (short* data = samples)
            if (stream != null) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
    }

    /// <summary>No more will come for now: play the rest out too.</summary>
    public void Flush() { if (stream != null) SDL_FlushAudioStream(stream); }

    public void Clear() { if (stream != null) SDL_ClearAudioStream(stream); }

    public void Dispose()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
    }
}
