namespace GameServer;

/// <summary>Past events that a player opens again for a few days; the first time is free.</summary>
sealed class Revivals
{
    public SortedDictionary<int, Run> Runs { get; set; } = [];
    public SortedSet<int> Viewed { get; set; } = [];
    public SortedSet<int> Selected { get; set; } = [];

    public sealed class Run
    {
        public long start,
            end;
        public int count;
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["event/getRevivalList"] = List;
        routes["event/getRevivalDetail"] = GetDetail;
        routes["event/startRevivalEvent"] = Start;
        routes["event/selectRevival"] = call =>
            Note(
                call,
                call.Read<EventSelectRevivalRequest>().event_list.Select(one => one.id),
                call.Player.Get<Revivals>().Selected
            );
        routes["event/viewRevival"] = call =>
            Note(call, call.Read<EventViewRevivalRequest>().event_list.Select(one => one.id), call.Player.Get<Revivals>().Viewed);
    }

    static Answer Note(Call call, IEnumerable<int> events, SortedSet<int> seen)
    {
        seen.UnionWith(events.Where(id => call.Game.Tables.Find<MasterEvent.List>(id) != null));
        return [];
    }

    /// <summary>Nothing that could be re-run by now is news.</summary>
    public static void KnowAll(Call call)
    {
        var mine = call.Player.Get<Revivals>();
        foreach (var row in call.Game.Tables.All<MasterEvent.List>().Where(row => CanComeBack(call, row)))
        {
            mine.Viewed.Add(row.id);
            mine.Selected.Add(row.id);
        }
    }

    /// <summary>
    /// After each run of its own, an event is news among the re-runs. A re-run that had to give way to it counts as none, so the
    /// next is free.
    /// </summary>
    public static void Renew(Call call, int id)
    {
        var mine = call.Player.Get<Revivals>();
        mine.Viewed.Remove(id);
        mine.Selected.Remove(id);
        if (mine.Runs.TryGetValue(id, out var run) && run.end - run.start < FullTime(call).Ticks)
            mine.Runs.Remove(id);
    }

    static TimeSpan FullTime(Call call) => TimeSpan.FromDays(call.Game.Rules.Get<EventRules>("event").revival_days);

    public static bool IsRunning(Call call, int id) =>
        call.Player.Get<Revivals>().Runs.GetValueOrDefault(id)?.end > call.Now.UtcTicks;

    public static DateTimeOffset EndOf(Call call, int id) => new(call.Player.Get<Revivals>().Runs[id].end, TimeSpan.Zero);

    /// <summary>
    /// The end of a re-run event: that of the player's last re-run, or of the event's own run if that came later. Null for an
    /// event that was never re-run, that runs by itself, or whose own rewards can still be claimed.
    /// </summary>
    public static DateTimeOffset? LatestEnd(Call call, MasterEvent.List row)
    {
        if (!call.Player.Get<Revivals>().Runs.ContainsKey(row.id) || !Events.IsOver(call, row))
            return null;
        var ownEnd = Wire.Date(row.end)!.Value;
        if (EndOf(call, row.id) > ownEnd)
            return EndOf(call, row.id);
        return call.Now >= ownEnd.AddDays(call.Game.Rules.Get<EventRules>("event").claim_days) ? ownEnd : null;
    }

    /// <summary>When the event comes round, its own run takes over.</summary>
    static DateTimeOffset EndIfStartedNow(Call call, MasterEvent.List row)
    {
        var end = call.Now + FullTime(call);
        return Wire.Date(row.next_start) is { } next && next < end ? next : end;
    }

    static IEnumerable<(int Item, int Count)> Prices(Call call)
    {
        var rules = call.Game.Rules.Get<EventRules>("event");
        if (call.Game.Tables.All<MasterItem.List>().Find(item => item.Type == ItemType.Event) is { } ticket)
            yield return (ticket.item_id, rules.revival_tickets);
        yield return (ItemId.Premium, rules.revival_cost);
    }

