namespace GameServer;

/// <summary>What the player has done, and which rewards were fetched.</summary>
sealed class Missions
{
    const int IconIds = 7000;

    public SortedDictionary<int, long> Done { get; set; } = [];
    public SortedSet<int> Received { get; set; } = [];
    public SortedSet<int> ViewedTabs { get; set; } = [];
    public string LastTimeLimit { get; set; } = "";

    /// <summary>The latest run of each event tab that the player has touched.</summary>
    public SortedDictionary<int, MissionRun> Runs { get; set; } = [];

    /// <summary>The player's part in this run; an earlier run's does not count.</summary>
    public MissionRun RunOf(MasterMission.Tab tab, MissionSeason season) =>
        Runs.TryGetValue(tab.id, out var run) && run.StartTicks == season.Start.UtcTicks
            ? run
            : new() { StartTicks = season.Start.UtcTicks };

    /// <summary>The same, for changing it.</summary>
    public MissionRun KeepRun(MasterMission.Tab tab, MissionSeason season) => Runs[tab.id] = RunOf(tab, season);

    /// <param name="change">What else the deed changes that orders look at.</param>
    public static void Count(Call call, Deed deed, int times = 1, Action? change = null)
    {
        if (times > 0)
            Advance(call, deed, () =>
            {
                AddUp(call, deed, times);
                change?.Invoke();
            });
    }

    /// <summary>Makes a change that orders of this kind look at, and announces those that it finishes.</summary>
    public static void Advance(Call call, Deed deed, Action change)
    {
        var open = MissionState
            .All(call)
            .SelectMany(state =>
                state
                    .Master.order.Where(order => (Deed)order.order_type == deed && !state.IsReached(order))
                    .Select(order => (state, order))
            )
            .ToList();
        change();
        // No notice for orders that are finished by logging in.
        if (
            deed != Deed.Login
            && open.Exists(one => !one.state.IsExpired && !one.state.IsLocked && one.state.IsReached(one.order))
        )
            call.Notices.Add(ToastType.Mission);
    }

    static void AddUp(Call call, Deed deed, int times)
    {
        var mine = call.Player.Get<Missions>();
        mine.Done[(int)deed] = mine.Done.GetValueOrDefault((int)deed) + times;
        Today.Of(call)[$"deed{(int)deed}"] += times;
        foreach (var tab in call.Game.Tables.All<MasterMission.Tab>())
            if (MissionSeason.Of(call, tab) is { } season && season.IsOpen(call))
            {
                var done = mine.KeepRun(tab, season).Done;
                done[(int)deed] = done.GetValueOrDefault((int)deed) + times;
                season.CountForAll(call, tab, (int)deed, times);
            }
    }

    /// <summary>Counts the gems that a call has spent, whatever it paid for.</summary>
    public static void CountSpending(Call call) =>
        Count(call, Deed.PremiumSpent, call.Player.Peek<Items>()?.TakePremiumSpent() ?? 0);

