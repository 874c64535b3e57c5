namespace GameServer;

// What the client is told of an event.
sealed partial class Events
{
    const int RewardsPerPage = 12;

    /// <summary>Whole pages; the numbers from 900 on are for rows that are added to event.json.</summary>
    const int MostRewards = 900 / RewardsPerPage * RewardsPerPage;

    public static ReleaseEvent Record(Call call) =>
        new()
        {
            list =
            [
                .. from row in call.Game.Tables.All<MasterEvent.List>()
                where HasTop(row)
                let isAnnounced = IsAnnounced(call, row)
                where isAnnounced || IsRunning(call, row.id) || IsClaimTime(call, row) || HasJustEnded(call, row)
                select isAnnounced ? Announcement(call, row) : Row(call, row),
            ],
        };

    /// <summary>The coming run, without points or rewards: those that are stored belong to the last one.</summary>
    static ReleaseEvent.List Announcement(Call call, MasterEvent.List row)
    {
        var end = Wire.Date(row.next_start) + (Wire.Date(row.end) - Wire.Date(row.start));
        return new()
        {
            id = row.id,
            title = TitleOf(call, row.id).For(call),
            status = (int)EventStatus.Prerelease,
            start = row.next_start,
            end = Wire.Date(end),
            is_url_view = 1,
            text = Texts(call, row),
            appeal_card = Featured(call, row),
        };
    }

    static ReleaseEvent.List.Text[] Texts(Call call, MasterEvent.List row, bool isRerun = false) =>
        [
            .. EventRules
                .Texts(call, HasDrawers(row) ? RulesOf(call).pages_with_drawers : RulesOf(call).pages, isRerun)
                .Select(page => new ReleaseEvent.List.Text { page = page.No, message = page.Message }),
        ];

    /// <param name="isRerun">Told in the app for re-runs, where the last run's rules no longer matter.</param>
    public static ReleaseEvent.List Row(Call call, MasterEvent.List row, bool isRerun = false)
    {
        var quest = call.Game.Tables.All<MasterQuest.List>().Find(quest => quest.event_id == row.id);
        var chapter = quest?.chapter.FirstOrDefault();
        var isHunt = call.Game.Tables.All<MasterEventItem.List>().Exists(item => item.event_id == row.id);
        var rerunEnd = Revivals.LatestEnd(call, row);
        var status =
            rerunEnd > call.Now ? EventStatus.RevivalRelease
            : rerunEnd != null ? EventStatus.RevivalClose
            : IsOver(call, row) ? EventStatus.Close
            : EventStatus.Release;
        return new()
        {
            id = row.id,
            title = TitleOf(call, row.id).For(call),
            status = (int)status,
            start = row.start,
            end = Wire.Date(rerunEnd ?? Wire.Date(row.end)),
            quest_id = quest?.quest_id ?? 0,
            difficult_type_id = 1,
            chapter_no = chapter?.no ?? 0,
            is_open = IsRunning(call, row.id) ? 1 : 0,
            is_url_view = call.Player.Get<Events>().UrlViewed.Contains(row.id) ? 1 : 0,
            is_hunt = isHunt ? 1 : 0,
            text = Texts(call, row, isRerun: isRerun || rerunEnd != null || (IsOver(call, row) && !IsClaimTime(call, row))),
            appeal_card = Featured(call, row),
            scenario = new() { scenario_id = Programme.UnseenOpening(call, row.id) },
            hunt = HuntRecord(call, row, isHunt ? PointRewards(call, row) : []),
            ranking = rerunEnd == null ? Rankings.OfEvent(call, row, RulesOf(call).ranking) : new(),
            gacha = new()
            {
                gacha_id = call.Game.Tables.All<MasterGacha.List>().Find(gacha => gacha.event_id == row.id)?.gacha_id ?? 0,
            },
            box_gacha = BoxGachas.Record(call, row.id),
        };
    }

