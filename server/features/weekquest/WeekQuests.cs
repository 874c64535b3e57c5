namespace GameServer;

/// <summary>The weekly orders: each day of the week has its places, and harder orders open by clearing the easier.</summary>
sealed class WeekQuests
{
    /// <summary>Cleared difficulties as "day/difficulty", and those whose opening was seen.</summary>
    public SortedSet<string> Cleared { get; set; } = [];
    public SortedSet<string> Viewed { get; set; } = [];
    public int Running { get; set; }

    /// <summary>Which line each student spoke last after each kind of result: they come in turn, as one evening may bring five of a kind.</summary>
    public SortedDictionary<string, int> LastLines { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["weekQuest/getList"] = call =>
            new() { Map(call, keepsRunningDay: call.Read<WeekQuestGetListRequest>().is_daily_update == 0) };
        routes["weekQuest/start"] = Start;
        routes["weekQuest/end"] = End;
        routes["weekQuest/quickClear"] = Quick;
        routes["weekQuest/retire"] = call =>
        {
            var mine = call.Player.Get<WeekQuests>();
            if (mine.Running == call.Read<WeekQuestRetireRequest>().week_quest_id)
                mine.Running = 0;
            return new() { Save(call) };
        };
        routes["weekQuest/resetCount"] = BuyAp;
        routes["weekQuest/viewUnlock"] = call =>
        {
            var seen = call.Read<WeekQuestViewUnlockRequest>();
            if (seen is { week_no: >= 0 and <= 6, difficulty_type: >= 1 and <= 3 })
                call.Player.Get<WeekQuests>().Viewed.Add($"{seen.week_no}/{seen.difficulty_type}");
            return [];
        };
    }

    static WeekQuestRules RulesOf(Call call) => call.Game.Rules.Get<WeekQuestRules>("weekquest");

    static bool IsOpen(Call call, int weekday) => weekday == Today.Of(call).Weekday || RulesOf(call).all_open.IsOn(call);

    /// <summary>Its day has come, and the player has unlocked its difficulty.</summary>
    public static bool IsPlayable(Call call, MasterWeekQuest.List quest) =>
        IsOpen(call, quest.week_no) && call.Player.Look<WeekQuests>().IsUnlocked(call, quest.week_no, quest.difficulty_type);

    static int BoostRate(Call call) => RulesOf(call).boost.IsOn(call) ? RulesOf(call).boost_rate : 100;

    static int ApPrice(Call call) =>
        Math.Max(
            1,
            RulesOf(call).cheap_ap.IsOn(call)
                ? RulesOf(call).cheap_ap_cost
                : call.Game.Rules.Setting(ServerSettingType.WeekApRecoveryHc)
        );

    /// <summary>A place's first order comes from the student of that weekday, the next from two students further on.</summary>
    static int AskerOf(Call call, MasterWeekQuest.List quest)
    {
        var people = call.Game.Tables.All<MasterCharacter.List>().FindAll(character => character.type == 1);
        return people.Count == 0 ? 0 : people[(quest.week_no + IndexOf(quest.week_quest_id) * 2) % people.Count].character_id;
    }

    /// <summary>Which of its place's orders it is; their ids are a hundred apart.</summary>
    public static int IndexOf(int week_quest_id) => week_quest_id / 100;

    public static int ApLeft(Call call) =>
        Math.Max(0, RulesOf(call).max_ap + Today.Of(call)["week_ap_bought"] - Today.Of(call)["week_ap"]);

    bool IsUnlocked(Call call, int day, int difficulty) =>
        difficulty <= 1
        || Cleared.Contains($"{day}/{difficulty - 1}")
            && (!RulesOf(call).gates.TryGetValue(difficulty, out var part) || call.Player.Look<Journey>().IsCleared(part));

    /// <summary>The order in progress, and what the app's icon on home shows: something new to see, or every day open.</summary>
    public static WeekQuestSave Save(Call call) =>
        new()
        {
            week_quest_id = call.Player.Get<WeekQuests>().Running,
            is_new_open = HasNews(call) ? 1 : 0,
            is_full_open = RulesOf(call).all_open.IsOn(call) ? 1 : 0,
        };

    /// <summary>Gives notice when a story part has opened a harder difficulty of a day that can be played now.</summary>
    public static void OnPartCleared(Call call, int part)
    {
        if (RulesOf(call).gates.ContainsValue(part) && HasNews(call))
            call.Notices.Add(ToastType.WeekQuest);
    }

