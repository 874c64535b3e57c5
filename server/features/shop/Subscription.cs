namespace GameServer;

using System.Globalization;
using Lineup = Response.MasterShop.List.Lineup;

/// <summary>The VIP subscription as the store's receipts tell it: only the store renews and ends one.</summary>
sealed class Subscription
{
    /// <summary>For so long a renewing subscription waits for its next receipt, which comes when the game is started.</summary>
    static readonly TimeSpan patience = TimeSpan.FromDays(3);

    public int Lineup { get; set; }

    /// <summary>Until when it is paid, and its goods were handed over, in ticks.</summary>
    public long End { get; set; }
    public SubscriptionFreeStatus FreeTrial { get; set; }

    /// <summary>The store's token of the purchase that runs.</summary>
    public string Token { get; set; } = "";

    public static bool IsVip(Call call) => call.Player.Get<User>().is_vip == 1;

    /// <summary>The experience that a subscriber gets on top; the setting is the whole, in per cent.</summary>
    public static int BonusExp(Call call, int exp) =>
        IsVip(call) ? exp * Math.Max(0, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusExp) - 100) / 100 : 0;

    /// <summary>Ends VIP when what the last receipt paid for is over.</summary>
    public static void Lapse(Call call)
    {
        var user = call.Player.Get<User>();
        if (user.is_vip == 0)
            return;
        var mine = call.Player.Get<Subscription>();
        var mayRenew = user.is_cancel == 0 && Purchases.IsSelling(call);
        if (call.Now.UtcTicks < mine.End + (mayRenew ? patience.Ticks : 0))
            return;
        mine.FreeTrial = SubscriptionFreeStatus.After;
        user.is_vip = 0;
        user.max_ap -= Math.Min(user.max_ap, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp));
    }

    /// <summary>What a store needs to go on with it, as on another computer.</summary>
    public static Shop.Subscription Record(Call call)
    {
        var mine = call.Player.Look<Subscription>();
        return mine.Token == "" || Shops.FindOrNull(call, mine.Lineup) is not { } lineup
            ? new()
            : new()
            {
                product_id = lineup.product_id,
                purchase_token = mine.Token,
                paid_until = Wire.Date(mine.End),
                is_cancel = call.Player.Get<User>().is_cancel,
                is_trial = mine.FreeTrial == SubscriptionFreeStatus.Going ? 1 : 0,
            };
    }

    /// <summary>Starts a plan that was bought just now.</summary>
    public void Join(Call call, Lineup lineup, Receipt receipt)
    {
        if (IsSecondTrial(receipt))
            throw new Refusal(AppStatus.InterruptSubscription, "the free days were taken before");
        // Else all months since then would be renewed, with their gems.
        if (receipt.PaidUntil <= call.Player.Created.UtcTicks)
            throw new Refusal(AppStatus.Ignore, "it ended before there was a player");
        Shops.HandOver(call, lineup, isPaid: !receipt.freeTrial);
        Follow(call, lineup, receipt);
    }

    bool IsSecondTrial(Receipt receipt) =>
        receipt.freeTrial && FreeTrial != SubscriptionFreeStatus.Before && receipt.purchaseToken != Token;

    /// <summary>
    /// Takes over what the store says of a subscription that it has delivered before. One that the account has lost comes
    /// back for the rest of its time, without the goods that were handed over.
    /// </summary>
    public void Hear(Call call, Receipt receipt)
    {
        if (Shops.FindSubscription(call, receipt.productId) is not { } lineup)
            return;
        var isKnown = receipt.purchaseToken == Token;
        var hasLapsed = isKnown && !IsVip(call);
        if (isKnown)
            while (End < receipt.PaidUntil && End <= call.Now.UtcTicks)
                Renew(call, lineup);
        else if (!receipt.acknowledged || IsSecondTrial(receipt) || receipt.PaidUntil <= Math.Max(End, call.Now.UtcTicks))
            return;
        Follow(call, lineup, receipt);
        // It was paid for all the time, in which the AP of VIP would have filled up.
        if (hasLapsed && IsVip(call))
            Ap.Fill(call, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp));
    }

    void Renew(Call call, Lineup lineup)
    {
        var from = new DateTimeOffset(End, TimeSpan.Zero);
        if (Shops.MonthOf(from) == Shops.MonthOf(call.Now))
            call.Player.Get<Shops>().Spend(call, ShopRules.Of(call).YenOf(lineup));
        Shops.HandOver(call, lineup, isPaid: true);
        Tell(call, lineup, from);
        End = (lineup.subscription_type == (int)SubscriptionType.Week ? from.AddDays(7) : from.AddMonths(1)).UtcTicks;
    }

    /// <summary>Nobody is asked before a renewal, so the post tells of each, with the gems that it brings on top.</summary>
    static void Tell(Call call, Lineup lineup, DateTimeOffset time)
    {
        var rules = ShopRules.Of(call);
        var date = Today.Of(call).DateOf(time);
        string? InLanguage(Language language) =>
            string.Format(
                CultureInfo.GetCultureInfo(language.Culture),
                rules.vip.renewal_message.GetValueOrDefault(language.Code, ""),
                date,
                lineup.Gems
            );
        var extra = new Reward
        {
            item_id = ItemId.Premium,
            count = call.Game.Rules.Setting(ServerSettingType.SubscriptionHcByContinue),
        };
        Presents.Send(call, rules.vip.renewal_title, Words.Of(InLanguage), extra);
    }

    void Follow(Call call, Lineup lineup, Receipt receipt)
    {
        Lineup = lineup.lineup_id;
        Token = receipt.purchaseToken!;
        End = Math.Max(End, receipt.PaidUntil);
        FreeTrial = receipt.freeTrial ? SubscriptionFreeStatus.Going : SubscriptionFreeStatus.After;
        var user = call.Player.Get<User>();
        user.vip_expires_datetime = Wire.Date(End);
        user.is_cancel = receipt.autoRenewing ? 0 : 1;
        if (user.is_vip == 1 || End <= call.Now.UtcTicks)
            return;
        user.is_vip = 1;
        Ap.RaiseMaximum(call, call.Game.Rules.Setting(ServerSettingType.SubscriptionBonusAp));
        LoginBonuses.Stamp(call, daysAway: 0);
        call.Player.Get<Gachas>().ShortenWaits(call);
    }
}
