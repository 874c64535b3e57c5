namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>The sound card, and the thread that keeps its streams filled. Headless there is none and sounds only keep their time.</summary>
static unsafe class AudioOutput
{
    /// <summary>More are not told apart by ear; the rest plays on silently until there is room.</summary>
    public const int MostHeard = 32;

    static readonly object gate = new();
    static readonly List<Voice> voices = [];
    static readonly AutoResetEvent wake = new(false);
    static Thread? filler;
    static bool isTried;

    public static SDL_AudioDeviceID Device { get; private set; }

    /// <summary>A headless game is heard only by a recording.</summary>
    public static bool IsHeard => AudioRecorder.Current != null || Host.Current is { Headless: false };

    /// <summary>
    /// Asks without a lock. Whoever holds a sound's own lock must not wait for the output's: the filler takes them the other
    /// way round.
    /// </summary>
    public static bool IsOpen => AudioRecorder.Current != null || Device != 0;

    /// <summary>Opens the card for the first sound if nobody has before.</summary>
    public static bool Open() => AudioRecorder.Current != null || IsHeard && Connect();

    /// <summary>Opens the card. Without one a dummy takes the samples at the right pace.</summary>
    public static bool Connect()
    {
        lock (gate)
        {
            if (isTried)
                return Device != 0;
            isTried = true;
            if (!Start())
            {
                Log.Warn($"no sound card ({SDL_GetError()}): the game runs without sound");
                SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
                if (!Start())
                    return false;
            }
            Host.Paused += static () => SDL_PauseAudioDevice(Device);
            Host.Resumed += static () => SDL_ResumeAudioDevice(Device);
            Host.Quitting += Close;
            filler = new Thread(Fill)
            {
                IsBackground = true,
                Name = "sound",
                Priority = ThreadPriority.AboveNormal,
            };
            filler.Start();
            return true;
        }
    }

    static bool Start()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return false;
        Device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (Device != 0)
            return true;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return false;
    }

    // The system's sound library must not be used after it has ended, so all streams go first.
    static void Close()
    {
        lock (gate)
        {
            foreach (var voice in voices)
                voice.IsHeard = false;
            voices.Clear();
            var device = Device;
            Device = 0;
            AudioStream.DisposeAll();
            if (device != 0)
                SDL_CloseAudioDevice(device);
        }
    }

    /// <summary>Starts a sound within this call if its samples are there.</summary>
    public static void Add(Voice voice)
    {
        if (!Open())
            return;
        lock (gate)
        {
            voices.Add(voice);
            if (voices.Count <= MostHeard)
                voice.IsHeard = true;
            voice.Feed();
        }
        wake.Set();
    }

    static void Fill()
    {
        while (true)
        {
            int waiting;
            lock (gate)
            {
                if (Device == 0)
                    return;
                waiting =
                    !Feed() ? 10
                    : voices.Count > 0 ? 60
                    : Timeout.Infinite;
            }
            wake.WaitOne(waiting);
        }
    }

    /// <summary>Waits for the decoders too: a recording must not have gaps that nobody would hear.</summary>
    public static void FeedAll()
    {
        while (true)
        {
            lock (gate)
                if (Feed())
                    return;
            Thread.Sleep(1);
        }
    }

    /// <summary>False while a decoder is not there yet.</summary>
    static bool Feed()
    {
        for (var i = voices.Count - 1; i >= 0; i--)
            if (voices[i].HasEnded)
                voices.RemoveAt(i);
        if (voices.Count > MostHeard)
            Choose();
        else
            foreach (var voice in voices)
                voice.IsHeard = true;
        var isFed = true;
        foreach (var voice in voices)
            isFed &= voice.Feed();
        return isFed;
    }

    // Lower priority numbers come first, then the younger sound.
    static void Choose()
    {
        voices.Sort(static (a, b) => a.Priority != b.Priority ? a.Priority.CompareTo(b.Priority) : b.Number.CompareTo(a.Number));
        for (var i = voices.Count - 1; i >= 0; i--)
            voices[i].IsHeard = i < MostHeard;
    }
}
