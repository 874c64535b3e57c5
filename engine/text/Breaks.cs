namespace Engine;

/// <summary>Where a line may end. Clients that page texts add finer rules on top.</summary>
static class Breaks
{
    /// <summary>The no-break space.</summary>
    public const int Tie = 0xA0;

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

    public static bool IsSpace(int codePoint) => codePoint is ' ' or '\t';

    public static bool Between(int left, int right) =>
        left != Tie
        && right != Tie
        && !IsSpace(right)
        && !IsWithinDate(left, right)
        && (IsSpace(left) || ((IsWide(left) || IsWide(right)) && !Clings(right) && !Leads(left)));

    /// <summary>How much a line end between two letters disturbs: nothing after a stop, most inside a word.</summary>
    public static float Roughness(int left, int right) =>
        // A quotation goes on with its particle, as in 「…」と.
        ClosesQuote(left) && IsHiragana(right) ? 1
        : Clings(left) && !IsKana(left) ? 0
        : Leads(right) ? .2f
        // Korean and Latin lines only end between words.
        : !IsWide(left) && !IsWide(right) ? .3f
        // Japanese and Chinese have no spaces: a word mostly begins after a particle or an ending, often where katakana begin.
        : !IsHiragana(right) && EndsWord(left) ? .4f
        : (IsKatakana(right) && !IsKatakana(left)) || (IsParticle(left) && !EndsWord(right)) ? .6f
        : 1;

    public static bool EndsSentence(int codePoint) => codePoint is '.' or '!' or '?' or '。' or '！' or '？' or '…';

    public static bool ClosesQuote(int codePoint) => codePoint is '"' or '”' or '」' or '』' or ')' or '）';

    static bool IsWithinDate(int left, int right) =>
        IsDigit(left) ? right is '年' or '月' or '日' or '時' or '分' : left is '年' or '月' or '時' && IsDigit(right);

    static bool IsDigit(int codePoint) => codePoint is >= '0' and <= '9';

    static bool EndsWord(int codePoint) =>
        codePoint < 0x10000 && "はがをにでともへのなやかてたるらばすくねよ的了著嗎呢吧們".Contains((char)codePoint);

    static bool IsParticle(int codePoint) => codePoint is 'は' or 'が' or 'を' or 'の' or 'に';

    static bool IsHiragana(int codePoint) => codePoint is >= 0x3041 and <= 0x309F;

    static bool IsKatakana(int codePoint) => codePoint is >= 0x30A1 and <= 0x30FE and not '・';

    static bool IsKana(int codePoint) => codePoint is >= 0x3041 and <= 0x30FF and not '・';

    /// <summary>Stops, closing brackets, long marks and small kana never begin a line.</summary>
    static bool Clings(int codePoint) =>
        codePoint < 0x10000
        && "、。，．！？：；…ー〜～・々）」』】〕〉》］｝,.!?:;)]}”’ぁぃぅぇぉっゃゅょァィゥェォッャュョ".Contains(
            (char)codePoint
        );

    static bool Leads(int codePoint) => codePoint < 0x10000 && "（「『【〔〈《［｛([{“‘".Contains((char)codePoint);
}
