namespace Engine;

/// <summary>Where a line may end. Clients that page texts add finer rules on top.</summary>
static class Breaks
{
    /// <summary>The no-break space.</summary>
    public const int Tie = 0xA0;

    /// <summary>The blank of Japanese and Chinese, as wide as a letter.</summary>
    public const int WideSpace = 0x3000;

    /// <summary>Ideographs, kana, their punctuation and pictures: a line may end on either side.</summary>
    public static bool IsWide(int codePoint) =>
        codePoint switch
        {
            < 0x2001 => false,
            0x2001 => true,
            < 0x2E80 => false,
            <= 0x312F or (>= 0x3190 and <= 0x9FFF) => true,
            >= 0xF900 and <= 0xFAFF or (>= 0xFE30 and <= 0xFE4F) or (>= 0xFF01 and <= 0xFF9F) or (>= 0xFFE0 and <= 0xFFE6) =>
                true,
            >= 0x1F000 and <= 0x1FAFF or (>= 0x20000 and <= 0x3FFFF) => true,
            _ => false,
        };

    public static bool IsSpace(int codePoint) => codePoint is ' ' or '\t' or WideSpace;

    public static bool Between(int left, int right) =>
        left != Tie
        && right != Tie
        && !IsSpace(right)
        && (IsSpace(left) || ((IsWide(left) || IsWide(right)) && !Clings(right) && !Leads(left) && !StaysWith(left, right)));

    /// <summary>A number and what it counts, dots, or a word in katakana, which is often a name.</summary>
    static bool StaysWith(int left, int right) =>
        left is (>= '0' and <= '9') || (left == '…' && right == '…') || (left != '・' && IsKatakana(left) && IsKatakana(right));

    /// <summary>How much a line end between two letters disturbs: nothing after a sentence, little after a comma, more between words, much inside one.</summary>
    /// <param name="before">The letter before the left one, if a word of two verbs must not be torn either.</param>
    public static float Roughness(int left, int right, int before = 0) =>
        EndsSentence(left) ? 0
        : left is ',' or ';' or ':' or '、' or '，' or '；' or '：' or '…' ? .2f
        : !IsWide(right) || Leads(right) || (ChangesScript(left, right) && !IsStem(before, left, right)) ? .4f
        : 2;

    public static bool EndsSentence(int codePoint) => codePoint is '.' or '!' or '?' or '。' or '！' or '？';

    /// <summary>Without blanks, a Japanese word mostly begins where hiragana end, and where katakana begin or end, a Chinese one after 的.</summary>
    static bool ChangesScript(int left, int right) =>
        !IsHiragana(right) && (IsHiragana(left) || left == '的' || IsKatakana(left) != IsKatakana(right));

    /// <summary>The first half of a Japanese word such as 受け取る or 引き出し, which ends in i or e. What mostly ends a word (に, で, へ, て, and い of adjectives) is left out.</summary>
    static bool IsStem(int before, int left, int right) =>
        IsIdeograph(before)
        && IsIdeograph(right)
        && left < 0x10000
        && "きぎしじちひびみりえけげせぜねべめれ".Contains((char)left);

    static bool IsIdeograph(int codePoint) => codePoint is >= 0x4E00 and <= 0x9FFF;

    static bool IsHiragana(int codePoint) => codePoint is >= 0x3041 and <= 0x309F;

    static bool IsKatakana(int codePoint) => codePoint is >= 0x30A1 and <= 0x30FE;

    /// <summary>Stops, closing brackets, long marks and small kana never begin a line.</summary>
    static bool Clings(int codePoint) =>
        codePoint < 0x10000
        && "、。，．！？：；ー〜～・々）」』】〕〉》］｝,.!?:;)]}”’ぁぃぅぇぉっゃゅょァィゥェォッャュョ".Contains(
            (char)codePoint
        );

    /// <summary>Opening brackets never end a line, nor does the Japanese polite prefix.</summary>
    static bool Leads(int codePoint) => codePoint < 0x10000 && "（「『【〔〈《［｛([{“‘お".Contains((char)codePoint);
}
