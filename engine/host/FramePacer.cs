using System.Diagnostics;

namespace Engine;

/// <summary>Keeps 30 or 60 frames a second on displays of any speed.</summary>
/// <remarks>
/// Where the display's rate is a multiple of ours, the swap waits for it and the clock only steps in if the
/// swap does not block; elsewhere the clock alone decides, so that a 75 or 144 Hz display shows 60 frames on average.
/// </remarks>
sealed class FramePacer(Action<ulong> sleepNanoseconds)
{
    long _due;
    double _period = Stopwatch.Frequency / 60.0;
    bool _displayPaces;

    /// <summary>Gives the swap interval for a display of so many Hz (0 = unknown).</summary>
    public int Match(double displayRate, int frameRate)
    {
        _period = (double)Stopwatch.Frequency / frameRate;
        _displayPaces = false;
        int multiple = (int)Math.Round(displayRate / frameRate);
        if (multiple >= 1 && Math.Abs(displayRate / multiple / frameRate - 1) < 0.03)
        {
            _displayPaces = true;
            _period = Stopwatch.Frequency * multiple / displayRate;
            return multiple;
        }
        // A slower display must not hold the game back; a faster one may keep the picture from tearing.
        return displayRate > frameRate ? 1 : 0;
    }

    /// <summary>Waits until the next frame is due.</summary>
    public void Wait()
    {
        long now = Stopwatch.GetTimestamp();
        long slack = _displayPaces ? (long)(_period / 4) : 0;
        if (now < _due - slack)
        {
            sleepNanoseconds((ulong)((_due - now) * (1e9 / Stopwatch.Frequency)));
            now = _due;
        }
        // After a long frame the game goes on from now; it does not rush to catch up.
        _due = (_displayPaces || now > _due + (long)_period ? now : _due) + (long)_period;
    }
}
