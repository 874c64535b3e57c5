namespace KITRA.Adv.Data;

using System.Globalization;
using KITRA.AssetBundle;

/// <summary>What each character calls the player, from so many bond points on.</summary>
public static class CallName
{
    const string File = "call_name";

    static readonly Dictionary<int, List<(int From, string Name)>> tables = [];

    public static IEnumerator Load()
    {
        if (tables.Count > 0)
            yield break;
        var load = AssetBundles.Manager.LoadAsset(Utility.GetAdvCsvAssetBundleName(File), File, typeof(string), "");
        yield return load;
        Read(load.GetAsset<string>());
    }

    /// <summary>Lines of a character's number, then pairs of points and a name in all languages.</summary>
    public static void Read(string? text)
    {
        if (text == null)
            return;
        Clear();
        foreach (var cells in text.Split('\n').Select(line => line.Split('\t')))
        {
            if (cells.Length < 2 || !Number(cells[0], out var charaNo))
                continue;
            if (!tables.TryGetValue(charaNo, out var names))
            {
                names = [];
                tables[charaNo] = names;
            }
            foreach (var pair in cells.Skip(1).Chunk(2))
                if (pair.Length == 2 && Number(pair[0], out var from))
                    names.Add((from, pair[1].Replace("\\n", "")));
        }
        foreach (var names in tables.Values)
            names.Sort((a, b) => a.From.CompareTo(b.From));
    }

    static bool Number(string cell, out int number) => int.TryParse(cell, CultureInfo.InvariantCulture, out number);

    public static void Clear() => tables.Clear();

    /// <summary>The first name also serves below its own points.</summary>
    public static string Get(int charaNo, int lp)
    {
        if (!tables.TryGetValue(charaNo, out var names) || names.Count == 0)
            return "";
        var next = names.FindIndex(1, x => x.From > lp);
        return names[next < 0 ? ^1 : next - 1].Name;
    }

    public static string GetByNo(int charaNo) =>
        KITRA.Data.CharacterManager.GetByNo(charaNo) is { } chara ? Get(charaNo, chara.Lp) : "";

    public static string GetById(int charaId) =>
        KITRA.Data.CharacterManager.GetById(charaId) is { } chara ? Get(chara.CharaNo, chara.Lp) : "";
}