    public static bool HasNews(Call call) => call.Game.Tables.All<MasterWeekQuest.List>().Exists(quest => IsUnseen(call, quest));

    /// <summary>Its difficulty was unlocked after the player last looked at the map of that day.</summary>
    static bool IsUnseen(Call call, MasterWeekQuest.List quest) =>
        quest.difficulty_type > 1
        && !call.Player.Look<WeekQuests>().Viewed.Contains($"{quest.week_no}/{quest.difficulty_type}")
        && IsPlayable(call, quest);

    /// <summary>The open days; for a client that resumes, also the day of the order that it has not finished.</summary>
    static WeekQuestMap Map(Call call, bool keepsRunningDay = false)
    {
        var mine = call.Player.Get<WeekQuests>();
        var rules = RulesOf(call);
        var runningDay = keepsRunningDay ? call.Game.Tables.Find<MasterWeekQuest.List>(mine.Running)?.week_no : null;
        WeekQuestMap.Week.Difficulty Level(int day, int level) =>
            new()
            {
                difficulty_type = level,
                unlock = mine.IsUnlocked(call, day, level) ? 1 : 0,
                is_clear = mine.Cleared.Contains($"{day}/{level}") ? 1 : 0,
                is_view = level == 1 || mine.Viewed.Contains($"{day}/{level}") ? 1 : 0,
            };
        WeekQuestMap.Week.Location.WeekQuest Order(MasterWeekQuest.List quest) =>
            new()
            {
                week_quest_id = quest.week_quest_id,
                order_id = rules.asks.GetValueOrDefault(quest.location_id, []).ElementAtOrDefault(IndexOf(quest.week_quest_id)),
                character_id = AskerOf(call, quest),
                cost_week_ap = rules.cost,
                max_life = rules.life,
                reward =
                [
                    .. quest.reward.Select(reward => new WeekQuestMap.Week.Location.WeekQuest.Reward
                    {
                        item_id = reward.item_id,
                    }),
                ],
            };
        WeekQuestMap.Week.Location Place(int location, int level, IEnumerable<MasterWeekQuest.List> quests) =>
            new()
            {
                location_id = location,
                location_code = call.Game.Tables.Find<MasterLocation.List>(location)?.location_code ?? "",
                difficulty_type = level,
                week_quest = [.. quests.Select(Order)],
            };
        return new()
        {
            all_release = rules.all_open.Release(call),
            all_close = rules.all_open.Close(call),
            boost_release = rules.boost.Release(call),
            boost_close = rules.boost.Close(call),
            boost_rate = BoostRate(call),
            week_ap = ApLeft(call),
            max_week_ap = rules.max_ap,
            week_ap_recovery_cost = ApPrice(call),
            week_ap_recovery_release = rules.cheap_ap.Release(call),
            week_ap_recovery_close = rules.cheap_ap.Close(call),
            week =
            [
                .. call
                    .Game.Tables.All<MasterWeekQuest.List>()
                    .Where(quest => IsOpen(call, quest.week_no) || quest.week_no == runningDay)
                    .GroupBy(quest => quest.week_no)
                    .OrderBy(day => day.Key)
                    .Select(day => new WeekQuestMap.Week
                    {
                        week_no = day.Key,
                        sin = rules.sins[day.Key % rules.sins.Length],
                        difficulty =
                        [
                            .. day.Select(quest => quest.difficulty_type)
                                .Distinct()
                                .Order()
                                .Select(level => Level(day.Key, level)),
                        ],
                        location =
                        [
                            .. day.GroupBy(quest => (quest.location_id, quest.difficulty_type))
                                .Select(place => Place(place.Key.location_id, place.Key.difficulty_type, place)),
                        ],
                    }),
            ],
        };
    }

    static MasterWeekQuest.List Get(Call call, int id)
    {
        var quest = call.Game.Tables.Get<MasterWeekQuest.List>(id);
        if (!IsPlayable(call, quest))
            throw new Refusal(AppStatus.Ignore, $"order {quest.week_quest_id} is closed today");
        return quest;
    }

    static void PayAp(Call call, int count)
    {
        var cost = (long)RulesOf(call).cost * count;
        if (ApLeft(call) < cost)
            throw new Refusal(AppStatus.Ignore, "not enough weekly AP");
        Today.Of(call)["week_ap"] += (int)cost;
    }

