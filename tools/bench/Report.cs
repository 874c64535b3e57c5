namespace Bench;

using System.Globalization;

/// <summary>Prints one figure a line, as "name: value unit".</summary>
static class Report
{
    public static void Line(string name, double value, string unit) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit}").TrimEnd());

    /// <summary>Ours, plain Skia's, and how many times as much ours takes.</summary>
    public static void Compare(string name, double ours, double plain, string unit)
    {
        Line(name, ours, unit);
        Line($"{name}, plain", plain, unit);
        Line($"{name}, ratio", ours / plain, "times");
    }
}

/// <summary>Times of many frames.</summary>
sealed class Times
{
    readonly List<double> all = [];

    public int Count => all.Count;

    public void Add(double milliseconds) => all.Add(milliseconds);

    public double At(double share)
    {
        all.Sort();
        return all[(int)Math.Min(all.Count - 1, all.Count * share)];
    }
}
