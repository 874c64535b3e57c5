namespace Engine;

using SkiaSharp;

/// <summary>
/// Plays movies from a file or an address, with sound and subtitles. Views show it; they may come before or after the
/// opening. Headless, and where no decoder is installed, it goes through the same events with a still picture.
/// </summary>
public sealed partial class MediaPlayer : Component
{
    enum Phase
    {
        Closed,
        Opening,
        Preparing,
        Ready,
        Playing,
        Paused,
        Stopped,
        Finished,
    }

    // Without any file there is still a story to go on with.
    const double LengthOfNothing = 5;
    const double StallAfter = .2;

    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);

    [Field]
    internal bool loop,
        mute;

    [Field]
    internal float volume = 1;

    Phase phase;
    BackgroundWork<MovieHead?>? opening;
    MovieRelay? relay;
    MovieHead? head;
    MovieStream? stream;
    string input = "";
    double time,
        waited;
    bool isLoopStream,
        isSeeking,
        isStalled,
        isFirstShown;

    /// <summary>Told of everything that happens, in order.</summary>
    public Listeners<MovieEvent> Events { get; } = new();

    /// <summary>What went wrong last, empty while all is well.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Makes every opening fail with this text, for tests of what players see then.</summary>
    public static string? ForcedError { get; set; }

    public bool IsOpen => head != null || phase == Phase.Opening;
    public bool IsPlaying => phase == Phase.Playing;
    public bool IsStalled => isStalled;
    public bool IsSeeking => isSeeking;

    /// <summary>Seconds; 0 while nothing is open.</summary>
    public double Length { get; private set; }
    public int Width { get; private set; }
    public int Height { get; private set; }
    public double Position => isLoopStream && Length > 0 ? time % Length : Math.Min(time, Length);

    public TimeRange SeekableRange => new(0, Length);

    /// <summary>Loaded parts of the movie; none before it is open.</summary>
    public IReadOnlyList<TimeRange> BufferedRanges =>
        stream == null
            ? []
            : [relay == null || stream is not DecodedMovie ? SeekableRange : new(0, Math.Min(stream.LoadedTo, Length))];

    /// <summary>Starts anew at the end, without a gap, instead of finishing.</summary>
    public bool Loop
    {
        get => loop;
        set => loop = value;
    }

    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            SetGain();
        }
    }

    public bool Mute
    {
        get => mute;
        set
        {
            mute = value;
            SetGain();
        }
    }

    /// <summary>The picture to show now, null before there is one.</summary>
    internal SKImage? Picture { get; private set; }

    /// <summary>Counts up with each new picture.</summary>
    internal int PictureNumber { get; private set; }

    /// <summary>Sent with every request for the next movies that are opened. An empty value takes the header away.</summary>
    public void SetHeader(string name, string value)
    {
        if (value == "")
            headers.Remove(name);
        else
            headers[name] = value;
    }

    public void ClearHeaders() => headers.Clear();

    /// <summary>Opens a file or an http address and gets ready without starting. Ready or failed is reported in a later frame.</summary>
    /// <param name="from">Where it will start, in seconds.</param>
    public void Open(string path, double from = 0)
    {
        EndMovie();
        if (!this.Exists())
            return;
        phase = Phase.Opening;
        time = from;
        var isRemote =
            path.StartsWith("http://", StringComparison.OrdinalIgnoreCase)
            || path.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
        var source = isRemote ? new MovieRelay(path, new(headers)) : null;
        relay = source;
        input = path;
        var mayFail = CanDecode;
        opening = Background.Run(() =>
        {
            try
            {
                using var file = source?.OpenRead() ?? File.OpenRead(path);
                return MovieHead.Read(file);
            }
            catch (Exception e) when (!mayFail)
            {
                Log.Once(
                    $"movie {Path.GetFileName(path.Split('?')[0])} cannot be read, a still picture stands for it: {e.Message}"
                );
                return null;
            }
        });
    }

    /// <summary>Starts, or goes on after a pause; after the end it starts anew.</summary>
    public void Play()
    {
        if (phase is Phase.Stopped or Phase.Finished)
        {
            phase = Phase.Playing;
            Seek(0);
            return;
        }
        if (phase is not (Phase.Ready or Phase.Paused))
            return;
        var isStart = phase == Phase.Ready;
        phase = Phase.Playing;
        stream!.Paused = isSeeking;
        if (isStart)
            Events.Invoke(MovieEvent.Started);
    }

    public void Pause()
    {
        if (phase != Phase.Playing)
            return;
        phase = Phase.Paused;
        SetStalled(false);
        if (stream != null)
            stream.Paused = true;
    }

    /// <summary>Ends it where it is; the picture stays, and playing starts anew.</summary>
    public void Stop()
    {
        Pause();
        if (phase is Phase.Paused or Phase.Finished)
            phase = Phase.Stopped;
    }

    /// <summary>Goes to a time in seconds, playing or not. A movie that had finished plays on from there.</summary>
    public void Seek(double to)
    {
        if (phase < Phase.Ready)
            return;
        if (phase == Phase.Finished)
            phase = Phase.Playing;
        if (phase == Phase.Stopped)
            phase = Phase.Paused;
        isSeeking = true;
        Begin(Math.Clamp(double.IsNaN(to) ? 0 : to, 0, Length));
        Events.Invoke(MovieEvent.StartedSeeking);
    }

    /// <summary>Ends it and forgets the movie and its subtitles.</summary>
    public void Close()
    {
        EndMovie();
        subtitles = null;
        loading = null;
    }

    void EndMovie()
    {
        if (phase != Phase.Closed)
            Events.Invoke(MovieEvent.Closing);
        phase = Phase.Closed;
        EndStream();
        relay?.Dispose();
        relay = null;
        head = null;
        opening = null;
        Error = "";
        Length = 0;
        Width = 0;
        Height = 0;
        time = 0;
        isSeeking = false;
        isStalled = false;
        isFirstShown = false;
        ForgetTrack();
    }

    protected internal override void OnDisable() => Pause();

    protected internal override void OnDestroy()
    {
        Events.Clear();
        Close();
    }

    /// <summary>Without one, a still picture stands for every movie.</summary>
    public static bool HasDecoder => Decoder.IsInstalled;

    static bool CanDecode => Host.Current is { Headless: false } && Decoder.IsInstalled;

    void SetGain()
    {
        if (stream != null)
            stream.Gain = mute ? 0 : volume;
    }

    void EndStream()
    {
        Picture?.Dispose();
        Picture = null;
        stream?.Dispose();
        stream = null;
    }
}
