/*
 * Defines a save file whose maps are stored as lists of keys and values, and a trial that loads
 * it, changes it and saves it again. The maps are left out of the JSON: the serializing hooks fill
 * the lists from them, and the deserialized hooks rebuild the maps and empty the lists. Change the
 * maps and not the lists, as the lists are replaced at the next serialization.
 */
namespace KITRA.Debug;

using System.Text.Json.Serialization;
using KITRA.App;
using VemraUtil;

/// <summary>A save file with nested lists and maps, for trying the enciphered store.</summary>
public sealed class TestData : LocalSaveData, IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>A plain entry.</summary>
    public sealed class DataClass
    {
        public int data_int;
        public string data_string = "";
    }

    /// <summary>An entry that holds a map.</summary>
    public sealed class DicClass : IJsonOnSerializing, IJsonOnDeserialized
    {
        public float data_float;

        [JsonIgnore]
        public Dictionary<int, int> dic = [];
        public List<int> dicKeys = [],
            dicValues = [];

        public void OnSerializing() => Json.Utility.DictionaryToList(dic, out dicKeys, out dicValues);

        public void OnDeserialized()
        {
            dic = Json.Utility.ListToDictionary(dicKeys, dicValues);
            dicKeys.Clear();
            dicValues.Clear();
        }
    }

    public DataClass cls = new();
    public List<DataClass> list = [];
    public DicClass dicClass = new();

    [JsonIgnore]
    public Dictionary<int, DataClass> dic = [];
    public List<int> dicKeys = [];
    public List<DataClass> dicValues = [];

    public void OnSerializing() => Json.Utility.DictionaryToList(dic, out dicKeys, out dicValues);

    public void OnDeserialized()
    {
        dic = Json.Utility.ListToDictionary(dicKeys, dicValues);
        dicKeys.Clear();
        dicValues.Clear();
    }

    public override string TDESKEY => Deployment.Key("testSave");
    public override string SavePath => Path.Combine(Files.Persistent, $"data{FileName}");
}

/// <summary>Lets the test save grow by one run.</summary>
public sealed class Test_LocalSaveData : UIBase
{
    public required DebugText outcome;

    protected override void OnCreate()
    {
        var data = new TestData { FileName = "test" };
        data.Load();
        data.cls = new() { data_int = 2, data_string = "bbbb" };
        // The new list entry and cls are one object here, so a change to either shows in both.
        data.list.Add(data.cls);
        // A missing key 0 gives a new entry, which is why it is put back into the map below. With
        // nothing stored the counter becomes 1, and on the next run 2.
        var entry = data.dic.GetValueOrDefault(0) ?? new();
        entry.data_int++;
        entry.data_string += "cccc";
        data.dic[0] = entry;
        data.dicClass.data_float += .1f;
        // Without key 1 the count starts from 10, so the first run stores 12 and the next 14.
        data.dicClass.dic[1] = data.dicClass.dic.GetValueOrDefault(1, 10) + 2;
        var status = (LocalSaveData.Status)data.Save();
        outcome.Set(
            $"{status}: {data.list.Count} in the list, counters {entry.data_int}, {data.dicClass.data_float:0.0} and {data.dicClass.dic[1]}",
            0
        );
    }
}
