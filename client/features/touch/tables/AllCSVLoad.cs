/*
 * Fetches tab-separated tables from an asset bundle and keeps their split rows in memory, keyed by
 * enum member. Load has to finish before SuggestionDataManager.Initialize and
 * ReActionDataManager.Initialize, which take the raw rows through the static getters and turn them
 * into typed entries. They do so with TableRows, whose Read isolates errors to a single row and
 * whose other methods convert cells. The suggestion names are the exception: Load fills them
 * itself, as it needs them to name further assets.
 */
namespace KITRA.SceneTouch.Loader;

using KITRA.Loader;

/// <summary>Fetches the tables of the present character and suggestion. A table that cannot be had stays absent.</summary>
public sealed class AllCSVLoad : BehaviourSingleton<AllCSVLoad>
{
    public enum AllCSVType
    {
        ENUM_SUGGESTION,
    }

    public enum InCharaCSVType
    {
        EVENT_ITEM_REACTION,
        ITEM_PREFERENCE,
        SUGGESTION_REQUIRE,
        WORDS_AND_MOTIONS,
    }

    public enum InSuggestionCSVType
    {
        INPUT,
        ITEM,
        HIGH_TOUCH,
        SPECIAL_ITEM,
        END_REACTION,
    }

    // {0} is the character's name, {1} the suggestion's.
    static readonly (Enum Kind, string Name)[] assets =
    [
        (InCharaCSVType.EVENT_ITEM_REACTION, "m_{0}_eventitem_reaction"),
        (InCharaCSVType.ITEM_PREFERENCE, "m_{0}_item_preference"),
        (InCharaCSVType.SUGGESTION_REQUIRE, "m_{0}_suggestion"),
        (InCharaCSVType.WORDS_AND_MOTIONS, "m_{0}_words_and_motions"),
        (InSuggestionCSVType.INPUT, "m_{0}_{1}_input_reaction"),
        (InSuggestionCSVType.ITEM, "m_{0}_{1}_item_reaction"),
        (InSuggestionCSVType.HIGH_TOUCH, "m_{0}_{1}_hightouch_reaction"),
        (InSuggestionCSVType.SPECIAL_ITEM, "m_{0}_{1}_specialitem_reaction"),
        (InSuggestionCSVType.END_REACTION, "m_{0}_{1}_end_reaction"),
    ];

    /// <summary>
    /// The first members of the three enums share the number 0, but boxed enum values are equal
    /// only if their types match too, so one dictionary can hold all the tables.
    /// </summary>
    readonly Dictionary<Enum, List<string[]>> tables = [];

    /// <summary>
    /// Null if the table was not stored; TableRows.Read takes that as no rows.
    /// </summary>
    public static List<string[]>? GetCSVDataFromAll(AllCSVType kind) => Instance.tables.GetValueOrDefault(kind);

    public static List<string[]>? GetCSVDataFromChara(InCharaCSVType kind) => Instance.tables.GetValueOrDefault(kind);

    public static List<string[]>? GetCSVDataFromSuggestion(InSuggestionCSVType kind) => Instance.tables.GetValueOrDefault(kind);

    public static IEnumerator Load()
    {
        var charaName = ResponseCache.GetMasterCharacterFromId(SceneTouch.CharaNO)?.english_title.ToLowerInvariant() ?? "";
        // This table has to come first, because the asset names below contain the suggestion's
        // name, which is looked up in it.
        yield return Load(AllCSVType.ENUM_SUGGESTION, "m_enumsuggestion");
        var names = SuggestionDataManager.SuggestionNameTable;
        // The indexer lets a later row with the same code replace the earlier one, where Add would
        // throw and have the row skipped.
        TableRows.Read(GetCSVDataFromAll(AllCSVType.ENUM_SUGGESTION), row => names[TableRows.Code(row[0])] = row[1]);
        var suggestionName = names.GetValueOrDefault(SceneTouch.SuggestionCode, "");
        foreach (var (kind, name) in assets)
            yield return Load(kind, string.Format(name, charaName, suggestionName));
    }

    static IEnumerator Load(Enum kind, string name)
    {
        var load = AssetBundles.Manager.LoadAsset(AssetBundle.Utility.GetTouchCsvAssetBundleName(), name, typeof(string), "");
        yield return load;
        if (load.GetAsset<string>() is { } text)
            Store(kind, text);
    }

    /// <summary>Keeps a table's rows. The first line is dropped, except in the words table, where it names the columns.</summary>
    public static void Store(Enum kind, string text)
    {
        var rows = new List<string[]>();
        var reader = new StringReader(text);
        if (kind is not InCharaCSVType.WORDS_AND_MOTIONS)
            reader.ReadLine();
        while (reader.ReadLine() is { } line)
            rows.Add(CSVLoader.GetSplitString(line, '\t'));
        Instance.tables[kind] = rows;
    }
}

/// <summary>Reads rows and cells of the visit's tables.</summary>
public static class TableRows
{
    /// <summary>A malformed row is logged and skipped, so that it never holds up the loading.</summary>
    public static void Read(IEnumerable<string[]>? rows, Action<string[]> read)
    {
        foreach (var row in rows ?? [])
            try
            {
                // A blank line that was split into one empty cell is passed over without a
                // warning.
                if (row is not [""])
                    read(row);
            }
            catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or IndexOutOfRangeException)
            {
                // The exceptions caught include the one that Dictionary.Add throws for a duplicate
                // key, so callers that use Add keep the first row and have the later one logged.
                // Other kinds of exception still end the reading.
                Log.Warn($"a row of a visit's table is skipped ({e.Message}): {string.Join(" | ", row)}");
            }
    }

    /// <summary>A member of an enumeration by its name in any letter case; an empty cell means NONE.</summary>
    public static T Name<T>(string cell)
        where T : struct, Enum =>
        TryName<T>(cell == "" ? "NONE" : cell, out var value)
            ? value
            : throw new FormatException($"\"{cell}\" is no {typeof(T).Name}");

    /// <summary>
    /// Enum.TryParse also accepts numbers, so "7" would pass even if no member has that value; the
    /// letter test refuses it. An empty cell already fails to parse, so cell[0] is not reached for
    /// it.
    /// </summary>
    public static bool TryName<T>(string cell, out T value)
        where T : struct, Enum => Enum.TryParse(cell, true, out value) && char.IsLetter(cell[0]);

    /// <summary>
    /// A cell that is no number gives 0 instead of an exception, so its row is kept under code 0,
    /// not skipped.
    /// </summary>
    public static int Code(string cell) => int.TryParse(cell, out var code) ? code : 0;
}
