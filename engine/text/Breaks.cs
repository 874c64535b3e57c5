namespace Engine;

/// <summary>Where a line may end; a client that wants rules for line starts and ends adds them on top.</summary>
static class Breaks
{
    /// <summary>Ideographs, kana, their punctuation and pictures: a line may end on either side.</summary>
    public static bool IsWide(int codePoint) => codePoint switch
    {
        < 0x2001 => false,
        0x2001 => true,
        < 0x2E80 => false,
        <= 0x312F or (>= 0x3190 and <= 0x9FFF) => true,
        >= 0xF900 and <= 0xFAFF or (>= 0xFE30 and <= 0xFE4F) or (>= 0xFF01 and <= 0xFF9F) or (>= 0xFFE0 and <= 0xFFE6) => true,
        >= 0x1F000 and <= 0x1FAFF or (>= 0x20000 and <= 0x3FFFF) => true,
        _ => false,
    };

    public static bool IsSpace(int codePoint) => codePoint is ' ' or '\t';

    public static bool Between(int left, int right) =>
        left != 0xA0 && right != 0xA0 && !IsSpace(right) && (IsSpace(left) || IsWide(left) || IsWide(right));
}
