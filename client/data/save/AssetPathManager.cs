namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>Which files can be downloaded and what their content must hash to.</summary>
public static class AssetPathManager
{
    static AssetPath? assetPathData;
    static SystemGetAssetPath? api;
    static readonly List<Action?> callbacks = [];

    /// <summary>The list and its own base address are in force.</summary>
    public static bool IsValid { get; set; }

    /// <summary>The server has a newer list than the one held.</summary>
    public static bool IsUpdateApiAsset { get; set; }

    public static string strApiAssetVersion = "";

    public static bool IsExist => assetPathData != null;

    public static void Set(AssetPath? data) => assetPathData = data;

    /// <summary>Fetches the list anew, then calls back whatever came of it; callers meanwhile share one call.</summary>
    public static void Request(Action? callback)
    {
        if (!IsValid)
        {
            callback?.Invoke();
            return;
        }
        IsUpdateApiAsset = false;
        callbacks.Add(callback);
        if (api != null)
            return;
        api = new SystemGetAssetPath
        {
            version = ServerConfig.Version,
            post_data = { platform_id = (int)StorePlatfromId.Google, api_asset_version = strApiAssetVersion },
            OnRequestFinish = _ => Answer(),
        };
        api.Send(QueueType.LessOnlyAsync);
    }

    /// <summary>The same for routines, which go on with the answer.</summary>
    public static IEnumerator RequestAndWait()
    {
        var isAnswered = false;
        Request(() => isAnswered = true);
        yield return Wait.Until(() => isAnswered);
    }

    static void Answer()
    {
        api = null;
        var waiting = callbacks.ToArray();
        callbacks.Clear();
        foreach (var callback in waiting)
            callback?.Invoke();
    }

    /// <summary>Empty when it is unknown, or when a newer list must be fetched first.</summary>
    public static string GetHash(AssetTypeId assetType, string path, bool bCheckUpdate) =>
        !IsValid || bCheckUpdate && IsUpdateApiAsset ? "" : assetPathData?.Get(assetType)?.GetHash(path) ?? "";

    /// <summary>Takes the version that an answer announces.</summary>
    internal static void SetVersion(string version, bool isValid)
    {
        if (version == "")
            return;
        IsValid = isValid;
        if (strApiAssetVersion == "")
            strApiAssetVersion = version;
        else if (string.CompareOrdinal(strApiAssetVersion, version) < 0)
        {
            strApiAssetVersion = version;
            IsUpdateApiAsset = true;
        }
    }

    /// <summary>Forgets the list. Downloads outlive a new start, so those who wait for it go on.</summary>
    public static void Reset()
    {
        IsValid = true;
        IsUpdateApiAsset = false;
        strApiAssetVersion = "";
        assetPathData = null;
        Answer();
    }
}
