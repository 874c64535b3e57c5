namespace KITRA.SceneHome.CSV;

using KITRA.Common;
using KITRA.Loader;

/// <summary>A row of a character's reaction table: on which trigger, under which condition and from which bond level a line is said.</summary>
public class ConditionData
{
    public string trigger = "",
        conditionBranch = "";
    public int relationJudgeNumber;
    public string voiceID = "";

    /// <summary>Tells one line from another, so that none is said twice in a row.</summary>
    public virtual string Identity => voiceID;
}

/// <summary>A row of a moving still's table, which carries its own words.</summary>
public sealed class MovieStillConditionData : ConditionData
{
    public Dictionary<LanguageId, string> texts = [];
    public int id;

    public override string Identity => id + voiceID;
}

/// <summary>Loads the tables that say what a character answers to what. Whoever shows the character keeps its table.</summary>
public static class HomeCsvManager
{
    public enum ReactionType
    {
        Invalid = -1,
        Login,
        Returned,
        ReturnedAndChara,
        TapChara,
        Placed,
        UnlockApp,
        DeleteApp,
        ReinstallApp,
        ExeApp,
        CostumeSetting,
        CollectionSetting,
    }

    const int FirstTextColumn = 4,
        LanguageColumns = 7;

    static readonly string[] reactionKeys =
    [
        "login",
        "returned",
        "returned_and_chara",
        "tap_chara",
        "placed",
        "unlock_app",
        "deleted_app",
        "reinstall_app",
        "exe_app",
        "costume_setting",
        "collection_setting",
    ];

    public static string GetReactionKey(ReactionType type) => type == ReactionType.Invalid ? "" : reactionKeys[(int)type];

    /// <summary>Hands over a character's lines, by what sets them off.</summary>
    public static IEnumerator LoadCharacterCsv(int charaID, Action<Dictionary<string, List<ConditionData>>> loaded)
    {
        yield return Load(charaID, $"m_{ResponseCache.GetMasterCharacterFromId(charaID)?.english_title}_conditions");
        loaded(Parse(CSVLoader.LoadedStrings, (_, _) => new ConditionData()));
    }

    /// <summary>Hands over the lines that belong to a moving still.</summary>
    public static IEnumerator LoadCharacterMovieStillCsv(
        int charaID,
        string collectionCode,
        Action<Dictionary<string, List<MovieStillConditionData>>> loaded
    )
    {
        yield return Load(charaID, "st_" + collectionCode);
        loaded(Parse(CSVLoader.LoadedStrings, CreateMovieStillRow));
    }

    static IEnumerator Load(int charaID, string asset) =>
        CSVLoader.LoadCsvFromAssetBundle(
            KITRA.AssetBundle.Utility.GetHomeCsvAssetBundleName($"ch{charaID:000}"),
            asset,
            LoadTagGenerator.GenerateTagByHome(true),
            true,
            false,
            false,
            true
        );

    static MovieStillConditionData CreateMovieStillRow(string[] cells, int index)
    {
        var row = new MovieStillConditionData { id = index };
        for (var i = 0; i < LanguageColumns; i++)
            row.texts[(LanguageId)(i + 1)] = cells.ElementAtOrDefault(FirstTextColumn + i) ?? "";
        return row;
    }

    /// <summary>Groups the rows by trigger; one that is too short or has no number for the bond is skipped.</summary>
    internal static Dictionary<string, List<T>> Parse<T>(IEnumerable<string[]> lines, Func<string[], int, T> create)
        where T : ConditionData
    {
        var rows = new List<T>();
        foreach (var (index, cells) in lines.Index())
        {
            var bond = 0;
            if (cells.Length < FirstTextColumn || cells[2] != "" && !int.TryParse(cells[2], out bond))
                continue;
            var row = create(cells, index);
            row.trigger = cells[0];
            row.conditionBranch = cells[1];
            row.relationJudgeNumber = bond;
            row.voiceID = cells[3];
            rows.Add(row);
        }
        return rows.GroupBy(row => row.trigger).ToDictionary(group => group.Key, group => group.ToList());
    }
}
