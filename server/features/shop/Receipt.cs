namespace GameServer;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

/// <summary>What the store has signed of a purchase.</summary>
/// <param name="acknowledged">It was delivered once.</param>
/// <param name="freeTrial">The running period costs nothing.</param>
/// <param name="expiryTimeMillis">Until when a subscription is paid.</param>
sealed record Receipt(
    string? productId,
    string? purchaseToken,
    string? obfuscatedAccountId,
    bool acknowledged,
    bool autoRenewing,
    bool freeTrial,
    long expiryTimeMillis
)
{
    static readonly long firstDate = DateTimeOffset.MinValue.ToUnixTimeMilliseconds(),
        lastDate = DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();

    public long PaidUntil => DateTimeOffset.FromUnixTimeMilliseconds(expiryTimeMillis).UtcTicks;

    /// <summary>Null unless the signature shows that the store wrote it for this player.</summary>
    public static Receipt? Read(Call call, string purchaseData, string signature)
    {
        var own = HMACSHA256.HashData(Encoding.UTF8.GetBytes(call.Game.StoreKey), Encoding.UTF8.GetBytes(purchaseData));
        var expected = Encoding.UTF8.GetBytes(Convert.ToHexStringLower(own));
        if (!CryptographicOperations.FixedTimeEquals(expected, Encoding.UTF8.GetBytes(signature)))
            return null;
        try
        {
            return JsonSerializer.Deserialize<Receipt>(purchaseData) is { } receipt && receipt.IsWhole && receipt.IsFor(call)
                ? receipt
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Whoever has the game has the key and may sign anything.</summary>
    bool IsWhole => purchaseToken is { Length: > 0 } && expiryTimeMillis >= firstDate && expiryTimeMillis <= lastDate;

    /// <summary>Older games named the player by a number, which is the same for the first player of every server.</summary>
    bool IsFor(Call call) =>
        obfuscatedAccountId == call.Player.Look<User>().friend_code || obfuscatedAccountId == $"{call.Player.Id}";
}
