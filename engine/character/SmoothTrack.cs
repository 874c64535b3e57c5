namespace Engine;

using System.Globalization;

/// <summary>A value over time that runs through its keys without stopping at them, as limbs do.</summary>
public sealed class SmoothTrack
{
    readonly float[] times,
        values,
        slopes;

    SmoothTrack(float[] times, float[] values, bool loop)
    {
        this.times = times;
        this.values = values;
        slopes = new float[times.Length];
        var last = times.Length - 1;
        for (var i = 0; i <= last; i++)
        {
            var end = i == 0 || i == last;
            if (end && !loop || last == 0)
                continue;
            // In a loop the last key is the first one again.
            (var a, var b) = end ? (last - 1, 1) : (i - 1, i + 1);
            float before = end ? times[last] - times[a] : times[i] - times[a],
                after = end ? times[1] - times[0] : times[b] - times[i];
            float down = (values[i] - values[a]) / before,
                up = (values[b] - values[i]) / after;
            // At a turning point the slope is flat, else the curve would overshoot what was written.
            if (down * up > 0)
                slopes[i] = 3 * (before + after) / ((2 * after + before) / down + (after + 2 * before) / up);
        }
    }

    /// <summary>Time of the last key.</summary>
    public float Length => times[^1];

    /// <summary>Reads "time value, time value …"; a single value holds all the time.</summary>
    public static SmoothTrack Parse(string keys, bool loop = false)
    {
        var parts = keys.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        float[] times = new float[parts.Length],
            values = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            var pair = parts[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (pair.Length == 1 && parts.Length == 1)
                values[0] = Number(pair[0]);
            else if (pair.Length == 2)
            {
                times[i] = Number(pair[0]);
                values[i] = Number(pair[1]);
            }
            else
                throw new FormatException($"\"{parts[i]}\" is no pair of time and value");
            if (i > 0 && times[i] <= times[i - 1])
                throw new FormatException($"\"{parts[i]}\" comes too late in the list");
        }
        return parts.Length > 0 ? new(times, values, loop) : throw new FormatException("no keys");
    }

    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public float At(float time)
    {
        if (time <= times[0])
            return values[0];
        if (time >= times[^1])
            return values[^1];
        var i = 1;
        while (times[i] < time)
            i++;
        float span = times[i] - times[i - 1],
            t = (time - times[i - 1]) / span,
            s = 1 - t;
        return values[i - 1] * s * s * (1 + 2 * t)
            + slopes[i - 1] * span * t * s * s
            + values[i] * t * t * (3 - 2 * t)
            - slopes[i] * span * t * t * s;
    }
}
