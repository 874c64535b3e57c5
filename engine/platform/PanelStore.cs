using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// A store without money: a panel asks what is to happen. A file keeps open purchases, so that one that the game did
/// not confirm, for whatever reason, comes again.
/// </summary>
public sealed class PanelStore : IStore
{
    /// <summary>A purchase as the file keeps it.</summary>
    sealed record Purchase(string Product, string Transaction, DateTimeOffset Date, bool IsOpen)
    {
        public string Account { get; init; } = "";
        public bool IsTrial { get; init; }

        /// <summary>When a cancelled subscription runs out; null while it renews.</summary>
        public DateTimeOffset? End { get; init; }
    }

    static readonly TimeSpan subscriptionTime = TimeSpan.FromDays(30);

    readonly List<StoreProduct> products = [];
    List<Purchase>? purchases;
    IStoreListener? listener;

    /// <summary>Title and price in yen of a product; the game knows them.</summary>
    public Func<string, (string Title, decimal Price)> Offer { get; set; } = static id => (id, 160);

    /// <summary>Whose purchases are made and told; it stands in each receipt.</summary>
    public Func<string> Account { get; set; } = static () => "";

    /// <summary>Signs the receipts; the game's server knows it too.</summary>
    public Func<string> SigningKey { get; set; } = static () => "";

    /// <summary>Whether a subscription would begin with a free trial.</summary>
    public Func<string, bool> HasTrial { get; set; } = static _ => false;

    public IReadOnlyList<StoreProduct> Products => products;

    static string FilePath => Path.Combine(Files.Persistent, "store.json");

    List<Purchase> Purchases =>
        purchases ??= Files.Read(FilePath, static json => JsonSerializer.Deserialize<List<Purchase>>(json)) ?? [];

    public void Fetch(IEnumerable<(string Id, ProductKind Kind)> wanted, IStoreListener listener, Action<StoreFailure?> done)
    {
        this.listener = listener;
        foreach (var (id, kind) in wanted)
        {
            if (id == "" || products.Exists(p => p.Id == id))
                continue;
            var (title, price) = Offer(id);
            products.Add(
                new(id, kind)
                {
                    Title = title,
                    Price = price,
                    PriceText = "¥" + price.ToString("#,0.##", CultureInfo.InvariantCulture),
                    Currency = "JPY",
                }
            );
        }
        Background.Post(() =>
        {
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
            product.Title,
            $"{product.PriceText}\n{(IsTrial(product) ? Platform.Translate("The first days are free.") + "\n" : "")}{Platform.Translate("No real money is taken.")}",
            ["Cancel", "Decline", "Pay later", "Buy"],
            answer =>
            {
                if (answer is 2 or 3 && !Open(product))
                    answer = SystemPanel.TimeOver;
                switch (answer)
                {
                    case 3:
                        listener?.OnPurchased(product);
                        break;
                    case 2:
                        listener?.OnDeferred(product);
                        break;
                    case 1:
                        listener?.OnPurchaseFailed(
                            product,
                            PurchaseFailure.PaymentDeclined,
                            Platform.Translate("The card was declined.")
                        );
                        break;
                    case SystemPanel.TimeOver:
                        listener?.OnPurchaseFailed(
                            product,
                            PurchaseFailure.Unknown,
                            Platform.Translate("The purchase could not be recorded.")
                        );
                        break;
                    default:
                        listener?.OnPurchaseFailed(product, PurchaseFailure.UserCancelled, "");
                        break;
                }
            }
        );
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
            Purchases[at] = Purchases[at] with { IsOpen = false };
        Save();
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
            product == null ? Platform.Translate("Nothing renews at the moment.") : $"{product.Title}\n{product.PriceText}",
            product == null ? ["Back to the game"] : ["Back to the game", "Stop renewing"],
            answer =>
            {
                if (answer == stop && product != null)
                {
                    var at = Purchases.FindIndex(p => IsOf(p, product));
                    Purchases[at] = Purchases[at] with { End = EndOfPeriod(Purchases[at]) };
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
            new(product.Id, Guid.NewGuid().ToString("N"), Platform.Time.GetUtcNow(), true)
            {
                Account = Account(),
                IsTrial = IsTrial(product),
            }
        );
        if (!Save())
        {
            Purchases.RemoveAt(Purchases.Count - 1);
            return false;
        }
        Fill(product);
        return true;
    }

    static bool Runs(Purchase purchase, StoreProduct product) =>
        product.Kind switch
        {
            ProductKind.Subscription => !(purchase.End <= Platform.Time.GetUtcNow()),
            ProductKind.NonConsumable => true,
            _ => false,
        };

    void Fill(StoreProduct product)
    {
        var purchase = Purchases.Find(p => IsOf(p, product) && (p.IsOpen || Runs(p, product)));
        (product.TransactionId, product.Receipt) =
            purchase == null ? ("", "") : (purchase.Transaction, Receipt(purchase, product.Kind));
        product.PurchaseDate = product.Kind == ProductKind.Subscription ? purchase?.Date : null;
        product.ExpiryDate = product.PurchaseDate == null ? null : purchase!.End ?? EndOfPeriod(purchase);
        product.IsFreeTrial = purchase?.IsTrial ?? false;
    }

    bool IsOf(Purchase purchase, StoreProduct product) => purchase.Product == product.Id && purchase.Account == Account();

    bool IsTrial(StoreProduct product) => product.Kind == ProductKind.Subscription && HasTrial(product.Id);

    static DateTimeOffset EndOfPeriod(Purchase purchase) =>
        purchase.Date + subscriptionTime * (Math.Floor((Platform.Time.GetUtcNow() - purchase.Date) / subscriptionTime) + 1);

    string Receipt(Purchase purchase, ProductKind kind)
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
                autoRenewing = kind == ProductKind.Subscription && purchase.End == null,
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
        try
        {
            Files.WritePrivate(FilePath, JsonSerializer.SerializeToUtf8Bytes(Purchases));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"purchases were not saved: {e.Message}");
            return false;
        }
    }
}
