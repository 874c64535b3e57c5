namespace Engine;

using HarfBuzzSharp;
using SkiaSharp;

/// <summary>A font by name; letters it lacks come from the faces of the player's language and then of the others.</summary>
public sealed class TextFont
{
    internal TextFont(string name, string[] families)
    {
        Name = name;
        Families = families;
    }

    public string Name { get; }
    internal string[] Families { get; }

    public override string ToString() => Name;
}

/// <summary>Finds the system's faces for every letter of the four languages.</summary>
public static class Fonts
{
    // Best first: the game's own choice, then what Windows and macOS bring along.
    static readonly string[] latinFamilies =
    [
        "Inter",
        "Inter Variable",
        "Segoe UI",
        "Helvetica Neue",
        "Arial",
        "Noto Sans",
        "DejaVu Sans",
    ];
    static readonly string[] emojiFamilies = ["Noto Color Emoji", "Apple Color Emoji", "Segoe UI Emoji"];
    static readonly string[] languages = ["ja", "zh", "ko"];
    static readonly string[][] wideFamilies =
    [
        ["Noto Sans CJK JP", "Noto Sans JP", "Source Han Sans", "Hiragino Sans", "Yu Gothic UI", "Meiryo"],
        ["Noto Sans CJK TC", "Noto Sans TC", "Source Han Sans TC", "PingFang TC", "Microsoft JhengHei UI"],
        ["Noto Sans CJK KR", "Noto Sans KR", "Source Han Sans K", "Apple SD Gothic Neo", "Malgun Gothic"],
    ];

    static readonly Dictionary<string, TextFont> named = [];
    static readonly Dictionary<(TextFont, int, bool), FontChain> chains = [];
    static readonly Dictionary<(string, int, bool), FontFace> faces = [];

    /// <summary>The game's own choice for each kind of letter.</summary>
    public static IEnumerable<string> Families =>
        [latinFamilies[0], .. wideFamilies.Select(families => families[0]), emojiFamilies[0]];

    /// <summary>The face for Latin letters, which every text starts from.</summary>
    public static TextFont Latin { get; } = new("Arial.ttf", latinFamilies);

    /// <summary>The player's language (ja, en, zh or ko): ideographs that languages share take its shapes.</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShapingLanguage = new Language(value == "zh" ? "zh-Hant" : value);
            chains.Clear();
            foreach (var face in faces.Values)
                face.Forget();
            Version++;
        }
    } = "en";

    /// <summary>Rises with each change after which texts must be laid out again.</summary>
    internal static int Version { get; private set; }
    internal static Language ShapingLanguage { get; private set; } = new("en");

    /// <summary>The font of this name; one the system lacks is reported once and gives the Latin face.</summary>
    public static TextFont Find(string name, string? askedBy = null)
    {
        if (name is "" or "Arial.ttf")
            return Latin;
        if (named.TryGetValue(name, out var font))
            return font;
        if (SKFontManager.Default.MatchFamily(name) != null)
            font = new TextFont(name, [name, .. latinFamilies]);
        else
            Log.Once($"{(askedBy == null ? "" : $"{askedBy}: ")}font \"{name}\" is not on this system; texts use the Latin face");
        font ??= Latin;
        named[name] = font;
        return font;
    }

    internal static FontChain Chain(TextFont font, int weight, bool italic)
    {
        if (!chains.TryGetValue((font, weight, italic), out var chain))
        {
            chain = new FontChain(font, weight, italic);
            chains[(font, weight, italic)] = chain;
        }
        return chain;
    }

    /// <summary>False on a system without fonts, where every text would stay empty.</summary>
    public static bool AreThere =>
        Open(latinFamilies, "Latin letters", 400, false, false) != null || OpenAny('a', 400, false) != null;

    internal static FontFace OpenLatin(TextFont font, int weight, bool italic) =>
        Open(font.Families, "Latin letters", weight, italic, false)
        ?? OpenAny('a', weight, italic)
        ?? Open("", SKTypeface.Default, weight, italic);

    /// <summary>The wide faces in the order they are asked: the player's language, then the others.</summary>
    internal static FontFace? OpenWide(int place, int weight, bool italic)
    {
        var own = Math.Max(0, Array.IndexOf(languages, Language));
        var language =
            place == 0 ? own
            : place <= own ? place - 1
            : place;
        return Open(wideFamilies[language], $"letters of \"{languages[language]}\"", weight, italic, true);
    }

    internal static FontFace? OpenEmoji() => Open(emojiFamilies, "emoji", 400, false, false);

    /// <summary>Any face that has this letter; null if the system has none.</summary>
    internal static FontFace? OpenAny(int codePoint, int weight, bool italic)
    {
        var typeface = SKFontManager.Default.MatchCharacter(
            null,
            weight,
            (int)SKFontStyleWidth.Normal,
            SKFontStyleSlant.Upright,
            [Language],
            codePoint
        );
        return typeface == null ? null : Open("?" + typeface.FamilyName, typeface, weight, italic);
    }

    static FontFace? Open(string[] families, string use, int weight, bool italic, bool wide)
    {
        using var style = new SKFontStyle(
            weight,
            (int)SKFontStyleWidth.Normal,
            italic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright
        );
        foreach (var family in families)
        {
            if (faces.TryGetValue((family, weight, italic), out var face))
                return face;
            if ((SKFontManager.Default.MatchFamily(family, style) ?? FontFiles.Find(family, weight)) is not { } typeface)
                continue;
            if (family != families[0])
                Log.Once($"font \"{families[0]}\" is not on this system; {use} use \"{family}\"");
            return Open(family, typeface, weight, italic, wide);
        }
        Log.Once($"font \"{families[0]}\" is not on this system; {use} use what is there");
        return null;
    }

    static FontFace Open(string family, SKTypeface typeface, int weight, bool italic, bool wide = false)
    {
        if (faces.TryGetValue((family, weight, italic), out var face))
            return face;
        var emoji = emojiFamilies.Contains(typeface.FamilyName);
        face = new FontFace(typeface, wide, emoji, italic);
        faces[(family, weight, italic)] = face;
        return face;
    }
}
