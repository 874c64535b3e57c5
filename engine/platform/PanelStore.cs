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
    sealed record Purchase(string Product, string Transaction, DateTimeOffset Date, bool IsOpen);

    static readonly TimeSpan subscriptionTime = TimeSpan.FromDays(30);

    readonly List<StoreProduct> products = [];
    List<Purchase>? purchases;
    IStoreListener? listener;

    /// <summary>Title and price in yen of a product; the game knows them.</summary>
    public Func<string, (string Title, decimal Price)> Offer { get; set; } = static id => (id, 160);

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
                if (products.Find(p => p.Id == open.Product) is { } product)
                    listener.OnPurchased(product);
            done(products.Count == 0 ? StoreFailure.NoProductsAvailable : null);
        });
    }

    public void Buy(StoreProduct product)
    {
        if (Purchases.Exists(p => p.Product == product.Id && (p.IsOpen || Runs(p, product))))
        {
            Background.Post(() => listener?.OnPurchaseFailed(product, PurchaseFailure.DuplicateTransaction, ""));
            return;
        }
        SystemPanel.Show(
            product.Title,
            $"{product.PriceText}\n{Platform.Translate("No real money is taken.")}",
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
        var at = Purchases.FindIndex(p => p.Product == product.Id && p.IsOpen);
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

    /// <summary>It is in the file before anybody hears of it; false if it cannot be.</summary>
    bool Open(StoreProduct product)
    {
        Purchases.RemoveAll(p => p.Product == product.Id);
        Purchases.Add(new(product.Id, Guid.NewGuid().ToString("N"), Platform.Time.GetUtcNow(), true));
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
            ProductKind.Subscription => Platform.Time.GetUtcNow() < purchase.Date + subscriptionTime,
            ProductKind.NonConsumable => true,
            _ => false,
        };

    void Fill(StoreProduct product)
    {
        var purchase = Purchases.Find(p => p.Product == product.Id && (p.IsOpen || Runs(p, product)));
        (product.TransactionId, product.Receipt) =
            purchase == null ? ("", "") : (purchase.Transaction, Receipt(purchase, product.Kind));
        product.PurchaseDate = product.Kind == ProductKind.Subscription ? purchase?.Date : null;
        product.ExpiryDate = product.PurchaseDate + subscriptionTime;
    }

    static string Receipt(Purchase purchase, ProductKind kind)
    {
        var json = JsonSerializer.Serialize(
            new
            {
                orderId = purchase.Transaction,
                packageName = "desktop",
                productId = purchase.Product,
                purchaseTime = purchase.Date.ToUnixTimeMilliseconds(),
                purchaseToken = purchase.Transaction,
            }
        );
        var payload = JsonSerializer.Serialize(
            new
            {
                json,
                signature = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(json))),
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