    /// <summary>Counts a repetition, which advances only daily orders.</summary>
    public static void CountAgain(Call call, Deed deed) => Today.Of(call)[$"deed{(int)deed}"]++;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getMissionTabList"] = call => new() { TabRecord(call) };
        routes["info/getMissionList"] = call => new() { Record(call) };
        routes["info/receiveMission"] = Receive;
        routes["info/receiveMissionTimeLimit"] = ReceiveTimeLimit;
        routes["info/viewMission"] = call =>
        {
            var mine = call.Player.Get<Missions>();
            var tab = call.Game.Tables.Get<MasterMission.Tab>(call.Read<InfoViewMissionRequest>().mission_tab_id);
            if (MissionSeason.Of(call, tab) is { } season)
                mine.KeepRun(tab, season).IsViewed = true;
            else
                mine.ViewedTabs.Add(tab.id);
            return [];
        };
    }

    /// <summary>
    /// Posts the rewards of event missions that can no longer be claimed. It comes before the day's first deed is counted, as a
    /// new run takes the place of the old one then.
    /// </summary>
    public static void PostUnclaimed(Call call)
    {
        var rewards = new List<Reward>();
        foreach (var tab in call.Game.Tables.All<MasterMission.Tab>())
        {
            if (!call.Player.Look<Missions>().Runs.TryGetValue(tab.id, out var run))
                continue;
            rewards.Clear();
            foreach (var state in MissionState.Of(call, tab, MissionSeason.Of(call, tab, run)).Where(state => state.IsExpired))
            foreach (var order in state.Unclaimed.ToList())
            {
                state.Receive(order);
                rewards.AddRange(RewardsOf(state, order).Select(one => one.Reward));
            }
            var rules = MissionRules.Of(call);
            Presents.SendAll(call, rules.post_title, rules.post_message.Naming(TitleOf(call, tab)), rewards);
        }
    }

    /// <summary>Ended event missions with rewards that can still be claimed.</summary>
    public static IEnumerable<LastClaim> Unclaimed(Call call) =>
        from tab in call.Game.Tables.All<MasterMission.Tab>()
        let season = MissionSeason.Of(call, tab)
        where season?.Close <= call.Now && call.Now < season.RewardClose
        let left = MissionState.Of(call, tab, season).FirstOrDefault(state => state.Unclaimed.Any())
        where left != null
        select new LastClaim(tab.id, TitleOf(call, tab), season.RewardClose, AccessType.Mission, left.Master.mission_id);

    static Words TitleOf(Call call, MasterMission.Tab tab) =>
        Words.Of(language => call.Game.Tables.All<MasterMission.Tab>(language).Find(row => row.id == tab.id)?.title);

    IEnumerable<(int Id, int IsNew)> Tabs(Call call) =>
        from tab in call.Game.Tables.All<MasterMission.Tab>()
        let season = MissionSeason.Of(call, tab)
        where MissionState.Of(call, tab, season).Any(state => state.IsShown)
        let isNew = season == null ? !ViewedTabs.Contains(tab.id) : season.IsOpen(call) && !RunOf(tab, season).IsViewed
        select (tab.id, isNew ? 1 : 0);

    /// <summary>Home's icon for a running co-op mission, called like its tab.</summary>
    public static IEnumerable<EventIcon.List> Icons(Call call) =>
        from tab in call.Game.Tables.All<MasterMission.Tab>()
        from state in MissionState.Of(call, tab, MissionSeason.Of(call, tab))
        where state.IsOfType(MissionType.Cooperation) && state.Season?.IsOpen(call) == true
        select new EventIcon.List
        {
            id = IconIds + state.Master.mission_id,
            sort_no = 300,
            title = TitleOf(call, tab).For(call),
            type = (int)EventIconType.Mission,
            target_id = state.Master.mission_id,
            icon = "missions",
            is_mission_complete = state.IsComplete ? 1 : 0,
            close = Wire.Date(state.Season!.Close),
        };

    static MissionTab TabRecord(Call call) =>
        new()
        {
            time_limit =
            [
                .. Windows(call)
                    .Select(window => new MissionTab.TimeLimit
                    {
                        start_time = Wire.Date(window.From),
                        end_time = Wire.Date(window.To),
                    }),
            ],
            list =
            [
                .. call
                    .Player.Get<Missions>()
                    .Tabs(call)
                    .Select(tab => new MissionTab.List { mission_tab_id = tab.Id, is_new = tab.IsNew }),
            ],
        };

    static Mission Record(Call call)
    {
        var mine = call.Player.Get<Missions>();
        return new()
        {
            time_limit_ap = TeaAp(call),
            time_limit_able = OpenWindow(call) != null ? 1 : 0,
            time_limit_last_time = mine.LastTimeLimit,
            list = [.. MissionState.All(call).Where(state => state.IsShown).Select(state => state.Record())],
            tab = [.. mine.Tabs(call).Select(tab => new Mission.Tab { mission_tab_id = tab.Id, is_new = tab.IsNew })],
        };
    }

    static Answer Receive(Call call)
    {
        const int received = 1,
            timeOver = 2;
        var given = new List<MissionResult.List>();
        var rp = 0;
        var isOk = received;
        var ids = call.Read<InfoReceiveMissionRequest>().mission.Select(entry => entry.mission_order_id).Distinct();
        var missions = MissionState.All(call).ToList();
        // Counter orders last: they may be reached by the others of the same claim.
        var claims = ids.Select(id =>
                missions
                    .SelectMany(state => state.Master.order.Select(order => (State: state, Order: order)))
                    .FirstOrDefault(one => one.Order.order_id == id)
                    is { Order: not null } claim
                    ? claim
                    : throw new Refusal(AppStatus.Ignore, $"there is no order {id}")
            )
            .OrderBy(claim => (Deed)claim.Order.order_type == Deed.DailyOrders);
        foreach (var (state, order) in claims)
        {
            // What was left then has come by post.
            if (state.IsExpired)
            {
                isOk = timeOver;
                continue;
            }
            if (state.IsReceived(order))
                continue;
            if (state.IsLocked)
                throw new Refusal(AppStatus.Ignore, $"order {order.order_id} lies on a locked page");
            // It was a daily one, done before the day turned.
            if (!state.IsReached(order))
            {
                isOk = timeOver;
                continue;
            }
            state.Receive(order);
            rp += order.reward_rp;
            foreach (var (prize, isLast) in RewardsOf(state, order))
            {
                var reward = Rewards.Due(call, prize);
                given.Add(
                    new()
                    {
                        item_id = reward.item_id,
                        get_count = reward.count,
                        card_result = Rewards.Give(call, reward),
                        collection_id = reward.collection_id,
                        // Scraps for an entry that the player has need no entrance: they count with the others.
                        is_last = isLast && reward == prize ? 1 : 0,
                    }
                );
            }
        }
        Growth.GainRp(call, rp);
        return new()
        {
            Record(call),
            new MissionResult
            {
                reward_rp = rp,
                list = [.. given],
                is_ok = isOk,
            },
            call.Player.Get<User>().Record(),
        };
    }

    public static IEnumerable<Reward> RewardsOf(MasterMission.Tab.Mission.Order order) =>
        [
            .. order.reward_item.Select(item => new Reward { item_id = item.item_id, count = item.count }),
            .. order.reward_collection.Select(entry => new Reward { collection_id = entry.collection_id }),
            new()
            {
                card_id = order.card_id,
                card_type = order.card_type,
                card_lv = order.lv,
                collection_id = order.collection_id,
            },
        ];

    /// <summary>The order's own rewards, and with the last one those of the whole mission. The game gives the final ones an entrance.</summary>
    static IEnumerable<(Reward Reward, bool IsLast)> RewardsOf(MissionState state, MasterMission.Tab.Mission.Order order)
    {
        var mission = state.Master;
        var isLastWindow = state.IsOfType(MissionType.TotalCardReward) && order == mission.order[^1];
        Reward prize = new()
        {
            card_id = mission.card_id,
            card_type = mission.card_type,
            card_lv = mission.card_lv,
            collection_id = mission.collection_id,
        };
        return RewardsOf(order)
            .Select(reward => (reward, isLastWindow))
            .Concat(state.IsComplete ? [(prize, true)] : [])
            .Where(one => one.Item1.item_id > 0 || one.Item1.card_id > 0 || one.Item1.collection_id > 0);
    }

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

    static int TeaAp(Call call) => ShopRules.ForVip(call, MissionRules.Of(call).time_limit_ap, vip => vip.tea_break_ap);

    static Answer ReceiveTimeLimit(Call call)
    {
        var mine = call.Player.Get<Missions>();
        var window = OpenWindow(call);
        if (window != null)
        {
            Today.Of(call)[window] = 1;
            mine.LastTimeLimit = Wire.Date(call.Now);
            call.Player.Get<Items>().Add(ItemId.Ap, TeaAp(call));
        }
        var next = Windows(call)
            .Select(window => window.From)
            .Select(from => from > call.Now ? from : from.AddDays(1))
            .DefaultIfEmpty(Today.Of(call).End)
            .Min();
        return new()
        {
            new MissionTimeLimitResult { next_datetime = Wire.Date(next), is_ok = window != null ? 1 : 0 },
        };
    }
}
