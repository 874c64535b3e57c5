namespace Engine;

public enum ProductKind
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

public enum StoreFailure
{
    PurchasingUnavailable = 0,
    NoProductsAvailable = 1,
    AppNotKnown = 2,
}

public enum PurchaseFailure
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    SignatureInvalid = 3,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7,
}

/// <summary>Something the store sells, and the player's purchase of it.</summary>
public sealed class StoreProduct(string id, ProductKind kind)
{
    public string Id => id;
    public ProductKind Kind => kind;
    public decimal Price { get; internal set; }

    /// <summary>As the player reads it, currency included.</summary>
    public string PriceText { get; internal set; } = "";
    public string Currency { get; internal set; } = "";
    public bool IsAvailable { get; internal set; } = true;

    /// <summary>JSON with the keys "Store" and "Payload", empty while it is not bought.</summary>
    public string Receipt { get; internal set; } = "";
    public string TransactionId { get; internal set; } = "";

    /// <summary>Of a subscription that was bought: when, and until when it runs.</summary>
    public DateTimeOffset? PurchaseDate { get; internal set; }
    public DateTimeOffset? ExpiryDate { get; internal set; }

    /// <summary>The subscription began with a free trial.</summary>
    public bool IsFreeTrial { get; internal set; }
}

/// <summary>What the store tells, always on the main thread.</summary>
public interface IStoreListener
{
    /// <summary>Paid. It comes again at each set-up and fetch until it is confirmed.</summary>
    void OnPurchased(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason, string message);

    /// <summary>The player pays later; then the purchase comes.</summary>
    void OnDeferred(StoreProduct product);
}

/// <summary>Sells for real money.</summary>
public interface IStore
{
    IReadOnlyList<StoreProduct> Products { get; }

    /// <summary>Opens the store, or adds products to it. Open purchases are told before the answer, which is null if all is well.</summary>
    void Fetch(IEnumerable<(string Id, ProductKind Kind)> products, IStoreListener listener, Action<StoreFailure?> done);

    /// <summary>Ends in exactly one call of the listener.</summary>
    void Buy(StoreProduct product);

    /// <summary>The game has given the player what was bought: the purchase is over.</summary>
    void Confirm(StoreProduct product);

    /// <summary>Brings running subscriptions back.</summary>
    void Restore(Action<bool> done);

    /// <summary>Opens the page on which subscriptions are cancelled, and calls back when the player has left it.</summary>
    void ManageSubscriptions(Action done);
}
