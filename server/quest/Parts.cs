namespace GameServer;

using BattleStatus = KITRA.Network.Response.PartSave.BattleStatus;
using StepStatus = KITRA.Network.Response.PartSave.ScenarioAndTouchStatus;

/// <summary>Chapter maps: reading them, opening, starting and ending their parts.</summary>
static class Parts
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["quest/getChapter"] = GetChapter;
        routes["quest/openPart"] = Open;
        routes["quest/startPart"] = Start;
        routes["quest/endPart"] = End;
        routes["quest/retirePart"] = Retire;
    }

    static Answer GetChapter(Call call) =>
        new()
        {
            Record(call),
            Events.Record(call),
            new Tips { list = Advice.For(call) },
            Sales.Record(call),
            Tries.AdRecord(call),
            StorePage(call),
        };

    /// <summary>Where the map's request for a review leads; nowhere until whoever runs the server sets an address.</summary>
    static ApiResponseBase.StoreUrl StorePage(Call call)
    {
        var url = call.Game.Rules.Settings.Find(setting => setting.id == (int)ServerSettingType.OrvekStoreUrlAndroid)?.text_value
            ?? "";
        return new() { list = [new() { platform_id = (int)StorePlatfromId.Google, url = url }] };
    }

    /// <summary>Lists closed maps too, so that the screen can say what opens them; of events only those that run.</summary>
    static Quest Record(Call call)
    {
        var journey = call.Player.Get<Journey>();
        Tries.RefillAll(call);
        Quest.List.Chapter.Mode Map(
            MasterQuest.List quest,
            MasterQuest.List.Chapter chapter,
            MasterQuest.List.Chapter.Mode mode
        ) =>
            new()
            {
                mode_type = mode.mode_type,
                campaign = CampaignRule.Of(call, quest, chapter, mode),
                last_part_id = journey.LastByMap.GetValueOrDefault($"{quest.quest_id}/{chapter.no}/{mode.mode_type}"),
                part = [.. mode.part.Select(node => journey[node.id].Record(call, node.id, mode.limit_count))],
            };
        Quest.List.Chapter ChapterOf(MasterQuest.List quest, MasterQuest.List.Chapter chapter) =>
            new()
            {
                id = quest.quest_id * 1000 + chapter.no,
                no = chapter.no,
                mode = [.. chapter.mode.Select(mode => Map(quest, chapter, mode))],
            };
        return new()
        {
            last_normal_part_id = journey.LastNormal,
            list =
            [
                .. call
                    .Game.Tables.All<MasterQuest.List>()
                    .Where(quest => quest.event_id == 0 || Events.IsRunning(call, quest.event_id))
                    .Select(quest => new Quest.List
                    {
                        id = quest.quest_id,
                        hunt_boost_rate = Events.BoostRate(call, quest.event_id),
                        chapter = [.. quest.chapter.Select(chapter => ChapterOf(quest, chapter))],
                    }),
            ],
        };
    }

    static Answer Open(Call call)
    {
        var part = QuestMap.Get(call, call.Read<QuestOpenPartRequest>().part_id);
        var progress = call.Player.Get<Journey>().Touch(part.Id);
        if (!QuestMap.IsOpen(call, part.Quest, part.Chapter, part.Mode))
            throw new Refusal(AppStatus.Ignore, $"the map of part {part.Id} is closed");
        if (progress.is_item_unlock || !part.Node.IsUnlockItem)
            throw new Refusal(AppStatus.Ignore, $"part {part.Id} needs no key");
        foreach (var key in part.Node.unlock_item)
            call.Player.Get<Items>().Pay(key.item_id, key.count);
        progress.is_item_unlock = true;
        return [];
    }

    static Answer Start(Call call)
    {
        var request = call.Read<QuestStartPartRequest>();
        var part = QuestMap.Get(call, request.part_id);
        if (!QuestMap.IsOpen(call, part))
            throw new Refusal(AppStatus.Ignore, $"part {part.Id} is closed");
        var journey = call.Player.Get<Journey>();
        journey.Touch(part.Id).is_play = true;
        journey.RememberPlace(part);
        journey.Current = new()
        {
            id = part.Id,
            team = journey.Current.team,
            battle = part.Stage == null ? BattleStatus.NONE : BattleStatus.BEGIN,
            stories =
            [
                .. part
                    .Node.scenario.OrderBy(story => story.no)
                    .Select(story => new Journey.Story
                    {
                        id = story.id,
                        status = IsPassedOver(story.id) ? StepStatus.END : StepStatus.BEGIN,
                    }),
            ],
        };
        return Saves(call);

        // Whoever tries a duel again wants to dance.
        bool IsPassedOver(int story) => part.Stage != null && request.is_retold == 0 && call.Player.Get<Stories>().IsRead(story);
    }

    /// <summary>Ends the part in progress. A battle part is cleared by its victory, not by being closed.</summary>
    static Answer End(Call call)
    {
        var journey = call.Player.Get<Journey>();
        var part = QuestMap.Get(call, call.Read<QuestEndPartRequest>().part_id);
        if (journey.Current.id != part.Id)
            throw new Refusal(AppStatus.Ignore, $"part {part.Id} is not in progress");
        if (part.Stage == null)
            Clear(call, part.Id);
        journey.Current = new() { team = journey.Current.team };
        return new() { journey.Current.Record(call) };
    }

    /// <summary>A part without a duel is over with its last story: the game may be closed before it says so itself.</summary>
    public static void ClearIfRead(Call call)
    {
        var save = call.Player.Get<Journey>().Current;
        if (save is { id: > 0, battle: BattleStatus.NONE } && save.stories.TrueForAll(story => story.status == StepStatus.END))
            Clear(call, save.id);
    }

    /// <summary>Only the first time counts.</summary>
    public static void Clear(Call call, int part)
    {
        var journey = call.Player.Get<Journey>();
        if (journey.IsCleared(part))
            return;
        var hadSecretMap = QuestMap.HasSecretMap(call);
        Missions.Count(call, Deed.PartClear, change: () => journey.Touch(part).is_clear = true);
        if (!hadSecretMap && QuestMap.HasSecretMap(call))
            Sales.BeginTomorrow(call);
        WeekQuests.OnPartCleared(call, part);
    }

    /// <summary>
    /// For a player who comes home: a part of an event that is over does not go on. What its duel has cost comes by post; the
    /// visit after a duel is kept, and offered by itself.
    /// </summary>
    public static void LeaveEndedEvent(Call call)
    {
        var journey = call.Player.Get<Journey>();
        var save = journey.Current;
        if (
            save.id == 0
            || QuestMap.Get(call, save.id) is not { Quest.event_id: > 0 and var id } part
            || Events.IsRunning(call, id)
        )
            return;
        if (save.battle == BattleStatus.IN_PROGRESS)
            Events.PostDuel(call, id, Battles.Cost(call, part));
        journey.Current = new() { team = save.team };
    }

    static Answer Retire(Call call)
    {
        var journey = call.Player.Get<Journey>();
        if (journey.Current.id == call.Read<QuestRetirePartRequest>().part_id)
        {
            // The visit after its duel is given up with it, or home would offer to resume that the next time.
            if (journey.Current.touch == StepStatus.IN_PROGRESS)
                call.Player.Get<Suggestions>().IsRunning = false;
            journey.Current = new() { team = journey.Current.team };
        }
        return new() { journey.Current.Record(call) };
    }

    static Answer Saves(Call call)
    {
        var save = call.Player.Get<Journey>().Current;
        return new() { save.Record(call), save.BattleRecord(call) };
    }
}
