using KITRA.AssetBundle;
using KITRA.Common;
using KITRA.Loader;

/// <summary>How each character moves at a moment: the timelines of face, gesture, posture and arms by the name of a set.</summary>
public static class MotionPathManager
{
    /// <summary>The timelines of one set; empty ones leave their layer as it is.</summary>
    public sealed record SetMotionPath
    {
        public string fecialPath = "",
            actionPath = "",
            posturePath = "",
            armPattern = "";
    }

    const string fileNameFeicalPaths = "feical_paths",
        fileNameSetMotionPaths = "motionset_paths",
        fileNameServerTypePaths = "servertype_paths";

    // How a column's title ends tells the layer, what stands before it the character.
    static readonly (string Suffix, Action<SetMotionPath, string> Set)[] layers =
    [
        ("仕草モーション", (path, value) => path.actionPath = value),
        ("表情モーション", (path, value) => path.fecialPath = value),
        ("姿勢モーション", (path, value) => path.posturePath = value),
        ("腕", (path, value) => path.armPattern = value),
    ];

    static readonly Dictionary<string, Dictionary<string, string>> feicalPaths = [];
    static readonly Dictionary<string, Dictionary<string, SetMotionPath>> setMotionPaths = [];
    static readonly Dictionary<string, string> serverTypePaths = [];

    /// <summary>Reads the three tables anew. One that cannot be had leaves what an earlier visit brought.</summary>
    public static IEnumerator Load()
    {
        yield return Read(fileNameFeicalPaths, true);
        if (CSVLoader.LoadedStrings.Count > 0)
            FillFeicalPaths(CSVLoader.LoadedStrings);
        yield return Read(fileNameSetMotionPaths, false);
        if (CSVLoader.LoadedStrings.Count > 0)
            FillSetMotionPaths(CSVLoader.LoadedStrings);
        yield return Read(fileNameServerTypePaths, true);
        if (CSVLoader.LoadedStrings.Count == 0)
            yield break;
        serverTypePaths.Clear();
        foreach (var row in CSVLoader.LoadedStrings.Skip(1))
            if (row.Length > 1)
                serverTypePaths[row[0]] = row[^1];
    }

    static IEnumerator Read(string table, bool byRows) =>
        CSVLoader.LoadCsvFromAssetBundle(
            Utility.GetMotionPathCsvAssetBundleName(),
            table,
            LoadTagGenerator.TagNameHome,
            false,
            false,
            false,
            byRows
        );

    static void FillFeicalPaths(List<string[]> rows)
    {
        feicalPaths.Clear();
        var names = rows[0];
        foreach (var name in names.Skip(1))
            feicalPaths[name] = [];
        foreach (var row in rows.Skip(1))
            for (var i = 1; i < Math.Min(row.Length, names.Length); i++)
                feicalPaths[names[i]][row[0]] = row[i];
    }

    static void FillSetMotionPaths(List<string[]> columns)
    {
        setMotionPaths.Clear();
        var ids = columns[0];
        foreach (var column in columns.Skip(1))
        {
            var (suffix, set) = Array.Find(layers, layer => column[0].Contains(layer.Suffix));
            if (suffix == null || column[0].Replace(suffix, "") is not { Length: > 0 } name)
                continue;
            if (!setMotionPaths.TryGetValue(name, out var paths))
            {
                paths = [];
                setMotionPaths[name] = paths;
            }
            for (var i = 1; i < Math.Min(column.Length, ids.Length); i++)
            {
                if (ids[i] == "")
                    continue;
                if (!paths.TryGetValue(ids[i], out var path))
                {
                    path = new();
                    paths[ids[i]] = path;
                }
                set(path, column[i]);
            }
        }
    }

    /// <summary>The timeline of a character's face; empty if unknown.</summary>
    public static string GetFeicalPathFromCharaID(int charaID, string key) =>
        Of(feicalPaths, charaID)?.GetValueOrDefault(key) ?? "";

    /// <summary>Null for an unknown character or set.</summary>
    public static SetMotionPath? GetMotionPathFromCharaID(int charaID, string key) =>
        Of(setMotionPaths, charaID)?.GetValueOrDefault(key);

    /// <summary>The set by which a character shows what the server names.</summary>
    public static SetMotionPath? GetMotionPathFromServerType(MotionType motionType, int charaId) =>
        Enum.GetName(motionType) is { } type && serverTypePaths.TryGetValue(type, out var set)
            ? GetMotionPathFromCharaID(charaId, set)
            : null;

    static T? Of<T>(Dictionary<string, T> table, int charaID)
        where T : class =>
        ResponseCache.MetaGetData?.GetCharacterFromId(charaID) is { } row ? table.GetValueOrDefault(row.japanese_title) : null;
}
