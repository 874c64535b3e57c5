namespace GameServer;

/// <summary>The subscription: when it ends and which plan it is.</summary>
sealed class Subscription
{
    public int Lineup { get; set; }
    public long End { get; set; }

    /// <summary>A subscription that was not renewed runs out.</summary>
    public static void Lapse(Call call)
    {
        var user = call.Player.Get<User>();
        if (user.is_vip == 0 || call.Now.UtcTicks < call.Player.Get<Subscription>().End)
            return;
        user.is_vip = 0;
        user.max_ap -= Math.Min(user.max_ap, call.Game.Rules.Setting(26));
    }

    public static void Extend(Call call, ShopMaster.Lineup lineup)
    {
        var mine = call.Player.Get<Subscription>();
        var user = call.Player.Get<User>();
        if (user.is_vip == 0)
            Ap.RaiseMaximum(call, call.Game.Rules.Setting(26));
        var from = new DateTimeOffset(Math.Max(mine.End, call.Now.UtcTicks), TimeSpan.Zero);
        var end = lineup.subscription_type == 1 ? from.AddDays(7) : from.AddMonths(1);
        (mine.Lineup, mine.End) = (lineup.lineup_id, end.UtcTicks);
        (user.is_vip, user.is_cancel, user.vip_expires_datetime) = (1, 0, Wire.Date(end));
    }
}

/// <summary>
/// Purchases made in the device's store. Each transaction is granted once, however often it is reported. The store is
/// a stand-in, so its receipts carry nothing that could be checked.
/// </summary>
static class Purchases
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["shop/check"] = Check;
        routes["shop/buy"] = Buy;
        routes["shop/subscriptionBuy"] = Subscribe;
        routes["shop/setReceipt"] = call => new() { ["user"] = Wire.List(call.Player.Get<User>()) };
        routes["shop/subscriptionRestore"] = Restore;
    }

    /// <summary>Young players may spend only so much in a month.</summary>
    static Answer Check(Call call)
    {
        var mine = call.Player.Get<Shops>();
        mine.TurnMonth(call);
        var limit = call.Game.Tables.Find<AgeMaster>(mine.Age)?.limited_pay ?? 0;
        var yen = call.Int("yen");
        if (yen < 0 || limit > 0 && (long)mine.PaySum + yen > limit)
            throw new Refusal(Status.OverPay, "over the month's limit");
        return [];
    }

    static ShopMaster.Lineup Claim(Call call, string transaction, Status alreadyDone)
    {
        var lineup = Shops.Find(call, call.Int("lineup_id"));
        if (
            lineup.cost_type != ShopMaster.Lineup.Product
            || lineup.product_id == ""
            || lineup.product_id != call.Text("product_id")
        )
            throw new Refusal(Status.Ignore, "this is no product of the store");
        if (transaction is "" or { Length: > 200 })
            throw new Refusal(Status.Ignore, "no transaction");
        if (!call.Player.Get<Shops>().Transactions.Add(transaction))
            throw new Refusal(alreadyDone, "already granted");
        return lineup;
    }

    static Answer Buy(Call call)
    {
        var lineup = Claim(call, call.Text("transaction_id"), Status.InterruptShop);
        Shops.Give(call, lineup, isPaid: true);
        return new() { ["shop_result"] = Revenue(call, lineup) };
    }

    /// <summary>Counts the spending of the month and names the marks it has passed.</summary>
    static object Revenue(Call call, ShopMaster.Lineup lineup)
    {
        var mine = call.Player.Get<Shops>();
        mine.TurnMonth(call);
        var before = mine.PaySum;
        mine.PaySum += call.Game.Rules.Get<ShopRules>("shop").YenOf(lineup);
        Missions.Count(
            call,
            Deed.PremiumBought,
            lineup.reward_item.Where(item => item.item_id == ItemId.Premium).Sum(item => item.count)
        );
        int[] marks = [500, 1000, 2000, 5000, 10000];
        return new
        {
            custome_revenue_list = marks
                .Index()
                .Where(mark => before < mark.Item && mark.Item <= mine.PaySum)
                .Select(mark => new { custome_revenue = mark.Index + 1 }),
        };
    }

    static Answer Subscribe(Call call)
    {
        var lineup = Claim(call, call.Text("purchase_token"), Status.InterruptSubscription);
        if (lineup.subscription_type == 0)
            throw new Refusal(Status.Ignore, "this is no subscription");
        Subscription.Extend(call, lineup);
        foreach (var reward in lineup.Rewards)
            Rewards.Give(call, reward);
        return new() { ["shop_result"] = Revenue(call, lineup), ["user"] = Wire.List(call.Player.Get<User>()) };
    }

    static Answer Restore(Call call)
    {
        if (call.Player.Get<User>().is_vip == 0)
            throw new Refusal(Status.RestoreInvalid, "no subscription to restore");
        return new() { ["subscription_result"] = new { status = 1 }, ["user"] = Wire.List(call.Player.Get<User>()) };
    }
}
