namespace GameServer;

/// <summary>A node of a chapter map with all it hangs on.</summary>
sealed record Part(
    QuestMaster Quest,
    QuestMaster.Chapter Chapter,
    QuestMaster.Mode Mode,
    QuestMaster.Node Node,
    StageMaster? Stage
)
{
    public int Id => Node.id;
    public bool IsMain => Quest.quest_code == QuestMap.MainQuest;
    public string MapKey => $"{Quest.quest_id}/{Chapter.no}/{Mode.mode_type}";
}

/// <summary>All nodes by id, and which of them a player may enter.</summary>
static class QuestMap
{
    public const string MainQuest = "001";
    const int Normal = 1,
        ChapterNext = 4;

    public static Dictionary<int, Part> All(Game game) =>
        game.Remember(() =>
            (
                from quest in game.Tables.All<QuestMaster>()
                from chapter in quest.chapter
                from mode in chapter.mode
                from node in mode.part
                select new Part(quest, chapter, mode, node, game.Tables.Find<StageMaster>(node.id))
            )
                .GroupBy(part => part.Id)
                .ToDictionary(group => group.Key, group => group.First())
        );

    public static Part Get(Call call, int id) =>
        All(call.Game).GetValueOrDefault(id) ?? throw new Refusal(AppStatus.Ignore, $"there is no part {id}");

    /// <summary>A cleared part is enough, as for the client: the story after a duel may still be unread.</summary>
    public static bool IsPassed(Call call, int scenario) =>
        call.Player.Look<Stories>().IsRead(scenario)
        || PartsOf(call, scenario).Any(part => call.Player.Look<Journey>().IsCleared(part.Id));

    public static IEnumerable<Part> PartsOf(Call call, int scenario) =>
        All(call.Game).Values.Where(part => part.Node.scenario.Exists(story => story.id == scenario));

    /// <summary>Maps open one after the other, a secret one after its main map too; quests of events only while their event runs.</summary>
    public static bool IsOpen(Call call, QuestMaster quest, QuestMaster.Chapter chapter, QuestMaster.Mode mode)
    {
        if (quest.event_id > 0 && !Events.IsRunning(call, quest.event_id))
            return false;
        if (call.Player.Get<User>().level < chapter.need_level)
            return false;
        if (mode.mode_type != Normal && !IsCleared(call, chapter.mode.Find(other => other.mode_type == Normal)))
            return false;
        var before = quest.chapter.FindAll(other => other.no < chapter.no).MaxBy(other => other.no);
        return before == null || IsCleared(call, before.mode.Find(other => other.mode_type == mode.mode_type));
    }

    /// <summary>The player may enter a secret map of the main story.</summary>
    public static bool HasSecretMap(Call call) =>
        (
            from quest in call.Game.Tables.All<QuestMaster>()
            where quest.quest_code == MainQuest
            from chapter in quest.chapter
            from mode in chapter.mode
            where mode.mode_type != Normal
            select IsOpen(call, quest, chapter, mode)
        ).Any(isOpen => isOpen);

    /// <summary>A map is cleared with one of the nodes that lead out of it, or with all when none leads out.</summary>
    public static bool IsCleared(Call call, QuestMaster.Mode? mode)
    {
        var journey = call.Player.Get<Journey>();
        if (mode == null)
            return true;
        var last = mode.part.Find(node => node.part_type == ChapterNext)?.Before.ToList();
        return last is { Count: > 0 }
            ? last.Exists(journey.IsCleared)
            : mode.part.TrueForAll(node => !node.IsPlayable || journey.IsCleared(node.id));
    }

    public static bool IsOpen(Call call, Part part)
    {
        var journey = call.Player.Get<Journey>();
        var node = part.Node;
        if (!node.IsPlayable || !IsOpen(call, part.Quest, part.Chapter, part.Mode))
            return false;
        if (node.unlock_item.Count > 0 && !journey[part.Id].is_item_unlock)
            return false;
        if (node.need_star > part.Mode.part.Sum(other => journey[other.id].star))
            return false;
        var before = node.Before.ToList();
        return before.Count == 0
            || before.Exists(id =>
                journey.IsCleared(id) || part.Mode.part.Find(other => other.id == id) is { IsPlayable: false }
            );
    }
}

sealed class QuestMaster : IMaster
{
    public static string Table => "master_quest";
    public int Key => quest_id;
    public int quest_id;
    public string quest_code = "";
    public int quest_type;
    public int event_id;
    public List<Chapter> chapter = [];

    public sealed class Chapter
    {
        public int no;
        public int need_level;
        public List<Mode> mode = [];
    }

    public sealed class Mode
    {
        public int mode_type;
        public int limit_count;
        public int battle_cut_rate,
            vip_battle_cut_rate;
        public List<Node> part = [];
    }

    public sealed class Node
    {
        const int Duel = 1,
            HeadlineDuel = 2,
            Story = 3;

        public int id;
        public string part_code = "";
        public int part_type;
        public int prev_id_1 = -1,
            prev_id_2 = -1,
            prev_id_3 = -1;
        public List<Scenario> scenario = [];
        public int need_star;
        public List<Unlock> unlock_item = [];

        public bool IsPlayable => part_type is Duel or HeadlineDuel or Story;
        public IEnumerable<int> Before => new[] { prev_id_1, prev_id_2, prev_id_3 }.Where(id => id > 0);
    }

    public sealed class Scenario
    {
        public int id;
        public int no;
    }

    public sealed class Unlock
    {
        public int item_id;
        public int count;
    }
}

sealed class StageMaster : IMaster
{
    public static string Table => "master_battle_stage";
    public int Key => id;
    public int id;
    public int cost_ap;
    public int is_boss;
    public Tempers sins_list = new();
    public int value_lv1,
        value_lv2,
        value_lv3;

    /// <summary>Stars follow from the score alone.</summary>
    public int StarsFor(long score) =>
        score >= (long)value_lv1 + value_lv2 + value_lv3 ? 3
        : score >= (long)value_lv1 + value_lv2 ? 2
        : score >= value_lv1 ? 1
        : 0;

    public sealed class Tempers
    {
        public List<Temper> list = [];
    }

    public sealed class Temper
    {
        public int sin;
    }
}
