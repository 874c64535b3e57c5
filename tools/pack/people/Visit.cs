namespace Pack;

using Pack.Story;
using Pack.Tables;

/// <summary>What one student says and does in visits, read from content/visits.</summary>
sealed class Visit
{
    public const int Students = 7;

    public static readonly string[] Moods = ["bad", "normal", "good", "very_good"];

    /// <summary>
    /// The openings of a student: the last digit of the visit's number, the name, where it is (1 after a duel, 2 at home),
    /// and for which duels it is kept (4 a narrow win, 5 a boss). Even ones give the "other" answers.
    /// </summary>
    public static readonly (int Id, string Name, int Scene, int Situation)[] Openings =
    [
        (1, "duel", 1, 1),
        (2, "home", 2, 2),
        (3, "again", 2, 2),
        (4, "encore", 1, 1),
        (5, "boss", 1, 5),
        (6, "narrow", 1, 4),
        (8, "evening", 2, 2),
        (9, "late", 2, 2),
    ];

    /// <summary>The reaction item type of each kind of item; the special item lies among the gifts.</summary>
    public static readonly Dictionary<string, int> ItemTypes = new()
    {
        ["food"] = 1,
        ["remedy"] = 2,
        ["gift"] = 3,
        ["special"] = 3,
        ["event_food"] = 4,
    };

    /// <summary>Every touch as the file calls it, with its part and input in the tables.</summary>
    public static readonly (string When, string Part, string Input)[] Inputs =
    [
        .. from part in new[] { "head", "face", "body", "arm" }
        from input in new[] { (Word: "tap", Name: "TAP"), (Word: "stroke", Name: "SWIPE") }
        select ($"{part} {input.Word}", part.ToUpperInvariant(), input.Name),
        ("shake", "", "SHAKE"),
        ("look_away", "", "IGNORE"),
    ];

    /// <summary>One reaction: when it comes, how it counts, and what is said.</summary>
    public sealed class Block(int line, string[] when)
    {
        public int Line => line;
        public string[] When => when;
        public string Id => string.Join('_', when);
        public string Result { get; set; } = "";
        public string Face { get; set; } = "";
        public string Gesture { get; set; } = "";
        public string Hand { get; set; } = "";
        public string[] Items { get; set; } = [];
        public List<(Words Text, string VoiceFile)> Lines { get; } = [];
    }

    readonly Screenplay play;

    /// <summary>How often each voice sound has been heard.</summary>
    readonly Dictionary<string, int> said = [];

    public int Number { get; }
    public string Who => People.Names[Number - 1];
    public List<Block> Blocks { get; } = [];
    public IEnumerable<string> VoiceFiles => Blocks.SelectMany(block => block.Lines).Select(line => line.VoiceFile);

    public static IEnumerable<Visit> All(Source source) =>
        Enumerable.Range(1, Students).Select(number => new Visit(source, number, source.Text(FileOf(number))));

    public static string FileOf(int number) => $"visits/{People.Names[number - 1]}.txt";

    public Visit(Source source, int number, string text)
    {
        Number = number;
        play = new(FileOf(number), text);
        foreach (var entry in play.Entries)
            if (entry is Cue { Name: "when", Words.Length: > 0 } when)
                Blocks.Add(new(when.Line, when.Words));
            else if (Blocks.Count == 0 || !Read(source, entry, Blocks[^1]))
                throw play.Fault(entry.Line, "this has no place in a visit");
        if (Blocks.Find(block => block.Lines.Count == 0) is { } silent)
            throw Fault(silent, "this block says nothing");
    }

    bool Read(Source source, Entry entry, Block block)
    {
        switch (entry)
        {
            case Cue { Name: "result", Words: ["very_good" or "good" or "normal" or "bad" or "very_bad", ..] } cue:
                block.Result = TableName(cue.Words[0]);
                return true;
            case Cue { Name: "face", Words: [_, var face] }:
                block.Face = face;
                return true;
            case Cue { Name: "gesture", Words: [_, var gesture] }:
                block.Gesture = gesture;
                return true;
            case Cue { Name: "hand", Words: ["right" or "left"] } cue:
                block.Hand = cue.Words[0];
                return true;
            case Cue { Name: "items" } cue:
                block.Items = cue.Words;
                return true;
            case Speech speech when block.Lines.Count < 2:
                block.Lines.Add((speech.Text, Voices.InStory(source, Who, block.Face, speech.Text.en, said)!));
                return true;
            default:
                return false;
        }
    }

    /// <summary>"very_good" as the tables write it.</summary>
    public static string TableName(string word) => word.Replace("_", "").ToUpperInvariant();

    /// <summary>The block that the tables call so: "end_very_good" is [when end very_good].</summary>
    public Block NeedId(string id) =>
        Blocks.Find(block => block.Id == id)
        ?? throw play.Fault(1, $"[when {id.Replace('_', ' ').Replace("very good", "very_good")}] is missing");

    /// <summary>What every second opening says instead: the block with "other" before the same words, if there is one.</summary>
    public Block OtherThan(Block block) =>
        Blocks.Find(other => other.When[0] == "other" && other.When.Skip(1).SequenceEqual(block.When)) ?? block;

    /// <summary>The one block for a moment such as "head tap", and for a mood if it has one.</summary>
    public Block Need(string moment, string? mood = null)
    {
        var words = moment.Split(' ');
        var found = Blocks.FindAll(block =>
            block.When.Take(words.Length).SequenceEqual(words) && (mood == null || block.When.Skip(words.Length).Contains(mood))
        );
        var cue = $"[when {$"{moment} {mood}".Trim()}]";
        return found switch
        {
            [var block] => block,
            [] => throw play.Fault(1, $"{cue} is missing"),
            _ => throw Fault(found[1], $"{cue} is there twice"),
        };
    }

    /// <summary>The one block that answers an item; an event item is answered like the plain ones of its kind.</summary>
    public Block NeedForItem(string code, string kind) =>
        Blocks.FindAll(block => block.Items.Contains(code)) is [{ When: [_, "love" or "like" or "normal" or "dislike"] } found]
        && found.When[0] == kind.Replace("event_", "")
            ? found
            : throw play.Fault(1, $"exactly one [when {kind} liking] must list {code}");

    public string ResultOf(Block block) => block.Result != "" ? block.Result : throw Fault(block, "[result] is missing");

    public InvalidDataException Fault(Block block, string what) => play.Fault(block.Line, what);
}
