namespace Engine;

using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

/// <summary>
/// A store without money: a panel asks what is to happen. A file keeps open purchases, so that one that the game did
/// not confirm, for whatever reason, comes again.
/// </summary>
public sealed class PanelStore : IStore
{
    readonly List<StoreProduct> products = [];
    List<StorePurchase>? purchases;
    IStoreListener? listener;

    public Func<string, StoreOffer> Offer { get; set; } = static id => new(id, 160);

    /// <summary>Whose purchases are made and told; it stands in each receipt.</summary>
    public Func<string> Account { get; set; } = static () => "";

    /// <summary>The name under which earlier versions kept purchases of this account.</summary>
    public Func<string> FormerAccount { get; set; } = static () => "";

    /// <summary>Null without one. On another computer, or after a purchase there, the store goes on from it.</summary>
    public Func<AccountSubscription?> Subscription { get; set; } = static () => null;

    /// <summary>Signs the receipts; the game's server knows it too.</summary>
    public Func<string> SigningKey { get; set; } = static () => "";

    /// <summary>The time by which subscriptions run.</summary>
    public Func<DateTimeOffset> Now { get; set; } = static () => Platform.Time.GetUtcNow();

    public IReadOnlyList<StoreProduct> Products => products;

    /// <summary>What the account has ordered and the game has not delivered yet, for <see cref="TakeOver"/> on another computer.</summary>
    public string OpenPurchases =>
        JsonSerializer.Serialize(Purchases.Where(p => p.IsOpen && IsMine(p)).Select(p => p with { Account = Account() }));

    static string FilePath => Path.Combine(Files.Persistent, "store.json");

    /// <summary>Written after the file, for the case that it is damaged or lost.</summary>
    static string CopyPath => Path.Combine(Files.Persistent, "store.copy.json");

    List<StorePurchase> Purchases => purchases ??= Read(FilePath) ?? Read(CopyPath) ?? [];

    static List<StorePurchase>? Read(string path) =>
        Files.Read(path, static json =>
            JsonSerializer.Deserialize<List<StorePurchase>>(json) is { } all && !all.Contains(null!)
                ? all
                : throw new JsonException("a purchase is null")
        );

    public void Fetch(IEnumerable<(string Id, ProductKind Kind)> wanted, IStoreListener listener, Action<StoreFailure?> done)
    {
        this.listener = listener;
        foreach (var (id, kind) in wanted)
        {
            if (id == "" || products.Exists(p => p.Id == id))
                continue;
            var offer = Offer(id);
            products.Add(
                new(id, kind)
                {
                    Price = offer.Price,
                    PriceText = "¥" + offer.Price.ToString("#,0.##", CultureInfo.InvariantCulture),
                    Currency = "JPY",
                }
            );
        }
        Background.Post(() =>
        {
            TakeOverSubscription();
            foreach (var product in products)
                Fill(product);
            // The listener may confirm while it is told.
            foreach (var open in Purchases.Where(p => p.IsOpen).ToArray())
                if (products.Find(p => IsOf(open, p)) is { } product)
                    listener.OnPurchased(product);
            done(products.Count == 0 ? StoreFailure.NoProductsAvailable : null);
        });
    }

    public void Buy(StoreProduct product)
    {
        if (Purchases.Exists(p => IsOf(p, product) && (p.IsOpen || (p.End == null && Runs(p, product)))))
        {
            Background.Post(() => listener?.OnPurchaseFailed(product, PurchaseFailure.DuplicateTransaction, ""));
            return;
        }
        SystemPanel.Show(
            Offer(product.Id).Title,
            $"{product.PriceText}\n{(IsTrial(product) ? Platform.Translate("The first days are free.") + "\n" : "")}{Platform.Translate("No real money is taken. Choose how the payment ends.")}",
            ["Cancel", "Card fails", "Pay later", "Buy"],
            answer => Settle(product, (Choice)answer)
        );
    }

