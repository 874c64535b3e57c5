namespace VemraUtil;

using System.Security.Cryptography;
using KITRA.App;

public sealed partial class GeneralImageManager
{
    public sealed record LoadedCache(string filePath, string tag, Texture texture);

    static readonly Lock locker = new();

    readonly Dictionary<string, LoadedCache> cache = [];
    bool bCacheDeleting;

    /// <summary>The phone app deciphers a kept picture by it, to share a plain copy.</summary>
    public static string TDESKEY => Deployment.Key("pictures");

    void Keep(LoadData data, Texture? texture)
    {
        if (texture != null)
            cache.TryAdd(data.filePath, new(data.filePath, data.tag, texture));
    }

    // ---- memory. A view that still shows a released texture decodes it anew.

    public static void ClearCache(LoadedCache cached) => cached.texture.Release();

    public static void ClearCacheByTag(string tag) => Clear(x => x.tag == tag);

    public static void ClearCacheByTagWithout(string tag) => Clear(x => x.tag != tag);

    public static IEnumerator ClearCacheAll() => ClearCacheWithout(null);

    public static IEnumerator ClearCacheWithout(Texture?[]? textures)
    {
        yield return ClearQueue();
        Clear(x => textures?.Contains(x.texture) != true);
    }

    static void Clear(Predicate<LoadedCache> which)
    {
        var cache = Instance.cache;
        foreach (var cached in cache.Values.ToArray())
        {
            if (!which(cached))
                continue;
            ClearCache(cached);
            cache.Remove(cached.filePath);
        }
    }

    // ---- disk

    /// <summary>Deletes the kept files but those whose path matches a pattern. Pictures wait meanwhile.</summary>
    public static IEnumerator DeleteCache(string[]? excludes = null)
    {
        var manager = Instance;
        if (manager.bCacheDeleting)
            yield break;
        manager.bCacheDeleting = true;
        try
        {
            yield return ClearQueue();
            yield return AssetBundles.Manager.DeleteFiles(SavePath, excludes);
        }
        finally
        {
            manager.bCacheDeleting = false;
        }
    }

    static bool WriteFile(string path, byte[] data)
    {
        try
        {
            var enciphered = Crypt.TripleDES.Encrypt(TDESKEY, data);
            lock (locker)
            {
                Files.Delete(path + HashEnding); // it must never vouch for another content
                Files.Write(path, enciphered);
                // Of what has come, whatever the server's list tells: all servers' games share the cache.
                File.WriteAllText(path + HashEnding, Convert.ToHexStringLower(MD5.HashData(data)));
            }
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Once($"{path} cannot be written: {e.Message}");
            return false;
        }
    }

    /// <summary>Null if there is no file. A damaged one is forgotten, so that the next request fetches it anew.</summary>
    static Texture? ReadFile(string filePath, string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            byte[] enciphered;
            lock (locker)
                enciphered = File.ReadAllBytes(path);
            if (Texture.Read(filePath, Crypt.TripleDES.Decrypt(TDESKEY, enciphered)) is { } texture)
                return texture;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            Engine.Log.Once($"picture {filePath}: {e.Message}");
        }
        Files.Delete(path + HashEnding);
        return null;
    }
}
