namespace KITRA.Util.Purchasing;

using KITRA.Network.Response;
using KITRA.Shop;

/// <summary>One payment on its way through the store to the game's server. A routine can wait on it.</summary>
public sealed class Payment(StoreProduct product, int lineupId) : IOperation
{
    public StoreProduct Product => product;
    public int LineupId => lineupId;
    public bool IsFinished { get; private set; }

    /// <summary>What the server said to the receipt; null if it has none yet.</summary>
    public AppStatus? Answer { get; private set; }

    public PurchaseOutcome Outcome { get; private set; }

    /// <summary>What became of the cards among the goods.</summary>
    public CardResult[] Cards { get; internal set; } = [];

    /// <summary>The goods have arrived, with this call or an earlier one.</summary>
    public static bool IsDelivered(AppStatus answer) =>
        answer is AppStatus.Success or AppStatus.InterruptShop or AppStatus.InterruptSubscription;

    /// <summary>The store took no payment, or takes it later.</summary>
    internal void End(PurchaseOutcome outcome)
    {
        Outcome = outcome;
        IsFinished = true;
    }

    internal void End(AppStatus answer)
    {
        Answer = answer;
        End(IsDelivered(answer) ? PurchaseOutcome.Bought : PurchaseOutcome.Held);
    }
}
