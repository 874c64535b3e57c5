namespace Pack;

/// <summary>What people say outside of stories, with the sound that goes with it.</summary>
static class Voices
{
    /// <summary>One spoken line; texts in the order of the languages: ja, en, zh, ko.</summary>
    internal sealed record Line(string Id, int Character, string Moment, string[] Texts, string Motion, string File);

    // The mood of a moment picks sound and movement.
    static readonly Dictionary<string, (string Mood, string Motion)> Moods = new()
    {
        ["morning"] = ("happy", "挨拶"), ["day"] = ("neutral", "会話"), ["evening"] = ("neutral", "会話"), ["midnight"] = ("sad", "ため息"),
        ["tap_1"] = ("surprised", "驚き"), ["tap_2"] = ("neutral", "質問"), ["tap_3"] = ("angry", "怒り"),
    };

    /// <summary>Reads the home lines; the id of a line is "home", the person's number and the moment.</summary>
    public static IEnumerable<Line> Read(Source source)
    {
        string[] lines = source.Text("screenplay/30_home_lines.txt").Split('\n');
        for (int i = 0; i + 4 < lines.Length; i++)
        {
            if (!lines[i].StartsWith("[when ")) continue;
            string[] cue = lines[i].Trim().Trim('[', ']').Split(' ');
            string Text(int at) => lines[i + at][(lines[i + at].IndexOf(':') + 1)..].Trim();
            string[] texts = [Text(2), Text(1), Text(3), Text(4)];
            int number = Array.IndexOf(People.Names, cue[1]) + 1;
            var (mood, motion) = Moods.GetValueOrDefault(cue[2], ("happy", "会話"));
            string length = texts[1].Length < 45 ? "short" : texts[1].Length < 80 ? "medium" : "long", file = $"sound/voice/{cue[1]}/{mood}_{length}.ogg";
            if (!File.Exists(Path.Combine(source.Root, file))) file = $"sound/voice/{cue[1]}/neutral_{length}.ogg";
            yield return new($"home{number:000}_{cue[2]}", number, cue[2], texts, motion, file);
        }
    }
}
