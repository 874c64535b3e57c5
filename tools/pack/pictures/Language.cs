using Pack.Tables;

namespace Pack;

/// <summary>A language of the game: its column in the tables, its name in file names, the letters it is written with, and what it calls itself.</summary>
sealed record Language(string Column, string Name, string Font, string Own)
{
    public static readonly Language[] All =
    [
        new("ja", "Japanese", "Noto Sans CJK JP", "日本語"),
        new("en", "English", "Inter", "English"),
        new("zh", "ChineseTraditional", "Noto Sans CJK TC", "繁體中文"),
        new("ko", "Korean", "Noto Sans CJK KR", "한국어"),
    ];

    public string Of(Words words) =>
        Column switch
        {
            "ja" => words.ja,
            "en" => words.en,
            "zh" => words.zh,
            _ => words.ko,
        };
}
