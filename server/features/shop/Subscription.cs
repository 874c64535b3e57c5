namespace GameServer;

/// <summary>The VIP subscription. It renews by itself until the store reports that it was cancelled.</summary>
sealed class Subscription
{
    public int Lineup { get; set; }
    public long End { get; set; }
    public SubscriptionFreeStatus FreeTrial { get; set; }

    /// <summary>The store's token of the purchase that runs.</summary>
    public string Token { get; set; } = "";

    public static bool IsVip(Call call) => call.Player.Get<User>().is_vip == 1;

    /// <summary>The experience that a subscriber gets on top; the setting is the whole, in per cent.</summary>
    public static int BonusExp(Call call, int exp) =>
        IsVip(call) ? exp * Math.Max(0, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusExp) - 100) / 100 : 0;

    /// <summary>Renews the subscription for each period that has passed, or lets a cancelled one run out.</summary>
    public static void Lapse(Call call)
    {
        var user = call.Player.Get<User>();
        while (user.is_vip == 1 && call.Player.Get<Subscription>() is var mine && mine.End <= call.Now.UtcTicks)
        {
            mine.FreeTrial = SubscriptionFreeStatus.After;
            if (user.is_cancel == 0 && Shops.FindOrNull(call, mine.Lineup) is { } lineup && Purchases.IsSelling(call))
            {
                mine.Renew(call, lineup);
                continue;
            }
            user.is_vip = 0;
            user.max_ap -= Math.Min(user.max_ap, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp));
        }
    }

    /// <summary>Starts a plan, or adds a period to one that runs. The first one begins with the free trial.</summary>
    public void Join(Call call, ShopMaster.Lineup lineup, string token)
    {
        var user = call.Player.Get<User>();
        if (user.is_vip == 0)
            Ap.RaiseMaximum(call, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp));
        var from = new DateTimeOffset(Math.Max(End, call.Now.UtcTicks), TimeSpan.Zero);
        FreeTrial = FreeTrial == SubscriptionFreeStatus.Before ? SubscriptionFreeStatus.Going : SubscriptionFreeStatus.After;
        Lineup = lineup.lineup_id;
        Token = token;
        user.is_vip = 1;
        user.is_cancel = 0;
        BeginPeriod(
            call,
            lineup,
            FreeTrial == SubscriptionFreeStatus.Going
                ? from.AddDays(ShopRules.Of(call).vip.trial_days)
                : PeriodAfter(from, lineup)
        );
        LoginBonuses.Stamp(call, daysAway: 0);
    }

    /// <summary>Takes note of a cancellation in the store's purchase data.</summary>
    public void Hear(Call call, string purchaseData)
    {
        if (IsVip(call) && Receipt.Read(purchaseData) is { autoRenewing: false } receipt && receipt.purchaseToken == Token)
            call.Player.Get<User>().is_cancel = 1;
    }

    void Renew(Call call, ShopMaster.Lineup lineup)
    {
        var from = new DateTimeOffset(End, TimeSpan.Zero);
        if (Shops.MonthOf(from) == Shops.MonthOf(call.Now))
            call.Player.Get<Shops>().Spend(call, ShopRules.Of(call).YenOf(lineup));
        Rewards.GiveItem(call, ItemId.Premium, call.Game.Rules.Setting(ServerSettingType.SubscriptionHcByContinue));
        BeginPeriod(call, lineup, PeriodAfter(from, lineup));
    }

    void BeginPeriod(Call call, ShopMaster.Lineup lineup, DateTimeOffset end)
    {
        End = end.UtcTicks;
        call.Player.Get<User>().vip_expires_datetime = Wire.Date(end);
        Shops.HandOver(call, lineup, isPaid: FreeTrial != SubscriptionFreeStatus.Going);
    }

    static DateTimeOffset PeriodAfter(DateTimeOffset from, ShopMaster.Lineup lineup) =>
        lineup.subscription_type == ShopMaster.Lineup.Weekly ? from.AddDays(7) : from.AddMonths(1);
}
