namespace KITRA.Util.Purchasing;

using System.Text.Json;

// Reads the store's receipts. A receipt is proof of payment, so it never goes into a log.
public sealed partial class PurchaseManager
{
    const string GooglePlay = "GooglePlay";

    public static void GetSignature(string receipt, out string signature, out string signature_item)
    {
        var payload = GetPayload(receipt, nameof(GetSignature));
        var isSigned = Member(payload, "json") != "" && Member(payload, "signature") != "";
        signature = isSigned ? Member(payload, "signature") : "";
        signature_item = isSigned ? Member(payload, "json") : "";
    }

    public static void GetPurchaseToken(string receipt, out string package_name, out string purchase_token)
    {
        package_name = "";
        purchase_token = "";
        if (GetPayload(receipt, nameof(GetPurchaseToken)) is not { } payload)
            return;
        if (Array.Find(["json", "signature"], name => Member(payload, name) == "") is { } missing)
        {
            LogFailure($"[PurchaseManager.GetPurchaseToken] {missing} element does not exist.");
            return;
        }
        var data = ParseObject(Member(payload, "json"));
        package_name = Member(data, "packageName");
        purchase_token = Member(data, "purchaseToken");
    }

    public static string CreatePurchaseItemJson(StoreProduct product)
    {
        var unit = Uri.EscapeDataString(product.PriceText.Replace(product.Price.ToString(), ""));
        return $"{{\"currencyPrice\":\"{product.PriceText}\",\"currencyUnit\":\"{unit}\",\"quantity\":\"1\"}}";
    }

    static bool CheckIfProductIsAvailableForSubscriptionManager(string receipt)
    {
        const string caller = nameof(CheckIfProductIsAvailableForSubscriptionManager);
        if (receipt == "")
            return false;
        if (Member(ParseObject(receipt), "Store") is "AppleAppStore" or "AmazonApps" or "MacAppStore")
            return true;
        if (GetPayload(receipt, caller) is not { } payload)
            return false;
        if (
            Member(payload, "json") != ""
            && payload.TryGetProperty("skuDetails", out var details)
            && details.ValueKind == JsonValueKind.Array
        )
            return details.EnumerateArray().Any(detail => Member(ParseObject(detail.ToString()), "type") == "subs");
        LogFailure($"[PurchaseManager.{caller}] This receipt does not contain a json item or a list of details.");
        return false;
    }

    /// <summary>The decoded payload of a Google Play receipt; null for other stores and broken receipts.</summary>
    static JsonElement? GetPayload(string receipt, string caller)
    {
        if (ParseObject(receipt) is { } outer && outer.TryGetProperty("Store", out _) && outer.TryGetProperty("Payload", out _))
            return Member(outer, "Store") == GooglePlay ? ParseObject(Member(outer, "Payload")) : null;
        LogFailure($"[PurchaseManager.{caller}] Missing required information on receipt.");
        return null;
    }

    static JsonElement? ParseObject(string json)
    {
        try
        {
            var element = JsonElement.Parse(json);
            return element.ValueKind == JsonValueKind.Object ? element : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static string Member(JsonElement? record, string name) =>
        record is { } found && found.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String
            ? value.GetString()!
            : "";
}
