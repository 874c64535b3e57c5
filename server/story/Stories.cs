namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>What the player has read, chosen and gained in each story.</summary>
sealed class Stories
{
    public SortedDictionary<int, Save> All { get; set; } = [];

    /// <summary>Values the stories share, by parameter id.</summary>
    public SortedDictionary<int, int> Parameters { get; set; } = [];

    public bool IsRead(int scenario) => All.GetValueOrDefault(scenario)?.clear == true;

    /// <summary>It was opened at least, perhaps left before its end.</summary>
    public bool IsBegun(int scenario) => All.GetValueOrDefault(scenario) is { clear: true } or { progress: > 0 };

    public Save Touch(int scenario)
    {
        if (!All.TryGetValue(scenario, out var save))
        {
            save = new Save();
            All[scenario] = save;
        }
        return save;
    }

    /// <summary>Every parameter there is: a story can report only those whose ids it was told.</summary>
    public Parameter ParameterRecord(Game game) =>
        new()
        {
            list =
            [
                .. StoryRules
                    .Parameters(game)
                    .Select(entry => new Parameter.List
                    {
                        id = entry.Value,
                        code = entry.Key,
                        value = Parameters.GetValueOrDefault(entry.Value),
                    }),
            ],
        };

    public sealed class Save
    {
        public bool clear,
            skipped,
            opened;
        public int progress;
        public string last = "";

        /// <summary>Ids of taken choices, paid choices, received bond points, bought photos and movies.</summary>
        public SortedSet<int> done = [];
    }
}

/// <summary>What happens at a place in a story: an answer is chosen, bond points come, a film or a photo is bought.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<PointKind>))]
enum PointKind
{
    Select,
    Lp,
    Movie,
    Photo,
}

/// <summary>The places in stories where something is chosen, gained or bought. The packer lists them in story_points.json.</summary>
sealed class StoryRules
{
    const int IdsPerStory = 1000;

    /// <summary>Points that every story may use without being listed.</summary>
    public List<Point> every = [];

    /// <summary>The ids of the values that stories share, by their codes.</summary>
    public Dictionary<string, int> parameters = [];

    public static Dictionary<string, int> Parameters(Game game) => game.Rules.Get<StoryRules>("story").parameters;

    public sealed class Listed
    {
        public string scenario_code = "";
        public List<Point> points = [];
    }

    public sealed class Point
    {
        public PointKind kind;
        public string code = "";

        /// <summary>Price in premium currency.</summary>
        public int cost;
        public int lp;

        [JsonIgnore]
        public int id;
    }

    public static List<Point> Of(Game game, int scenario)
    {
        var rules = game.Rules.Get<StoryRules>("story");
        var code = game.Tables.Find<MasterScenario.List>(scenario)?.scenario_code;
        var own = game.Rules.Get<List<Listed>>("story_points").Find(story => story.scenario_code == code)?.points ?? [];
        return
        [
            .. own.Concat(rules.every.Where(point => !own.Exists(other => other.code == point.code)))
                .Select(
                    (point, i) =>
                        new Point
                        {
                            kind = point.kind,
                            code = point.code,
                            cost = point.cost,
                            lp = point.lp,
                            id = scenario * IdsPerStory + i + 1,
                        }
                ),
        ];
    }

    /// <summary>The place that a request names, if the player may have come there.</summary>
    public static (int Scenario, Point Point) Get(Call call, int id, PointKind kind)
    {
        var scenario = id / IdsPerStory;
        return
            id > 0
            && call.Game.Tables.Find<MasterScenario.List>(scenario) != null
            && StoryPlaces.IsReached(call, scenario)
            && Of(call.Game, scenario).Find(point => point.id == id && point.kind == kind) is { } found
            ? (scenario, found)
            : throw new Refusal(AppStatus.Ignore, $"there is no {kind} {id}");
    }
}
