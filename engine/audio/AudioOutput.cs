namespace Engine;

using SDL;
using static SDL.SDL3;

/// <summary>
/// The sound card, and the thread that alone deals with it and keeps its streams filled: a card may take seconds to open, to
/// change or to close, and one that stalls never answers. Headless there is none and sounds only keep their time.
/// </summary>
static unsafe class AudioOutput
{
    /// <summary>More are not told apart by ear; the rest plays on silently until there is room.</summary>
    public const int MostHeard = 32;

    /// <summary>In milliseconds: so often it looks whether the card has gone, or a new one has come.</summary>
    const int LookAgain = 1000;

    /// <summary>In milliseconds: so long quitting waits for a card.</summary>
    const int ClosingTime = 500;

    static readonly object gate = new();
    static readonly List<Voice> voices = [];
    static readonly AutoResetEvent wake = new(false);
    static Thread? thread;
    static long lastLook = -LookAgain;
    static uint newestCard;
    static bool isStarted,
        isMissed,
        isHeld;
    static volatile bool isAway,
        isClosed;

    /// <summary>0 while there is none.</summary>
    public static SDL_AudioDeviceID Device { get; private set; }

    /// <summary>A headless game is heard only by a recording.</summary>
    public static bool IsHeard => AudioRecorder.Current != null || Host.Current is { Headless: false };

    public static bool IsOpen => AudioRecorder.Current != null || Device != 0;

    /// <summary>Looks for a card at the first sound if nobody has before. False if nobody listens.</summary>
    public static bool Open() => AudioRecorder.Current != null || IsHeard && Connect();

    /// <summary>Has the card opened, which nobody needs to wait for. Without one the game goes on, and hears of one that comes later.</summary>
    public static bool Connect()
    {
        lock (gate)
        {
            if (thread != null)
                return !isClosed;
            Host.Paused += static () => SetAway(true);
            Host.Resumed += static () => SetAway(false);
            Host.Quitting += Close;
            thread = new Thread(Run)
            {
                IsBackground = true,
                Name = "sound",
                Priority = ThreadPriority.AboveNormal,
            };
            thread.Start();
            return true;
        }
    }

    public static void Wake() => wake.Set();

    static void SetAway(bool on)
    {
        isAway = on;
        Wake();
    }

    static void Close()
    {
        lock (gate)
        {
            isClosed = true;
            voices.Clear();
        }
        Wake();
        thread!.Join(ClosingTime);
    }

    static void Run()
    {
        while (!isClosed)
        {
            FollowCard();
            AudioStream.FollowAll();
            int waiting;
            lock (gate)
                waiting =
                    !Feed() ? 10
                    : voices.Count > 0 ? 60
                    : LookAgain;
            wake.WaitOne(waiting);
        }
        AudioStream.EndAll();
        if (Device != 0)
            SDL_CloseAudioDevice(Device);
    }

    static void FollowCard()
    {
        if (Environment.TickCount64 - lastLook >= LookAgain)
        {
            lastLook = Environment.TickCount64;
            LookForCard();
        }
        if (Device == 0 || isHeld == isAway)
            return;
        isHeld = isAway;
        if (isHeld)
            SDL_PauseAudioDevice(Device);
        else
            SDL_ResumeAudioDevice(Device);
    }

    static void LookForCard()
    {
        isStarted = isStarted || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        // SDL mostly goes on to the next card by itself, but sometimes stays with one that has gone.
        var isLost = Device != 0 && !IsThere(SDL_GetAudioDeviceName(Device));
        if (isLost)
        {
            SDL_CloseAudioDevice(Device);
            Device = 0;
            newestCard = 0;
        }
        if (Device != 0)
            return;
        if (isStarted && FindNewCard() is not 0 and var card)
            Device = SDL_OpenAudioDevice(card, null);
        if (Device != 0)
        {
            isHeld = false;
            AudioStream.BindAll();
            // Begun anew, it must not take the card away from a sound server that is still on its way.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        }
        else if (!isMissed)
            Log.Warn("no sound card: the game runs without sound until there is one");
        isMissed = Device == 0;
        // The system's sound server may have ended, which only a new beginning finds again.
        if (isLost && isMissed)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            isStarted = false;
            newestCard = 0;
        }
    }

    static bool IsThere(string? name)
    {
        using var cards = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < cards?.Count; i++)
            if (SDL_GetAudioDeviceName(cards[i]) == name)
                return true;
        return false;
    }

    /// <summary>
    /// The card to open, 0 if none has come since the last try: some systems complain to the player each time one cannot be
    /// opened.
    /// </summary>
    static SDL_AudioDeviceID FindNewCard()
    {
        using var cards = SDL_GetAudioPlaybackDevices();
        var known = newestCard;
        for (var i = 0; i < cards?.Count; i++)
            newestCard = Math.Max(newestCard, (uint)cards[i]);
        if (newestCard == known)
            return 0;
        // One that comes later is named first, and a moment after becomes the one to play on. Some systems never tell that.
        if (isMissed)
            Thread.Sleep(200);
        SDL_AudioSpec spec;
        return SDL_GetAudioDeviceFormat(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, null)
            ? SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK
            : (SDL_AudioDeviceID)newestCard;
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
        Wake();
    }

    public static void FeedOnce()
    {
        lock (gate)
            Feed();
    }

    /// <summary>Waits for the decoders too: a recording must not have gaps that nobody would hear.</summary>
    public static void FeedAll()
    {
        while (true)
        {
            lock (gate)
                if (Feed())
                    break;
            Thread.Sleep(1);
        }
        AudioStream.FollowAll();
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
