namespace Engine;

/// <summary>The frame's clocks. Scaled time drives clips and waits, unscaled time tweens, real time time-outs.</summary>
public static class Clock
{
    const float LongestFrame = .1f;

    public static float TimeScale { get; set; } = 1;
    public static double Time { get; private set; }
    public static double UnscaledTime { get; private set; }

    /// <summary>Seconds since the start; not capped, and on the fixed step when headless.</summary>
    public static double RealTime { get; private set; }
    public static float Delta { get; private set; }
    public static float UnscaledDelta { get; private set; }
    public static long Frame { get; private set; }

    internal static void Advance(double realSeconds)
    {
        Frame++;
        RealTime += realSeconds;
        UnscaledDelta = (float)Math.Min(realSeconds, LongestFrame);
        Delta = UnscaledDelta * TimeScale;
        UnscaledTime += UnscaledDelta;
        Time += Delta;
    }

    /// <summary>Real time that passed without frames, as while the game was put away.</summary>
    public static void Skip(double seconds) => RealTime += Math.Max(0, seconds);

    internal static void Reset()
    {
        TimeScale = 1;
        Time = 0;
        UnscaledTime = 0;
        RealTime = 0;
        Delta = 0;
        UnscaledDelta = 0;
        Frame = 0;
    }
}
