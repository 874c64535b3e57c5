public static partial class StringExtension
{
    public static Color ParseColor(this string text, int offset) => text.ParseColor24(offset);

    /// <summary>Six hexadecimal digits from a place in the text.</summary>
    public static Color ParseColor24(this string text, int offset)
    {
        return new(Part(0), Part(2), Part(4));

        float Part(int at) => (HexToDecimal(text[offset + at]) << 4 | HexToDecimal(text[offset + at + 1])) / 255f;
    }

    /// <summary>Anything that is no digit counts as 15.</summary>
    public static int HexToDecimal(char ch) =>
        ch switch
        {
            >= '0' and <= '9' => ch - '0',
            >= 'A' and <= 'F' => ch - 'A' + 10,
            >= 'a' and <= 'f' => ch - 'a' + 10,
            _ => 15,
        };

    /// <summary>One piece of a text, empty where there is none.</summary>
    public static string GetSplitString(this string str, char separator, int index) =>
        str.Split(separator) is var parts && (uint)index < (uint)parts.Length ? parts[index] : "";
}
