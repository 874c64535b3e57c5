using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneRoot;

namespace Tests.Client.Stores;

/// <summary>Empty stores beside master data that each test writes itself; it is ten in the morning.</summary>
public abstract class StoreStage : IDisposable
{
    protected const string Morning = "2026-01-01 10:00:00 +00:00";

    protected string Folder { get; } = Directory.CreateTempSubdirectory("store-test").FullName;

    protected MetaGetData.ResponseData Master { get; } = new();

    protected StoreStage()
    {
        FrameLoop.Reset();
        Files.Start("test", Folder);
        SaveData.Forget();
        ResetList.Run();
        CallCollectionManager.Reset();
        GameTimer.SettingServerBaseTime(Morning);
        ResponseCache.MetaGetData = Master;
    }

    public virtual void Dispose()
    {
        ResetList.Run();
        GameTimer.Forget();
        SaveData.Forget();
        FrameLoop.Reset();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected static string After(double seconds) => Morning.ToDateTime().AddSeconds(seconds).ToDateText();

    protected static void Pass(double seconds) => FrameLoop.Step(seconds);

    /// <summary>The kinds of notices raised since the last look.</summary>
    protected static string Notices()
    {
        var notices = SaveData.Instance.noticeMng.datas;
        var seen = string.Join(" ", notices.Select(x => (ToastType)x.noticeType));
        notices.Clear();
        return seen;
    }
}
