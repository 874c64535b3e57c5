namespace GameServer;

/// <summary>A text in every language of the game, by its code.</summary>
sealed class Words : Dictionary<string, string>
{
    public string For(Call call) =>
        this.GetValueOrDefault(call.Language.Code) is { Length: > 0 } own
            ? own
            : this.GetValueOrDefault(Language.Fallback.Code, "");
}
