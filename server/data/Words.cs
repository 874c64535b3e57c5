namespace GameServer;

using System.Globalization;

/// <summary>A text in every language of the game, by its code.</summary>
sealed class Words : Dictionary<string, string>
{
    public static Words Of(Func<Language, string?> inLanguage)
    {
        var words = new Words();
        foreach (var language in Language.All)
            words[language.Code] = inLanguage(language) ?? "";
        return words;
    }

    /// <summary>The same text with a name in the place of {0}.</summary>
    public Words Naming(Words name) =>
        Of(language =>
            string.Format(
                CultureInfo.InvariantCulture,
                this.GetValueOrDefault(language.Code, ""),
                name.GetValueOrDefault(language.Code)
            )
        );

    public string For(Call call) =>
        this.GetValueOrDefault(call.Language.Code) is { Length: > 0 } own
            ? own
            : this.GetValueOrDefault(Language.Fallback.Code, "");
}
