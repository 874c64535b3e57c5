namespace GameServer;

/// <summary>A node of a chapter map with all it hangs on.</summary>
sealed record Part(
    MasterQuest.List Quest,
    MasterQuest.List.Chapter Chapter,
    MasterQuest.List.Chapter.Mode Mode,
    MasterQuest.List.Chapter.Mode.Part Node,
    MasterBattleStage.List? Stage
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

    public static Dictionary<int, Part> All(Game game) =>
        game.Remember(() =>
            (
                from quest in game.Tables.All<MasterQuest.List>()
                from chapter in quest.chapter
                from mode in chapter.mode
                from node in mode.part
                select new Part(quest, chapter, mode, node, game.Tables.Find<MasterBattleStage.List>(node.id))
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
        All(call.Game).Values.Where(part => part.Node.scenario.Any(story => story.id == scenario));

    /// <summary>Maps open one after the other, a secret one after its main map too; quests of events only while their event runs.</summary>
    public static bool IsOpen(
        Call call,
        MasterQuest.List quest,
        MasterQuest.List.Chapter chapter,
        MasterQuest.List.Chapter.Mode mode
    )
    {
        if (quest.event_id > 0 && !Events.IsRunning(call, quest.event_id))
            return false;
        if (call.Player.Get<User>().level < chapter.need_level)
            return false;
        if (mode.mode_type != (int)MapType.Normal && !IsCleared(call, chapter.Get((int)MapType.Normal)))
            return false;
        var before = quest.chapter.Where(other => other.no < chapter.no).MaxBy(other => other.no);
        return before == null || IsCleared(call, before.Get(mode.mode_type));
    }

    /// <summary>The player may enter a secret map of the main story.</summary>
    public static bool HasSecretMap(Call call) =>
        (
            from quest in call.Game.Tables.All<MasterQuest.List>()
            where quest.quest_code == MainQuest
            from chapter in quest.chapter
            from mode in chapter.mode
            where mode.mode_type != (int)MapType.Normal
            select IsOpen(call, quest, chapter, mode)
        ).Any(isOpen => isOpen);

    /// <summary>A map is cleared with one of the nodes that lead out of it, or with all when none leads out.</summary>
    public static bool IsCleared(Call call, MasterQuest.List.Chapter.Mode? mode)
    {
        var journey = call.Player.Get<Journey>();
        if (mode == null)
            return true;
        var last = mode.part.FirstOrDefault(node => node.part_type == (int)MasterQuest.PartType.CHAPTER_NEXT)?.Before.ToList();
        return last is { Count: > 0 }
            ? last.Exists(journey.IsCleared)
            : mode.part.All(node => !node.IsPlayable || journey.IsCleared(node.id));
    }

    public static bool IsOpen(Call call, Part part)
    {
        var journey = call.Player.Get<Journey>();
        var node = part.Node;
        if (!node.IsPlayable || !IsOpen(call, part.Quest, part.Chapter, part.Mode))
            return false;
        if (node.IsUnlockItem && !journey[part.Id].is_item_unlock)
            return false;
        if (node.need_star > part.Mode.part.Sum(other => journey[other.id].star))
            return false;
        var before = node.Before.ToList();
        return before.Count == 0 || before.Exists(id => journey.IsCleared(id) || part.Mode.Get(id) is { IsPlayable: false });
    }
}
