namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>Where each story stands.</summary>
public static class ScenarioSaveDataManager
{
    static readonly EntryList<ScenarioSave.List> datas = new(x => x.id);

    public static void Set(ScenarioSave? scenarioSave) => datas.PutAll(scenarioSave?.list);

    public static void Clear() => datas.Clear();

    public static ScenarioSave.List? GetByScenarioCode(string scenarioCode) => datas.Find(x => x.code == scenarioCode);

    public static ScenarioSave.List.Select? GetSelect(string scenarioCode, string checkPoint) =>
        GetByScenarioCode(scenarioCode)?.GetSelect(checkPoint);

    public static ScenarioSave.List.LpPoint? GetLpPoint(string scenarioCode, string checkPoint) =>
        GetByScenarioCode(scenarioCode)?.GetLpPoint(checkPoint);

    public static ScenarioSave.List.Photo? GetPhoto(string scenarioCode, string checkPoint) =>
        GetByScenarioCode(scenarioCode)?.GetPhoto(checkPoint);

    public static ScenarioSave.List.Movie? GetMovie(string scenarioCode, string checkPoint) =>
        GetByScenarioCode(scenarioCode)?.GetMovie(checkPoint);
}

/// <summary>The quest part that was left in the middle.</summary>
public static class PartSaveDataManager
{
    static PartSave? partSave = new();

    public static void Set(PartSave? partSaveData) => partSave = partSaveData;

    public static void Reset() => partSave = new();

    public static PartSave? Get() => partSave;
}

/// <summary>The suggestion that was left in the middle, and the one that can begin.</summary>
public static class SuggestionSaveDataManager
{
    static SuggestionSave suggestionSave = new();

    public static int StartSuggestionID { get; set; }

    public static void Set(SuggestionSave? suggestionSaveData) => suggestionSave = suggestionSaveData ?? suggestionSave;

    public static void Reset()
    {
        suggestionSave = new();
        StartSuggestionID = 0;
    }

    public static SuggestionSave Get() => suggestionSave;
}

/// <summary>How many rewarded ads the player has left.</summary>
public static class AdDataManager
{
    static Ad? ad = new();

    public static void Set(Ad? adData) => ad = adData;

    public static void Reset() => ad = new();

    public static Ad? Get() => ad;

    /// <summary>A video restores AP: the day has some left, and AP run low.</summary>
    public static bool RestoresAp =>
        ad?.count > 0 && ItemDataManager.ApTotalCount < ServerSettingManager.Get(ServerSettingType.AdThresholdAd)?.value;
}
