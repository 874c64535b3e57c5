using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace GameServer;

/// <summary>The purchase data of a store receipt.</summary>
sealed record Receipt(string? productId, string? purchaseToken, string? obfuscatedAccountId, bool autoRenewing)
{
    /// <summary>Reads it without asking who wrote it; null if it is no purchase data.</summary>
    public static Receipt? Read(string purchaseData)
    {
        try
        {
            return purchaseData == "" ? null : JsonSerializer.Deserialize<Receipt>(purchaseData);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Refuses unless the store signed the data for this player, this product and this transaction.</summary>
    public static void Verify(Call call, string purchaseData, string productId, string transaction)
    {
        var signature = HMACSHA256.HashData(Encoding.UTF8.GetBytes(call.Game.StoreKey), Encoding.UTF8.GetBytes(purchaseData));
        var expected = Encoding.UTF8.GetBytes(Convert.ToHexStringLower(signature));
        if (!CryptographicOperations.FixedTimeEquals(expected, Encoding.UTF8.GetBytes(call.Text("signature"))))
            throw new Refusal(AppStatus.Ignore, "the store did not sign this receipt");
        if (
            Read(purchaseData) is not { } receipt
            || receipt.obfuscatedAccountId != $"{call.Player.Id}"
            || receipt.productId != productId
            || receipt.purchaseToken != transaction
        )
            throw new Refusal(AppStatus.Ignore, "the receipt is for another player, product or transaction");
    }
}
