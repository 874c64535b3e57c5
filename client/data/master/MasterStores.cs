namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>Battle stages by the id of their part; one that the master data lost stays.</summary>
public static class BattleStageDataManager
{
    static readonly Dictionary<int, MasterBattleStage.List> battleStages = [];

    public static void Set(MasterBattleStage? table)
    {
        foreach (var row in table?.list ?? [])
            battleStages[row.id] = row;
    }

    public static MasterBattleStage.List? Get(int partId) => battleStages.GetValueOrDefault(partId);
}

/// <summary>Suggestions by id, code, scene and situation; a known one keeps the row it came with.</summary>
public static class MasterSuggestionDataManager
{
    static readonly EntryList<MasterSuggestionData> datas = new(x => x.SuggestionID);
    static MasterSuggestion? mstSuggestion;

    public static void Set(MasterSuggestion? table)
    {
        if (table?.list == null || table.timing == null)
            return;
        mstSuggestion = table;
        foreach (var row in table.list)
            if (GetDataFromSuggestionID(row.suggestion_id) == null)
                datas.Put(new MasterSuggestionData { SuggestionData = row });
    }

    public static MasterSuggestionData? GetDataFromSuggestionID(int id) => datas.Get(id);

    public class MasterSuggestionData
    {
        public MasterSuggestion.List? SuggestionData { get; set; }

        public int SuggestionID => SuggestionData?.suggestion_id ?? -1;
        public int SuggestionCode => SuggestionData?.suggestion_code ?? -1;
        public int SceneType => SuggestionData?.scene_type ?? -1;
        public int TimingID => SuggestionData?.timing_id ?? -1;
        public int CharacterID => SuggestionData?.character_id ?? -1;
        public MasterSuggestion.Timing? Timing => mstSuggestion?.timing?.FirstOrDefault(x => x.timing_id == TimingID);
    }
}