    static AppealCard Featured(Call call, MasterEvent.List row) =>
        Access.Appeal(
            call,
            call.Game.Tables.All<MasterCharaCard.List>()
                .Cast<CardRow>()
                .Concat(call.Game.Tables.All<MasterMemoryCard.List>())
                .Where(card => card.event_id == row.id)
                .Select(card => card.card_id)
                .Concat(
                    call.Game.Tables.All<MasterGacha.List>()
                        .Where(gacha => gacha.event_id == row.id)
                        .SelectMany(gacha => Chances.Of(call.Game)[gacha.gacha_id].Best)
                ),
            row.id
        );

    static ReleaseEvent.List.Hunt HuntRecord(Call call, MasterEvent.List row, List<EventRules.Hunt> hunt)
    {
        var (boostStart, boostEnd) = BoostOf(call, row);
        return new()
        {
            point = (int)Math.Min(int.MaxValue, call.Player.Get<Events>().Points.GetValueOrDefault(row.id)),
            special_rate = SpecialRate(call, row.id),
            reward_end = Wire.Date(ClaimEndOf(call, row)),
            is_loop = hunt.Exists(entry => entry.is_loop) ? 1 : 0,
            boost = new()
            {
                boost_rate = RulesOf(call).boost.percent,
                start = Wire.Date(boostStart),
                end = Wire.Date(boostEnd),
            },
            reward_card =
            [
                .. hunt.Select(entry => entry.reward.For(call.Game))
                    .Concat(BoxGachas.Contents(call, row.id))
                    .Where(reward => reward.card_id > 0)
                    .Select(reward => new ReleaseEvent.List.Hunt.RewardCard
                    {
                        card_id = reward.card_id,
                        card_type = reward.card_type,
                        card_lv = reward.card_lv,
                    }),
            ],
            reward =
            [
                .. hunt.Select(entry => HuntReward(call, IdOf(row.id, entry), entry))
                    .Chunk(RewardsPerPage)
                    .Select((page, no) => new ReleaseEvent.List.Hunt.Reward { page_no = no + 1, page_reward = page }),
            ],
        };
    }

    static ReleaseEvent.List.Hunt.Reward.PageReward HuntReward(Call call, int id, EventRules.Hunt entry)
    {
        var isClaimed = call.Player.Get<Events>().Received.Contains(id);
        var reward = entry.reward.For(call.Game);
        if (!isClaimed)
            reward = Rewards.Due(call, reward);
        return new()
        {
            hunt_event_reward_id = id,
            is_loop = entry.is_loop ? 1 : 0,
            need_point = entry.point,
            reward_item = reward.ItemList(),
            card_id = reward.card_id,
            card_type = reward.card_type,
            card_lv = reward.card_lv,
            reward_collection = reward.CollectionList(),
            is_get = isClaimed ? 1 : 0,
        };
    }

    /// <summary>Ended events with point rewards that can still be claimed.</summary>
    public static IEnumerable<LastClaim> Unclaimed(Call call) =>
        from row in call.Game.Tables.All<MasterEvent.List>()
        let end = ClaimEndOf(call, row)
        where IsOver(call, row) && call.Now < end && call.Player.Get<Events>().Unclaimed(call, row).Any()
        select new LastClaim(row.id, TitleOf(call, row.id), end.Value, AccessType.Event, row.id);

    /// <summary>The first page of point rewards that has unclaimed ones, else the last; and how many of its rewards are claimed.</summary>
    public static (int Page, int Claimed, int Count) RewardProgress(Call call, int id)
    {
        var received = call.Player.Get<Events>().Received;
        var pages = HuntOf(call, id)
            .Select(reward => received.Contains(IdOf(id, reward)))
            .Chunk(RewardsPerPage)
            .Select((page, no) => (Page: no + 1, Claimed: page.Count(isClaimed => isClaimed), Count: page.Length))
            .ToList();
        return pages.FirstOrDefault(page => page.Claimed < page.Count, pages.LastOrDefault());
    }
}
