namespace KITRA.App;

/// <summary>The one source of chance on this device; a seed makes a run repeatable.</summary>
public static class Luck
{
    static Random random = new(Environment.TickCount);

    public static void Seed(int seed) => random = new(seed);

    /// <summary>Below the upper bound.</summary>
    public static int Range(int from, int below) => random.Next(from, Math.Max(from + 1, below));

    /// <summary>Both ends count.</summary>
    public static float Range(float from, float to) => (float)(from + random.NextDouble() * ((double)to - from));
}
