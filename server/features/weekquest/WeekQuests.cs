namespace GameServer;

sealed class WeekQuestMaster : IMaster
{
    public static string Table => "master_week_quest";
    public int Key => week_quest_id;
    public int week_quest_id,
        week_no,
        location_id,
        difficulty_type;
    public List<Reward> reward = [];
}

sealed class LocationMaster : IMaster
{
    public static string Table => "master_location";
    public int Key => location_id;
    public int location_id;
    public string location_code = "";
}

sealed class OrderMaster : IMaster
{
    public static string Table => "master_order";
    public int Key => order_id;
    public int order_id;
}

/// <summary>What the weekly quest tables leave open, from the file weekquest.json.</summary>
sealed class WeekQuestRules
{
    public int max_ap = 5,
        cost = 1,
        life = 3;

    /// <summary>The attribute of each day, Sunday first.</summary>
    public int[] sins = [1, 2, 3, 4, 5, 6, 7];

    /// <summary>Pieces of the reward for each cleared challenge, by difficulty from 1.</summary>
    public int[] reward = [0, 1, 2, 3];

    /// <summary>Challenges that count as the whole order.</summary>
    public int full = 3;
}

/// <summary>The weekly orders: each day of the week has its places, and harder orders open by clearing the easier.</summary>
sealed class WeekQuests
{
    /// <summary>Cleared difficulties as "day/difficulty", and those whose opening was seen.</summary>
    public SortedSet<string> Cleared { get; set; } = [];
    public SortedSet<string> Viewed { get; set; } = [];
    public int Running { get; set; }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["weekQuest/getList"] = call => new() { ["week_quest_map"] = Map(call) };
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
            if (call.Int("week_no") is >= 0 and <= 6 and var day && call.Int("difficulty_type") is >= 1 and <= 3 and var level)
                call.Player.Get<WeekQuests>().Viewed.Add($"{day}/{level}");
            return [];
        };
    }

    static WeekQuestRules RulesOf(Call call) => call.Game.Rules.Get<WeekQuestRules>("weekquest");

    /// <summary>The day of the week in the game's home town, whose clock all players share here.</summary>
    static int DayOfWeek(Call call) => (int)call.Now.AddHours(9).DayOfWeek;

    static int ApLeft(Call call) =>
        Math.Max(0, RulesOf(call).max_ap + Today.Of(call)["week_ap_bought"] - Today.Of(call)["week_ap"]);

    bool IsUnlocked(int day, int difficulty) => difficulty <= 1 || Cleared.Contains($"{day}/{difficulty - 1}");

    public static object Save(Call call, bool isNewOpen = false) =>
        new
        {
            week_quest_id = call.Player.Get<WeekQuests>().Running,
            is_new_open = isNewOpen ? 1 : 0,
            is_full_open = 0,
        };

    static object Map(Call call)
    {
        var mine = call.Player.Get<WeekQuests>();
        var rules = RulesOf(call);
        var orders = call.Game.Tables.All<OrderMaster>();
        // Each day belongs to one of the seven.
        var people = call.Game.Tables.All<CharacterMaster>().FindAll(character => character.type == 1);
        return new
        {
            all_release = "",
            all_close = "",
            boost_release = "",
            boost_close = "",
            boost_rate = 100,
            week_ap = ApLeft(call),
            max_week_ap = rules.max_ap,
            week_ap_recovery_cost = call.Game.Rules.Setting(53),
            week_ap_recovery_release = "",
            week_ap_recovery_close = "",
            week = call
                .Game.Tables.All<WeekQuestMaster>()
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
                            unlock = mine.IsUnlocked(day.Key, level) ? 1 : 0,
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
                                character_id = people.Count == 0 ? 0 : people[day.Key % people.Count].character_id,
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
        if (quest.week_no != DayOfWeek(call) || !call.Player.Get<WeekQuests>().IsUnlocked(quest.week_no, quest.difficulty_type))
            throw new Refusal(Status.Ignore, $"order {quest.week_quest_id} is closed today");
        return quest;
    }

    static void PayAp(Call call, int count)
    {
        var cost = (long)RulesOf(call).cost * count;
        if (ApLeft(call) < cost)
            throw new Refusal(Status.Ignore, "not enough weekly AP");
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
            throw new Refusal(Status.Ignore, "this order is not running");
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
            throw new Refusal(Status.Ignore, "this order cannot be skipped");
        PayAp(call, count);
        if (!isVip)
            call.Player.Get<Items>().Pay(ItemId.Premium, (long)count * call.Game.Rules.Setting(60));
        return Result(call, quest, RulesOf(call).full, count);
    }

    static Answer Result(Call call, WeekQuestMaster quest, int success, int times, bool hasDayTurned = false)
    {
        var mine = call.Player.Get<WeekQuests>();
        var rules = RulesOf(call);
        var each = success * times * rules.reward[Math.Clamp(quest.difficulty_type, 0, rules.reward.Length - 1)];
        var rewards =
            each == 0 ? [] : quest.reward.Select(reward => new Reward { item_id = reward.item_id, count = each }).ToList();
        foreach (var reward in rewards)
            Rewards.Give(call, reward);
        var isNew = success >= rules.full && mine.Cleared.Add($"{quest.week_no}/{quest.difficulty_type}");
        if (success > 0)
            Missions.Count(call, Deed.WeekQuest, times);
        return new()
        {
            ["week_quest_map"] = Map(call),
            ["week_quest_result"] = new
            {
                boost_rate = 100,
                is_daily_update = hasDayTurned ? 1 : 0,
                reward = rewards.Select(reward => new { reward.item_id, reward.count }),
            },
            ["week_quest_save"] = Save(call, isNew && quest.difficulty_type < 3),
        };
    }

    static Answer BuyAp(Call call)
    {
        var count = call.Int("quantity");
        if (count < 1 || count > RulesOf(call).max_ap - ApLeft(call))
            throw new Refusal(Status.Ignore, "nothing to recover");
        call.Player.Get<Items>().Pay(ItemId.Premium, (long)count * Math.Max(1, call.Game.Rules.Setting(53)));
        Today.Of(call)["week_ap_bought"] += count;
        return new() { ["week_quest_map"] = Map(call) };
    }
}
