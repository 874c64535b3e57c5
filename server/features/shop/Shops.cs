namespace GameServer;

/// <summary>The shops: what is on sale, paying with items, refills, and what was bought.</summary>
sealed class Shops
{
    public SortedDictionary<int, int> Bought { get; set; } = [];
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
            new()
            {
                ["item"] = new { list = call.Player.Get<Items>().Owned.Values },
                ["shop"] = Record(call),
                ["user"] = Wire.List(call.Player.Get<User>()),
            };
        routes["shop/select"] = View;
        routes["shop/supply"] = Supply;
        routes["shop/trade"] = Trade;
        routes["user/setAge"] = SetAge;
        Purchases.Add(routes);
    }

    public static ShopMaster.Lineup Find(Call call, int id) =>
        call.Game.Tables.All<ShopMaster>().SelectMany(shop => shop.lineup).FirstOrDefault(lineup => lineup.lineup_id == id)
        ?? throw new Refusal(Status.ShopRefresh, $"nothing is sold as {id}");

    public static object Record(Call call)
    {
        var mine = call.Player.Get<Shops>();
        mine.TurnMonth(call);
        var rules = call.Game.Rules.Get<ShopRules>("shop");
        return new
        {
            list = call
                .Game.Tables.All<ShopMaster>()
                .Select(
                    (shop, i) =>
                        new
                        {
                            id = shop.shop_id,
                            sort_no = i + 1,
                            shop.shop_type,
                            subscription_free_status = 2,
                            lineup = shop.lineup.Select(
                                (lineup, j) =>
                                    new
                                    {
                                        id = lineup.lineup_id,
                                        sort_no = j + 1,
                                        buy_count = Count(call, lineup),
                                        close = shop.shop_type == ShopMaster.Sale ? Sales.CloseOf(call, lineup.lineup_id) : "",
                                        is_new = mine.Viewed.Contains(lineup.lineup_id) ? 0 : 1,
                                        is_ongoing = IsOngoing(call, lineup) ? 1 : 0,
                                        is_purchase = IsLeft(call, lineup) && !IsOngoing(call, lineup) ? 1 : 0,
                                        is_display = IsOnSale(call, shop, lineup) ? 1 : 0,
                                        lineup.product_id,
                                        yen_price = rules.YenOf(lineup),
                                        event_id = 0,
                                        lineup.best_type,
                                        lineup.best_value,
                                        reward_item = lineup.reward_item.Select(item => new { item.item_id, item.count }),
                                    }
                            ),
                        }
                ),
            banner = call.Game.Tables.Rows<BannerRow>("master_banner").Select(banner => new { banner_id = banner.bannar_id }),
            pay_sum = mine.PaySum,
            age_id = mine.Age,
            age_update = mine.AgeSet,
        };
    }

    static bool IsOnSale(Call call, ShopMaster shop, ShopMaster.Lineup lineup) =>
        shop.shop_type != ShopMaster.Sale || Sales.CloseOf(call, lineup.lineup_id) != "";

    static bool IsOngoing(Call call, ShopMaster.Lineup lineup) =>
        lineup.subscription_type > 0
        && call.Player.Get<User>().is_vip == 1
        && call.Player.Get<Subscription>().Lineup == lineup.lineup_id;

    sealed class BannerRow
    {
        public int bannar_id;
    }

    /// <summary>How often a lineup was taken; what costs nothing is there anew each day.</summary>
    static int Count(Call call, ShopMaster.Lineup lineup) =>
        lineup.cost_type == ShopMaster.Lineup.Free
            ? Today.Of(call)[$"free{lineup.lineup_id}"]
            : call.Player.Get<Shops>().Bought.GetValueOrDefault(lineup.lineup_id);

    static bool IsLeft(Call call, ShopMaster.Lineup lineup) =>
        lineup.limit_count < 1 && lineup.cost_type != ShopMaster.Lineup.Free
        || Count(call, lineup) < Math.Max(1, lineup.limit_count);

    public void TurnMonth(Call call)
    {
        var month = call.Now.Year * 12 + call.Now.Month;
        if (PayMonth != month)
            (PayMonth, PaySum) = (month, 0);
    }

    static Answer View(Call call)
    {
        foreach (var lineup in call.List("lineup"))
            if (
                call
                    .Game.Tables.All<ShopMaster>()
                    .Exists(shop => shop.lineup.Exists(one => one.lineup_id == Call.Int(lineup, "lineup_id")))
            )
                call.Player.Get<Shops>().Viewed.Add(Call.Int(lineup, "lineup_id"));
        return new() { ["shop"] = Record(call) };
    }

    static Answer SetAge(Call call)
    {
        var mine = call.Player.Get<Shops>();
        mine.Age = call.Game.Tables.Get<AgeMaster>(call.Int("age_id")).age_id;
        mine.AgeSet = Wire.Date(call.Now);
        return [];
    }

    /// <summary>Turns premium currency into AP or money.</summary>
    static Answer Supply(Call call)
    {
        const int ap = 1,
            money = 2;
        var type = call.Int("type");
        var count = call.Int("quantity");
        if (type is not (ap or money) || count is < 1 or > 10_000)
            throw new Refusal(Status.Ignore, "no such refill");
        call.Player.Get<Items>().Pay(ItemId.Premium, count);
        Missions.Count(call, Deed.PremiumSpent, count);
        call.Player.Get<Items>().Add(type == ap ? ItemId.Ap : ItemId.Money, count * call.Game.Rules.Setting(type == ap ? 2 : 3));
        return [];
    }

    static Answer Trade(Call call)
    {
        var lineup = Find(call, call.Int("lineup_id"));
        if (lineup.cost_type is not (ShopMaster.Lineup.Item or ShopMaster.Lineup.Free))
            throw new Refusal(Status.Ignore, "this is paid in the store");
        if (!IsOnSale(call, call.Game.Tables.All<ShopMaster>().Find(shop => shop.lineup.Contains(lineup))!, lineup))
            throw new Refusal(Status.ShopRefresh, $"the sale of {lineup.lineup_id} is over");
        if (lineup.cost_type == ShopMaster.Lineup.Item)
        {
            call.Player.Get<Items>().Pay(lineup.cost_item_id, lineup.cost_count);
            if (lineup.cost_item_id == ItemId.Premium)
                Missions.Count(call, Deed.PremiumSpent, lineup.cost_count);
        }
        Give(call, lineup, isPaid: false);
        return [];
    }

    /// <summary>Hands over what a lineup holds, within its limit.</summary>
    public static void Give(Call call, ShopMaster.Lineup lineup, bool isPaid)
    {
        var mine = call.Player.Get<Shops>();
        if (!IsLeft(call, lineup))
            throw new Refusal(Status.ShopRefresh, $"lineup {lineup.lineup_id} is sold out");
        if (lineup.cost_type == ShopMaster.Lineup.Free)
            Today.Of(call)[$"free{lineup.lineup_id}"]++;
        mine.Bought[lineup.lineup_id] = mine.Bought.GetValueOrDefault(lineup.lineup_id) + 1;
        foreach (var reward in lineup.Rewards)
            if (isPaid && reward.item_id == ItemId.Premium)
                Rewards.GiveItem(call, reward.item_id, reward.count, paid: true);
            else
                Rewards.Give(call, reward);
    }
}
