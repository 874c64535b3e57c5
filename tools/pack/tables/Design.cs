namespace Pack.Tables;

using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>A text in the four languages of the game; the server gives each player one of them.</summary>
/// <remarks>What was not written is empty, and `tools/check` names it.</remarks>
sealed record Words(string ja = "", string en = "", string zh = "", string ko = "")
{
    public static Words Of(Func<Language, string> text)
    {
        string In(string code) => text(Language.Find(code)!);
        return new(In("ja"), In("en"), In("zh"), In("ko"));
    }

    /// <summary>An English text of a screenplay, and the translations that follow on the next lines: "ja: …".</summary>
    public static Words Read(string file, string[] lines, int at, string english)
    {
        Language[] others = [.. Language.All.Where(language => language != Language.Fallback)];
        string Translation(Language language)
        {
            var line = at + 1 + Array.IndexOf(others, language);
            return lines.ElementAtOrDefault(line)?.Split(": ", 2) is [var head, var text] && head == language.Code
                ? text.Trim()
                : throw new InvalidDataException($"content/{file}({line + 1}): \"{language.Code}:\" is missing here");
        }
        return Of(language => language == Language.Fallback ? english.Trim() : Translation(language));
    }

    public Words With(Func<string, string> change) => Of(language => change(In(language)));

    public string In(Language language) =>
        language.Code switch
        {
            "ja" => ja,
            "en" => en,
            "zh" => zh,
            "ko" => ko,
            _ => throw new InvalidDataException($"Words in tools/pack/tables/Design.cs has no text in \"{language.Code}\""),
        };

    /// <summary>In the order of the languages.</summary>
    public IEnumerable<string> InAll() => Language.All.Select(In);

    /// <summary>Puts other words into a place of each language.</summary>
    public Words Put(string place, Words other) => Of(language => In(language).Replace(place, other.In(language)));

    public Words Put(string place, object value) => With(text => text.Replace(place, FormattableString.Invariant($"{value}")));
}

/// <summary>What the designer writes: content/tables/design, the names, and the titles in the screenplays.</summary>
sealed class Design(string content)
{
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        PropertyNameCaseInsensitive = false,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    readonly JsonNode names = new Source(content).Node("names.json");
    readonly Dictionary<string, Play> plays = Play.ReadAll(Path.Combine(content, "screenplay"));

    public string Content => content;

    /// <summary>The fault of a name that means nothing.</summary>
    public Exception Unknown(string what, string name) => Fault(name, $"there is no {what} \"{name}\"");

    /// <summary>A fault with the line where the design first uses that name.</summary>
    public Exception Fault(string name, string what)
    {
        foreach (
            var file in Directory.GetFiles(Path.Combine(content, "tables", "design"), "*.json").Order(StringComparer.Ordinal)
        )
            if (Array.FindIndex(File.ReadAllLines(file), line => line.Contains($"\"{name}\"")) is >= 0 and var line)
                return new InvalidDataException($"content/tables/design/{Path.GetFileName(file)}:{line + 1}: {what}");
        return new InvalidDataException(what);
    }

    public T Read<T>(string name)
    {
        var file = $"tables/design/{name}.json";
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(Path.Combine(content, file)), Json)!;
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"content/{file}({fault.LineNumber + 1}): {fault.Message}");
        }
    }

    /// <summary>An entry of content/names.json, named "list/id".</summary>
    public JsonNode Entry(string path)
    {
        var parts = path.Split('/');
        return names[parts[0]]?.AsArray().FirstOrDefault(entry => (string?)entry!["id"] == parts[1])
            ?? throw Unknown("entry in names.json called", path);
    }

    public Words Name(string path) => Entry(path)["name"].Deserialize<Words>(Json)!;

    public Words Text(string path) => Entry(path)["text"].Deserialize<Words>(Json)!;

    public IEnumerable<JsonNode> Entries(string list) => names[list]!.AsArray()!;

    public Play PlayOf(string id) => plays.GetValueOrDefault(id) ?? throw Unknown("screenplay", id);

    public Play PlayIn(string file) =>
        plays.Values.FirstOrDefault(play => play.File == file) ?? throw Unknown("screenplay", file);
}

/// <summary>What the tables need of a screenplay: its title, or the scenes of a chapter with their names.</summary>
sealed class Play
{
    public string Id = "",
        File = "";
    public Words Title = new("", "", "", "");
    public readonly List<Part> Parts = [];

    /// <summary>The first and the last thing said, as the messenger previews them.</summary>
    public Line? First,
        Last;
    public bool HasPhoto,
        HasVideo;

    public sealed record Line(string Speaker, Words Text);

    public sealed class Part
    {
        /// <summary>story, battle or boss, and the stories or songs it names.</summary>
        public string Kind = "";
        public string[] Names = [];
        public Words Name = new("", "", "", "");
        public Words? Bill;
    }

    public static Dictionary<string, Play> ReadAll(string folder) =>
        Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).Select(Read).ToDictionary(play => play.Id);

    static Play Read(string file)
    {
        var play = new Play { File = Path.GetFileNameWithoutExtension(file) };
        var lines = System.IO.File.ReadAllLines(file);
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i];
            Words Text(int from) => Words.Read($"screenplay/{play.File}.txt", lines, i, line[from..]);
            if (line.StartsWith("id: "))
                play.Id = line[4..].Trim();
            else if (line.StartsWith("title: "))
                play.Title = Text("title: ".Length);
            else if (line.StartsWith("[part ") && line.Trim('[', ']').Split(' ') is [_, _, var kind, .. var names])
                play.Parts.Add(new Part { Kind = kind, Names = names });
            else if (line.StartsWith("name: "))
                play.Parts[^1].Name = Text("name: ".Length);
            else if (line.StartsWith("bill: "))
                play.Parts[^1].Bill = Text("bill: ".Length);
            else if (line.StartsWith("[photo "))
                play.HasPhoto = true;
            else if (line.StartsWith("[video "))
                play.HasVideo = true;
            else if (
                !line.StartsWith('>')
                && line.IndexOf(": ", StringComparison.Ordinal) is > 0 and var at
                && i + 1 < lines.Length
                && lines[i + 1].StartsWith("ja: ")
                && !line.StartsWith("use: ")
            )
            {
                play.Last = new(line[..at], Text(at + 2));
                play.First ??= play.Last;
            }
        }
        return play;
    }
}
