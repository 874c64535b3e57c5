namespace KITRA.Debug;

using SkiaSharp;

/// <summary>
/// Finds flashes that can cause seizures: more than three in a second on a quarter of the screen, the limit of television.
/// Which changes count is taken from WCAG, which looks at smaller areas too: there, whatever glides past would count.
/// </summary>
public sealed class FlashMeter
{
    const float LargestPart = .25f;
    const int MostTurns = 6;

    static readonly float[] linear =
    [
        .. Enumerable
            .Range(0, 256)
            .Select(static i => i <= 10 ? i / 255f / 12.92f : MathF.Pow((i / 255f + .055f) / 1.055f, 2.4f)),
    ];

    Swing[] light = [],
        red = [];
    int frame = Host.FrameRate;

    /// <summary>Takes the next frame; small ones do. False if there were too many flashes in the last second.</summary>
    public bool Add(SKImage picture)
    {
        frame++;
        using var pixels = picture.PeekPixels();
        var bytes = pixels.GetPixelSpan();
        Array.Resize(ref light, picture.Width * picture.Height);
        Array.Resize(ref red, light.Length);
        int flashing = 0,
            flashingRed = 0;
        for (var i = 0; i < light.Length; i++)
        {
            float r = linear[bytes[i * 4]],
                g = linear[bytes[i * 4 + 1]],
                b = linear[bytes[i * 4 + 2]];
            // Changes between two light pictures do not count.
            if (light[i].Turn(Math.Min(.2126f * r + .7152f * g + .0722f * b, .899f), true, frame))
                flashing++;
            // Red counts from a change of a sixteenth, all light from a tenth.
            if (red[i].Turn(Math.Max(0, r - g - b) * 1.6f, r > .8f * (r + g + b), frame))
                flashingRed++;
        }
        return Math.Max(flashing, flashingRed) <= light.Length * LargestPart;
    }

    /// <summary>How one point becomes lighter and darker.</summary>
    struct Swing
    {
        const float LeastChange = .1f;

        /// <summary>The frames of its last turns, the oldest at <see cref="next"/>.</summary>
        int[]? turns;
        int next;
        bool falls;

        /// <summary>How far it has come since it last turned.</summary>
        float farthest;
        bool wasStrong;

        /// <summary>True if it has turned too often within a second. Only changes from or to a strong colour count.</summary>
        public bool Turn(float value, bool isStrong, int frame)
        {
            turns ??= new int[MostTurns + 1];
            if (falls ? value < farthest : value > farthest)
                (farthest, wasStrong) = (value, isStrong);
            else if (Math.Abs(value - farthest) >= LeastChange && (isStrong || wasStrong))
            {
                falls = !falls;
                (farthest, wasStrong) = (value, isStrong);
                turns[next] = frame;
                next = (next + 1) % turns.Length;
            }
            return turns[next] > frame - Host.FrameRate;
        }
    }
}
