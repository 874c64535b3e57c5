namespace Engine;

/// <summary>Where a line may end. Clients that page texts add finer rules on top.</summary>
static class Breaks
{
    /// <summary>The no-break space.</summary>
    public const int Tie = 0xA0;

    /// <summary>The blank of Japanese and Chinese, as wide as a letter.</summary>
    public const int WideSpace = 0x3000;

    /// <summary>The roughness of a line end inside a word.</summary>
    public const float Torn = 3;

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
        && !IsCounted(left, right)
        && (IsSpace(left) || ((IsWide(left) || IsWide(right)) && (!Clings(right) || BeginsPause(left, right)) && !Leads(left)));

    /// <summary>Dots after a stop belong to the next sentence, as in 「一番。……ボス」.</summary>
    static bool BeginsPause(int left, int right) => right == '…' && left is '。' or '！' or '？';

    /// <summary>How much a line end between two letters disturbs: nothing after a stop, most inside a word.</summary>
    /// <param name="before">The text up to the line end, without blanks.</param>
    /// <param name="after">The text from the next line's first letter on.</param>
    public static float Roughness(ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        char left = before[^1],
            right = after[0];
        // A name in quotation marks is best read in one line.
        float quoted = IsQuoted(before) ? .4f : 0;
        // A quotation goes on with its particle, as in 「…」と.
        return ClosesQuote(left) && IsHiragana(right) ? Torn
            : IsPause(before) ? Torn
            : EndsSentence(left) ? 0
            : Clings(left) && !IsKana(left) ? quoted
            : Leads(right) ? .2f
            // An emoji belongs to the word before it.
            : char.IsSurrogate(right) ? 1
            // Korean and Latin lines only end between words.
            : !IsWide(left) && !IsWide(right) ? (BeginsClause(after) ? .2f : .4f) + quoted
            // Japanese and Chinese have no spaces: a word mostly begins after a particle or an ending, often where katakana begin.
            : IsPrefix(left, after) ? Torn
            : BeginsPhrase(before, after) ? .4f + quoted
            : IsKatakana(right) && !IsKatakana(left) ? .6f + quoted
            : IsWithinWord(before, right) ? Torn
            : 1;
    }

    public static bool EndsSentence(int codePoint) => codePoint is '.' or '!' or '?' or '。' or '！' or '？' or '…';

    public static bool ClosesQuote(int codePoint) => codePoint is '"' or '”' or '」' or '』' or ')' or '）';

    static bool BeginsClause(ReadOnlySpan<char> after) =>
        after.StartsWith("and ") || after.StartsWith("but ") || after.StartsWith("or ") || after.StartsWith("because ");

    /// <summary>Words that are written in hiragana although they begin a phrase.</summary>
    static readonly string[] hiraganaWords = (
        "こと もの ひと ため ところ とき ほう うち あと ほか みんな あり ある あっ いい でき もら ござ "
        + "いつ いちばん どう どこ どの どれ ここ この これ そこ その それ もう まだ また まず すぐ ずっと もっと とても"
    ).Split(' ');

    /// <summary>Dots with which a sentence begins.</summary>
    static bool IsPause(ReadOnlySpan<char> before)
    {
        var spoken = before.TrimEnd('…');
        return spoken.Length < before.Length && (spoken.IsEmpty || spoken[^1] is '。' or '！' or '？');
    }

    static bool IsQuoted(ReadOnlySpan<char> before) =>
        (before.LastIndexOfAny('「', '『') is >= 0 and var open && !before[open..].ContainsAny('」', '』'))
        || before.Count('"') % 2 == 1
        || (Fonts.Language == "ko" && before.Count('\'') % 2 == 1);

    /// <summary>An honorific before its word, or the first half of から or かどうか.</summary>
    static bool IsPrefix(char left, ReadOnlySpan<char> after) =>
        left == 'お'
        || (left == 'ご' && !IsKatakana(after[0]))
        || (left == 'か' && (after[0] == 'ら' || after.StartsWith("どうか")));

    static bool BeginsPhrase(ReadOnlySpan<char> before, ReadOnlySpan<char> after) =>
        IsHiragana(after[0])
            ? IsParticle(before) || ((EndsWord(before[^1]) || before[^1] == 'い') && BeginsWithWord(after))
            : EndsWord(before[^1]);

    /// <summary>What is surely no ending of a word, as が is in 上がる.</summary>
    static bool IsParticle(ReadOnlySpan<char> text) =>
        text[^1] == 'を'
        || (text.Length > 1 && EndsWord(text[^1]) && IsKatakana(text[^2]))
        || (text.Length > 1 && text[^1] is 'は' or 'の' && !IsHiragana(text[^2]));

    static bool BeginsWithWord(ReadOnlySpan<char> text)
    {
        foreach (string word in hiraganaWords)
            if (text.StartsWith(word))
                return true;
        return false;
    }

    /// <summary>Only Japanese has kana, so that only there one can be sure.</summary>
    static bool IsWithinWord(ReadOnlySpan<char> before, char right) =>
        IsHiragana(right)
        || (IsKatakana(right) && IsKatakana(before[^1]))
        || (Fonts.Language == "ja" && IsHan(right) && IsWithinPair(before));

    /// <summary>Most Japanese words without kana have two letters, and longer ones are made of such.</summary>
    static bool IsWithinPair(ReadOnlySpan<char> before)
    {
        int run = 0;
        while (run < before.Length && IsHan(before[^(run + 1)]))
            run++;
        return run % 2 == 1;
    }

    /// <summary>A number stays with what it counts, and a date whole.</summary>
    static bool IsCounted(int left, int right) => IsDigit(left) ? IsHan(right) : left is '年' or '月' or '時' && IsDigit(right);

    static bool IsHan(int codePoint) => codePoint is >= '\u4E00' and <= '\u9FFF' or '々';

    static bool IsDigit(int codePoint) => codePoint is >= '0' and <= '9';

    static bool EndsWord(int codePoint) =>
        codePoint < 0x10000 && "はがをにでともへのなやかてたるらばすくぐうだどずねよ的了著嗎呢吧們".Contains((char)codePoint);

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
