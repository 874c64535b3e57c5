namespace GameServer;

/// <summary>Boxes with a fixed stock, paid with the items of an event.</summary>
sealed class BoxGachas
{
    const int MostAtOnce = 100;

    /// <summary>The box a box gacha stands at.</summary>
    public SortedDictionary<int, int> At { get; set; } = [];

    /// <summary>How many of each reward were drawn.</summary>
    public SortedDictionary<int, int> Taken { get; set; } = [];
    public SortedSet<int> Viewed { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["gacha/getBoxList"] = call => new() { Record(call, call.Read<GachaGetBoxListRequest>().event_id) ?? new() };
        routes["gacha/viewBox"] = call =>
        {
            call.Player.Get<BoxGachas>()
                .Viewed.Add(call.Game.Tables.Get<MasterEvent.List>(call.Read<GachaViewBoxRequest>().event_id).id);
            return [];
        };
        routes["gacha/buyBox"] = Buy;
        routes["gacha/resetBox"] = Reset;
    }

    /// <summary>The box gachas paid with items of this event.</summary>
    static List<MasterBoxGacha.List> Of(Call call, int eventId) =>
        call
            .Game.Tables.All<MasterBoxGacha.List>()
            .FindAll(gacha =>
                gacha.cost.Any(cost => call.Game.Tables.Find<MasterEventItem.List>(cost.item_id)?.event_id == eventId)
            );

    /// <summary>All that the boxes of an event hold.</summary>
    public static IEnumerable<Reward> Contents(Call call, int eventId) =>
        Of(call, eventId).SelectMany(gacha => gacha.box).SelectMany(box => box.reward).Select(RewardOf);

    static Reward RewardOf(MasterBoxGacha.List.Box.Reward row) =>
        new()
        {
            item_id = row.item_id,
            count = row.get_count,
            card_id = row.card_id,
            card_type = row.card_type,
            card_lv = row.card_lv,
            collection_id = row.collection_id,
        };

    /// <summary>How many draws from an event's cheapest box gacha the player's points pay for.</summary>
    public static int Payable(Call call, int eventId) =>
        Of(call, eventId).Select(gacha => gacha.cost[0]).MinBy(cost => cost.need_count) is { } cost
            ? call.Player.Get<Items>().Count(cost.item_id) / cost.need_count
            : 0;

    /// <summary>All boxes of an event are full again.</summary>
    public static void Forget(Call call, int eventId)
    {
        var mine = call.Player.Get<BoxGachas>();
        foreach (var gacha in Of(call, eventId))
        {
            mine.At.Remove(gacha.box_gacha_id);
            foreach (var reward in gacha.box.SelectMany(box => box.reward))
                mine.Taken.Remove(reward.reward_id);
        }
    }

    MasterBoxGacha.List.Box? Current(MasterBoxGacha.List gacha) =>
        gacha.GetBox(At.GetValueOrDefault(gacha.box_gacha_id)) ?? gacha.box.MinBy(box => box.box_no);

    public static BoxGacha? Record(Call call, int eventId)
    {
        var gachas = Of(call, eventId);
        if (gachas.Count == 0)
            return null;
        var mine = call.Player.Get<BoxGachas>();
        var period = call.Game.Tables.Find<MasterEvent.List>(eventId)!;
        int PointsFor(MasterBoxGacha.List gacha) => call.Player.Get<Items>().Count(gacha.cost[0].item_id);
        return new()
        {
            point = PointsFor(gachas[0]),
            box_gacha_id = gachas[0].box_gacha_id,
            box_id = mine.Current(gachas[0])?.box_id ?? 0,
            is_page_view = mine.Viewed.Contains(eventId) ? 1 : 0,
            text =
            [
                .. EventRules
                    .Texts(call, call.Game.Rules.Get<EventRules>("event").drawer_pages)
                    .Select(page => new BoxGacha.Text { page = page.No, message = page.Message }),
            ],
            list =
            [
                .. gachas.Select(gacha => new BoxGacha.List
                {
                    box_gacha_id = gacha.box_gacha_id,
                    box_id = mine.Current(gacha)?.box_id ?? 0,
                    point = PointsFor(gacha),
                    start = Wire.Date(Wire.Date(period.start)),
                    end = Wire.Date(Events.EndOf(call, period)),
                    box = [.. gacha.box.Select(box => mine.Row(box))],
                }),
            ],
        };
    }

