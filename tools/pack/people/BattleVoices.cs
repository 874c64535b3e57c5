namespace Pack;

/// <summary>What dancers and rivals call out in a duel: each line is one of the speaker's short sounds.</summary>
static class BattleVoices
{
    const int FirstRival = 908;

    static readonly string[] rivals = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    /// <summary>The moods of the lines 1 to 19; a line with several has that many variants.</summary>
    static readonly string[][] lines =
    [
        ["shout"], // the start
        ["sad"], // a missed or bad turn
        ["neutral", "neutral"], // nice
        ["happy", "surprised"], // great
        ["shout", "happy"], // excellent
        ["neutral", "happy", "angry"], // the first skill
        ["angry", "surprised", "happy"], // a counter
        ["happy", "neutral", "surprised"], // the second skill
        ["neutral", "happy", "surprised"], // the third
        ["shout", "shout", "shout"], // a cut-in; nobody shouts just before or after it, or they would make the same sound twice
        ["happy", "neutral", "happy"], // an exchange won
        ["sad", "angry", "surprised"], // lost
        ["surprised"], // drawn
        ["angry"], // a boss changes the stage
        ["shout"], // three stars
        ["happy"], // two
        ["neutral"], // one
        ["sad"], // a lost duel
        ["neutral"],
    ];

    public static IEnumerable<(string Id, string File)> All()
    {
        var dancers = People.Names.Take(BattleVoices.rivals.Length).Select((name, i) => (Number: i + 1, Folder: name));
        var rivals = BattleVoices.rivals.Select((sin, i) => (Number: FirstRival + i, Folder: "rival_" + sin));
        foreach (var (number, folder) in dancers.Concat(rivals).Append((People.NumberOf("tuvrik"), "tuvrik")))
        foreach (var (line, moods) in lines.Index())
        foreach (var (variant, mood) in moods.Index())
        {
            string suffix = moods.Length > 1 ? $"_{variant + 1:00}" : "";
            yield return ($"vo{number:000}_battle{line + 1:000}{suffix}", $"sound/voice/{folder}/{mood}_short.ogg");
        }
    }
}
