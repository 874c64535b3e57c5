namespace KITRA.SceneWeekQuest;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.SceneHome.UI;
using KITRA.SceneWeekQuest.Game;
using KITRA.SceneWeekQuest.Header;
using KITRA.SceneWeekQuest.QuestSelect;
using KITRA.SceneWeekQuest.Result;
using KITRA.Tutorial;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The weekly quest app: each day's requests on a town map, played as a game of spells.</summary>
public sealed partial class SceneWeekQuest : AppSceneBase
{
    public const string MapMusic = "weekly_quest_bgm001",
        GameMusic = "weekly_quest_bgm002",
        ResultMusic = "weekly_quest_bgm003";
    const int SoundCount = 11;

    public required QuestSelectUI questSelectUi;
    public required HeaderViewController header;
    public required ResultRoot resultRoot;

    /// <summary>Parents of the game, and of the dialogs, which lie under the header.</summary>
    public required Node gameRoot,
        dialogRoot;

    MinigameMain? gameMain;

    /// <summary>The item that the player is collecting; null once it is there.</summary>
    WeekQuestOpening? wish;

    public override string LocalizeLabel => "HOME_APP_WEEKQUEST";
    public override SceneId SceneID => SceneId.SceneDailyQuest;
    public override string BgmPath =>
        gameMain.Exists() ? GameMusic
        : IsResultShown ? ResultMusic
        : MapMusic;

    bool IsResultShown => resultRoot.Node.Active;

    public static void PlayMusic(string path) => Sound.Manager.PlayBGM(path, Sound.BgmFadeType.CrossFade, .5f, true, "");

    /// <summary>Fetches the map; without the daily update it keeps the day of an interrupted order.</summary>
    public static IOperation FetchMap(bool withDailyUpdate, QueueType queue) =>
        new WeekQuestGetList { post_data = { is_daily_update = withDailyUpdate ? 1 : 0 } }.Send(queue);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        IsOpenUpdateModal = false;
    }

    public override IEnumerator Prepare()
    {
        resultRoot.Node.Active = false;
        if (!LoadingManager.IsViewSimple)
        {
            LoadingManager.SetProgressCurrent(0);
            LoadingManager.SetProgressMax(2);
            LoadingManager.SetSimpleLoading(true, false, true, true);
        }
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_WQ_WEEKQUESTGETLIST"));
        CheckNeedApi();
        if (IsNeedApi || ResumeWeekQuestId != 0)
            yield return FetchMap(ResumeWeekQuestId == 0, QueueType.Less);
        IsNeedApi = false;
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_WQ_DOWNLOADASSET"));
        yield return DownloadAssets();

        questSelectUi.OnStartGame = StartGame;
        questSelectUi.OnShortage = OnShortage;
        questSelectUi.OnSkip = OnSkip;
        wish = Opening as WeekQuestOpening;
        questSelectUi.Init(WeekQuestMapDataManager.Data, wish?.InitialWeekQuestId ?? 0, dialogRoot);
        header.OnHome = SetReturnHome;
        header.OnPrevApp = SetReturnPrevApp;
        header.OnRecoverAp = OnShortage;
        header.Init();
        Launcher.Enable = true;
        LoadingManager.AddProgressCount();
        if (ResumeWeekQuestId != 0 && WeekQuestMapDataManager.Data?.GetLocation(ResumeWeekQuestId) is { } location)
            StartGame(location, ResumeWeekQuestId);
    }

    public override IEnumerator Intro()
    {
        if (!gameMain.Exists())
            ResumeWeekQuestId = 0;
        if (gameMain.Exists() || IsResultShown)
        {
            ShowPhoneParts(false);
            questSelectUi.IsEnableUnlockAnim = true;
            yield break;
        }
        yield return TutorialManager.IntroduceOnce(TutorialType.WeekQuest);
        yield return questSelectUi.PlayUnlock();
        questSelectUi.IsEnableUnlockAnim = true;
        if (Opening is WeekQuestOpening first)
        {
            Opening = new();
            // A tap cuts the wait short.
            using (new Hold(Off.Taps))
                yield return Wait.While(static () => ToastCommonManager.IsToastNow && !Input.IsReleased());
            questSelectUi.OpenOrderModal(first.InitialWeekQuestId, first.NeedItemId);
        }
        StartTimeCheck();
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        StopTimeCheck();
        yield break;
    }

    static IEnumerator DownloadAssets()
    {
        var bundles = Enumerable
            .Range(1, SoundCount)
            .Select(no => AssetBundle.Utility.GetSeAssetBundleName($"weekly_quest{no:000}"))
            .Concat(new[] { GameMusic, ResultMusic }.Select(AssetBundle.Utility.GetBgmAssetBundleName));
        foreach (var download in bundles.Select(name => AssetBundles.Manager.DownloadAsset(name)).ToList())
            yield return download;
    }

    /// <summary>The phone's indicators belong to the map only; game and result keep launcher and notices off themselves.</summary>
    static void ShowPhoneParts(bool areShown) => PhoneUIManager.Instance?.IsActiveUI = areShown;

    void ShowMap(int weekQuestId)
    {
        gameMain?.Node.Destroy();
        gameMain = null;
        ResumeWeekQuestId = 0;
        resultRoot.Node.Active = false;
        questSelectUi.Node.Active = true;
        header.Node.Active = true;
        header.UpdateWeekAp();
        header.SetMap();
        ShowPhoneParts(true);
        PlayMusic(MapMusic);
        questSelectUi.Init(WeekQuestMapDataManager.Data, weekQuestId, dialogRoot);
        StartTimeCheck();
    }

    void HideScreens()
    {
        CloseModals();
        questSelectUi.CloseOrderModal();
        questSelectUi.CloseAttributeModal();
        ToastCommonManager.Clear();
        questSelectUi.Node.Active = false;
        header.Node.Active = false;
        resultRoot.Node.Active = false;
        ShowPhoneParts(false);
        header.UpdateWeekAp();
    }
}
