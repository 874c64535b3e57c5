namespace Pack;

using System.Security.Cryptography;
using System.Text.Json;

/// <summary>The enciphered lists by which the game finds what the content server has.</summary>
static class Downloads
{
    /// <summary>Folder of bundles; one name serves all systems.</summary>
    public const string Platform = "Android";

    static string Manifest(string target) => Path.Combine(target, Platform, Platform + "_manifest");

    static string Files(string target) => Path.Combine(target, "assetlist.dat");

    public static bool Exist(string target) => File.Exists(Manifest(target)) && File.Exists(Files(target));

    public static void Forget(string target) => File.Delete(Files(target));

    public static void List(string target, IEnumerable<string> files, string content)
    {
        using var settings = JsonDocument.Parse(File.ReadAllText(Path.Combine(content, "..", "settings.json")));
        string Key(string name) =>
            Environment.GetEnvironmentVariable($"KITRA_KEYS__{name.ToUpperInvariant()}")
            ?? settings.RootElement.GetProperty("keys").GetProperty(name).GetString()!;
        string[] all = [.. files.Order(StringComparer.Ordinal)];
        byte[] Read(string file) => File.ReadAllBytes(Path.Combine(target, file));

        string[] bundles = [.. all.Where(f => f.StartsWith(Platform + "/")).Select(f => f[(Platform.Length + 1)..])];
        var values = bundles
            .AsParallel()
            .AsOrdered()
            .Select(name =>
            {
                var bytes = Read($"{Platform}/{name}");
                return new
                {
                    assetbundleName = name,
                    hash = Hash(bytes),
                    fileSize = bytes.Length,
                    dependencies = Array.Empty<string>(),
                };
            })
            .ToArray();
        Packer.Write(Manifest(target), Encipher(Key("assetManifest"), JsonSerializer.Serialize(new { keys = bundles, values })));

        var datas = all.Where(f => f.StartsWith("General_img/") || f.StartsWith("movie/"))
            .AsParallel()
            .AsOrdered()
            .Select(path => new { path, hash = Hash(Read(path)) })
            .ToArray();
        Packer.Write(Files(target), Encipher(Key("assetList"), JsonSerializer.Serialize(new { datas })));
    }

    static string Hash(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    // The rule by which the game deciphers: each byte of the key string plus its place, from the start for key and vector.
    static byte[] Encipher(string key, string text)
    {
        byte[] Derive(int length) => [.. Enumerable.Range(0, length).Select(i => (byte)(key[i % key.Length] + i))];
        using var cipher = TripleDES.Create();
        cipher.Key = Derive(24);
        return cipher.EncryptCbc(System.Text.Encoding.UTF8.GetBytes(text), Derive(8));
    }
}
