namespace GameServer;

using Lineup = Response.MasterShop.List.Lineup;

/// <summary>Purchases made in the device's store. Each signed transaction is granted once, however often it is reported.</summary>
static class Purchases
{
    const string NoPlayMoney = "this server takes no play money";

    /// <summary>The month's spending passes these marks, which the client reports.</summary>
    static readonly int[] revenueMarks = [500, 1000, 2000, 5000, 10000];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["shop/check"] = call =>
        {
            if (!IsSelling(call))
                throw new Refusal(AppStatus.ShopRefresh, NoPlayMoney);
            CheckLimit(call, call.Read<ShopCheckRequest>().yen);
            return [];
        };
        routes["shop/buy"] = Buy;
        routes["shop/subscriptionBuy"] = Subscribe;
        routes["shop/setReceipt"] = call =>
        {
            var request = call.Read<ShopSetReceiptRequest>();
            Hear(call, request.receipt, request.signature);
            return new() { call.Player.Get<User>().Record() };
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
        var age = call.Game.Tables.Find<MasterAge.List>(mine.Age)
            ?? call.Game.Tables.All<MasterAge.List>().MinBy(age => age.age_id);
        if (yen < 0 || yen > 0 && age is { limited_pay: > 0 } && (long)mine.PaySum + yen > age.limited_pay)
            throw new Refusal(AppStatus.OverPay, "over the month's limit");
    }

    static void Hear(Call call, string purchaseData, string signature)
    {
        if (IsSelling(call) && Receipt.Read(call, purchaseData, signature) is { } receipt)
            call.Player.Get<Subscription>().Hear(call, receipt);
    }

    /// <summary>Claims a product the first time that its receipt comes.</summary>
    static Receipt Claim(Call call, Lineup lineup, string product, string purchaseData, string signature, string transaction)
    {
        var isSubscription = lineup.subscription_type > 0;
        if (!IsSelling(call))
            throw new Refusal(AppStatus.Ignore, NoPlayMoney);
        if (!lineup.Costs(ShopCostType.Product) || lineup.product_id != product)
            throw new Refusal(AppStatus.Ignore, "this is no such product of the store");
        if (transaction is "" or { Length: > 200 })
            throw new Refusal(AppStatus.Ignore, "no transaction");
        if (
            Receipt.Read(call, purchaseData, signature) is not { } receipt
            || receipt.productId != lineup.product_id
            || receipt.purchaseToken != transaction
        )
            throw new Refusal(AppStatus.Ignore, "the store did not sign this for this player, product and transaction");
        if (!call.Player.Get<Shops>().Transactions.Add(transaction))
            throw new Refusal(isSubscription ? AppStatus.InterruptSubscription : AppStatus.InterruptShop, "already granted");
        return receipt;
    }

    static Lineup Find(Call call, int id, bool isSubscription) =>
        Shops.Find(call, id) is var lineup && isSubscription == lineup.subscription_type > 0
            ? lineup
            : throw new Refusal(AppStatus.Ignore, "this is no such product of the store");

    /// <summary>What was paid for is delivered even if its sale has ended since, or it was bought on another computer, too.</summary>
    static Answer Buy(Call call)
    {
        var request = call.Read<ShopBuyRequest>();
        var lineup = Find(call, request.lineup_id, isSubscription: false);
        Claim(call, lineup, request.product_id, request.signature_items, request.signature, request.transaction_id);
        var result = Charge(call, lineup, ShopRules.Of(call).YenOf(lineup));
        result.card_result = Shops.Give(call, lineup, isPaid: true);
        return new() { result };
    }

    static Answer Subscribe(Call call)
    {
        var request = call.Read<ShopSubscriptionBuyRequest>();
        var lineup = Find(call, request.lineup_id, isSubscription: true);
        var receipt = Claim(call, lineup, request.product_id, request.original_json, request.signature, request.purchase_token);
        var result = Charge(call, lineup, receipt.freeTrial ? 0 : ShopRules.Of(call).YenOf(lineup));
        call.Player.Get<Subscription>().Join(call, lineup, receipt);
        return new() { result, call.Player.Get<User>().Record() };
    }

    /// <summary>Counts a price against the month's limit, and names the marks that the spending has passed.</summary>
    static ShopResult Charge(Call call, Lineup lineup, int yen)
    {
        if (yen > 0)
        {
            CheckLimit(call, yen);
            Missions.Count(call, Deed.PremiumBought, lineup.Gems);
        }
        var now = call.Player.Get<Shops>().Spend(call, yen);
        return new()
        {
            custome_revenue_list =
            [
                .. revenueMarks
                    .Index()
                    .Where(mark => now - yen < mark.Item && mark.Item <= now)
                    .Select(mark => new ShopResult.CustomeRevenueList { custome_revenue = mark.Index + 1 }),
            ],
        };
    }

    static Answer Restore(Call call)
    {
        var request = call.Read<ShopSubscriptionRestoreRequest>();
        Hear(call, request.receipt, request.signature);
        if (!Subscription.IsVip(call))
            throw new Refusal(AppStatus.RestoreInvalid, "no subscription to restore");
        return new()
        {
            new SubscriptionResult { status = 1 },
            call.Player.Get<User>().Record(),
        };
    }
}
