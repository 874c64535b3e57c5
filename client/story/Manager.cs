namespace KITRA.Adv;

using KITRA.Common.Loading;
using KITRA.Tutorial;
using VemraUtil;
using VemraUtil.Scene;
using Bundles = AssetBundles.Manager;
using Hub = KITRA.Util.Ad.Event.Manager;
using Names = KITRA.AssetBundle.Utility;
using Sounds = Sound.Manager;

/// <summary>The one entry to the story player.</summary>
public static partial class Manager
{
    /// <summary>Every asset of a play is loaded and released under this tag.</summary>
    public const string AssetTag = "adv";

    const float EndFadeSeconds = 1;

    /// <summary>The stories of quest parts since the last start. After a lost duel they come once more.</summary>
    static readonly HashSet<int> begun = [];

    /// <summary>The last story has come to its end, or was skipped; nothing in it broke down.</summary>
    public static bool HasEnded { get; private set; }

    public static void Reset() => begun.Clear();

    public static bool IsSceneAdv => SceneManager.IsLoaded(SceneId.SceneAdv);

    /// <summary>False, and nothing happens, for an id that the master data lacks.</summary>
    public static bool PlayFromQuest(int scenarioId, SceneId nextScene) =>
        PlayById(
            scenarioId,
            new()
            {
                nextScene = nextScene,
                IsFromQuest = true,
                IsParameter = true,
                IsReplay = !begun.Add(scenarioId) || IsOfClearedPart,
            }
        );

    /// <summary>After a restart, a duel won before it has cleared the part, but the story behind that duel is still new.</summary>
    static bool IsOfClearedPart => SceneQuest.SceneQuest.Option is { isClearNowPlayPart: true, isNowResumeByBattleClear: false };

    /// <inheritdoc cref="PlayFromQuest"/>
    public static bool PlayWithScene(int scenarioId, SceneId nextScene, bool bRevival = false) =>
        PlayById(
            scenarioId,
            new()
            {
                nextScene = nextScene,
                bRevival = bRevival,
                IsOnWayToEvent = bRevival,
            }
        );

    /// <summary>
    /// The unseen opening of an event, for a player who is going there. The screen darkens first, so that it does not jump to
    /// the curtain.
    /// </summary>
    public static IEnumerator PlayOnWayToEvent(int scenarioId)
    {
        yield return LoadingManager.SetScreenCaptureLoading();
        if (!PlayById(scenarioId, new() { nextScene = SceneId.SceneHome, IsOnWayToEvent = true }))
            LoadingManager.SetSimpleLoading(false);
    }

    /// <inheritdoc cref="PlayFromQuest"/>
    public static bool PlayFromJob(int scenarioId, SceneId nextScene, string jobCode) =>
        PlayById(scenarioId, new() { nextScene = nextScene, JobCode = jobCode });

    public static void PlayWithScene(string scenarioCode, SceneId nextScene, bool bParameter) =>
        PlayWithScene(
            new()
            {
                scenarioCode = scenarioCode,
                nextScene = nextScene,
                IsParameter = bParameter,
            }
        );

    static bool PlayById(int scenarioId, PlaySetting setting)
    {
        if (ResponseCache.GetMasterScenario(scenarioId) is not { } master)
            return false;
        setting.scenarioCode = master.scenario_code;
        PlayWithScene(setting);
        return true;
    }

    static void PlayWithScene(PlaySetting setting)
    {
        HasEnded = false;
        ShowProgress(LocalizeManager.Get("LOADING_TEXT_ADV_LOADSCENE"), 0, 2);
        SceneAdv.SceneAdv.CurrentSetting = setting;
        SceneManager.LoadAsync(SceneId.SceneAdv, false, true);
    }

    internal static void ShowProgress(string text, int current, int max)
    {
        LoadingManager.SetSimpleLoading(true, bProgress: true);
        LoadingManager.SetProgressMax(max);
        LoadingManager.SetProgressCurrent(current);
        LoadingManager.SetProgressText(text);
    }