    static Answer Start(Call call)
    {
        var quest = Get(call, call.Read<WeekQuestStartRequest>().week_quest_id);
        PayAp(call, 1);
        call.Player.Get<WeekQuests>().Running = quest.week_quest_id;
        Today.Of(call)["week_started"] = 1;
        return new() { Save(call) };
    }

    static Answer End(Call call)
    {
        var mine = call.Player.Get<WeekQuests>();
        var request = call.Read<WeekQuestEndRequest>();
        var quest = call.Game.Tables.Get<MasterWeekQuest.List>(request.week_quest_id);
        if (mine.Running != quest.week_quest_id)
            throw new Refusal(AppStatus.Ignore, "this order is not running");
        mine.Running = 0;
        return Result(
            call,
            quest,
            Math.Clamp(request.success_count, 0, RulesOf(call).full),
            1,
            Today.Of(call)["week_started"] == 0
        );
    }

    static Answer Quick(Call call)
    {
        const int asVip = 1;
        var request = call.Read<WeekQuestQuickClearRequest>();
        var quest = Get(call, request.week_quest_id);
        var count = request.count;
        var isFree = request.skip_type == asVip;
        // VIP may have ended since the game named the price.
        if (isFree && !Subscription.IsVip(call))
            throw new Refusal(AppStatus.Ignore, "only VIP skips for no gems");
        if (count is < 1 or > 99 || !call.Player.Get<WeekQuests>().Cleared.Contains($"{quest.week_no}/{quest.difficulty_type}"))
            throw new Refusal(AppStatus.Ignore, "this order cannot be skipped");
        PayAp(call, count);
        if (!isFree)
            call.Player.Get<Items>()
                .Pay(ItemId.Premium, (long)count * call.Game.Rules.Setting(ServerSettingType.WeekQuestSkipCost));
        return Result(call, quest, RulesOf(call).full, count, isSkipped: true);
    }

    static Answer Result(
        Call call,
        MasterWeekQuest.List quest,
        int success,
        int times,
        bool hasDayTurned = false,
        bool isSkipped = false
    )
    {
        var mine = call.Player.Get<WeekQuests>();
        var rules = RulesOf(call);
        var each =
            success * times * rules.reward[Math.Clamp(quest.difficulty_type, 0, rules.reward.Length - 1)] * BoostRate(call) / 100;
        var rewards =
            each == 0 ? [] : quest.reward.Select(reward => new Reward { item_id = reward.item_id, count = each }).ToList();
        foreach (var reward in rewards)
            Rewards.Give(call, reward);
        if (success >= rules.full)
            mine.Cleared.Add($"{quest.week_no}/{quest.difficulty_type}");
        if (success > 0)
            Missions.Count(call, Deed.WeekQuest, times);
        const int pleased = 8,
            disappointed = 15;
        var asker = AskerOf(call, quest);
        var line = mine.NextLine(call, asker, success > 0, isSkipped);
        return new()
        {
            Map(call),
            new WeekQuestResult
            {
                character_id = asker,
                text = line.text.For(call),
                voice_code = line.voice,
                motion_type = success > 0 ? pleased : disappointed,
                boost_rate = BoostRate(call),
                is_daily_update = hasDayTurned ? 1 : 0,
                reward =
                [
                    .. rewards.Select(reward => new WeekQuestResult.Reward { item_id = reward.item_id, count = reward.count }),
                ],
            },
            Save(call),
        };
    }

    WeekQuestLine NextLine(Call call, int asker, bool isWon, bool isSkipped)
    {
        var lines = call
            .Game.Rules.Get<List<WeekQuestLine>>("weekquest_line")
            .FindAll(one => one.character_id == asker && one.is_won == isWon && one.is_skipped == isSkipped);
        if (lines.Count == 0)
            return new();
        var kind = $"{asker}/{isWon}/{isSkipped}";
        LastLines[kind] = LastLines.TryGetValue(kind, out var last)
            ? (last + 1) % lines.Count
            : call.Game.Random.Next(lines.Count);
        return lines[LastLines[kind]];
    }

    static Answer BuyAp(Call call)
    {
        var count = call.Read<WeekQuestResetCountRequest>().quantity;
        if (count < 1 || count > RulesOf(call).max_ap - ApLeft(call))
            throw new Refusal(AppStatus.Ignore, "nothing to recover");
        call.Player.Get<Items>().Pay(ItemId.Premium, (long)count * ApPrice(call));
        Today.Of(call)["week_ap_bought"] += count;
        return new() { Map(call) };
    }
}
