namespace Pack.Story;

using System.Text.Encodings.Web;
using System.Text.Json;

/// <summary>One row as the story player reads it.</summary>
sealed class ScriptRow(string keyword, string[] args)
{
    public string Keyword => keyword;
    public string[] Args => args;
    public ScriptRow? JumpsTo { get; set; }
    public int ChoiceNumber { get; set; }
}

/// <summary>A file of the content server that a row needs, and the line of the screenplay that asked for it.</summary>
sealed record Need(NeedKind Kind, string Name, ScriptRow Row, int Line)
{
    public string File =>
        Kind switch
        {
            NeedKind.Bundle => $"{Downloads.Platform}/{Name}",
            NeedKind.Picture => $"General_img/{Name}.png",
            _ => $"movie/{Name}",
        };
}

/// <summary>Bundles and pictures have the numbers of the player's asset types; films are fetched by their viewer.</summary>
enum NeedKind
{
    Bundle,
    Picture,
    Film,
}

/// <summary>A place in a story that the server keeps a record of: an answer, a bond gain, a photo or a movie.</summary>
sealed record CheckPoint(string kind, string code, int cost, int lp);

/// <summary>What a screenplay compiles to.</summary>
sealed class Script(Screenplay play, string code)
{
    public const int MaxArgs = 7;

    public Screenplay Play => play;
    public string Code => code;
    public List<ScriptRow> Rows { get; } = [];
    public List<Need> Needs { get; } = [];
    public List<CheckPoint> CheckPoints { get; } = [];

    /// <summary>The sound files of its voices.</summary>
    public HashSet<string> VoiceFiles { get; } = [];

    /// <summary>The cards whose pictures it shows.</summary>
    public HashSet<string> Stills { get; } = [];

    public string ToJson()
    {
        var ids = Rows.Index().ToDictionary(row => row.Item, row => row.Index + 1);
        var script = new
        {
            commands = Rows.Select(row => new
            {
                id = ids[row],
                commandName = row.Keyword,
                args = row.Args.Concat(Enumerable.Repeat("", MaxArgs - row.Args.Length)),
                jumpId = row.JumpsTo == null ? 0 : ids[row.JumpsTo],
                choiceNumber = row.ChoiceNumber,
            }),
            AssetList = Needs
                .Where(need => need.Kind != NeedKind.Film)
                .DistinctBy(need => need.File)
                .Select(need => new
                {
                    type = (int)need.Kind,
                    name = need.Name,
                    commandId = ids[need.Row],
                }),
        };
        return JsonSerializer.Serialize(
            script,
            new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }
        );
    }
}
