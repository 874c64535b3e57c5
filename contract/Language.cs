namespace KITRA.Network;

using System.Globalization;

/// <summary>
/// A language that the game speaks, and what follows from it alone. Texts, tables, pages and pictures exist in each of them:
/// what one lacks, ./test names.
/// </summary>
/// <param name="Id">Its number for the server; the name stands at the end of its pictures and films.</param>
/// <param name="Code">Its column in texts and tables, and the folder of its pages.</param>
/// <param name="OwnName">What it calls itself.</param>
/// <param name="Culture">How it writes dates.</param>
/// <param name="Font">What its pictures are lettered with.</param>
/// <param name="SecondsPerLetter">How long reading takes; English needs more than twice as many letters to say the same.</param>
public sealed record Language(LanguageId Id, string Code, string OwnName, string Culture, string Font, float SecondsPerLetter)
{
    /// <summary>In the order of their numbers, which is also that of the columns in texts and of the parts of a line.</summary>
    public static readonly IReadOnlyList<Language> All =
    [
        new(LanguageId.Japanese, "ja", "日本語", "ja-JP", "Noto Sans CJK JP", .1f),
        new(LanguageId.English, "en", "English", "en-US", "Inter", .04f),
        new(LanguageId.ChineseTraditional, "zh", "繁體中文", "zh-TW", "Noto Sans CJK TC", .12f),
        new(LanguageId.Korean, "ko", "한국어", "ko-KR", "Noto Sans CJK KR", .1f),
    ];

    /// <summary>Stands in for one that the game does not speak, and for a text that is missing.</summary>
    public static readonly Language Fallback = Find("en")!;

    public string Name => Id.ToString();

    /// <summary>Its name in the subtitle tracks of films: "eng".</summary>
    public string Track => CultureInfo.GetCultureInfo(Culture).ThreeLetterISOLanguageName;

    public static Language Of(LanguageId id) => All.FirstOrDefault(language => language.Id == id) ?? Fallback;

    public static Language? Find(string? code) => All.FirstOrDefault(language => language.Code == code);
}
