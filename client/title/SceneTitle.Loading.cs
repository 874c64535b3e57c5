namespace KITRA.SceneTitle;

using System.Collections;
using System.Diagnostics;
using AssetBundles;
using Engine;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using VemraUtil;
using VemraUtil.Scene;

// Makes the client ready for play while the title is still shown. It runs on the scene loader, because it may outlive the title.
public sealed partial class SceneTitle
{
    const int LoadingSteps = 8;

    public static Routine? coProcessForGameStart;
    /// <summary>Steps that have ended, of eight.</summary>
    public static int processForGameStartProgressCount;
    public static string lastSetProgressText = "";

    /// <summary>Someone else shows progress: the loading goes on counting in silence.</summary>
    public static bool IsSetNameNow { get; set; }

    static void SetProgressText(string key)
    {
        lastSetProgressText = LocalizeManager.Get(key);
        if (!IsSetNameNow) LoadingManager.SetProgressText(lastSetProgressText);
    }

    static void AddProgressCount()
    {
        processForGameStartProgressCount++;
        if (!IsSetNameNow) LoadingManager.AddProgressCount();
    }

    void StartLoading()
    {
        IsFinishedProcessForGameStart = false;
        coProcessForGameStart = SceneManager.StartCoroutineByInstance(ProcsForGameStart());
    }

    IEnumerator ProcsForGameStart()
    {
        processForGameStartProgressCount = 0;
        var data = SceneManager.StartCoroutineByInstance(FirstBootApis());
        var content = SceneManager.StartCoroutineByInstance(LoadAssets());
        SetProgressText("LOADING_TEXT_METADATA");
        yield return data;
        SetProgressText("LOADING_TEXT_LOADASSET");
        yield return content;
        IsFinishedProcessForGameStart = true;
    }

    // ---- what the server knows

    static IEnumerator FirstBootApis()
    {
        yield return Timed("metadata load", MetaDataManager.Load(false, ""));
        AddProgressCount();
        // All at once: the later ones are mostly done when their turn comes.
        var purchase = SceneManager.StartCoroutineByInstance(InitPurchase());
        var cards = new CardGet { post_data = { page_no = 1 } }.Send(QueueType.LessOnlyAsync);
        var chapters = new QuestGetChapter().Send(QueueType.LessOnlyAsync);
        yield return Step("LOADING_TEXT_CARDGET", "co card/get", cards);
        yield return Step("LOADING_TEXT_QUESTGETCHAPTER", "co quest/getChapter", chapters);
        yield return Step("LOADING_TEXT_INITPURCHASE", "co InitPurchase", purchase);
    }

    static IEnumerator Step(string caption, string name, object wait)
    {
        SetProgressText(caption);
        yield return Timed(name, wait);
        AddProgressCount();
    }

    /// <summary>The server gets to know how long it took.</summary>
    static IEnumerator Timed(string name, object wait)
    {
        var watch = Stopwatch.StartNew();
        yield return wait;
        NetworkManager.AddNetworkLog(name, watch.ElapsedMilliseconds);
    }

    static IEnumerator InitPurchase() { yield break; }

    // ---- content

    static IEnumerator LoadAssets()
    {
        yield return CallAssetPath();
        yield return DownloadAssetbundleManifest();
        yield return AssetList.Load();
        for (var i = 0; i < 4; i++) AddProgressCount();
    }

    static IEnumerator CallAssetPath()
    {
        var isDone = false;
        AssetPathManager.Request(() => isDone = true);
        yield return Wait.Until(() => isDone);
    }

    static IEnumerator DownloadAssetbundleManifest()
    {
        while (true)
        {
            var download = Manager.DownloadManifest();
            yield return download;
            if (download.Error == AssetBundleError.None) yield break;
            yield return NetworkManager.OpenModal("NETWORK_00001", "NETWORK_00003", "NETWORK_00004");
        }
    }
}