    BoxGacha.List.Box Row(MasterBoxGacha.List.Box box) =>
        new()
        {
            box_id = box.box_id,
            box_no = box.box_no,
            reward =
            [
                .. box.reward.Select(reward => new BoxGacha.List.Box.Reward
                {
                    reward_id = reward.reward_id,
                    get_count = Taken.GetValueOrDefault(reward.reward_id),
                }),
            ],
        };

    static (MasterBoxGacha.List Gacha, MasterBoxGacha.List.Box Box, int Event) Find(Call call, int id)
    {
        var mine = call.Player.Get<BoxGachas>();
        var gacha = call.Game.Tables.All<MasterBoxGacha.List>().Find(gacha => gacha.GetBox(id) != null);
        if (gacha == null || mine.Current(gacha) is not { } box || box.box_id != id)
            throw new Refusal(AppStatus.Ignore, $"box {id} is not the current one");
        var eventId = gacha
            .cost.Select(cost => call.Game.Tables.Find<MasterEventItem.List>(cost.item_id)?.event_id ?? 0)
            .FirstOrDefault();
        if (eventId > 0 && !Events.IsRunning(call, eventId))
            throw new Refusal(AppStatus.Ignore, "the event is over");
        return (gacha, box, eventId);
    }

    int Left(MasterBoxGacha.List.Box.Reward reward) => reward.max_count - Taken.GetValueOrDefault(reward.reward_id);

    static Answer Buy(Call call)
    {
        var request = call.Read<GachaBuyBoxRequest>();
        var (gacha, box, eventId) = Find(call, request.box_id);
        var mine = call.Player.Get<BoxGachas>();
        var count = request.count;
        var stock = box.reward.Sum(mine.Left);
        if (count is < 1 or > MostAtOnce || count > stock)
            throw new Refusal(AppStatus.Ignore, $"{count} cannot be drawn");
        foreach (var cost in gacha.cost)
            call.Player.Get<Items>().Pay(cost.item_id, (long)cost.need_count * count);
        Missions.Count(call, Deed.Draw, count);

        var drawn = new List<BoxGachaResult.List>();
        for (var i = 0; i < count; i++)
        {
            var point = call.Game.Random.Next(stock--);
            var reward = box.reward.First(reward => (point -= mine.Left(reward)) < 0);
            mine.Taken[reward.reward_id] = mine.Taken.GetValueOrDefault(reward.reward_id) + 1;
            var isNew = reward.collection_id > 0 && !call.Player.Get<Wardrobe>().Has(reward.collection_id);
            var result = Rewards.Give(call, RewardOf(reward));
            drawn.Add(
                new()
                {
                    reward_id = reward.reward_id,
                    item_id = reward.item_id,
                    get_count = reward.get_count,
                    card_id = reward.card_id,
                    card_type = reward.card_type,
                    card_lv = reward.card_lv,
                    result_type = reward.card_id > 0 ? result.result_type : (int)GachaResultType.Gain,
                    card_result = result,
                    collection_id = reward.collection_id,
                    is_new = isNew || result.result_type == (int)GachaResultType.Gain ? 1 : 0,
                }
            );
        }
        if (stock == 0)
            mine.Next(gacha, box);
        return new()
        {
            Record(call, eventId)!,
            new BoxGachaResult { is_finish = stock == 0 ? 1 : 0, list = [.. drawn] },
        };
    }

    /// <summary>Goes on to the next box; after the last one a looping gacha fills its boxes again.</summary>
    void Next(MasterBoxGacha.List gacha, MasterBoxGacha.List.Box box)
    {
        var next = gacha.box.Where(other => other.box_no > box.box_no).MinBy(other => other.box_no);
        if (next == null && gacha.is_loop != 0)
        {
            foreach (var reward in gacha.box.SelectMany(other => other.reward))
                Taken.Remove(reward.reward_id);
            next = gacha.box.MinBy(other => other.box_no);
        }
        At[gacha.box_gacha_id] = (next ?? box).box_id;
    }

    /// <summary>Leaves a box early; allowed once its special rewards are drawn.</summary>
    static Answer Reset(Call call)
    {
        var (gacha, box, eventId) = Find(call, call.Read<GachaResetBoxRequest>().box_id);
        var mine = call.Player.Get<BoxGachas>();
        if (box.reward.Any(reward => reward.IsSpecial && mine.Left(reward) > 0))
            throw new Refusal(AppStatus.Ignore, "special rewards are left");
        mine.Next(gacha, box);
        return new() { Record(call, eventId)! };
    }
}
