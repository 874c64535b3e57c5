namespace GameServer;

/// <summary>Purchases made in the device's store. Each signed transaction is granted once, however often it is reported.</summary>
static class Purchases
{
    /// <summary>The month's spending passes these marks, which the client reports.</summary>
    static readonly int[] revenueMarks = [500, 1000, 2000, 5000, 10000];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["shop/check"] = call =>
        {
            CheckLimit(call, call.Int("yen"));
            return [];
        };
        routes["shop/buy"] = Buy;
        routes["shop/subscriptionBuy"] = Subscribe;
        routes["shop/setReceipt"] = call =>
        {
            call.Player.Get<Subscription>().Hear(call, call.Text("receipt"));
            return new() { ["user"] = Wire.List(call.Player.Get<User>()) };
        };
        routes["shop/subscriptionRestore"] = Restore;
    }

    /// <summary>The store's money is play money, so a server that strangers can reach takes it only when told to.</summary>
    public static bool IsSelling(Call call) =>
        call.Game.Options is { TakesPlayMoney: true } or { OpenToNetwork: false, PublicUrl: null };

    /// <summary>Young players may spend only so much in a month; who has named no age counts as the youngest.</summary>
    static void CheckLimit(Call call, int yen)
    {
        var mine = call.Player.Get<Shops>();
        mine.TurnMonth(call);
        var age = call.Game.Tables.Find<AgeMaster>(mine.Age) ?? call.Game.Tables.All<AgeMaster>().MinBy(age => age.age_id);
        if (yen < 0 || age is { limited_pay: > 0 } && (long)mine.PaySum + yen > age.limited_pay)
            throw new Refusal(AppStatus.OverPay, "over the month's limit");
    }

    static ShopMaster.Lineup Claim(Call call, string purchaseData, string transaction, bool isSubscription)
    {
        var lineup = Shops.Find(call, call.Int("lineup_id"));
        if (!IsSelling(call))
            throw new Refusal(AppStatus.Ignore, "this server takes no play money");
        if (
            lineup.cost_type != ShopMaster.Lineup.Product
            || lineup.product_id != call.Text("product_id")
            || isSubscription != (lineup.subscription_type > 0)
        )
            throw new Refusal(AppStatus.Ignore, "this is no such product of the store");
        if (transaction is "" or { Length: > 200 })
            throw new Refusal(AppStatus.Ignore, "no transaction");
        Receipt.Verify(call, purchaseData, lineup.product_id, transaction);
        if (!call.Player.Get<Shops>().Transactions.Add(transaction))
            throw new Refusal(isSubscription ? AppStatus.InterruptSubscription : AppStatus.InterruptShop, "already granted");
        return lineup;
    }

    /// <summary>What was paid for is delivered even if its sale has ended since.</summary>
    static Answer Buy(Call call)
    {
        var lineup = Claim(call, call.Text("signature_items"), call.Text("transaction_id"), isSubscription: false);
        var result = Charge(call, lineup, ShopRules.Of(call).YenOf(lineup));
        Shops.Give(call, lineup, isPaid: true);
        return new() { ["shop_result"] = result };
    }

    static Answer Subscribe(Call call)
    {
        var token = call.Text("purchase_token");
        var lineup = Claim(call, call.Text("original_json"), token, isSubscription: true);
        var mine = call.Player.Get<Subscription>();
        var result = Charge(call, lineup, mine.FreeTrial == SubscriptionFreeStatus.Before ? 0 : ShopRules.Of(call).YenOf(lineup));
        mine.Join(call, lineup, token);
        return new() { ["shop_result"] = result, ["user"] = Wire.List(call.Player.Get<User>()) };
    }

    /// <summary>Counts a price against the month's limit, and names the marks that the spending has passed.</summary>
    static object Charge(Call call, ShopMaster.Lineup lineup, int yen)
    {
        if (yen > 0)
        {
            CheckLimit(call, yen);
            Missions.Count(call, Deed.PremiumBought, lineup.Gems);
        }
        var now = call.Player.Get<Shops>().Spend(call, yen);
        return new
        {
            custome_revenue_list = revenueMarks
                .Index()
                .Where(mark => now - yen < mark.Item && mark.Item <= now)
                .Select(mark => new { custome_revenue = mark.Index + 1 }),
        };
    }

    static Answer Restore(Call call)
    {
        if (
            !Subscription.IsVip(call)
            || Receipt.Read(call.Text("receipt"))?.purchaseToken != call.Player.Get<Subscription>().Token
        )
            throw new Refusal(AppStatus.RestoreInvalid, "no subscription to restore");
        return new() { ["subscription_result"] = new { status = 1 }, ["user"] = Wire.List(call.Player.Get<User>()) };
    }
}
