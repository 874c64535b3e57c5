namespace GameServer;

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

    public string For(Call call) =>
        this.GetValueOrDefault(call.Language.Code) is { Length: > 0 } own
            ? own
            : this.GetValueOrDefault(Language.Fallback.Code, "");
}
