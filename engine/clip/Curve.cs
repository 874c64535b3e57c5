namespace Engine;

using System.Globalization;

/// <summary>How a value goes from one key to the next: time 0 to 1 in, share of the way out.</summary>
public sealed class Curve : IShared
{
    public static readonly Curve Linear = new(0, 0, 1, 1),
        Step = new(0, 0, 1, 1),
        QuadOut = new(1 / 3f, 2 / 3f, 2 / 3f, 1),
        Out = new(.16f, 1, .3f, 1),
        InOut = new(.65f, 0, .35f, 1),
        Spring = new(.34f, 1.56f, .64f, 1),
        // A steeper end would cut off what fades out.
        Fall = new(1 / 3f, 0, 2 / 3f, 1 / 3f);

    /// <summary>Curves by name, for templates.</summary>
    public static readonly Dictionary<string, Curve> Names = new()
    {
        ["linear"] = Linear,
        ["step"] = Step,
        ["quadOut"] = QuadOut,
        ["out"] = Out,
        ["inOut"] = InOut,
        ["spring"] = Spring,
        ["fall"] = Fall,
    };

    readonly float x1,
        y1,
        x2,
        y2;

    /// <summary>A cubic curve from (0, 0) to (1, 1) with these two handles.</summary>
    public Curve(float x1, float y1, float x2, float y2)
    {
        this.x1 = Math.Clamp(x1, 0, 1);
        this.y1 = y1;
        this.x2 = Math.Clamp(x2, 0, 1);
        this.y2 = y2;
    }

    /// <summary>Reads a name or ".2/.8/.2/1".</summary>
    public static Curve? Parse(string text)
    {
        if (Names.TryGetValue(text, out var known))
            return known;
        var parts = text.Split('/');
        Span<float> four = stackalloc float[4];
        if (parts.Length != 4)
            return null;
        for (var i = 0; i < 4; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out four[i]))
                return null;
        return new(four[0], four[1], four[2], four[3]);
    }

    public float At(float time)
    {
        if (time <= 0)
            return 0;
        if (time >= 1)
            return 1;
        if (this == Step)
            return 0;
        if (this == Linear)
            return time;
        // Newton finds the place in a few steps; where the curve is flat, halving does.
        var s = time;
        for (var i = 0; i < 6; i++)
        {
            var miss = Cubic(x1, x2, s) - time;
            if (MathF.Abs(miss) < 1e-5f)
                return Cubic(y1, y2, s);
            var slope = 3 * (1 - s) * (1 - s) * x1 + 6 * (1 - s) * s * (x2 - x1) + 3 * s * s * (1 - x2);
            if (MathF.Abs(slope) < 1e-4f)
                break;
            s = Math.Clamp(s - miss / slope, 0, 1);
        }
        var low = 0f;
        var high = 1f;
        for (var i = 0; i < 20; i++)
        {
            s = (low + high) / 2;
            if (Cubic(x1, x2, s) < time)
                low = s;
            else
                high = s;
        }
        return Cubic(y1, y2, s);
    }

    static float Cubic(float a, float b, float s) => 3 * (1 - s) * (1 - s) * s * a + 3 * (1 - s) * s * s * b + s * s * s;
}
