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
            if (IsSelling(call) && Receipt.Read(call, call.Text("receipt")) is { } receipt)
                call.Player.Get<Subscription>().Hear(call, receipt);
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

    /// <summary>The lineup that a receipt pays for, the first time that it comes.</summary>
    static (ShopMaster.Lineup, Receipt) Claim(Call call, string purchaseData, string transaction, bool isSubscription)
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
        if (
            Receipt.Read(call, purchaseData) is not { } receipt
            || receipt.productId != lineup.product_id
            || receipt.purchaseToken != transaction
        )
            throw new Refusal(AppStatus.Ignore, "the store did not sign this for this player, product and transaction");
        if (!call.Player.Get<Shops>().Transactions.Add(transaction))
            throw new Refusal(isSubscription ? AppStatus.InterruptSubscription : AppStatus.InterruptShop, "already granted");
        return (lineup, receipt);
    }

    /// <summary>What was paid for is delivered even if its sale has ended since.</summary>
    static Answer Buy(Call call)
    {
        var (lineup, _) = Claim(call, call.Text("signature_items"), call.Text("transaction_id"), isSubscription: false);
        var result = Charge(call, lineup, ShopRules.Of(call).YenOf(lineup));
        Shops.Give(call, lineup, isPaid: true);
        return new() { ["shop_result"] = result };
    }

    static Answer Subscribe(Call call)
    {
        var (lineup, receipt) = Claim(call, call.Text("original_json"), call.Text("purchase_token"), isSubscription: true);
        var result = Charge(call, lineup, receipt.freeTrial ? 0 : ShopRules.Of(call).YenOf(lineup));
        call.Player.Get<Subscription>().Join(call, lineup, receipt);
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
        if (IsSelling(call) && Receipt.Read(call, call.Text("receipt")) is { } receipt)
            call.Player.Get<Subscription>().Hear(call, receipt);
        if (!Subscription.IsVip(call))
            throw new Refusal(AppStatus.RestoreInvalid, "no subscription to restore");
        return new() { ["subscription_result"] = new { status = 1 }, ["user"] = Wire.List(call.Player.Get<User>()) };
    }
}
