namespace Tests.Client;

using System.Security.Cryptography;
using System.Text;
using CsCheck;
using Shouldly;
using Xunit;

public class CryptTests
{
    [Fact]
    public void What_goes_in_comes_out_under_any_key() =>
        Gen.Select(Gen.String[1, 80], Gen.Byte.Array[0, 200])
            .Sample(
                (key, plain) =>
                    Crypt.TripleDES.Decrypt(key, Crypt.TripleDES.Encrypt(key, plain)).AsSpan().SequenceEqual(plain)
                    && Crypt.TripleDES.Encrypt(key, plain).Length == 8 * (plain.Length / 8 + 1)
            );

    [Theory]
    [InlineData(65528), InlineData(65536), InlineData(131064), InlineData(200_000)]
    public void Large_files_are_deciphered_in_pieces(int length)
    {
        var plain = new byte[length];
        new Random(length).NextBytes(plain);
        var enciphered = Crypt.TripleDES.Encrypt("key", plain);
        Crypt.TripleDES.Decrypt("key", enciphered).AsSpan().SequenceEqual(plain).ShouldBeTrue();
        Should.Throw<CryptographicException>(() => Crypt.TripleDES.Decrypt("key", enciphered[..^3]));
    }

    [Fact]
    public void Bytes_and_names_are_those_that_server_and_files_know()
    {
        Convert.ToHexStringLower(Crypt.TripleDES.Encrypt("abcdefghijklmnopqrstuvwxyz", "hello")).ShouldBe("3bde692f0d9b7f9e");
        Crypt.MD5.Hash("save_data").ShouldBe("5e195bbe4067c8c036627521faa956bc");
        Should.Throw<CryptographicException>(() => Crypt.TripleDES.Decrypt("abc", Encoding.UTF8.GetBytes("cut off")));
        Should.Throw<CryptographicException>(() => Crypt.TripleDES.Encrypt("", "x"));
    }
}
