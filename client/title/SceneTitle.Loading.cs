namespace KITRA.SceneTitle;

using System.Diagnostics;
using AssetBundles;
using KITRA.Adv.Data;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.SceneQuest;
using KITRA.Voice;
using VemraUtil;
using VemraUtil.Scene;

// Makes the client ready for play while the title is still shown. It runs on the scene loader, because it may outlive the title.
public sealed partial class SceneTitle
{
    public const int LoadingSteps = 8;

    public static Routine? coProcessForGameStart;

    /// <summary>Steps that have ended, of eight.</summary>
    public static int processForGameStartProgressCount;
    public static string lastSetProgressText = "";

    /// <summary>While set, somebody else uses the loading overlay: this loading only counts.</summary>
    public static bool IsSetNameNow { get; set; }

    static void SetProgressText(string key)
    {
        lastSetProgressText = LocalizeManager.Get(key);
        if (!IsSetNameNow)
            LoadingManager.SetProgressText(lastSetProgressText);
    }

    static void AddProgressCount()
    {
        processForGameStartProgressCount++;
        if (!IsSetNameNow)
            LoadingManager.AddProgressCount();
    }

    void StartLoading()
    {
        IsFinishedProcessForGameStart = false;
        coProcessForGameStart = SceneManager.StartCoroutineByInstance(ProcsForGameStart());
    }

    IEnumerator ProcsForGameStart()
    {
        processForGameStartProgressCount = 0;
        var data = SceneManager.StartCoroutineByInstance(Rescue.Need(FirstBootApis()));
        var content = SceneManager.StartCoroutineByInstance(Rescue.Need(LoadAssets()));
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
        var cards = SceneManager.StartCoroutineByInstance(Rescue.Need(CardDataManager.CallCardGet(QueueType.LessOnlyAsync)));
        var chapters = SceneManager.StartCoroutineByInstance(
            Rescue.Need(ApiManager.QuestGetChapter(true, QueueType.LessOnlyAsync))
        );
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

    static IEnumerator InitPurchase() =>
        Timed("InitPurchase", KITRA.Shop.PurchaseInitializer.InitAndWait(null, false, isTitle: true));

    // ---- content

    static IEnumerator LoadAssets()
    {
        yield return CallAssetPath();
        yield return DownloadAssetbundleManifest();
        yield return AssetList.Load();
        var tables = new[] { LoadLocalize(), VoicePathManager.Load(), MotionPathManager.Load(), CallName.Load() }
            .Select(SceneManager.StartCoroutineByInstance)
            .ToArray();
        foreach (var table in tables)
        {
            yield return table;
            AddProgressCount();
        }
    }

    /// <summary>Without the server's texts those that came with the game hold.</summary>
    static IEnumerator LoadLocalize()
    {
        var isDone = false;
        LocalizeManager.Load(() => isDone = true);
        yield return Wait.Until(() => isDone);
        if (!LocalizeManager.IsLoaded)
            LocalizeManager.LoadFromResources();
    }

    static IEnumerator CallAssetPath() => AssetPathManager.RequestAndWait();

    static IEnumerator DownloadAssetbundleManifest()
    {
        while (true)
        {
            var download = Manager.DownloadManifest();
            yield return download;
            if (download.Error == AssetBundleError.None)
                yield break;
            yield return NetworkManager.OpenModal("NETWORK_00001", "NETWORK_00003", "NETWORK_00004");
        }
    }
}
