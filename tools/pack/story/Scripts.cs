namespace Pack.Story;

using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Pack.Tables;

/// <summary>A room of the messenger: its members, of whom the first holds the phone, and the place behind the bubbles.</summary>
sealed record ChatRoom(string[] People, Words? Title, string Place);

/// <summary>Compiles the screenplay of every story that the design lists.</summary>
sealed class Scripts
{
    const string StoryList = "tables/design/stories.json";
    static readonly ConditionalWeakTable<Source, List<Script>> compiled = [];

    /// <summary>Each story's code by the id of its screenplay.</summary>
    readonly Dictionary<string, string> codes = [];

    public Source Source { get; }

    /// <summary>The people in the order of their numbers, from 1.</summary>
    public List<(string Id, Words Name)> Cast { get; }
    public HashSet<string> Parameters { get; }

    /// <summary>The looping sound of each place.</summary>
    public Dictionary<string, string> Ambiences { get; }

    /// <summary>How soon people read a chat, if not at the usual pace.</summary>
    public Dictionary<string, string> ReadSpeeds { get; }

    /// <summary>Each chat's room, by the id of its screenplay.</summary>
    public Dictionary<string, ChatRoom> Rooms { get; } = [];

    public Scripts(Source source)
    {
        Source = source;
        Cast =
        [
            .. source.Node("names.json")["cast"]!
                .AsArray()
                .Select(person => ((string)person!["id"]!, person["name"].Deserialize<Words>()!)),
        ];
        Parameters = [.. source.Node("tables/server/story.json")["parameters"]!.AsObject().Select(entry => entry.Key)];
        Ambiences = source.Table("screenplay/ambiences.tsv").ToDictionary(row => row["place"], row => row["sound"]);
        ReadSpeeds = source
            .Node("tables/design/people.json")
            .AsArray()
            .Where(person => person!["reads"] != null)
            .ToDictionary(person => (string)person!["name"]!, person => (string)person!["reads"]!);
        Collect(source.Node(StoryList), null);
    }

    void Collect(JsonNode? node, ChatRoom? room)
    {
        if (node is JsonArray list)
            foreach (var item in list)
                Collect(item, room);
        else if (node is JsonObject story && (string?)story["play"] is { } play)
        {
            codes[play] = (string?)story["code"] ?? play;
            if (room != null)
                Rooms[play] = room;
        }
        else if (node is JsonObject group)
        {
            var entered = group["people"]?.Deserialize<string[]>() is { } people
                ? new ChatRoom(people, group["title"].Deserialize<Words>(), (string?)group["place"] ?? "")
                : null;
            foreach (var (_, value) in group)
                Collect(value, entered);
        }
    }

    /// <summary>The room that the player shares with this writer alone, or the first named one in which all of these write.</summary>
    public ChatRoom? RoomOf(string[] writers) =>
        writers is [_]
            ? Rooms.Values.FirstOrDefault(room => room.People.SequenceEqual(["player", .. writers]))
            : Rooms.Values.FirstOrDefault(room => room.Title != null && !writers.Except(room.People).Any());

    public string? CodeOf(string play) => codes.GetValueOrDefault(play);

    public Script Compile(string file, string text)
    {
        var play = new Screenplay(file, text);
        return new Compiler(this, new(play, CodeOf(play.Id) ?? play.Id)).Run();
    }

    public static List<Script> All(Source source) => compiled.GetValue(source, _ => new Scripts(source).CompileAll());

    List<Script> CompileAll()
    {
        var scripts = new List<Script>();
        foreach (var file in Source.Files("screenplay", "*.txt"))
        {
            var text = Source.Text(file);
            // Chapter maps, home lines and the like are other forms, which other tools read.
            if (
                text.Split('\n').FirstOrDefault(line => line.StartsWith("id:")) is { } head
                && codes.ContainsKey(head[3..].Trim())
            )
                scripts.Add(Compile(file, text));
        }
        if (codes.Keys.Except(scripts.Select(script => script.Play.Id)).FirstOrDefault() is { } missing)
            throw new InvalidDataException($"content/{StoryList}: there is no screenplay \"{missing}\"");
        return scripts;
    }

    /// <summary>A package for each script. Whatever its rows need must be among the files that <paramref name="others"/> make.</summary>
    public static IEnumerable<Recipe> Recipes(Source source, IEnumerable<Recipe> others)
    {
        var files = others.Select(recipe => recipe.File).ToHashSet();
        // Without the program "ffmpeg" no films are made, and the game shows still pictures.
        var hasFilms = files.Any(file => file.EndsWith(".mp4"));
        foreach (var script in All(source))
        {
            if (script.Needs.Find(need => !files.Contains(need.File) && (hasFilms || need.Kind != NeedKind.Film)) is { } lack)
                throw script.Play.Fault(lack.Line, $"there is no \"{lack.Name}\"");
            var json = script.ToJson();
            yield return Recipe.Bundle("script/" + script.Code.ToLowerInvariant(), 1, [], (package, _) =>
                package.Add(script.Code, json)
            ) with
            {
                Facts = json,
            };
        }
    }
}