    /// <summary>What the buttons of the panel stand for, in their order.</summary>
    enum Choice
    {
        Cancel,
        Decline,
        PayLater,
        Buy,
    }

    void Settle(StoreProduct product, Choice choice)
    {
        switch (choice)
        {
            case Choice.Buy or Choice.PayLater when !Open(product):
                listener?.OnPurchaseFailed(
                    product,
                    PurchaseFailure.Unknown,
                    Platform.Translate("The purchase could not be recorded.")
                );
                break;
            case Choice.Buy:
                listener?.OnPurchased(product);
                break;
            case Choice.PayLater:
                listener?.OnDeferred(product);
                break;
            case Choice.Decline:
                listener?.OnPurchaseFailed(
                    product,
                    PurchaseFailure.PaymentDeclined,
                    Platform.Translate("The card was declined.")
                );
                break;
            default:
                listener?.OnPurchaseFailed(product, PurchaseFailure.UserCancelled, "");
                break;
        }
    }

    public void Confirm(StoreProduct product)
    {
        var at = Purchases.FindIndex(p => IsOf(p, product) && p.IsOpen);
        if (at < 0)
            return;
        // Who has a subscription can show its receipt until the end.
        if (product.Kind == ProductKind.Consumable)
            Purchases.RemoveAt(at);
        else
            Purchases[at] = Purchases[at] with { IsOpen = false, PaidUntil = product.ExpiryDate };
        Save();
        Fill(product);
    }

    public void Restore(Action<bool> done) =>
        Background.Post(() =>
        {
            foreach (var product in products)
                Fill(product);
            done(true);
        });

    public void ManageSubscriptions(Action done)
    {
        const int stop = 1;
        var product = products.Find(product =>
            product.Kind == ProductKind.Subscription && Purchases.Exists(p => IsOf(p, product) && p.End == null)
        );
        SystemPanel.Show(
            Platform.Translate("Subscriptions"),
            product == null
                ? Platform.Translate("Nothing renews at the moment.")
                : $"{Offer(product.Id).Title}\n{product.PriceText}",
            product == null ? ["Back to the game"] : ["Back to the game", "Stop renewing"],
            answer =>
            {
                if (answer == stop && product != null)
                {
                    var at = Purchases.FindIndex(p => IsOf(p, product));
                    Purchases[at] = Purchases[at] with { End = Purchases[at].At(Now(), Offer(product.Id)).PaidUntil };
                    Save();
                    Fill(product);
                }
                done();
            }
        );
    }

    /// <summary>It is in the file before anybody hears of it; false if it cannot be.</summary>
    bool Open(StoreProduct product)
    {
        Purchases.RemoveAll(p => IsOf(p, product));
        Purchases.Add(
            new(product.Id, Guid.NewGuid().ToString("N"), Now(), true) { Account = Account(), IsTrial = IsTrial(product) }
        );
        if (!Save())
        {
            purchases = null; // as the file has them
            return false;
        }
        Fill(product);
        return true;
    }

    /// <summary>Adds the open purchases that have come with an account; false if they cannot be kept.</summary>
    public bool TakeOver(string openPurchases)
    {
        foreach (var arrived in Parse(openPurchases))
        {
            // Of a subscription only the latest order counts, as in Open.
            Purchases.RemoveAll(p =>
                p.Transaction == arrived.Transaction
                || (!p.IsOpen && p.Product == arrived.Product && p.Account == arrived.Account)
            );
            Purchases.Add(arrived);
        }
        if (Save())
            return true;
        purchases = null; // as the file has them
        return false;
    }

    /// <summary>The text comes from a file that anybody may have made.</summary>
    static StorePurchase[] Parse(string openPurchases)
    {
        try
        {
            var all = JsonSerializer.Deserialize<StorePurchase?[]>(openPurchases) ?? [];
            return [.. all.OfType<StorePurchase>().Where(p => p.IsOpen)];
        }
        catch (JsonException e)
        {
            Log.Warn($"the purchases that came with an account cannot be read: {e.Message}");
            return [];
        }
    }

