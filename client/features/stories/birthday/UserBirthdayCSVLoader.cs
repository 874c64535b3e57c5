namespace KITRA.SceneBirthday.Loader;

/// <summary>Downloads the table of congratulations. It stays empty if that fails.</summary>
public sealed class UserBirthdayCSVLoader
{
    public List<string[]> CSVData { get; private set; } = [];

    public IEnumerator Load()
    {
        var load = AssetBundles.Manager.LoadAsset(
            AssetBundle.Utility.GetUserBirthdayCsvAssetBundleName(),
            "userBirthday",
            null,
            ""
        );
        yield return load;
        if (load.Error == AssetBundles.AssetBundleError.None && load.GetAsset<string>() is { } text)
            CSVData = CacheLoadedString(text);
    }

    public static List<string[]> CacheLoadedString(string text) =>
        [.. text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(GetTabSplitString)];

    /// <summary>Keeps empty cells, also at the end of a line.</summary>
    static string[] GetTabSplitString(string line) => line.Split('\t');
}
