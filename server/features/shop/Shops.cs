namespace GameServer;

using Lineup = Response.MasterShop.List.Lineup;

/// <summary>The shops: what is on sale, paying with items, refills, and what was bought.</summary>
sealed class Shops
{
    const string FreeOfferSeen = "free offer seen";

    public SortedDictionary<int, int> Bought { get; set; } = [];

    /// <summary>The round in which each lineup was last bought; what was bought in another counts no more.</summary>
    public SortedDictionary<int, string> Rounds { get; set; } = [];
    public SortedSet<int> Viewed { get; set; } = [];

    /// <summary>Store transactions that were granted.</summary>
    public SortedSet<string> Transactions { get; set; } = [];
    public int Age { get; set; }
    public string AgeSet { get; set; } = "";
    public int PaySum { get; set; }
    public int PayMonth { get; set; }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["shop/getList"] = call =>
            new() { call.Player.Get<Items>().Record(), Record(call), call.Player.Get<User>().Record() };
        routes["shop/select"] = View;
        routes["shop/supply"] = Supply;
        routes["shop/trade"] = Trade;
        routes["user/setAge"] = SetAge;
        Purchases.Add(routes);
    }

    public static IEnumerable<Lineup> All(Call call) => call.Game.Tables.All<MasterShop.List>().SelectMany(shop => shop.lineup);

    public static Lineup? FindOrNull(Call call, int id) => All(call).FirstOrDefault(lineup => lineup.lineup_id == id);

    public static Lineup Find(Call call, int id) =>
        FindOrNull(call, id) ?? throw new Refusal(AppStatus.ShopRefresh, $"nothing is sold as {id}");

    public static Lineup? FindSubscription(Call call, string? product) =>
        All(call).FirstOrDefault(lineup => lineup.subscription_type > 0 && lineup.product_id == product);

    public static Shop Record(Call call)
    {
        var mine = call.Player.Get<Shops>();
        mine.TurnMonth(call);
        return new()
        {
            list =
            [
                .. call
                    .Game.Tables.All<MasterShop.List>()
                    .Select(
                        (shop, i) =>
                            new Shop.List
                            {
                                id = shop.shop_id,
                                sort_no = i + 1,
                                shop_type = shop.shop_type,
                                subscription_free_status = (int)call.Player.Get<Subscription>().FreeTrial,
                                subscription_free_days = ShopRules.Of(call).vip.trial_days,
                                lineup = [.. shop.lineup.Select((lineup, j) => mine.Record(call, shop.lineup, lineup, j + 1))],
                            }
                    ),
            ],
            banner =
            [
                .. (call.Game.Tables.Whole<MasterBanner>().list ?? [])
                    .Where(banner => FindOrNull(call, banner.lineup_id) is { } lineup && Offer.Of(call, lineup).IsOn)
                    .Select(banner => new Shop.Banner { banner_id = banner.bannar_id }),
            ],
            pay_sum = mine.PaySum,
            age_id = mine.Age,
            age_update = mine.AgeSet,
            subscription = Subscription.Record(call),
        };
    }

    Shop.List.Lineup Record(Call call, Lineup[] shelf, Lineup lineup, int sortNo)
    {
        var offer = Offer.Of(call, lineup);
        var isLeft = IsLeft(call, lineup, offer);
        return new()
        {
            id = lineup.lineup_id,
            sort_no = sortNo,
            buy_count = Count(lineup, offer),
            close = offer.Close,
            is_new = IsNew(call, lineup) ? 1 : 0,
            is_ongoing = IsOngoing(call, lineup) ? 1 : 0,
            is_purchase = offer.IsOn && isLeft && !IsOngoing(call, lineup) ? 1 : 0,
            // The day's free offer is gone once it is taken.
            is_display = offer.IsOn && (isLeft || !lineup.Costs(ShopCostType.Free)) && !IsReduced(call, shelf, lineup) ? 1 : 0,
            product_id = lineup.product_id,
            yen_price = ShopRules.Of(call).YenOf(lineup),
            best_type = lineup.best_type,
            best_value = lineup.best_value,
            reward_item =
            [
                .. lineup.reward_item.Select(item => new Shop.List.Lineup.RewardItem
                {
                    item_id = item.item_id,
                    count = item.count,
                }),
            ],
        };
    }

    /// <summary>The day's free offer is new every day.</summary>
    bool IsNew(Call call, Lineup lineup) =>
        lineup.Costs(ShopCostType.Free) ? Today.Of(call)[FreeOfferSeen] == 0 : !Viewed.Contains(lineup.lineup_id);

    /// <summary>Another line of the shelf sells the same for less, so that nobody should pay the usual price by mistake.</summary>
    public static bool IsReduced(Call call, Lineup[] shelf, Lineup usual) =>
        shelf.Any(other =>
            other.original_count == usual.cost_count
            && usual.Costs(ShopCostType.Item)
            && other.cost_item_id == usual.cost_item_id
            && other.cost_count < usual.cost_count
            && other.reward_item is [var reduced]
            && usual.reward_item is [var same]
            && (reduced.item_id, reduced.count) == (same.item_id, same.count)
            && IsOffered(call, other)
        );

    /// <summary>On sale now, and not sold out for this player.</summary>
    public static bool IsOffered(Call call, Lineup lineup) =>
        Offer.Of(call, lineup) is { IsOn: true } offer && call.Player.Look<Shops>().IsLeft(call, lineup, offer);

    /// <summary>The item is on sale for something that the player has enough of.</summary>
    public static bool CanBuy(Call call, int item) =>
        All(call)
            .Any(lineup =>
                lineup.Costs(ShopCostType.Item)
                && lineup.reward_item.Any(reward => reward.item_id == item)
                && call.Player.Look<Items>().Count(lineup.cost_item_id) >= lineup.cost_count
                && (lineup.is_vip != 1 || Subscription.IsVip(call))
                && IsOffered(call, lineup)
            );

    static bool IsOngoing(Call call, Lineup lineup) =>
        lineup.subscription_type > 0 && Subscription.IsVip(call) && call.Player.Get<Subscription>().Lineup == lineup.lineup_id;

    int Count(Lineup lineup, Offer offer) =>
        Rounds.GetValueOrDefault(lineup.lineup_id, "") == offer.Round ? Bought.GetValueOrDefault(lineup.lineup_id) : 0;

    bool IsLeft(Call call, Lineup lineup, Offer offer)
    {
        var limit = lineup.Costs(ShopCostType.Free) ? Math.Max(1, lineup.limit_count) : lineup.limit_count;
        var isOwned = lineup.reward_collection.Any(reward => call.Player.Get<Wardrobe>().Has(reward.collection_id));
        return !isOwned && !HasEnoughScraps(call, lineup) && (limit < 1 || Count(lineup, offer) < limit);
    }

    /// <summary>It sells scraps of a card that has no use for more.</summary>
    static bool HasEnoughScraps(Call call, Lineup lineup)
    {
        if (lineup.reward_item is not [var item] || call.Game.Tables.Find<MasterFragment.List>(item.item_id) is not { } scraps)
            return false;
        var card = call.Player.Look<Cards>().Find(scraps.card_type, scraps.card_id);
        return call.Player.Look<Fragments>().Count(scraps.item_id)
            >= CardCurve.UsableScraps(card?.row.skill_level ?? 0, scraps.need_num);
    }

    public static int MonthOf(DateTimeOffset time) => time.UtcDateTime.Year * 12 + time.UtcDateTime.Month;

    public void TurnMonth(Call call)
    {
        if (PayMonth == MonthOf(call.Now))
            return;
        PayMonth = MonthOf(call.Now);
        PaySum = 0;
    }

    /// <summary>Adds to the month's spending, and gives the new sum.</summary>
    public int Spend(Call call, int yen)
    {
        TurnMonth(call);
        return PaySum += yen;
    }

    /// <summary>
    /// A visit ends the news of all tabs. Only the featured goods of the item tab, which has a dot for them, stay new until
    /// the player has been there.
    /// </summary>
    static Answer View(Call call)
    {
        var seen = call.Read<ShopSelectRequest>().lineup.Select(lineup => lineup.lineup_id).ToHashSet();
        var viewed = call.Player.Get<Shops>().Viewed;
        if (seen.Any(id => FindOrNull(call, id) is { } lineup && lineup.Costs(ShopCostType.Free)))
            Today.Of(call)[FreeOfferSeen] = 1;
        foreach (var shop in call.Game.Tables.All<MasterShop.List>())
        {
            var keepsDot = shop.shop_type == (int)ShopType.Item && !shop.lineup.Any(lineup => seen.Contains(lineup.lineup_id));
            viewed.UnionWith(
                shop.lineup.Where(lineup => Offer.Of(call, lineup).IsOn && !(keepsDot && lineup.IsPickup))
                    .Select(lineup => lineup.lineup_id)
            );
        }
        return new() { Record(call) };
    }

    static Answer SetAge(Call call)
    {
        var mine = call.Player.Get<Shops>();
        mine.Age = call.Game.Tables.Get<MasterAge.List>(call.Read<UserSetAgeRequest>().age_id).age_id;
        mine.AgeSet = Wire.Date(call.Now);
        return [];
    }

    /// <summary>Turns premium currency into AP or money.</summary>
    static Answer Supply(Call call)
    {
        const int ap = 1,
            money = 2;
        var request = call.Read<ShopSupplyRequest>();
        var (type, count) = (request.type, request.quantity);
        var gain =
            (long)count * call.Game.Rules.Setting(type == ap ? ServerSettingType.ApRecoveryHc : ServerSettingType.ScRecoveryHc);
        if (type is not (ap or money) || count < 1 || gain > int.MaxValue)
            throw new Refusal(AppStatus.Ignore, "no such refill");
        call.Player.Get<Items>().Pay(ItemId.Premium, count);
        call.Player.Get<Items>().Add(type == ap ? ItemId.Ap : ItemId.Money, (int)gain);
        return [];
    }

    static Answer Trade(Call call)
    {
        var lineup = Find(call, call.Read<ShopTradeRequest>().lineup_id);
        if (lineup.Costs(ShopCostType.Product))
            throw new Refusal(AppStatus.Ignore, "this is paid in the store");
        if (!Offer.Of(call, lineup).IsOn)
            throw new Refusal(AppStatus.ShopRefresh, $"the sale of {lineup.lineup_id} is over");
        if (lineup.is_vip == 1 && !Subscription.IsVip(call))
            throw new Refusal(AppStatus.ShopRefresh, $"lineup {lineup.lineup_id} is for subscribers");
        if (lineup.Costs(ShopCostType.Item))
            call.Player.Get<Items>().Pay(lineup.cost_item_id, lineup.cost_count);
        Give(call, lineup, isPaid: false);
        return [];
    }

    /// <summary>Hands over what a lineup holds; within its limit, unless the store has taken money for it.</summary>
    /// <returns>What became of the cards among the goods.</returns>
    public static CardResult[] Give(Call call, Lineup lineup, bool isPaid)
    {
        var mine = call.Player.Get<Shops>();
        var offer = Offer.Of(call, lineup);
        // A payment that arrives after its offer has ended counts for no round.
        if (offer.IsOn)
        {
            if (!isPaid && !mine.IsLeft(call, lineup, offer))
                throw new Refusal(AppStatus.ShopRefresh, $"lineup {lineup.lineup_id} is sold out");
            mine.Bought[lineup.lineup_id] = mine.Count(lineup, offer) + 1;
            mine.Rounds[lineup.lineup_id] = offer.Round;
        }
        return HandOver(call, lineup, isPaid);
    }

    /// <inheritdoc cref="Give"/>
    public static CardResult[] HandOver(Call call, Lineup lineup, bool isPaid)
    {
        List<CardResult> cards = [];
        foreach (var reward in lineup.Rewards)
            if (reward.item_id is ItemId.Premium or Lineups.BonusPremium)
                Rewards.GiveItem(call, ItemId.Premium, reward.count, paid: isPaid && reward.item_id == ItemId.Premium);
            else if (Rewards.Give(call, reward) is { card_id: > 0 } card)
                cards.Add(card);
        return [.. cards];
    }
}
