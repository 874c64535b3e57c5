namespace GameServer;

/// <summary>How the players of this server stand in an event.</summary>
static class Rankings
{
    const int Shown = 1000;

    /// <summary>Every run of an event has its own table.</summary>
    static int KeyOf(int id, string start) =>
        id * 100_000 + (int)((Wire.Date(start) ?? DateTimeOffset.UnixEpoch) - DateTimeOffset.UnixEpoch).TotalDays;

    public static void Set(Call call, MasterEvent.List row, int player, long points) =>
        call.Database.Run(
            "INSERT OR REPLACE INTO ranking VALUES ($1, $2, $3, $4)",
            KeyOf(row.id, row.start),
            player,
            points,
            call.Now.UtcTicks
        );

    /// <summary>The player's place, or 0 without points.</summary>
    static int RankOf(Call call, int key) =>
        call.Database.One<int>(
            """
            SELECT (SELECT 1 + count(*) FROM ranking AS other WHERE other.event = mine.event
                AND (other.point > mine.point
                    OR other.point = mine.point AND (other.since, other.player) < (mine.since, mine.player)))
            FROM ranking AS mine WHERE mine.event = $1 AND mine.player = $2
            """,
            key,
            call.Player.Id
        );

    public static EventRules.Band? BandOf(Call call, int id, string start) =>
        RankOf(call, KeyOf(id, start)) is > 0 and var rank
            ? call.Game.Rules.Get<EventRules>("event").ranking.Find(band => band.top <= rank && rank <= band.Last)
            : null;

    public static ReleaseEvent.List.Ranking OfEvent(Call call, MasterEvent.List row, List<EventRules.Band> bands) =>
        new()
        {
            rank = RankOf(call, KeyOf(row.id, row.start)),
            is_popup = Events.IsOver(call, row) && !call.Player.Get<Events>().RankingSeen.Contains(row.id) ? 1 : 0,
            reward = [.. bands.Select(band => BandRewards(band, PrizesFor(call, band, row.id)))],
            reward_card =
            [
                .. bands
                    .SelectMany(band => band.PrizesIn(call.Game, row.id))
                    .Where(prize => prize.card_id > 0)
                    .Select(prize => new ReleaseEvent.List.Ranking.RewardCard
                    {
                        card_id = prize.card_id,
                        card_type = prize.card_type,
                        card_lv = prize.card_lv,
                    }),
            ],
            list =
            [
                .. bands.Select(
                    (band, i) =>
                        new ReleaseEvent.List.Ranking.List
                        {
                            no = i + 1,
                            rank_top = band.top,
                            rank_bottom = band.Last,
                        }
                ),
            ],
        };

    static List<Reward> PrizesFor(Call call, EventRules.Band band, int id) =>
        [.. band.PrizesIn(call.Game, id).Select(prize => Rewards.Due(call, prize))];

    static ReleaseEvent.List.Ranking.Reward BandRewards(EventRules.Band band, List<Reward> prizes) =>
        new()
        {
            need_rank_top = band.top,
            need_rank_bottom = band.bottom,
            reward_item =
            [
                .. from prize in prizes.Index()
                where prize.Item.item_id > 0
                select new ReleaseEvent.List.Ranking.Reward.RewardItem
                {
                    item_id = prize.Item.item_id,
                    count = prize.Item.count,
                    sort_no = prize.Index,
                },
            ],
            reward_card =
            [
                .. from prize in prizes.Index()
                where prize.Item.card_id > 0
                select new ReleaseEvent.List.Ranking.Reward.RewardCard
                {
                    card_id = prize.Item.card_id,
                    card_type = prize.Item.card_type,
                    card_lv = prize.Item.card_lv,
                    card_count = 1,
                    sort_no = prize.Index,
                },
            ],
            reward_collection =
            [
                .. from prize in prizes.Index()
                where prize.Item.collection_id > 0
                select new ReleaseEvent.List.Ranking.Reward.RewardCollection
                {
                    collection_id = prize.Item.collection_id,
                    sort_no = prize.Index,
                },
            ],
        };

    public static Answer Get(Call call)
    {
        const int friendsOnly = 1;
        var request = call.Read<RankingGetListRequest>();
        var row = call.Game.Tables.Get<MasterEvent.List>(request.event_id);
        var bands = call.Game.Rules.Get<EventRules>("event").ranking;
        var no = Math.Clamp(request.ranking_no, 0, bands.Count);
        var friends = request.ranking_filter_type == friendsOnly ? Friends.Of(call) : null;
        var top = friends != null || no == 0 ? 1 : bands[no - 1].top;
        var size = friends != null || no == 0 ? Shown : Math.Min(Shown, bands[no - 1].Last - top + 1);
        var rows = call.Database.All(
            "SELECT player, point FROM ranking WHERE event = $1 ORDER BY point DESC, since, player LIMIT $2 OFFSET $3",
            found => (Player: found.GetInt32(0), Point: found.GetInt64(1)),
            KeyOf(row.id, row.start),
            friends != null ? 10_000 : size,
            top - 1
        );
        Ranking.List band = new()
        {
            no = no,
            rank_top = top,
            rank_bottom = top + size - 1,
            ranking_list =
            [
                .. rows.Select((found, i) => (found.Player, found.Point, Rank: top + i))
                    .Where(found => friends == null || found.Player == call.Player.Id || friends.Contains(found.Player))
                    .Take(Shown)
                    .Select(found => Row(call, found.Player, found.Point, found.Rank)),
            ],
        };
        return new()
        {
            new Ranking { rank = RankOf(call, KeyOf(row.id, row.start)), list = [band] },
            Access.OfIcons(call),
        };
    }

    static Ranking.List.RankingList Row(Call call, int player, long points, int rank)
    {
        var user = Townsfolk.Face(call, player);
        return new()
        {
            rank = rank,
            player_id = player,
            name = user.name,
            lv = user.level,
            point = (int)Math.Min(int.MaxValue, points),
            icon_id = user.set_icon_collection_id,
            frame_id = user.set_frame_collection_id,
            is_vip = user.is_vip,
            introduction = user.introduction,
            friend_status = player == call.Player.Id ? 0 : (int)Friends.With(call, player),
        };
    }
}
