namespace Pack;

using Pack.Tables;

/// <summary>What people say outside of stories, with the sound that goes with it.</summary>
static class Voices
{
    /// <summary>One spoken line; texts in the order of the languages.</summary>
    internal sealed record Line(string Id, int Character, string Moment, string[] Texts, string Motion, string File);

    // The mood of a moment picks sound and movement.
    static readonly Dictionary<string, (string Mood, string Motion)> moods = new()
    {
        ["morning"] = ("happy", "挨拶"),
        ["day"] = ("neutral", "会話"),
        ["evening"] = ("neutral", "会話"),
        ["evening_2"] = ("happy", "挨拶"),
        ["evening_3"] = ("happy", "挨拶"),
        ["midnight"] = ("sad", "ため息"),
        ["midnight_2"] = ("sad", "ため息"),
        ["midnight_3"] = ("sad", "ため息"),
        ["morning_2"] = ("happy", "挨拶"),
        ["morning_3"] = ("happy", "挨拶"),
        ["day_2"] = ("happy", "挨拶"),
        ["day_3"] = ("happy", "挨拶"),
        ["first_victory"] = ("happy", "喜び"),
        ["gleeful_1"] = ("happy", "喜び"),
        ["gleeful_2"] = ("happy", "喜び"),
        ["collection_1"] = ("happy", "喜び"),
        ["returned_1"] = ("happy", "挨拶"),
        ["tap_1"] = ("surprised", "驚き"),
        ["tap_2"] = ("neutral", "質問"),
        ["deleted_app"] = ("surprised", "驚き"),
        ["tap_3"] = ("angry", "怒り"),
        ["picture_1"] = ("neutral", "会話"),
        ["collection_2"] = ("happy", "挨拶"),
    };

    /// <summary>Reads the home lines; the id of a line is "home", the person's number and the moment.</summary>
    public static IEnumerable<Line> Read(Source source)
    {
        const string file = "screenplay/30_home_lines.txt";
        var lines = source.Text(file).Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            if (!lines[i].StartsWith("[when "))
                continue;
            var cue = lines[i].Trim().Trim('[', ']').Split(' ');
            var english = lines[i + 1][(lines[i + 1].IndexOf(':') + 1)..].Trim();
            // The game puts the player's name where this mark stands.
            var text = Words.Read(file, lines, i + 1, english).With(text => text.Replace("{player}", "オナマエ"));
            var number = People.NumberOf(cue[1]);
            var (mood, motion) = moods.GetValueOrDefault(cue[2], ("happy", "会話"));
            yield return new(
                $"home{number:000}_{cue[2]}",
                number,
                cue[2],
                [.. text.InAll()],
                motion,
                FileOf(source, cue[1], mood, text.en)
            );
        }
    }

    /// <summary>What each dancer calls out when given a glow stick (menu001) and when the show starts (menu002).</summary>
    public static IEnumerable<(string Id, string File)> BeforeDuels() =>
        People
            .Names.Take(People.Students)
            .SelectMany(
                (who, i) =>
                    new[]
                    {
                        ($"VO{i + 1:000}_menu001", $"sound/voice/{who}/happy_short.ogg"),
                        ($"VO{i + 1:000}_menu002", $"sound/voice/{who}/shout_medium.ogg"),
                    }
            );

    /// <summary>What people say when their card arrives: three lines for character cards and three for memories, by rarity.</summary>
    public static IEnumerable<(string Id, string File)> OfNewCards()
    {
        string[] sounds = ["neutral_short", "happy_short", "happy_long", "whisper_short", "whisper_medium", "surprised_medium"];
        const int firstLine = 8;
        foreach (var (person, who) in People.Names.Index())
        foreach (var (line, sound) in sounds.Index())
            yield return ($"vo{person + 1:000}_menu{firstLine + line:000}", $"sound/voice/{who}/{sound}.ogg");
        foreach (var id in new[] { "vo001_menu014", "vo002_meeting002", "vo005_menu014", "vo006_menu014" })
            yield return (id, $"sound/voice/{People.Names[int.Parse(id[2..5]) - 1]}/neutral_medium.ogg");
    }

    static string FileOf(Source source, string who, string mood, string english)
    {
        string length = english.Length < 45 ? "short"
            : english.Length < 80 ? "medium"
            : "long",
            file = $"sound/voice/{who}/{mood}_{length}.ogg";
        return File.Exists(Path.Combine(source.Root, file)) ? file : $"sound/voice/{who}/neutral_{length}.ogg";
    }

    // What a face in a story sounds like.
    static readonly Dictionary<string, string> faces = new()
    {
        ["smile"] = "happy",
        ["laugh"] = "happy",
        ["both_eyes"] = "happy",
        ["proud"] = "happy",
        ["angry"] = "angry",
        ["worried"] = "sad",
        ["surprised"] = "surprised",
        ["sleepy"] = "sleepy",
    };

    /// <summary>The sound of a line in a story, by the speaker's face and the English text; null for those who are not people.</summary>
    /// <param name="said">How often each sound has been heard so far: its takes come in turn.</param>
    public static string? InStory(Source source, string who, string face, string english, Dictionary<string, int> said)
    {
        if (!People.Names.Contains(who))
            return null;
        var first = FileOf(source, who, faces.GetValueOrDefault(face, "neutral"), english);
        string[] takes =
        [
            first,
            .. new[] { $"{first[..^4]}_2.ogg", $"{first[..^4]}_3.ogg" }.Where(take =>
                File.Exists(Path.Combine(source.Root, take))
            ),
        ];
        var times = said.GetValueOrDefault(first);
        said[first] = times + 1;
        return takes[times % takes.Length];
    }

    /// <summary>The id of a sound file: "tavrin_happy_short".</summary>
    public static string IdOf(string file) => file["sound/voice/".Length..^4].Replace('/', '_');

    /// <summary>All sounds that stories and visits use: nobody has to download others.</summary>
    public static IEnumerable<string> AllInStories(Source source) =>
        Story
            .Scripts.All(source)
            .SelectMany(script => script.VoiceFiles)
            .Concat(Visit.All(source).SelectMany(visit => visit.VoiceFiles))
            .Distinct()
            .Order(StringComparer.Ordinal);
}
