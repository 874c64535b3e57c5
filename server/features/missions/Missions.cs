namespace GameServer;

/// <summary>What the player has done, and which rewards were fetched.</summary>
sealed class Missions
{
    public SortedDictionary<int, long> Done { get; set; } = [];
    public SortedSet<int> Received { get; set; } = [];
    public SortedSet<int> ViewedTabs { get; set; } = [];
    public string LastTimeLimit { get; set; } = "";

    public static void Count(Call call, Deed deed, int times = 1)
    {
        if (times <= 0)
            return;
        var mine = call.Player.Get<Missions>();
        mine.Done[(int)deed] = mine.Done.GetValueOrDefault((int)deed) + times;
        Today.Of(call)[$"deed{(int)deed}"] += times;
    }

    /// <summary>Something done once more: it counts for the day alone.</summary>
    public static void CountAgain(Call call, Deed deed) => Today.Of(call)[$"deed{(int)deed}"]++;

    static bool IsDaily(MissionTab.Mission mission) => mission.mission_type == MissionTab.Mission.Daily;

    bool IsReceived(Call call, MissionTab.Mission mission, int order) =>
        IsDaily(mission) ? Today.Of(call)[$"order{order}"] > 0 : Received.Contains(order);

    long Progress(Call call, MissionTab.Mission mission, MissionTab.Order order)
    {
        const int part = 2;
        var player = call.Player;
        var target = order.access.Find(target => target.access_type == part && target.id > 0);
        return (Deed)order.order_type switch
        {
            Deed.DailyOrders => mission.order.Count(other => other != order && IsReceived(call, mission, other.order_id)),
            Deed.PartClear when target != null => player.Get<Journey>().IsCleared(target.id) ? order.need_value : 0,
            Deed.PlayerLevel => player.Get<User>().level,
            Deed.BondLevel when mission.character_id > 0 => player.Get<Bonds>()[mission.character_id].ll,
            Deed.BondLevel => player.Get<Bonds>().All.Values.Select(bond => bond.ll).DefaultIfEmpty(1).Max(),
            Deed.Cards => player.Look<Cards>().All.Count,
            _ when IsDaily(mission) => Today.Of(call)[$"deed{order.order_type}"],
            _ => Done.GetValueOrDefault(order.order_type),
        };
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getMissionTabList"] = call => new() { ["mission_tab"] = TabRecord(call) };
        routes["info/getMissionList"] = call => new() { ["mission"] = Record(call) };
        routes["info/receiveMission"] = Receive;
        routes["info/receiveMissionTimeLimit"] = ReceiveTimeLimit;
        routes["info/viewMission"] = call =>
        {
            call.Player.Get<Missions>().ViewedTabs.Add(call.Game.Tables.Get<MissionTab>(call.Int("mission_tab_id")).id);
            return [];
        };
    }

    IEnumerable<(int Id, int IsNew)> Tabs(Call call) =>
        call.Game.Tables.All<MissionTab>().Select(tab => (tab.id, ViewedTabs.Contains(tab.id) ? 0 : 1));

    static object TabRecord(Call call) =>
        new
        {
            time_limit = Windows(call)
                .Select(window => new { start_time = Wire.Date(window.From), end_time = Wire.Date(window.To) }),
            list = call
                .Player.Get<Missions>()
                .Tabs(call)
                .Select(tab => new
                {
                    mission_tab_id = tab.Id,
                    update_datetime = Wire.Date(call.Now),
                    is_new = tab.IsNew,
                }),
        };

    static object Record(Call call)
    {
        var mine = call.Player.Get<Missions>();
        var tabs = call.Game.Tables.All<MissionTab>();
        return new
        {
            time_limit_ap = call.Game.Rules.Get<MissionRules>("mission").time_limit_ap,
            time_limit_able = OpenWindow(call) != null ? 1 : 0,
            time_limit_last_time = mine.LastTimeLimit,
            list = tabs.SelectMany(tab => tab.mission)
                .Select(mission =>
                {
                    var close = IsDaily(mission) ? Wire.Date(Today.Of(call).End) : null;
                    var orders = mission.order.ConvertAll(order =>
                    {
                        var progress = mine.Progress(call, mission, order);
                        return new
                        {
                            close,
                            order.order_id,
                            progress_value = (int)Math.Min(int.MaxValue, progress),
                            mission_status = mine.IsReceived(call, mission, order.order_id) ? 2
                            : progress >= order.need_value ? 1
                            : 0,
                            is_access_able = 1,
                        };
                    });
                    return new
                    {
                        mission.mission_id,
                        status = orders.TrueForAll(order => order.mission_status == 2) ? 2 : 0,
                        is_access_able = 1,
                        progress_value = orders.Select(order => order.progress_value).DefaultIfEmpty(0).Max(),
                        is_join = 1,
                        order = orders,
                    };
                }),
            tab = mine.Tabs(call).Select(tab => new { mission_tab_id = tab.Id, is_new = tab.IsNew }),
        };
    }

