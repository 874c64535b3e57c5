namespace AssetBundles;

using System.Globalization;
using System.Security.Cryptography;
using System.Text;

/// <summary>A content hash as the lists of the content server write it: 32 hexadecimal digits.</summary>
public readonly record struct Hash128(UInt128 Value)
{
    public bool IsZero => Value == 0;

    /// <summary>All zero for a text that is no hash.</summary>
    public static Hash128 Parse(string text) =>
        text.Trim() is { Length: 32 } digits
        && UInt128.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)
            ? new(value)
            : default;

    /// <summary>A stable hash of any text, for names of files.</summary>
    public static Hash128 Of(string text) => Parse(Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text))));

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);
}
