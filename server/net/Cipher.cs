/*
 * Turns message bodies into encrypted bytes and back, deriving key and vector once from the key
 * string so that both directions agree.
 */
using System.Security.Cryptography;

namespace GameServer;

/// <summary>Bodies travel as Triple DES (CBC, PKCS7) under a key and vector spread from one key string.</summary>
sealed class Cipher(string keyText)
{
    readonly byte[] key = Spread(keyText, 24);
    readonly byte[] vector = Spread(keyText, 8);

    public byte[] Encrypt(ReadOnlySpan<byte> plain)
    {
        using var cipher = Make();
        return cipher.EncryptCbc(plain, vector);
    }

    public byte[] Decrypt(ReadOnlySpan<byte> secret)
    {
        using var cipher = Make();
        return cipher.DecryptCbc(secret, vector);
    }

    TripleDES Make()
    {
        var cipher = TripleDES.Create();
        cipher.Key = key;
        return cipher;
    }

    /// <summary>
    /// Repeats the text to the wanted length and adds each position, keeping the low byte: "AB"
    /// gives 65, 67, 67, 69. An empty text fails on the remainder.
    /// </summary>
    static byte[] Spread(string text, int length)
    {
        var bytes = new byte[length];
        for (var i = 0; i < length; i++)
            bytes[i] = unchecked((byte)(text[i % text.Length] + i));
        return bytes;
    }
}