    /// <summary>Runs one play in whatever scene is open.</summary>
    public static IEnumerator Play(PlaySetting setting)
    {
        var loader = new AssetLoader();
        var main = new Main { loader = loader };
        setting.Player = main;
        try
        {
            if (!setting.IsChatOrPhone)
                Sounds.StopBGM(.5f, false);
            loader.Init();
            main.Init(setting);
            LoadingManager.AddProgressCount();
            LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_ADV_LOADSCRIPT"));
            yield return LoadAssets(setting, loader, main);
            LoadingManager.AddProgressCount();
            loader.StartDownloadLoop(main.script, main.subScripts);
            var story = main.PlayScript(true);
            yield return story;
            if (story.Failure() != null)
                yield return main.GiveUp();
            HasEnded = !main.IsBrokenOff;
            yield return EndPlay(setting, loader, main);
        }
        finally
        {
            // A play whose scene goes in the middle must not leave its rows and loops running.
            if (!setting.IsFinished)
                Release(setting, loader);
        }
    }

    static IEnumerator EndPlay(PlaySetting setting, AssetLoader loader, Main main)
    {
        if (!setting.IsChat)
            BehaviourBase.SetActive(setting.menuManager, false);
        // A story that was broken off clears no part and moves no tutorial on.
        var endPart = main.IsBrokenOff ? null : FinishStory(setting);
        if (main.IsBrokenOff && setting.IsFromQuest)
            SceneQuest.SceneQuest.Option.InitPlayAdvBattleInfo();
        if (!setting.IsChatOrPhone)
            Sounds.StopBGM(EndFadeSeconds, true);
        Sounds.StopVoice();
        yield return loader.FinishLoop();
        yield return main.UnloadResources();
        if (IsSceneAdv)
        {
            Bundles.UnloadAssetByTag(AssetTag);
            GeneralImageManager.ClearCacheByTag(AssetTag);
        }
        Release(setting, loader);
        yield return endPart;
    }

    static void Release(PlaySetting setting, AssetLoader loader)
    {
        if (Sounds.IsExistInstance)
            Sounds.FadeOutAllSE(EndFadeSeconds);
        Device.KeepAwake = false;
        loader.Destroy();
        AdvCoroutineManager.DestroySingleton();
        setting.IsFinished = true;
    }

    /// <summary>Moves the tutorials on and starts the end of the quest part, which outlives the story's scene.</summary>
    static Routine? FinishStory(PlaySetting setting)
    {
        var reached = (Type: TutorialType.None, Step: TutorialStep.Start);
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Adv_1_4))
        {
            reached = (TutorialType.Prologue, TutorialStep.End);
            TutorialManager.SetTutorialStep(reached.Type, reached.Step, false);
            Hub.CompletedTutorial();
        }
        if (TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.PostReceive))
        {
            reached = (TutorialType.ReleaseChapter, TutorialStep.Adv1_7);
            TutorialManager.SetTutorialStep(reached.Type, reached.Step, false);
        }
        return setting.IsFromQuest
            ? SceneManager.StartCoroutineByInstance(
                SceneQuest.SceneQuest.Option.EndPart_Scenario((int)reached.Type, (int)reached.Step)
            )
            : null;
    }

    static IEnumerator LoadAssets(PlaySetting setting, AssetLoader loader, Main main)
    {
        main.scenarioCode = setting.scenarioCode;
        var load = LoadScript(loader, setting.scenarioCode);
        yield return load;
        main.script = load.Result<ScriptData>();
        var calls = main.script?.commands.Where(row => row.commandName == "exec_script") ?? [];
        foreach (var code in calls.Select(row => row.Arg(0)).Distinct())
        {
            load = LoadScript(loader, code);
            yield return load;
            if (load.Result<ScriptData>() is { } subScript)
                main.subScripts[code] = subScript;
        }
    }

    /// <summary>Its outcome is the script, if there is one.</summary>
    static IEnumerator LoadScript(AssetLoader loader, string scenarioCode)
    {
        Bundles.IsEnableCrashlyticsLog = true;
        yield return loader.Download(new() { name = Names.GetScriptAssetBundleName(scenarioCode) });
        var load = loader.LoadScript(scenarioCode);
        yield return load;
        Bundles.IsEnableCrashlyticsLog = false;
        if (load.GetAsset<ScriptData>() is { } script)
            yield return new Outcome(script);
        else
        {
            var report = $"Script load failed. code={scenarioCode} error={load.Error}";
            Hub.CrashlyticsLog(report);
            Log.Error(report);
        }
    }
}
