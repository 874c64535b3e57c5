using Pack.Tables;

namespace Pack;

/// <summary>A language of the game: its column in the tables, its name in file names, the letters it is written with.</summary>
sealed record Language(string Column, string Name, string Font)
{
    public static readonly Language[] All =
    [
        new("ja", "Japanese", "Noto Sans CJK JP"), new("en", "English", "Inter"),
        new("zh", "ChineseTraditional", "Noto Sans CJK TC"), new("ko", "Korean", "Noto Sans CJK KR"),
    ];

    public string Of(Words words) => Column switch { "ja" => words.ja, "en" => words.en, "zh" => words.zh, _ => words.ko };
}