    /// <summary>The account may have been played elsewhere since: what its server knows of a purchase is newer.</summary>
    void TakeOverSubscription()
    {
        if (Subscription() is not { } known)
            return;
        var at = Purchases.FindIndex(p => p.Transaction == known.Transaction);
        if (at < 0)
        {
            at = Purchases.FindIndex(p => p.Product == known.Product && IsMine(p));
            if (at >= 0 && (Purchases[at] is { IsOpen: true } or { End: null } || Purchases[at].End >= known.PaidUntil))
                return;
            if (at >= 0)
                Purchases.RemoveAt(at);
            at = Purchases.Count;
            Purchases.Add(new(known.Product, known.Transaction, Now(), false));
        }
        var renewed = Purchases[at] with
        {
            Account = Account(),
            IsOpen = false,
            IsTrial = known.IsTrial,
            PaidUntil = known.PaidUntil,
            End = known.IsCancelled ? known.PaidUntil : Purchases[at].End,
        };
        if (renewed == Purchases[at])
            return;
        Purchases[at] = renewed;
        Save();
    }

    bool Runs(StorePurchase purchase, StoreProduct product) =>
        product.Kind switch
        {
            ProductKind.Subscription => !(purchase.End <= Now()),
            ProductKind.NonConsumable => true,
            _ => false,
        };

    void Fill(StoreProduct product)
    {
        var purchase = Purchases.Find(p => IsOf(p, product) && (p.IsOpen || Runs(p, product)));
        if (product.Kind == ProductKind.Subscription)
            purchase = purchase?.At(Now(), Offer(product.Id));
        (product.TransactionId, product.Receipt) =
            purchase == null ? ("", "") : (purchase.Transaction, Receipt(purchase, product.Kind));
        product.PurchaseDate = product.Kind == ProductKind.Subscription ? purchase?.Date : null;
        product.ExpiryDate = purchase?.PaidUntil;
        product.IsFreeTrial = purchase?.IsTrial ?? false;
    }

    bool IsMine(StorePurchase purchase) => purchase.Account == Account() || purchase.Account == FormerAccount();

    bool IsOf(StorePurchase purchase, StoreProduct product) => purchase.Product == product.Id && IsMine(purchase);

    bool IsTrial(StoreProduct product) => product.Kind == ProductKind.Subscription && Offer(product.Id).TrialDays > 0;

    string Receipt(StorePurchase purchase, ProductKind kind)
    {
        var json = JsonSerializer.Serialize(
            new
            {
                orderId = purchase.Transaction,
                packageName = "desktop",
                productId = purchase.Product,
                purchaseTime = purchase.Date.ToUnixTimeMilliseconds(),
                purchaseToken = purchase.Transaction,
                obfuscatedAccountId = purchase.Account,
                acknowledged = !purchase.IsOpen,
                autoRenewing = kind == ProductKind.Subscription && purchase.End == null,
                freeTrial = purchase.IsTrial,
                expiryTimeMillis = purchase.PaidUntil?.ToUnixTimeMilliseconds() ?? 0,
            }
        );
        var payload = JsonSerializer.Serialize(
            new
            {
                json,
                signature = Convert.ToHexStringLower(
                    HMACSHA256.HashData(Encoding.UTF8.GetBytes(SigningKey()), Encoding.UTF8.GetBytes(json))
                ),
                skuDetails = new[]
                {
                    JsonSerializer.Serialize(new { type = kind == ProductKind.Subscription ? "subs" : "inapp" }),
                },
            }
        );
        return JsonSerializer.Serialize(new { Store = "GooglePlay", Payload = payload });
    }

    bool Save()
    {
        var json = JsonSerializer.SerializeToUtf8Bytes(Purchases);
        var isKept = false;
        try
        {
            Files.WritePrivate(FilePath, json);
            isKept = true;
            Files.WritePrivate(CopyPath, json);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"purchases were not saved{(isKept ? " twice" : "")}: {e.Message}");
        }
        return isKept;
    }
}
