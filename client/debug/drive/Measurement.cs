namespace KITRA.Debug;

using System.Diagnostics;
using System.Globalization;

/// <summary>The frames between a drive's "measure" and "measured", and the figures made of them.</summary>
sealed class Measurement(DriveStep step)
{
    const double UsualFrameMark = 1.3,
        GarbageMark = 4,
        StallMark = 100,
        FrameLength = 1000 / 60.0;

    static readonly Lazy<HeldProcessors> Processors = new();

    readonly List<double> work = new(8192);

    /// <summary>Work of the frames that the machine held up. They count only if there are no others.</summary>
    readonly List<double> heldUp = [];

    readonly TimeSpan processorAtStart = Environment.CpuUsage.TotalTime;
    readonly double memoryAtStart = Megabytes;
    readonly HostPauses? pauses = step.Args is ["memory" or "start", ..] ? null : new();
    readonly bool isOpening = step.Args is ["opening", ..];
    readonly SoundMeasurement? sound = step.Args is ["sound", ..] ? new() : null;
    double elapsed,
        waited;
    bool isAfterPause;
    long garbage;

    public string Kind => step[0];

    int Count => work.Count + heldUp.Count;

    static double SinceStart
    {
        get
        {
            using var game = Process.GetCurrentProcess();
            return (TimeProvider.System.GetLocalNow().DateTime - game.StartTime).TotalMilliseconds;
        }
    }

    static double Megabytes => Environment.WorkingSet / 1048576.0;

    /// <summary>Milliseconds of work in the usual frame.</summary>
    public double Median => WorkAt(.5);

    /// <summary>Milliseconds of processor time a frame, all threads together; it depends least on what else the machine does.</summary>
    public double Processor => (Environment.CpuUsage.TotalTime - processorAtStart).TotalMilliseconds / Count;

    public void AddFrame(double milliseconds, long bytes)
    {
        // The memory comes back where it is used, which may be in the next frame only.
        var isHeldUp = isAfterPause;
        isAfterPause = pauses?.Passed() == true;
        isHeldUp |= isAfterPause;
        // While an app opens, the game itself keeps all processors busy.
        if (pauses != null && !isOpening)
            isHeldUp |= Processors.Value.Passed();
        if (isHeldUp && !isOpening)
            heldUp.Add(FrameLoop.WorkTime);
        else
            work.Add(FrameLoop.WorkTime);
        garbage += bytes;
        elapsed += milliseconds;
        if (Background.Pending > 0)
            waited += milliseconds;
        else if (!isHeldUp)
            waited += Math.Max(0, milliseconds - FrameLength);
    }

    /// <summary>One line of figures; each that is above its mark says so.</summary>
    /// <param name="loudness">Of the screens whose sound was measured so far.</param>
    public string Describe((double Median, double Processor)? title, List<double> loudness)
    {
        if (Count == 0)
            throw new DriveException("no frame has passed");
        var figures = Kind switch
        {
            "frames" => Frames(title ?? throw new DriveException("the title was not measured")),
            "opening" =>
            [
                Figure("in all", elapsed, "ms", Mark("all")),
                Figure("loading", waited, "ms", Mark("loading")),
                Figure("slowest frame", WorkAt(1), "ms", StallMark),
            ],
            "start" => [Figure("since the game was started", SinceStart, "ms", Mark("all"))],
            "memory" =>
            [
                Figure("held", Megabytes, "MB", Mark("held")),
                Figure("added", Megabytes - memoryAtStart, "MB", Mark("added")),
                Figure("objects", GC.GetTotalMemory(false) / 1048576.0, "MB", null),
            ],
            "sound" => sound!.Describe(loudness, Mark("music")),
            _ => throw new DriveException("only frames, opening, start, memory and sound can be measured"),
        };
        return $"figures of {step[1].Trim('"')}: {string.Join(", ", figures)}";
    }

    string[] Frames((double Median, double Processor) title) =>
        [
            Figure("usual frame", Median / title.Median, "titles", UsualFrameMark),
            Figure("99th percentile", WorkAt(.99) / title.Median, "titles", Mark("p99")),
            Figure("slowest frame", WorkAt(1) / Median, "usual ones", Mark("slowest")),
            Figure("processor", Processor / title.Processor, "titles", null),
            Figure("garbage", garbage / 1024.0 / Count, "KB a frame", Mark("garbage") ?? GarbageMark),
            Figure("left out", 100.0 * heldUp.Count / Count, "% of the frames, which the machine held up", null),
        ];

    double WorkAt(double share)
    {
        var frames = work.Count > 0 ? work : heldUp;
        frames.Sort();
        return frames[(int)Math.Min(frames.Count - 1, frames.Count * share)];
    }

    /// <summary>The number that follows this word in the step.</summary>
    double? Mark(string name) => Array.IndexOf(step.Args, name, 2) is >= 0 and var at ? step.Number(at + 1) : null;

    internal static string Figure(string name, double value, string unit, double? mark)
    {
        var figure = string.Create(CultureInfo.InvariantCulture, $"{name} {Math.Round(value, value < 10 ? 2 : 0)} {unit}");
        return value > mark ? string.Create(CultureInfo.InvariantCulture, $"{figure} (OVER {mark:0.##})") : figure;
    }
}
