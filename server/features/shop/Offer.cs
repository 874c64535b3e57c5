namespace GameServer;

using Lineup = Response.MasterShop.List.Lineup;

/// <summary>How a lineup stands for one player now.</summary>
/// <param name="IsOn">It can be had today.</param>
/// <param name="Close">When it goes; empty if it stays.</param>
/// <param name="Round">Names the time for which its limit counts; empty for one that never starts again.</param>
readonly record struct Offer(bool IsOn, string Close, string Round)
{
    public static Offer Of(Call call, Lineup lineup)
    {
        // Where the store sells nothing, nobody can become a subscriber either.
        if (
            !Purchases.IsSelling(call)
            && (lineup.Costs(ShopCostType.Product) || (lineup.is_vip == 1 && !Subscription.IsVip(call)))
        )
            return Until(call, null);
        if (lineup.Costs(ShopCostType.Free))
            return Until(call, Today.Of(call).End);
        if (call.Game.Tables.All<MasterSale.List>().FindAll(sale => sale.Holds(lineup.lineup_id)) is { Count: > 0 } sales)
            return Until(call, sales.Max(sale => Sales.EndOf(call, sale)));
        if (ShopRules.Of(call).offers.Find(turn => turn.id == lineup.lineup_id) is { } turn)
            return Until(call, turn.EndOf(Today.Of(call)));
        var startsWithVip = lineup.is_vip_reset == 1 && Subscription.IsVip(call);
        return new(true, "", startsWithVip ? call.Player.Get<User>().vip_expires_datetime : "");
    }

    // A round is named by its game day, so that a change of time zone starts no new one.
    static Offer Until(Call call, DateTimeOffset? end) =>
        end is { } close ? new(true, Wire.Date(close), $"{Today.Of(call).DayOf(close)}") : new(false, "", "");
}