    static Answer Receive(Call call)
    {
        const int received = 1,
            timeOver = 2;
        var mine = call.Player.Get<Missions>();
        var given = new List<object>();
        var rp = 0;
        var isOk = received;
        var ids = call.List("mission").Select(entry => Call.Int(entry, "mission_order_id")).Distinct().ToList();
        var missions = call.Game.Tables.All<MissionTab>().SelectMany(tab => tab.mission).ToList();
        foreach (var id in ids)
        {
            var mission = missions.Find(mission => mission.order.Exists(order => order.order_id == id))
                ?? throw new Refusal(Status.Ignore, $"there is no order {id}");
            var order = mission.order.Find(order => order.order_id == id)!;
            if (mine.IsReceived(call, mission, id))
                continue;
            if (mine.Progress(call, mission, order) < order.need_value)
            {
                isOk = timeOver; // a daily order that was done before the day turned
                continue;
            }
            if (IsDaily(mission))
                Today.Of(call)[$"order{id}"] = 1;
            else
                mine.Received.Add(id);
            rp += order.reward_rp;
            var isLast = mission.order.TrueForAll(other => mine.IsReceived(call, mission, other.order_id));
            foreach (var reward in RewardsOf(mission, order, isLast))
                given.Add(
                    new
                    {
                        reward.item_id,
                        get_count = reward.count,
                        card_result = Rewards.Give(call, reward),
                        reward.collection_id,
                        is_last = isLast ? 1 : 0,
                    }
                );
        }
        Growth.GainRp(call, rp);
        return new()
        {
            ["mission"] = Record(call),
            ["mission_result"] = new
            {
                reward_rp = rp,
                list = given,
                is_ok = isOk,
            },
            ["user"] = Wire.List(call.Player.Get<User>()),
        };
    }

    /// <summary>The order's own rewards, and with the last one those of the whole mission.</summary>
    static IEnumerable<Reward> RewardsOf(MissionTab.Mission mission, MissionTab.Order order, bool isLast) =>
        order
            .reward_item.Concat(order.reward_collection)
            .Append(
                new Reward
                {
                    card_id = order.card_id,
                    card_type = order.card_type,
                    card_lv = order.lv,
                    collection_id = order.collection_id,
                }
            )
            .Concat(
                !isLast
                    ? []
                    :
                    [
                        new Reward
                        {
                            card_id = mission.card_id,
                            card_type = mission.card_type,
                            card_lv = mission.card_lv,
                            collection_id = mission.collection_id,
                        },
                    ]
            )
            .Where(reward => reward.item_id > 0 || reward.card_id > 0 || reward.collection_id > 0);

    static IEnumerable<(DateTimeOffset From, DateTimeOffset To, string Key)> Windows(Call call)
    {
        var midnight = Today.Of(call).End.AddDays(-1).AddHours(-Today.BorderHour);
        return call
            .Game.Rules.Get<MissionRules>("mission")
            .time_limit.Select(window =>
                (midnight.AddHours(window.from_hour), midnight.AddHours(window.to_hour), $"window{window.from_hour}")
            );
    }

    /// <summary>The window whose AP waits now. Each gives once a day, whatever the player does to the device's clock.</summary>
    static string? OpenWindow(Call call) =>
        Windows(call)
            .FirstOrDefault(window => window.From <= call.Now && call.Now < window.To && Today.Of(call)[window.Key] == 0)
            .Key;

    static Answer ReceiveTimeLimit(Call call)
    {
        var mine = call.Player.Get<Missions>();
        var window = OpenWindow(call);
        if (window != null)
        {
            Today.Of(call)[window] = 1;
            mine.LastTimeLimit = Wire.Date(call.Now);
            call.Player.Get<Items>()
                .Add(
                    ItemId.Ap,
                    ShopRules.ForVip(call, call.Game.Rules.Get<MissionRules>("mission").time_limit_ap, vip => vip.tea_break_ap)
                );
        }
        var next = Windows(call)
            .Select(window => window.From)
            .Where(from => from > call.Now)
            .DefaultIfEmpty(Today.Of(call).End)
            .Min();
        return new() { ["mission_time_limit_result"] = new { next_datetime = Wire.Date(next), is_ok = window != null ? 1 : 0 } };
    }
}
