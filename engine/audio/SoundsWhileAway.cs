namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>Calls a player who has put the game away. The game's own sounds rest meanwhile, so these have a stream beside them.</summary>
static unsafe class SoundsWhileAway
{
    /// <summary>In seconds: the card begins late, and still holds something when the stream has run out.</summary>
    const double RingOut = .5;

    /// <summary>One after the other, on a worker: a card may take seconds to open.</summary>
    public static void Play(IReadOnlyList<(AudioClip Clip, float Volume)> sounds)
    {
        if (sounds.Count > 0 && AudioOutput.Device != 0)
            Background.Run(() => PlayAll(sounds));
    }

    static void PlayAll(IReadOnlyList<(AudioClip Clip, float Volume)> sounds)
    {
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null, null, 0);
        if (stream == null)
            return;
        // When the game ends meanwhile, SDL would free it below this worker.
        SDL_SetBooleanProperty(SDL_GetAudioStreamProperties(stream), SDL_PROP_AUDIOSTREAM_AUTO_CLEANUP_BOOLEAN, false);
        foreach (var (clip, volume) in sounds)
            Put(stream, clip, volume);
        SDL_ResumeAudioStreamDevice(stream);
        Thread.Sleep(TimeSpan.FromSeconds(sounds.Sum(sound => sound.Clip.Seconds) + RingOut));
        SDL_DestroyAudioStream(stream);
    }

    static void Put(SDL_AudioStream* stream, AudioClip clip, float volume)
    {
        var decoded = clip.Decoded;
        while (decoded.Ready < decoded.End)
            Thread.Sleep(1);
        var samples = decoded.Slice(0, decoded.End).ToArray();
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(samples[i] * volume);
        var spec = new SDL_AudioSpec
        {
            format = SDL_AUDIO_S16,
            channels = clip.Channels,
            freq = clip.SampleRate,
        };
        SDL_SetAudioStreamFormat(stream, &spec, null);
        fixed (short* data = samples)
            SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(short));
        SDL_FlushAudioStream(stream);
    }
}
