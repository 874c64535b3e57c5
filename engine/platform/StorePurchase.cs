namespace Engine;

/// <summary>What the game knows of something that the store sells.</summary>
public sealed record StoreOffer(string Title, decimal Price)
{
    /// <summary>For so long a subscription would be free at first.</summary>
    public int TrialDays { get; init; }

    /// <summary>It is a subscription for a week at a time, not for a month.</summary>
    public bool IsWeekly { get; init; }

    public DateTimeOffset PeriodAfter(DateTimeOffset time) => IsWeekly ? time.AddDays(7) : time.AddMonths(1);
}

/// <summary>The subscription of an account as its game server knows it.</summary>
public sealed record AccountSubscription(
    string Product,
    string Transaction,
    DateTimeOffset PaidUntil,
    bool IsCancelled,
    bool IsTrial
);

/// <summary>A purchase as the store's file keeps it.</summary>
sealed record StorePurchase(string Product, string Transaction, DateTimeOffset Date, bool IsOpen)
{
    public string Account { get; init; } = "";

    /// <summary>The running period of a subscription is free.</summary>
    public bool IsTrial { get; init; }

    /// <summary>When a cancelled subscription runs out; null while it renews.</summary>
    public DateTimeOffset? End { get; init; }

    /// <summary>The end of a period that was paid; the others follow from it. Earlier versions did not keep it.</summary>
    public DateTimeOffset? PaidUntil { get; init; }

    /// <summary>As the subscription stands now: it has renewed since, and begins only when the game has delivered it.</summary>
    public StorePurchase At(DateTimeOffset now, StoreOffer offer)
    {
        if (End != null)
            return this with { PaidUntil = End, IsTrial = IsTrial && now < End };
        var isTrial = IsTrial;
        var until = IsOpen ? FirstEnd(now, offer) : PaidUntil ?? FirstEnd(Date, offer);
        for (; until <= now; until = offer.PeriodAfter(until))
            isTrial = false;
        return this with { PaidUntil = until, IsTrial = isTrial };
    }

    DateTimeOffset FirstEnd(DateTimeOffset start, StoreOffer offer) =>
        IsTrial ? start.AddDays(offer.TrialDays) : offer.PeriodAfter(start);
}
