namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The mission that was shown when another app covered this one.</summary>
public sealed class RestoreSceneStateMission(int missionId) : RestoreSceneStateBase
{
    public readonly int missionId = missionId;
}

/// <summary>The missions app.</summary>
public sealed partial class SceneMission : AppSceneBase
{
    public required MissionUI missionUI;
    public required MissionHeaderViewController headerUI;
    public required Node transModalRoot;
    public List<Node> roots = [];

    bool isOpenVipModalFirst;
    int coveredMissionId;
    Routine? watcher;

    public static Option option { get; private set; } = new();
    public static SceneMission? Instance { get; private set; }

    /// <summary>The app is in front; claims call back into their screens only then.</summary>
    public static bool isActive { get; private set; }

    public MissionDataController MissionData { get; } = new();

    public override string LocalizeLabel => "MISSION_SCENE_NAME";
    public override SceneId SceneID => SceneId.SceneMission;
    public override string BgmPath => "bgm002";
    public override RestoreSceneStateBase RestoreState =>
        new RestoreSceneStateMission(isActive ? missionUI.GetNowMissionId() : coveredMissionId);

    public static void ResetOption()
    {
        option = new();
        isResultWait = false;
        presentations.Clear();
    }

    /// <summary>This app lies directly below the one in front: closing that one returns to the same place.</summary>
    public static bool IsBelow => Instance.Exists() && AppSceneManager.PrevScene() == Instance;

    /// <summary>Replaces the app in front with this one and shows the mission that the player left from.</summary>
    public static void BackMission() =>
        AppSceneManager.LoadAppScene(
            SceneId.SceneMission,
            null,
            AppSceneManager.LoadOption.RemoveAppScene,
            new(option.back_mission_Id)
        );

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
        {
            isActive = false;
            Instance = null;
        }
        base.OnDestroy();
    }

    public override IEnumerator Prepare()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_MISSION_API"));
        isActive = true;
        headerUI.Init(ReturnHome, ReturnApp);
        Launcher.Enable = true;
        yield return null;
        var missionId = Opening.Id;
        yield return MissionApiManager.GetMissionData(MissionData, null);
        // The stored list may be older than the reward.
        if (missionId == Option.WithReward)
            yield return Wait.While(() => MissionData.IsFetching);
        if (!this.Exists())
            yield break;
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_MISSION_UI"));
        TargetAccessManager.Send(SceneType.Mission, 0);
        yield return missionUI.Init(MissionData, ReturnHome, missionId);
        if (!this.Exists())
            yield break;
        headerUI.Init(ReturnHome, ReturnApp);
        watcher = StartRoutine(CheckProc());
        LoadingManager.AddProgressCount();
    }

    public override IEnumerator Intro() => missionUI.MissionTutorial();

    public override IEnumerator Restore(RestoreSceneStateBase? state)
    {
        Opening = new((state as RestoreSceneStateMission)?.missionId ?? 0);
        return Prepare();
    }

    public override IEnumerator Interrput()
    {
        coveredMissionId = missionUI.GetNowMissionId();
        yield return Release();
        roots.ForEach(root => BehaviourBase.SetActive(root, false));
    }

    public override IEnumerator Release()
    {
        isActive = false;
        return WaitApi(() => watcher?.Stop());
    }

    public override IEnumerator Resume()
    {
        isActive = true;
        headerUI.Reset();
        roots.ForEach(root => root.Active = true);
        yield return Refresh();
        if (!this.Exists())
            yield break;
        if (isOpenVipModalFirst)
            OpenVipModal();
        isOpenVipModalFirst = false;
        watcher = StartRoutine(CheckProc());
    }

    IEnumerator Refresh()
    {
        yield return MissionApiManager.GetMissionData(MissionData, missionUI.Reload);
        if (!this.Exists())
            yield break;
        missionUI.Resume();
    }

    public void ReturnHome() => StartRoutine(WaitApi(SetReturnHome));

    public void ReturnApp() => StartRoutine(WaitApi(SetReturnPrevApp));

    /// <summary>Runs the action once no claim is in flight.</summary>
    public static IEnumerator WaitApi(Action action)
    {
        if (MissionApiManager.IsClaiming)
        {
            yield return Wait.While(() => MissionApiManager.IsClaiming);
            yield return null;
        }
        action();
    }

    public void OpenVipModal()
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return;
        dialog.onShopAction = () => isOpenVipModalFirst = true;
        dialog.onJoinedAction = () => StartRoutine(MissionApiManager.GetMissionData(MissionData, missionUI.Reload));
    }

    public void OpenHowToGetCardModal(int cardId) => StartRoutine(HowToGetCard(cardId));

    IEnumerator HowToGetCard(int cardId)
    {
        yield return TargetAccessManager.WaitRequest(SceneType.Mission, null);
        yield return ModalManager.OpenHowToGetCard(cardId, TargetAccessManager.Get(SceneType.Mission), transModalRoot);
    }

    /// <summary>While the app is open, fetches the list when the day turns, and when gems are spent that a mission counts.</summary>
    IEnumerator CheckProc()
    {
        var gems = ItemDataManager.RurerEdevTotalCount;
        var lastSeen = GameTimer.Now;
        while (true)
        {
            yield return null;
            var isNewDay = GameDay.HasTurnedSince(lastSeen);
            lastSeen = GameTimer.Now;
            if (isNewDay)
            {
                yield return ToastCommonManager.StartCoroutineByInstance(MissionApiManager.ListGet());
                ShowNewList();
            }
            var before = gems;
            gems = ItemDataManager.RurerEdevTotalCount;
            if (
                gems >= before
                || MissionData.mission?.Any(list => list.master_mission?.event_mission_type == EventMissionType.Use) != true
            )
                continue;
            yield return ToastCommonManager.StartCoroutineByInstance(MissionApiManager.ListGet());
            MissionData.SetFromCache();
            missionUI.ReloadEventType(EventMissionType.Use);
        }
    }

    public sealed class Option
    {
        /// <summary>To open on the first mission in which a reward waits.</summary>
        public const int WithReward = -1;

        /// <summary>The mission from which the player left for another app.</summary>
        public int back_mission_Id;
    }
}
