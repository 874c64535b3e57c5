namespace Engine;

using System.Diagnostics;

/// <summary>Keeps 30 or 60 frames a second on displays of any speed.</summary>
/// <remarks>
/// Where the display's rate is a multiple of ours, the swap waits for it and the clock only steps in if the
/// swap does not block; elsewhere the clock alone decides, so that a 75 or 144 Hz display shows 60 frames on average.
/// </remarks>
sealed class FramePacer(Action<ulong> sleepNanoseconds)
{
    long due;
    double period = Stopwatch.Frequency / 60.0;
    bool displayPaces;

    /// <summary>Gives the swap interval for a display of so many Hz (0 = unknown).</summary>
    public int Match(double displayRate, int frameRate)
    {
        period = (double)Stopwatch.Frequency / frameRate;
        displayPaces = false;
        var multiple = (int)Math.Round(displayRate / frameRate);
        if (multiple >= 1 && Math.Abs(displayRate / multiple / frameRate - 1) < 0.03)
        {
            displayPaces = true;
            period = Stopwatch.Frequency * multiple / displayRate;
            return multiple;
        }
        // A slower display must not hold the game back; a faster one may keep the picture from tearing.
        return displayRate > frameRate ? 1 : 0;
    }

    /// <summary>Waits until the next frame is due.</summary>
    public void Wait()
    {
        var now = Stopwatch.GetTimestamp();
        var slack = displayPaces ? (long)(period / 4) : 0;
        if (now < due - slack)
        {
            sleepNanoseconds((ulong)((due - now) * (1e9 / Stopwatch.Frequency)));
            now = due;
        }
        // After a long frame the game goes on from now; it does not rush to catch up.
        due = (displayPaces || now > due + (long)period ? now : due) + (long)period;
    }
}
