namespace KITRA.Loader;

/// <summary>
/// Reads tab-separated tables into one list, which the caller takes in the very step in which its load ends: the next
/// load fills the same list.
/// </summary>
public sealed class CSVLoader : BehaviourSingleton<CSVLoader>
{
    public enum ChangeStringType
    {
        UPPER,
        LOWER,
    }

    readonly List<string[]> loadedStrings = [];

    /// <summary>One array a row, or a column if the table was asked for so.</summary>
    public static List<string[]> LoadedStrings => Instance.loadedStrings;

    /// <summary>Reads a table that came with the program; false if there is none, and the list keeps what it held.</summary>
    public static bool Load_CSVFile(
        string fileName,
        string resourcesPath,
        string winFolderPath,
        bool firstLineSkip,
        bool changeToUpper,
        bool changeToLower
    )
    {
        var path = resourcesPath + fileName;
        if (!Assets.Has(path, AssetKind.Text))
            return false;
        Instance.Fill(Assets.Text(path)!, firstLineSkip, Change(changeToUpper, changeToLower), true);
        return true;
    }

    /// <summary>Reads a table out of a bundle. One that cannot be had leaves the list empty.</summary>
    public static IEnumerator LoadCsvFromAssetBundle(
        string filePath,
        string fileName,
        string tag,
        bool firstLineSkip,
        bool changeToUpper,
        bool changeToLower,
        bool priorityRows
    )
    {
        LoadedStrings.Clear();
        var load = AssetBundles.Manager.LoadAsset(filePath, fileName, typeof(string), tag);
        yield return load;
        Instance.Fill(load.GetAsset<string>() ?? "", firstLineSkip, Change(changeToUpper, changeToLower), priorityRows);
    }

    public static string[] GetSplitString(string str, char splitStr) => str.Split(splitStr);

    static ChangeStringType? Change(bool toUpper, bool toLower) =>
        toUpper ? ChangeStringType.UPPER
        : toLower ? ChangeStringType.LOWER
        : null;

    void Fill(string table, bool skipsFirst, ChangeStringType? change, bool byRows)
    {
        loadedStrings.Clear();
        var reader = new StringReader(table);
        if (skipsFirst)
            reader.ReadLine();
        while (reader.ReadLine() is { } line)
        {
            var written = change switch
            {
                ChangeStringType.UPPER => line.ToUpperInvariant(),
                ChangeStringType.LOWER => line.ToLowerInvariant(),
                _ => line,
            };
            loadedStrings.Add(GetSplitString(written, '\t'));
        }
        if (byRows || loadedStrings.Count == 0)
            return;
        // As many columns as the first row has; short rows are passed over.
        var rows = loadedStrings.ToArray();
        loadedStrings.Clear();
        for (var i = 0; i < rows[0].Length; i++)
            loadedStrings.Add([.. rows.Where(row => row.Length > i).Select(row => row[i])]);
    }
}
