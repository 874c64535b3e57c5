namespace VemraUtil;

using System.Text;
using System.Text.Json.Serialization;
using AssetBundles;
using KITRA.App;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The hash of every single picture and movie of the content server, by its path there.</summary>
public sealed class AssetList : Singleton<AssetList>, IJsonOnDeserialized
{
    public sealed class Data
    {
        public string path = "";
        public string hash = "";
    }

    const string fileName = "assetlist.dat";

    public List<Data> datas = [];
    Dictionary<string, string> hashes = [];

    /// <summary>Fetches the list; a failure is reported and leaves the one held.</summary>
    public static IEnumerator Load()
    {
        var www = new WWW(ServerConfig.AssetUrl + fileName, AssetPathManager.GetHash(AssetTypeId.AssetList, fileName, false));
        yield return www;
        var list = Instance;
        // On a worker: it is long, and the title moves meanwhile.
        var reading = Background.Run(() =>
        {
            if (www.Error != AssetBundleError.None)
                throw new IOException($"[AssetList.Load] www error={www.Error}");
            Json.ReadInto(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(Deployment.Key("assetList"), www.bytes!)), list);
        });
        yield return reading;
        if (reading.Error is { } error)
            Hub.CrashlyticsLogException(error);
        www.Dispose();
    }

    /// <summary>Empty for a path that is not listed.</summary>
    public static string GetHash(string path) => Instance.hashes.GetValueOrDefault(path, "");

    /// <summary>Whether a file kept with this hash is of another content than the server's.</summary>
    public static bool IsNeedDownload(string path, string hash) => GetHash(path) != hash;

    public void OnDeserialized() => hashes = datas.DistinctBy(x => x.path).ToDictionary(x => x.path, x => x.hash);
}
