namespace GameServer;

using StepStatus = KITRA.Network.Response.PartSave.ScenarioAndTouchStatus;

/// <summary>How far the player has come on the chapter maps, and the part now in progress.</summary>
sealed class Journey
{
    const int LessonParts = 6;

    public SortedDictionary<int, Progress> Parts { get; set; } = [];
    public int LastNormal { get; set; }
    public SortedDictionary<string, int> LastByMap { get; set; } = [];

    /// <summary>Videos by kind on <see cref="AdDay"/>, a day of Japan's calendar.</summary>
    public SortedDictionary<string, int> AdsWatched { get; set; } = [];
    public int AdDay { get; set; }

    /// <summary>The part in progress; id 0 for none.</summary>
    public Save Current { get; set; } = new();

    public Progress this[int part] => Parts.GetValueOrDefault(part) ?? new Progress();

    public bool IsCleared(int part) => this[part].is_clear;

    /// <summary>The road goes on even if the call that ends one of its stories failed: an open story would close the map behind it.</summary>
    public static void PassOpening(Call call, int stories)
    {
        var journey = call.Player.Get<Journey>();
        foreach (var node in FirstParts(call, stories))
        {
            var progress = journey.Touch(node.id);
            progress.is_play = true;
            progress.is_clear = true;
        }
    }

    /// <summary>The lessons lead through the first parts of the first map.</summary>
    public static bool HasClearedLessons(Call call) =>
        FirstParts(call, LessonParts).LastOrDefault() is { } last && call.Player.Look<Journey>().IsCleared(last.id);

    static IEnumerable<MasterQuest.List.Chapter.Mode.Part> FirstParts(Call call, int count) =>
        call.Game.Tables.All<MasterQuest.List>() is [{ chapter: [{ mode: [var map, ..] }, ..] }, ..] ? map.part.Take(count) : [];

    /// <summary>The map opens here the next time.</summary>
    public void RememberPlace(Part part)
    {
        LastByMap[part.MapKey] = part.Id;
        if (part.IsMain)
            LastNormal = part.Id;
    }

    public Progress Touch(int part)
    {
        if (!Parts.TryGetValue(part, out var progress))
        {
            progress = new Progress();
            Parts[part] = progress;
        }
        return progress;
    }

    public sealed class Progress
    {
        public bool is_play,
            is_clear,
            is_item_unlock;
        public int play_count,
            star,
            add_play_count;

        /// <summary>Japan's day of play_count: the challenges of a limited map come back each day.</summary>
        public int day;

        public Quest.List.Chapter.Mode.Part Record(Call call, int id, int limit) =>
            new()
            {
                id = id,
                is_play = is_play ? 1 : 0,
                is_clear = is_clear ? 1 : 0,
                play_count = play_count,
                star = star,
                add_play_count = add_play_count,
                is_item_unlock = is_item_unlock ? 1 : 0,
                sign_item_id = Battles.ItemOnSign(call, id),
                tries_left = Tries.Left(this, limit),
                tries_end = limit > 0 ? Wire.Date(Tries.EndOfDay(call)) : "",
                tries_next_day = limit + add_play_count,
            };
    }

    public sealed class Save
    {
        public int id;
        public PartSave.BattleStatus battle = PartSave.BattleStatus.NONE;
        public StepStatus touch = StepStatus.NONE;
        public List<Story> stories = [];

        /// <summary>Its duel was won for the first time: a game that is started again has to know that the win is news.</summary>
        public bool is_first_clear;

        /// <summary>Goes on to the next save, even of a part without a duel: the next preparation shows this team first.</summary>
        public int team;
        public int cut;

        /// <summary>A campaign made the duel cost no AP.</summary>
        public bool is_free;
        public List<int> items = [];

        /// <summary>Cards that fight, in slot order: they share the experience.</summary>
        public List<int> cards = [];

        public BattleSave BattleRecord(Call call) =>
            new()
            {
                id = id,
                code = CodeOf(call),
                team_no = team,
                used_item = [.. items.Select(item => new BattleSave.UsedItem { id = item, count = 1 })],
                battle_cut = cut,
            };

        public PartSave Record(Call call) =>
            new()
            {
                id = id,
                code = CodeOf(call),
                battle_status = (int)battle,
                scenario =
                [
                    .. stories.Select(story => new PartSave.Scenario
                    {
                        id = story.id,
                        code = call.Game.Tables.Find<MasterScenario.List>(story.id)?.scenario_code ?? "",
                        status = (int)story.status,
                    }),
                ],
                suggestion_status = (int)touch,
                is_clear = call.Player.Get<Journey>().IsCleared(id) ? 1 : 0,
                is_first_clear = is_first_clear ? 1 : 0,
            };

        string CodeOf(Call call) => id == 0 ? "" : QuestMap.Get(call, id).Node.part_code;
    }

    public sealed class Story
    {
        public int id;
        public StepStatus status;
    }
}
