namespace KITRA.Common;

using KITRA.App;

/// <summary>Counts down in a label: whole days while there are enough, then hours, minutes and seconds.</summary>
public sealed class Countdown(Text? label, DateTime end, string daysKey, string clockKey, int leastDays = 2)
{
    long shown = -1;

    /// <summary>Writes the time left when its text changes; false once the end is reached.</summary>
    public bool Update()
    {
        var left = TimeSpan.FromTicks(Math.Max(0, (end - GameTimer.Now).Ticks));
        var seconds = (long)left.TotalSeconds;
        if (seconds != shown)
        {
            shown = seconds;
            UIBase.SetText(label, TimeText.Left(left, daysKey, clockKey, leastDays));
        }
        return left > TimeSpan.Zero;
    }
}
