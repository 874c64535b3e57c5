namespace GameServer;

/// <summary>What the event tables leave open, from the file event.json.</summary>
sealed class EventRules
{
    /// <summary>Rewards for collected points, the same for every event unless it has its own.</summary>
    public List<Hunt> hunt = [];
    public List<Band> ranking = [];

    /// <summary>How to play, and how the drawers work.</summary>
    public List<Page> pages = [],
        drawer_pages = [];
    public Words ranking_title = new();
    public int revival_days = 7;
    public int revival_cost = 100;

    public sealed class Hunt
    {
        /// <summary>0 for every event.</summary>
        public int event_id;
        public int point;
        public LoginBonusRule.Day reward = new();
    }

    public static IEnumerable<object> Texts(Call call, List<Page> pages) =>
        pages.Select(
            (page, i) =>
                new
                {
                    page = i + 1,
                    message = page.text.For(call),
                    start = "",
                    end = "",
                }
        );

    public sealed class Page
    {
        public Words text = new();
    }

    public sealed class Band
    {
        public int top,
            bottom;
        public LoginBonusRule.Day reward = new();
    }
}

/// <summary>Events in time, their points and rewards.</summary>
sealed class Events
{
    const int Normal = 1,
        Box = 6;
    const int RewardsPerPage = 10;

    /// <summary>Points collected in each event.</summary>
    public SortedDictionary<int, long> Points { get; set; } = [];

    /// <summary>Fetched rewards as event × 1000 + number.</summary>
    public SortedSet<int> Received { get; set; } = [];
    public SortedSet<int> RankingSeen { get; set; } = [];
    public SortedSet<int> UrlViewed { get; set; } = [];

    /// <summary>Ended events whose ranking reward was sent.</summary>
    public SortedSet<int> Settled { get; set; } = [];

    /// <summary>When the run of each event began to which all this belongs: events come round again.</summary>
    public SortedDictionary<int, string> Runs { get; set; } = [];

    /// <summary>Until when, in ticks, no event begins or ends.</summary>
    public long SettledUntil { get; set; }

