namespace Pack;

/// <summary>What dancers and rivals call out in a duel: each line is one of the speaker's short sounds.</summary>
static class BattleVoices
{
    const int FirstRival = 908;

    static readonly string[] rivals = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    /// <summary>The moods of the lines 1 to 19, and which take; a line with several has that many variants.</summary>
    static readonly string[][] lines =
    [
        ["shout"], // the start
        ["sad"], // a missed or bad turn
        ["neutral", "neutral_2"], // nice
        ["happy", "surprised"], // great
        ["shout_3", "happy_2"], // excellent
        ["neutral_3", "happy_3", "angry"], // the first skill
        ["angry", "surprised_2", "happy_2"], // a counter
        ["happy", "neutral_2", "surprised"], // the second skill
        ["neutral", "happy_3", "surprised_2"], // the third
        ["shout", "shout_2", "shout_3"], // a cut-in; nobody shouts just before or after it
        ["happy_2", "neutral_3", "happy_3"], // an exchange won
        ["sad", "angry", "surprised"], // lost
        ["surprised_2"], // drawn
        ["angry"], // a boss changes the stage
        ["shout_2"], // three stars
        ["happy"], // two
        ["neutral_2"], // one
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
            var suffix = moods.Length > 1 ? $"_{variant + 1:00}" : "";
            var take = mood.Contains('_') ? mood.Replace("_", "_short_") : mood + "_short";
            yield return ($"vo{number:000}_battle{line + 1:000}{suffix}", $"sound/voice/{folder}/{take}.ogg");
        }
    }
}
