namespace KITRA.Data;

using KITRA.Adv.Data;
using KITRA.App;

/// <summary>All that the device keeps of the player; written only when a feature saves it.</summary>
public class SaveData : VemraUtil.LocalSaveData
{
    static readonly string name = Crypt.MD5.Hash("save_data");
    static SaveData? instance;

    public UserData userData = new();
    public AdvData advData = new();
    public ChatData chatData = new();
    public ExecuteTimeAppDataManager exeAppDataMng = new();
    public HomeAppLayoutManager layoutMng = new();
    public InGameNoticeManager noticeMng = new();
    public DeeplinkPopupData deeplinkPopupData = new();

    public SaveData() => FileName = name;

    static SaveData() =>
        Host.Quitting += () =>
        {
            if (instance is { IsUnsaved: true })
                instance.Save();
        };

    /// <summary>Made and loaded on first use.</summary>
    public static SaveData Instance
    {
        get
        {
            if (instance != null)
                return instance;
            instance = new SaveData();
            instance.Load();
            return instance;
        }
    }

    /// <summary>The player's language; its name ends the paths of localised pictures.</summary>
    public static LanguageId Language => Instance.userData.LanguageId;

    public override string TDESKEY => Deployment.Key("localSave");
    public override string SavePath => Path.Combine(Files.Persistent, name, FileName);

    /// <summary>Starts over as on a new device; the defaults reach the disk with the next save.</summary>
    public static void DeleteData()
    {
        Instance.Delete();
        instance = new SaveData();
    }

    /// <summary>Drops what is in memory: the next read takes the file of the present folder.</summary>
    internal static void Forget() => instance = null;
}
