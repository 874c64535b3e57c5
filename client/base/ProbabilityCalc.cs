namespace VemraUtil;

using System.Globalization;
using KITRA.App;

/// <summary>Random decisions made on this device. Draws that change the account are made by the server.</summary>
public static class ProbabilityCalc
{
    public static bool DetectFromPercent(int percent) => DetectFromPercent((float)percent);

    /// <summary>12.5 succeeds in 125 of 1,000 cases.</summary>
    public static bool DetectFromPercent(float percent)
    {
        var text = percent.ToString(CultureInfo.InvariantCulture);
        var point = text.IndexOf('.');
        var scale = 1;
        for (var i = point < 1 ? text.Length : point + 1; i < text.Length && scale < 10_000_000; i++)
            scale *= 10;
        return Luck.Range(0, scale * 100) < (int)(percent * scale);
    }

    public static T DetermineFromDict<T>(Dictionary<T, int> weights)
        where T : notnull => DetermineFromDict(weights.ToDictionary(entry => entry.Key, entry => (float)entry.Value));

    /// <summary>Picks a key by its weight. Throws for an empty table.</summary>
    public static T DetermineFromDict<T>(Dictionary<T, float> weights)
        where T : notnull
    {
        var rest = Luck.Range(0, weights.Values.Sum());
        foreach (var (key, weight) in weights)
            if ((rest -= weight) <= 0)
                return key;
        return weights.Keys.ElementAt(0);
    }
}
