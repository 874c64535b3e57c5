namespace KITRA.Network.Response;

/// <summary>Reads the decimal code of a quest part: from the right three digits each for part, chapter and quest, then the map.</summary>
public static class PartCode
{
    const int OldLength = 9;

    public static int Chapter(string code) => Digits(code, 3, 3);

    public static int Mode(string code) => Value(code) >= 100_000_000 ? Digits(code, OldLength, 1) : Digits(code, 7, 1);

    public static string Quest(string code) => Value(code) >= 100_000_000 ? $"{Digits(code, 6, 3):000}" : "000";

    /// <summary>Chapter and number of the part, as its lantern shows them: "2-4".</summary>
    public static string Label(string code) => $"{Chapter(code)}-{Digits(code, 0, 3)}";

    static int Digits(string code, int from, int count) =>
        (int)(Value(code) / (long)Math.Pow(10, from) % (long)Math.Pow(10, count));

    static long Value(string code) => long.TryParse(code, out var value) && value > 0 ? value : 0;
}
