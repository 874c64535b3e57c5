namespace AssetBundles;

using System.Text;
using System.Text.Json.Serialization;
using KITRA.App;

/// <summary>Every bundle the content server has, with hash, size and what must be loaded beside it.</summary>
public sealed class AssetBundleManifest : IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>One bundle.</summary>
    public sealed class Data
    {
        public string assetbundleName = "";
        public string hash = "";
        public int fileSize;
        public string[] dependencies = [];
    }

    [JsonInclude]
    List<string> keys = [];

    [JsonInclude]
    List<Data> values = [];
    Dictionary<string, Data> allAssets = [];

    /// <summary>Null for bytes that are damaged or under another key.</summary>
    public static AssetBundleManifest? Load(byte[] bytes)
    {
        try
        {
            return Json.Read<AssetBundleManifest>(
                Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(Deployment.Key("assetManifest"), bytes))
            );
        }
        catch (Exception e)
        {
            Engine.Log.Error("manifest of bundles", e);
            return null;
        }
    }

    public Data[] GetAllAssetDatas() => [.. allAssets.Values];

    public string[] GetAllDependencies(string name) => allAssets.GetValueOrDefault(name)?.dependencies ?? [];

    public string GetAssetBundleHashString(string name) => allAssets.GetValueOrDefault(name)?.hash ?? "";

    public Hash128 GetAssetBundleHash(string name) => Hash128.Parse(GetAssetBundleHashString(name));

    /// <summary>The bundle with all that it needs, each once, however they refer to each other.</summary>
    internal List<string> WithDependencies(string name)
    {
        List<string> all = [name];
        for (var i = 0; i < all.Count; i++)
            foreach (var other in GetAllDependencies(all[i]))
                if (!all.Contains(other))
                    all.Add(other);
        return all;
    }

    public void OnSerializing() => Json.Utility.DictionaryToList(allAssets, out keys, out values);

    public void OnDeserialized()
    {
        allAssets = Json.Utility.ListToDictionary(keys, values);
        keys.Clear();
        values.Clear();
    }
}