    /// <summary>Ended events with a quest of their own can come back.</summary>
    static bool CanComeBack(Call call, MasterEvent.List row) =>
        Events.IsOver(call, row) && call.Game.Tables.All<MasterQuest.List>().Exists(quest => quest.event_id == row.id);

    static Answer List(Call call)
    {
        var mine = call.Player.Get<Revivals>();
        return new()
        {
            new RevivalEvent
            {
                list =
                [
                    .. call
                        .Game.Tables.All<MasterEvent.List>()
                        .Where(row => CanComeBack(call, row))
                        .Select(row => new RevivalEvent.List
                        {
                            event_id = row.id,
                            is_revival = mine.Runs.ContainsKey(row.id) ? 1 : 0,
                            close_datetime = Wire.Date(mine.Runs.GetValueOrDefault(row.id)?.end ?? 0),
                            revival_datetime = row.end,
                            is_new = mine.Selected.Contains(row.id) ? 1 : 0,
                            is_view = mine.Viewed.Contains(row.id) ? 1 : 0,
                            is_free = mine.Runs.ContainsKey(row.id) ? 0 : 1,
                            free_close_datetime = Wire.Date(Wire.Date(row.next_start) ?? call.Now.AddYears(1)),
                        }),
                ],
            },
        };
    }

    static Answer GetDetail(Call call)
    {
        var row = call.Game.Tables.Get<MasterEvent.List>(call.Read<EventGetRevivalDetailRequest>().event_id);
        return new()
        {
            Detail(call, row),
            new ReleaseEvent { list = [Events.Row(call, row, isRerun: !Events.IsRunning(call, row.id))] },
        };
    }

    static RevivalDetail Detail(Call call, MasterEvent.List row)
    {
        var run = call.Player.Get<Revivals>().Runs.GetValueOrDefault(row.id) ?? new Run();
        var journey = call.Player.Get<Journey>();
        var parts = QuestMap.All(call.Game).Values.Where(part => part.Quest.event_id == row.id && part.Node.IsPlayable).ToList();
        var rewards = Events.RewardProgress(call, row.id);
        return new()
        {
            event_id = row.id,
            start_datetime = Wire.Date(run.start),
            close_datetime = Wire.Date(run.end),
            revival_count = run.count,
            quest_progress_count = parts.Count(part => journey.IsCleared(part.Id)),
            quest_progress_max = parts.Count,
            reward_progress_page = rewards.Page,
            reward_progress_count = rewards.Claimed,
            reward_progress_max = rewards.Count,
            cost = [.. Prices(call).Select(price => new RevivalDetail.Cost { item_id = price.Item, need_count = price.Count })],
            revival_days = (int)Math.Ceiling((EndIfStartedNow(call, row) - call.Now).TotalDays),
        };
    }

    static Answer Start(Call call)
    {
        var request = call.Read<EventStartRevivalEventRequest>();
        var row = call.Game.Tables.Get<MasterEvent.List>(request.event_id);
        if (!CanComeBack(call, row) || IsRunning(call, row.id))
            throw new Refusal(AppStatus.Ignore, $"event {row.id} cannot be opened again");
        var runs = call.Player.Get<Revivals>().Runs;
        if (!runs.TryGetValue(row.id, out var run))
        {
            run = new Run();
            runs[row.id] = run;
        }
        else if (Prices(call).FirstOrDefault(price => price.Item == request.item_id) is { Item: > 0 } price)
            call.Player.Get<Items>().Pay(price.Item, price.Count);
        else
            throw new Refusal(AppStatus.Ignore, "this is no way to pay");
        run.count++;
        run.start = call.Now.UtcTicks;
        run.end = EndIfStartedNow(call, row).UtcTicks;
        return new() { Detail(call, row), EventIcons.Record(call) };
    }
}
