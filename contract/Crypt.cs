namespace Crypt;

using System.Security.Cryptography;
using System.Text;

/// <summary>Enciphers everything that is kept or sent, each use under its own key string.</summary>
public static class TripleDES
{
    const int Piece = 64 * 1024;

    public static byte[] Encrypt(string key, string source) => Encrypt(key, Encoding.UTF8.GetBytes(source));

    public static byte[] Encrypt(string key, byte[] sources)
    {
        using var cipher = Create(key);
        return cipher.EncryptCbc(sources, GenerateKey(key, 8));
    }

    /// <summary>Throws a CryptographicException when the bytes are cut, damaged or under another key string.</summary>
    public static byte[] Decrypt(string key, byte[] sources)
    {
        using var cipher = Create(key);
        var vector = GenerateKey(key, 8);
        if (sources.Length <= Piece)
            return cipher.DecryptCbc(sources, vector);
        // A piece needs only the block before it, so that all cores share the work of a large picture.
        var plain = new byte[sources.Length];
        var last = (sources.Length - 1) / Piece * Piece;
        Parallel.For(0, last / Piece, i =>
        {
            using var own = Create(key);
            var start = i * Piece;
            own.DecryptCbc(
                sources.AsSpan(start, Piece),
                i == 0 ? vector : sources.AsSpan(start - 8, 8),
                plain.AsSpan(start, Piece),
                PaddingMode.None
            );
        });
        Array.Resize(ref plain, last + cipher.DecryptCbc(sources.AsSpan(last), sources.AsSpan(last - 8, 8), plain.AsSpan(last)));
        return plain;
    }

    public static byte[] Decrypt(string key, Stream sourceStream)
    {
        using var sources = new MemoryStream();
        sourceStream.CopyTo(sources);
        return Decrypt(key, sources.ToArray());
    }

    static System.Security.Cryptography.TripleDES Create(string key)
    {
        var cipher = System.Security.Cryptography.TripleDES.Create();
        cipher.Key = GenerateKey(key, 24);
        return cipher;
    }

    // Server and stored files rely on this rule.
    static byte[] GenerateKey(string key, int length)
    {
        if (key.Length == 0)
            throw new CryptographicException("The key string is empty.");
        var bytes = new byte[length];
        for (var i = 0; i < length; i++)
            bytes[i] = (byte)(key[i % key.Length] + i);
        return bytes;
    }
}

/// <summary>Turns fixed words into file and folder names that say nothing about their content.</summary>
public static class MD5
{
    public static string Hash(string str) => Hash(Encoding.UTF8.GetBytes(str));

    public static string Hash(byte[] data) => Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(data));
}