    static EventRules RulesOf(Call call) => call.Game.Rules.Get<EventRules>("event");

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/receiveHuntEventReward"] = Receive;
        routes["info/viewEventUrl"] = call => See(call, call.Player.Get<Events>().UrlViewed);
        routes["ranking/viewPopup"] = call => See(call, call.Player.Get<Events>().RankingSeen);
        routes["ranking/getList"] = Rankings.Get;
        Revivals.Add(routes);
    }

    static Answer See(Call call, SortedSet<int> seen)
    {
        seen.Add(call.Game.Tables.Get<EventMaster>(call.Int("event_id")).id);
        return [];
    }

    public static bool IsInTime(Call call, EventMaster row) => call.IsWithin(row.start, row.end);

    public static Words TitleOf(Call call, int id)
    {
        string In(int language) =>
            call.Game.Tables.Rows<EventMaster>(EventMaster.Table, language).Find(row => row.id == id)?.title ?? "";
        return new()
        {
            ja = In(1),
            en = In(2),
            zh = In(3),
            ko = In(4),
        };
    }

    public static bool IsOver(Call call, EventMaster row) => Wire.Date(row.end) <= call.Now;

    /// <summary>An event runs in its own time, and again while the player re-runs it.</summary>
    public static bool IsRunning(Call call, int id) =>
        call.Game.Tables.Find<EventMaster>(id) is { } row && (IsInTime(call, row) || Revivals.IsRunning(call, id));

    public static DateTimeOffset? EndOf(Call call, EventMaster row) =>
        Revivals.IsRunning(call, row.id) ? Revivals.EndOf(call, row.id) : Wire.Date(row.end);

    /// <summary>Event items won in battle count as points, for the rewards and for the ranking.</summary>
    public static void CountPoints(Call call, IEnumerable<KeyValuePair<int, int>> items)
    {
        foreach (var (item, count) in items)
        {
            if (call.Game.Tables.Find<EventItemMaster>(item) is not { event_id: > 0 } row || !IsRunning(call, row.event_id))
                continue;
            var points = call.Player.Get<Events>().Points;
            points[row.event_id] = points.GetValueOrDefault(row.event_id) + count;
            if (IsInTime(call, call.Game.Tables.Find<EventMaster>(row.event_id)!))
                Rankings.Set(call, call.Game.Tables.Find<EventMaster>(row.event_id)!, call.Player.Id, points[row.event_id]);
        }
    }

    public static object Record(Call call) =>
        Wire.List(
            call.Game.Tables.All<EventMaster>()
                .Where(row => row.type is Normal or Box && (IsRunning(call, row.id) || HasJustEnded(call, row)))
                .Select(row => Row(call, row))
        );

    /// <summary>The result of a ranking is shown for some days after the event; longer for a player who has not seen it.</summary>
    static bool HasJustEnded(Call call, EventMaster row) =>
        IsOver(call, row)
        && Wire.Date(row.end) > call.Now.AddDays(call.Player.Get<Events>().RankingSeen.Contains(row.id) ? -3 : -14)
        && call.Player.Get<Events>().Points.GetValueOrDefault(row.id) > 0;

    /// <summary>Puts the rewards of ended rankings into the post box, each once, and clears the table for events that have come round.</summary>
    public static void Settle(Call call)
    {
        if (call.Player.Look<Events>().SettledUntil > call.Now.UtcTicks)
            return;
        var mine = call.Player.Get<Events>();
        Townsfolk.Play(call);
        // Nothing is to do again before the next event starts or a running one ends.
        mine.SettledUntil = call
            .Game.Tables.All<EventMaster>()
            .SelectMany(row => new[] { Wire.Date(row.start), Wire.Date(row.end) })
            .Where(time => time > call.Now)
            .Append(call.Game.Tables.ValidUntil)
            .Append(Today.Of(call).End)
            .Min()!
            .Value.UtcTicks;
        foreach (var row in call.Game.Tables.All<EventMaster>())
        {
            var run = mine.Runs.GetValueOrDefault(row.id, row.start);
            if (
                (IsOver(call, row) || run != row.start)
                && mine.Points.ContainsKey(row.id)
                && mine.Settled.Add(row.id)
                && Rankings.BandOf(call, row.id, run) is { } band
            )
                Presents.Send(call, RulesOf(call).ranking_title, TitleOf(call, row.id), band.reward.For(call.Game));
            if (run != row.start)
                mine.Forget(call, row.id);
            mine.Runs[row.id] = row.start;
        }
    }

    /// <summary>Points, rewards and boxes start afresh; what was played and read stays.</summary>
    void Forget(Call call, int id)
    {
        Points.Remove(id);
        Settled.Remove(id);
        RankingSeen.Remove(id);
        UrlViewed.Remove(id);
        Received.RemoveWhere(reward => reward / 1000 == id);
        BoxGachas.Forget(call, id);
        Gachas.Forget(call, id);
        foreach (var item in call.Game.Tables.All<EventItemMaster>().Where(item => item.event_id == id))
            call.Player.Get<Items>().Set(item.item_id, 0);
    }

    public static List<EventRules.Hunt> HuntOf(Call call, int id)
    {
        var own = RulesOf(call).hunt.FindAll(hunt => hunt.event_id == id);
        return own.Count > 0 ? own : RulesOf(call).hunt.FindAll(hunt => hunt.event_id == 0);
    }

    public static object Row(Call call, EventMaster row)
    {
        const int running = 2,
            closed = 3,
            rerun = 4;
        var mine = call.Player.Get<Events>();
        var quest = call.Game.Tables.All<QuestMaster>().Find(quest => quest.event_id == row.id);
        var story = quest
            ?.chapter.FirstOrDefault()
            ?.mode.FirstOrDefault()
            ?.part.SelectMany(part => part.scenario)
            .FirstOrDefault();
        var isHunt = call.Game.Tables.All<EventItemMaster>().Exists(item => item.event_id == row.id);
        // The items of a box gacha are for spending: nothing is given for having many.
        var hunt = isHunt && row.type != Box ? HuntOf(call, row.id) : [];
        var end = Wire.Date(EndOf(call, row));
        return new
        {
            row.id,
            title = TitleOf(call, row.id).For(call),
            status = Revivals.IsRunning(call, row.id) ? rerun
            : IsOver(call, row) ? closed
            : running,
            start = row.start,
            end,
            quest_id = quest?.quest_id ?? 0,
            difficult_type_id = 1,
            chapter_no = quest?.chapter.FirstOrDefault()?.no ?? 0,
            is_open = IsRunning(call, row.id) ? 1 : 0,
            url = "",
            is_url_view = mine.UrlViewed.Contains(row.id) ? 1 : 0,
            is_hunt = isHunt ? 1 : 0,
            text = EventRules.Texts(call, RulesOf(call).pages),
            appeal_card = Access.Appeal(
                call,
                call.Game.Tables.All<CharaCardMaster>()
                    .Cast<CardMaster>()
                    .Concat(call.Game.Tables.All<MemoryCardMaster>())
                    .Where(card => card.event_id == row.id)
                    .Select(card => card.card_id)
                    .Concat(
                        call.Game.Tables.All<GachaMaster>()
                            .Where(gacha => gacha.event_id == row.id)
                            .SelectMany(gacha => Chances.Of(call.Game)[gacha.gacha_id].Best)
                    )
            ),
            scenario = story == null
                ? null
                : new { scenario_id = story.id, is_clear = call.Player.Get<Stories>().IsRead(story.id) ? 1 : 0 },
            hunt = new
            {
                point = (int)Math.Min(int.MaxValue, mine.Points.GetValueOrDefault(row.id)),
                special_rate = 100,
                reward_page = 1,
                reward_end = end,
                reward_card = hunt.Select(entry => entry.reward)
                    .Where(reward => reward.card_id > 0)
                    .Select(reward => new
                    {
                        reward.card_id,
                        reward.card_type,
                        reward.card_lv,
                    }),
                reward = hunt.Index()
                    .Chunk(RewardsPerPage)
                    .Select(
                        (page, no) =>
                            new
                            {
                                page_no = no + 1,
                                page_reward = page.Select(entry =>
                                {
                                    var reward = entry.Item.reward.For(call.Game);
                                    return new
                                    {
                                        hunt_event_reward_id = row.id * 1000 + entry.Index,
                                        need_point = entry.Item.point,
                                        reward_item = reward.ItemList(),
                                        reward.card_id,
                                        reward.card_type,
                                        reward.card_lv,
                                        reward_collection = reward.CollectionList(),
                                        is_get = mine.Received.Contains(row.id * 1000 + entry.Index) ? 1 : 0,
                                    };
                                }),
                            }
                    ),
            },
            ranking = Rankings.OfEvent(call, row, RulesOf(call).ranking),
            gacha = new { gacha_id = call.Game.Tables.All<GachaMaster>().Find(gacha => gacha.event_id == row.id)?.gacha_id ?? 0 },
            box_gacha = BoxGachas.Record(call, row.id),
        };
    }

    static Answer Receive(Call call)
    {
        const int received = 1,
            over = 2;
        var mine = call.Player.Get<Events>();
        var status = received;
        foreach (var id in call.List("hunt_event_reward").Select(entry => Call.Int(entry, "reward_id")).Distinct().ToList())
        {
            var hunt = HuntOf(call, id / 1000).ElementAtOrDefault(id % 1000);
            if (
                id < 1000
                || hunt == null
                || call.Game.Tables.Find<EventMaster>(id / 1000)?.type == Box
                || mine.Points.GetValueOrDefault(id / 1000) < hunt.point
            )
                throw new Refusal(Status.Ignore, $"reward {id} is not earned");
            if (!IsRunning(call, id / 1000))
                status = over;
            else if (mine.Received.Add(id))
                Rewards.Give(call, hunt.reward.For(call.Game));
        }
        return new() { ["hunt_event_reward_result"] = new { status } };
    }
}
