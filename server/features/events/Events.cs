namespace GameServer;

/// <summary>Events in time, their points and rewards.</summary>
sealed partial class Events
{
    const int FullRate = 100;

    /// <summary>Points collected in each event.</summary>
    public SortedDictionary<int, long> Points { get; set; } = [];

    /// <summary>Fetched rewards by <see cref="IdOf"/>.</summary>
    public SortedSet<int> Received { get; set; } = [];
    public SortedSet<int> RankingSeen { get; set; } = [];
    public SortedSet<int> UrlViewed { get; set; } = [];

    /// <summary>Ended events whose ranking reward was sent.</summary>
    public SortedSet<int> Settled { get; set; } = [];

    /// <summary>When the run of each event began to which all this belongs: events come round again.</summary>
    public SortedDictionary<int, string> Runs { get; set; } = [];

    /// <summary>Until when, in ticks, no event begins or ends.</summary>
    public long SettledUntil { get; set; }

    /// <summary>A point reward as the player's documents and the client name it.</summary>
    static int IdOf(int eventId, EventRules.Hunt reward) => eventId * 1000 + reward.no;

    static EventRules RulesOf(Call call) => call.Game.Rules.Get<EventRules>("event");

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/receiveHuntEventReward"] = Receive;
        routes["info/viewEventUrl"] = call =>
            See(call, call.Read<InfoViewEventUrlRequest>().event_id, call.Player.Get<Events>().UrlViewed);
        routes["ranking/viewPopup"] = call =>
            See(call, call.Read<RankingViewPopupRequest>().event_id, call.Player.Get<Events>().RankingSeen);
        routes["ranking/getList"] = Rankings.Get;
        Revivals.Add(routes);
    }

    static Answer See(Call call, int id, SortedSet<int> seen)
    {
        seen.Add(call.Game.Tables.Get<MasterEvent.List>(id).id);
        return [];
    }

    /// <summary>An event with a page, points and a map of its own.</summary>
    public static bool HasTop(MasterEvent.List row) =>
        (EventType)row.type is EventType.Normal or EventType.CharacterBirthDay or EventType.BoxGacha;

    static bool HasDrawers(MasterEvent.List row) => row.type == (int)EventType.BoxGacha;

    /// <summary>An event that was added for a coming round has not.</summary>
    public static bool HasBegun(Call call, MasterEvent.List row) => !(Wire.Date(row.start) > call.Now);

    public static bool HasBegun(Call call, int id) =>
        call.Game.Tables.Find<MasterEvent.List>(id) is { } row && HasBegun(call, row);

    public static bool IsInTime(Call call, MasterEvent.List row) => call.IsWithin(row.start, row.end);

    public static bool IsInTime(Call call, int id) =>
        call.Game.Tables.Find<MasterEvent.List>(id) is { } row && IsInTime(call, row);

    public static Words TitleOf(Call call, int id) =>
        Words.Of(language => call.Game.Tables.All<MasterEvent.List>(language).Find(row => row.id == id)?.title);

    public static bool IsOver(Call call, MasterEvent.List row) => Wire.Date(row.end) <= call.Now;

    /// <summary>An event runs in its own time, and again while the player re-runs it.</summary>
    public static bool IsRunning(Call call, int id) =>
        call.Game.Tables.Find<MasterEvent.List>(id) is { } row && (IsInTime(call, row) || Revivals.IsRunning(call, id));

    /// <summary>It is the first day of a run.</summary>
    public static bool BeginsNow(Call call, MasterEvent.List row) =>
        Wire.Date(row.start) is { } start && start <= call.Now && call.Now < start.AddDays(1);

    public static DateTimeOffset? EndOf(Call call, MasterEvent.List row) =>
        Revivals.IsRunning(call, row.id) ? Revivals.EndOf(call, row.id) : Wire.Date(row.end);

    /// <summary>Event items won in battle count as points, for the rewards and for the ranking.</summary>
    public static void CountPoints(Call call, IEnumerable<KeyValuePair<int, int>> items)
    {
        foreach (var (item, count) in items)
        {
            if (call.Game.Tables.Find<MasterEventItem.List>(item) is not { event_id: > 0 } row || !IsRunning(call, row.event_id))
                continue;
            var points = call.Player.Get<Events>().Points;
            points[row.event_id] = points.GetValueOrDefault(row.event_id) + count;
            if (IsInTime(call, call.Game.Tables.Find<MasterEvent.List>(row.event_id)!))
                Rankings.Set(call, call.Game.Tables.Find<MasterEvent.List>(row.event_id)!, call.Player.Id, points[row.event_id]);
        }
    }

    /// <summary>The result of a ranking is shown for some days after the event; longer for a player who has not seen it.</summary>
    static bool HasJustEnded(Call call, MasterEvent.List row) =>
        IsOver(call, row)
        && Wire.Date(row.end) > call.Now.AddDays(call.Player.Get<Events>().RankingSeen.Contains(row.id) ? -3 : -14)
        && call.Player.Get<Events>().Points.GetValueOrDefault(row.id) > 0;

    /// <summary>
    /// Puts into the post box, each once, the rewards of ended rankings and the point rewards that can no longer be claimed;
    /// and clears the table for events that have come round.
    /// </summary>
    public static void Settle(Call call)
    {
        if (call.Player.Look<Events>().SettledUntil > call.Now.UtcTicks)
            return;
        var mine = call.Player.Get<Events>();
        Townsfolk.Play(call);
        // Nothing is to do again before the next event starts, a running one ends or the time to claim is over.
        mine.SettledUntil = call
            .Game.Tables.All<MasterEvent.List>()
            .SelectMany(row => new[] { Wire.Date(row.start), Wire.Date(row.end), ClaimEndOf(call, row) })
            .Where(time => time > call.Now)
            .Append(call.Game.Tables.ValidUntil)
            .Append(Today.Of(call).End)
            .Append(Today.Of(call).MidnightAfter(call.Now))
            .Min()!
            .Value.UtcTicks;
        foreach (var row in call.Game.Tables.All<MasterEvent.List>())
        {
            var run = mine.Runs.GetValueOrDefault(row.id, row.start);
            var hasComeRound = run != row.start;
            if (hasComeRound || IsOver(call, row))
                mine.PostPrizes(call, row, run);
            if (hasComeRound || ClaimEndOf(call, row) <= call.Now)
                mine.PostUnclaimed(call, row);
            // The player's birthday is no run of the calendar: it starts afresh on its own day.
            if (hasComeRound && !Birthdays.IsEvent(call, row.id))
            {
                PostUnopened(call, row);
                mine.Forget(call, row.id);
            }
            mine.Runs[row.id] = row.start;
        }
        // An event or a birthday that began since the day's first call brings its login bonus today.
        LoginBonuses.Stamp(call, daysAway: 0);
    }

    /// <summary>What the player's place in the ranking of an ended run has won.</summary>
    void PostPrizes(Call call, MasterEvent.List row, string run)
    {
        if (!Points.ContainsKey(row.id) || !Settled.Add(row.id))
            return;
        if (run != row.start)
            Townsfolk.PlayToEnd(call, row, run);
        var message = RulesOf(call).ranking_message.Naming(TitleOf(call, row.id));
        foreach (var prize in Rankings.BandOf(call, row.id, run)?.PrizesIn(call.Game, row.id) ?? [])
            Presents.Send(call, RulesOf(call).ranking_title, message, prize);
    }

    /// <summary>The point rewards that are reached and not fetched.</summary>
    IEnumerable<EventRules.Hunt> Unclaimed(Call call, MasterEvent.List row) =>
        Points.TryGetValue(row.id, out var points)
            ? PointRewards(call, row).Where(reward => reward.point <= points && !Received.Contains(IdOf(row.id, reward)))
            : [];

    void PostUnclaimed(Call call, MasterEvent.List row)
    {
        var left = Unclaimed(call, row).ToList();
        Received.UnionWith(left.Select(reward => IdOf(row.id, reward)));
        Presents.SendAll(
            call,
            RulesOf(call).point_title,
            RulesOf(call).point_message.Naming(TitleOf(call, row.id)),
            left.Select(reward => reward.reward.For(call.Game))
        );
    }

    /// <summary>Points that were never spent on letters are about to be forgotten.</summary>
    static void PostUnopened(Call call, MasterEvent.List row)
    {
        var letters = BoxGachas.Payable(call, row.id);
        var each = RulesOf(call).unopened_letter.For(call.Game);
        if (letters > 0)
            Presents.Send(
                call,
                TitleOf(call, row.id),
                RulesOf(call).unopened_message.Naming(TitleOf(call, row.id)),
                new() { item_id = each.item_id, count = each.count * letters }
            );
    }

    /// <summary>Gives back what a duel has cost that outlasted its event.</summary>
    public static void PostDuel(Call call, int id, IEnumerable<Reward> cost) =>
        Presents.SendAll(call, TitleOf(call, id), RulesOf(call).duel_message.Naming(TitleOf(call, id)), cost);

    /// <summary>Points, rewards and boxes start afresh; what was played and read stays.</summary>
    void Forget(Call call, int id)
    {
        Points.Remove(id);
        Settled.Remove(id);
        RankingSeen.Remove(id);
        Received.RemoveWhere(reward => reward / 1000 == id);
        BoxGachas.Forget(call, id);
        Gachas.Forget(call, id);
        Revivals.Renew(call, id);
        foreach (var item in call.Game.Tables.All<MasterEventItem.List>().Where(item => item.event_id == id))
            call.Player.Get<Items>().Set(item.item_id, 0);
    }

    /// <summary>The rewards for points. Where they repeat, a whole page always lies ahead of the player.</summary>
    public static List<EventRules.Hunt> HuntOf(Call call, int id)
    {
        var rules = RulesOf(call);
        List<EventRules.Hunt> hunt =
        [
            .. rules.hunt.Where(hunt => hunt.event_id == 0 || hunt.event_id == id).OrderBy(hunt => hunt.point),
        ];
        if (rules.encore.event_id != id)
            return hunt;
        var points = call.Player.Look<Events>().Points.GetValueOrDefault(id);
        for (
            var i = 0;
            hunt.Count < MostRewards && (hunt.Count % RewardsPerPage != 0 || hunt[^RewardsPerPage].point <= points);
            i++
        )
            hunt.Add(
                new()
                {
                    no = rules.encore.no + i,
                    point = rules.encore.from + rules.encore.points * (i + 1),
                    reward = rules.encore.rewards[i % rules.encore.rewards.Count],
                    is_loop = true,
                }
            );
        return hunt;
    }

    /// <summary>The points of an event with drawers are for spending: nothing is given for having many.</summary>
    static List<EventRules.Hunt> PointRewards(Call call, MasterEvent.List row) => HasDrawers(row) ? [] : HuntOf(call, row.id);

    /// <summary>A re-run's rewards wait until the event comes round again, others for some days after the end.</summary>
    public static DateTimeOffset? ClaimEndOf(Call call, MasterEvent.List row) =>
        Revivals.LatestEnd(call, row) is { } rerunEnd
            ? Wire.Date(row.next_start) ?? rerunEnd.AddDays(RulesOf(call).claim_days)
            : Wire.Date(row.end)?.AddDays(RulesOf(call).claim_days);

    /// <summary>An ended event stays in view while a player who took part can still claim its rewards.</summary>
    public static bool IsClaimTime(Call call, MasterEvent.List row) =>
        (Revivals.LatestEnd(call, row) ?? Wire.Date(row.end)) is { } end
        && end <= call.Now
        && call.Now < end.AddDays(RulesOf(call).claim_days)
        && call.Player.Get<Events>().Points.GetValueOrDefault(row.id) > 0;

    /// <summary>The next run is so near that its page counts down to it.</summary>
    public static bool IsAnnounced(Call call, MasterEvent.List row) =>
        Wire.Date(row.next_start) <= call.Now.AddDays(RulesOf(call).announce_days) && !IsRunning(call, row.id);

    /// <summary>Percent of the usual points that duels give in the days of the event's boost.</summary>
    public static int BoostRate(Call call, int id)
    {
        if (call.Game.Tables.Find<MasterEvent.List>(id) is not { } row)
            return FullRate;
        var (start, end) = BoostOf(call, row);
        return start <= call.Now && call.Now < end ? RulesOf(call).boost.percent : FullRate;
    }

    static (DateTimeOffset? Start, DateTimeOffset? End) BoostOf(Call call, MasterEvent.List row)
    {
        var start = Wire.Date(row.start)?.AddDays(RulesOf(call).boost.after_days);
        return (start, start?.AddDays(RulesOf(call).boost.days));
    }

    /// <summary>The same for a player who owns a featured card. Both add up.</summary>
    public static int SpecialRate(Call call, int id) =>
        call.Player.Get<Cards>().All.Exists(card => call.Game.Tables.Card(card.type, card.row.card_id)?.event_id == id)
            ? RulesOf(call).featured_card_percent
            : FullRate;

    static Answer Receive(Call call)
    {
        const int received = 1,
            over = 2;
        var mine = call.Player.Get<Events>();
        var result = new HuntEventRewardResult { status = received };
        List<LoginBonusResult.List> given = [];
        foreach (
            var id in call.Read<InfoReceiveHuntEventRewardRequest>().hunt_event_reward.Select(entry => entry.reward_id).Distinct()
        )
        {
            var row = call.Game.Tables.Get<MasterEvent.List>(id / 1000);
            if (
                PointRewards(call, row).Find(reward => IdOf(row.id, reward) == id) is not { } reward
                || mine.Points.GetValueOrDefault(row.id) < reward.point
            )
                throw new Refusal(AppStatus.Ignore, $"reward {id} is not earned");
            if (call.Now >= ClaimEndOf(call, row))
                result.status = over;
            else if (mine.Received.Add(id))
                given.Add(Rewards.GiveDue(call, reward.reward.For(call.Game)));
        }
        result.list = [.. given];
        return new() { result };
    }
}
