namespace KITRA.SceneContacts;

using System.Globalization;
using KITRA.Loader;

/// <summary>Loads the table that says where the nodes of a tree stand and which lead to which.</summary>
public static class EnhanceTreeCsvManager
{
    /// <summary>One node's place, y downwards. With <paramref name="lockMass"/> it hides what follows until it is unlocked.</summary>
    public sealed record EnhanceTreePosData(int Id, float x, float y, int[] pres, bool lockMass);

    /// <summary>Where the copies lie that come with the game.</summary>
    const string resourcesPath = "test/CSV/SceneContacts/";
    const int FirstPreColumn = 4,
        MaxPres = 3,
        LockColumn = 11,
        NoPre = -1;

    /// <summary>Empty if the last table was missing.</summary>
    public static List<EnhanceTreePosData> enhanceTreePosData { get; private set; } = [];

    public static void Reset() => enhanceTreePosData = [];

    public static IEnumerator LoadCsv(string code)
    {
        var load = AssetBundles.Manager.LoadAsset(AssetBundle.Utility.GetEnhanceTreeAssetBundleName(code), code, null, "");
        yield return load;
        enhanceTreePosData = load.GetAsset<string>() is { } table ? Parse(table) : LoadBuiltIn(code);
    }

    /// <summary>The copy for when the download fails; empty if there is none.</summary>
    public static List<EnhanceTreePosData> LoadBuiltIn(string code) =>
        CSVLoader.Load_CSVFile(code, resourcesPath, "", firstLineSkip: true, changeToUpper: false, changeToLower: false)
            ? [.. CSVLoader.LoadedStrings.Select(ParseRow).OfType<EnhanceTreePosData>()]
            : [];

    /// <summary>Tab-separated, below a header line. Lines that cannot be read are skipped.</summary>
    public static List<EnhanceTreePosData> Parse(string table) =>
        [.. table.Split('\n').Skip(1).Select(line => ParseRow(line.TrimEnd('\r').Split('\t'))).OfType<EnhanceTreePosData>()];

    static EnhanceTreePosData? ParseRow(string[] cells)
    {
        var invariant = CultureInfo.InvariantCulture;
        if (cells.Length < FirstPreColumn || !int.TryParse(cells[0], invariant, out var id))
            return null;
        if (!float.TryParse(cells[2], invariant, out var x) || !float.TryParse(cells[3], invariant, out var y))
            return null;
        List<int> pres = [];
        // A predecessor is a number and a label, and counts only with both.
        for (var column = FirstPreColumn; column < FirstPreColumn + 2 * MaxPres && column + 1 < cells.Length; column += 2)
        {
            if (!int.TryParse(cells[column], invariant, out var pre))
                return null;
            if (pre != NoPre)
                pres.Add(pre);
        }
        return new(id, x, y, [.. pres], cells.ElementAtOrDefault(LockColumn) == "True");
    }
}
