namespace GameServer;

/// <summary>The weekly orders: each day of the week has its places, and harder orders open by clearing the easier.</summary>
sealed class WeekQuests
{
    /// <summary>Cleared difficulties as "day/difficulty", and those whose opening was seen.</summary>
    public SortedSet<string> Cleared { get; set; } = [];
    public SortedSet<string> Viewed { get; set; } = [];
    public int Running { get; set; }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["weekQuest/getList"] = call =>
            new() { ["week_quest_map"] = Map(call, keepsRunningDay: call.Int("is_daily_update") == 0) };
        routes["weekQuest/start"] = Start;
        routes["weekQuest/end"] = End;
        routes["weekQuest/quickClear"] = Quick;
        routes["weekQuest/retire"] = call =>
        {
            var mine = call.Player.Get<WeekQuests>();
            if (mine.Running == call.Int("week_quest_id"))
                mine.Running = 0;
            return new() { ["week_quest_save"] = Save(call) };
        };
        routes["weekQuest/resetCount"] = BuyAp;
        routes["weekQuest/viewUnlock"] = call =>
        {
            var day = call.Int("week_no");
            var level = call.Int("difficulty_type");
            if (day is >= 0 and <= 6 && level is >= 1 and <= 3)
                call.Player.Get<WeekQuests>().Viewed.Add($"{day}/{level}");
            return [];
        };
    }

    static WeekQuestRules RulesOf(Call call) => call.Game.Rules.Get<WeekQuestRules>("weekquest");

    static bool IsOpen(Call call, int weekday) => weekday == Today.Of(call).Weekday || RulesOf(call).all_open.IsOn(call);

    /// <summary>Its day has come, and the player has unlocked its difficulty.</summary>
    public static bool IsPlayable(Call call, WeekQuestMaster quest) =>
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
    static int AskerOf(Call call, WeekQuestMaster quest)
    {
        var people = call.Game.Tables.All<MasterCharacter.List>().FindAll(character => character.type == 1);
        return people.Count == 0 ? 0 : people[(quest.week_no + quest.week_quest_id / 100 * 2) % people.Count].character_id;
    }

    static int ApLeft(Call call) =>
        Math.Max(0, RulesOf(call).max_ap + Today.Of(call)["week_ap_bought"] - Today.Of(call)["week_ap"]);

    bool IsUnlocked(Call call, int day, int difficulty) =>
        difficulty <= 1
        || Cleared.Contains($"{day}/{difficulty - 1}")
            && (!RulesOf(call).gates.TryGetValue(difficulty, out var part) || call.Player.Look<Journey>().IsCleared(part));

    /// <summary>The order in progress, and what the app's icon on home shows: something new to see, or every day open.</summary>
    public static object Save(Call call) =>
        new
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

    static bool HasNews(Call call) => call.Game.Tables.All<WeekQuestMaster>().Exists(quest => IsUnseen(call, quest));

    /// <summary>Its difficulty was unlocked after the player last looked at the map of that day.</summary>
    static bool IsUnseen(Call call, WeekQuestMaster quest) =>
        quest.difficulty_type > 1
        && !call.Player.Look<WeekQuests>().Viewed.Contains($"{quest.week_no}/{quest.difficulty_type}")
        && IsPlayable(call, quest);

    /// <summary>The open days; for a client that resumes, also the day of the order that it has not finished.</summary>
    static object Map(Call call, bool keepsRunningDay = false)
    {
        var mine = call.Player.Get<WeekQuests>();
        var rules = RulesOf(call);
        var orders = call.Game.Tables.All<OrderMaster>();
        var runningDay = keepsRunningDay ? call.Game.Tables.Find<WeekQuestMaster>(mine.Running)?.week_no : null;
        return new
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
            week = call
                .Game.Tables.All<WeekQuestMaster>()
                .Where(quest => IsOpen(call, quest.week_no) || quest.week_no == runningDay)
                .GroupBy(quest => quest.week_no)
                .OrderBy(day => day.Key)
                .Select(day => new
                {
                    week_no = day.Key,
                    sin = rules.sins[day.Key % rules.sins.Length],
                    difficulty = day.Select(quest => quest.difficulty_type)
                        .Distinct()
                        .Order()
                        .Select(level => new
                        {
                            difficulty_type = level,
                            unlock = mine.IsUnlocked(call, day.Key, level) ? 1 : 0,
                            is_clear = mine.Cleared.Contains($"{day.Key}/{level}") ? 1 : 0,
                            is_view = level == 1 || mine.Viewed.Contains($"{day.Key}/{level}") ? 1 : 0,
                        }),
                    location = day.GroupBy(quest => (quest.location_id, quest.difficulty_type))
                        .Select(place => new
                        {
                            place.Key.location_id,
                            call.Game.Tables.Find<LocationMaster>(place.Key.location_id)?.location_code,
                            place.Key.difficulty_type,
                            week_quest = place.Select(quest => new
                            {
                                quest.week_quest_id,
                                order_id = orders.Count == 0 ? 0 : orders[quest.week_quest_id % orders.Count].order_id,
                                character_id = AskerOf(call, quest),
                                cost_week_ap = rules.cost,
                                max_life = rules.life,
                                reward = quest.reward.Select(reward => new { reward.item_id }),
                            }),
                        }),
                }),
        };
    }

    static WeekQuestMaster Get(Call call)
    {
        var quest = call.Game.Tables.Get<WeekQuestMaster>(call.Int("week_quest_id"));
        if (!IsOpen(call, quest.week_no) || !call.Player.Get<WeekQuests>().IsUnlocked(call, quest.week_no, quest.difficulty_type))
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
        var quest = Get(call);
        PayAp(call, 1);
        call.Player.Get<WeekQuests>().Running = quest.week_quest_id;
        Today.Of(call)["week_started"] = 1;
        return new() { ["week_quest_save"] = Save(call) };
    }

    static Answer End(Call call)
    {
        var mine = call.Player.Get<WeekQuests>();
        var quest = call.Game.Tables.Get<WeekQuestMaster>(call.Int("week_quest_id"));
        if (mine.Running != quest.week_quest_id)
            throw new Refusal(AppStatus.Ignore, "this order is not running");
        mine.Running = 0;
        return Result(
            call,
            quest,
            Math.Clamp(call.Int("success_count"), 0, RulesOf(call).full),
            1,
            Today.Of(call)["week_started"] == 0
        );
    }

    static Answer Quick(Call call)
    {
        const int vip = 1;
        var quest = Get(call);
        var count = call.Int("count");
        var isVip = call.Int("skip_type") == vip && call.Player.Get<User>().is_vip == 1;
        if (count is < 1 or > 99 || !call.Player.Get<WeekQuests>().Cleared.Contains($"{quest.week_no}/{quest.difficulty_type}"))
            throw new Refusal(AppStatus.Ignore, "this order cannot be skipped");
        PayAp(call, count);
        if (!isVip)
            call.Player.Get<Items>()
                .Pay(ItemId.Premium, (long)count * call.Game.Rules.Setting(ServerSettingType.WeekQuestSkipCost));
        return Result(call, quest, RulesOf(call).full, count, isSkipped: true);
    }

    static Answer Result(
        Call call,
        WeekQuestMaster quest,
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
        var lines = call
            .Game.Rules.Get<List<WeekQuestLine>>("weekquest_line")
            .FindAll(one => one.character_id == asker && one.is_won == success > 0 && one.is_skipped == isSkipped);
        var line = lines.Count == 0 ? new() : lines[call.Game.Random.Next(lines.Count)];
        return new()
        {
            ["week_quest_map"] = Map(call),
            ["week_quest_result"] = new
            {
                character_id = asker,
                text = line.text.For(call),
                voice_code = line.voice,
                motion_type = success > 0 ? pleased : disappointed,
                boost_rate = BoostRate(call),
                is_daily_update = hasDayTurned ? 1 : 0,
                reward = rewards.Select(reward => new { reward.item_id, reward.count }),
            },
            ["week_quest_save"] = Save(call),
        };
    }

    static Answer BuyAp(Call call)
    {
        var count = call.Int("quantity");
        if (count < 1 || count > RulesOf(call).max_ap - ApLeft(call))
            throw new Refusal(AppStatus.Ignore, "nothing to recover");
        call.Player.Get<Items>().Pay(ItemId.Premium, (long)count * ApPrice(call));
        Today.Of(call)["week_ap_bought"] += count;
        return new() { ["week_quest_map"] = Map(call) };
    }
}
