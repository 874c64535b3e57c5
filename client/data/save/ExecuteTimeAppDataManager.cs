/*
 * Tracks the openings of each app by scene id and tells whether one is the first of the game day.
 * Lookups use a dictionary, while the save holds two lists; the serialisation callbacks convert
 * between them, and each entry likewise converts its own time to and from text.
 */
namespace KITRA.Data;

using System.Text.Json.Serialization;
using KITRA.App;

/// <summary>When each app was opened last: its splash picture shows once a day.</summary>
public class ExecuteTimeAppDataManager : IJsonOnSerializing, IJsonOnDeserialized
{
    Dictionary<int, ExecuteTimeData> datas = [];

    [JsonInclude]
    List<int> appSceneIDs = [];

    [JsonInclude]
    List<ExecuteTimeData> exeTimeDatas = [];

    /// <summary>Notes an opening; true for the first one of the game day.</summary>
    public bool UpdateExecuteAppTime(int sceneID, bool autoSave)
    {
        // An unknown app gets a fresh entry with count 0, which makes its opening a first one.
        if (!datas.TryGetValue(sceneID, out var data))
        {
            data = new ExecuteTimeData();
            datas[sceneID] = data;
        }
        var isFirst = data.UpdateExecuteTime();
        if (autoSave)
            SaveData.Instance.Save();
        return isFirst;
    }

    public void OnSerializing() => Json.Utility.DictionaryToList(datas, out appSceneIDs, out exeTimeDatas);

    /// <summary>
    /// Rebuilds the dictionary before emptying the lists, which are needed only while saving or
    /// loading.
    /// </summary>
    public void OnDeserialized()
    {
        datas = Json.Utility.ListToDictionary(appSceneIDs, exeTimeDatas);
        appSceneIDs = [];
        exeTimeDatas = [];
    }

    public class ExecuteTimeData : IJsonOnSerializing, IJsonOnDeserialized
    {
        [JsonIgnore]
        public DateTime executeTime;

        public int totalExecuteCount;

        [JsonInclude]
        string savedDateString = "";

        public bool UpdateExecuteTime()
        {
            // The count rises on every call, and at 0 the day check is skipped because no time has
            // been noted yet. The comparison needs the previous time, so it must run before
            // executeTime is overwritten.
            var isFirst = totalExecuteCount++ == 0 || GameDay.HasTurnedSince(executeTime);
            executeTime = GameTimer.Now;
            return isFirst;
        }

        public void OnSerializing() => savedDateString = executeTime.ToLocalTime().ToDateText();

        public void OnDeserialized()
        {
            executeTime = savedDateString.ToDateTime();
            savedDateString = "";
        }
    }
}
