namespace KITRA.SceneBattle.Result;

using KITRA.App;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneBattle.UI;
using static KITRA.Data.TeamDataManager;

/// <summary>Presents what the server granted for a battle, step by step; a touch or the back key skips to the end.</summary>
public sealed class ResultSystem : BehaviourSingleton<ResultSystem>
{
    /// <summary>A card's level, its experience inside that level, and what is missing to the next.</summary>
    public readonly record struct CardStatusData(int CardId, int Level, int MaxLevel, int Exp, int NextNeedExp);

    public ResultUI? resultUI;

    /// <summary>The player before and after the battle.</summary>
    readonly User.List?[] userInfo = new User.List?[2];

    Routine? coResultProc;
    Routine? coResultTapWait;
    bool isStartNewRecord;
    bool isSkipped;
    bool isOk;

    /// <summary>The presentation is over, and so is the level-up if there was one: what follows may begin.</summary>
    public static bool IsDirectionFinished { get; set; }

    /// <summary>The screen has played out.</summary>
    public static bool IsFinished { get; set; }

    bool HasNewLevel => userInfo is [{ } before, { } after] && before.level < after.level;

    static ResultUI? Screen => IsExistInstance && Instance.resultUI.Exists() ? Instance.resultUI : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        IsDirectionFinished = false;
        IsFinished = false;
    }

    /// <summary>Fills the screen from the answer and from what the player and the cards were before it.</summary>
    public static void Init(
        QuestEndBattle.ResponseData? response,
        User.List? prevUserData,
        TeamData? prevTeamData,
        List<CardStatusData> prevCharaStatus,
        List<CardStatusData> prevMemoryStatus
    )
    {
        if (response?.battle_result.list is not [var row, ..] || prevUserData == null || Screen is not { } screen)
            return;
        var system = Instance;
        system.userInfo[0] = prevUserData;
        system.userInfo[1] = response.user.list?.FirstOrDefault();
        screen.Initialize(
            system.userInfo,
            prevTeamData,
            prevCharaStatus,
            prevMemoryStatus,
            row.reward_rp,
            row.reward_rp_vip,
            row.reward_exp,
            row.star,
            row.reward,
            row.hunt_boost_rate,
            isDropBoost: IsRunning(CampaignType.ItemDrop),
            isVozedBoost: IsRunning(CampaignType.Money),
            isExpBoost: IsRunning(CampaignType.Exp),
            () => system.isOk = true
        );

        bool IsRunning(CampaignType type) =>
            response.battle_result.campaign?.Any(campaign => campaign.campaign_type == (int)type && campaign.IsOpenCampaign())
            == true;
    }

    public static void DoProcess()
    {
        IsFinished = false;
        IsDirectionFinished = false;
        Instance.isOk = false;
        StartCoroutineByInstance(Rescue.Need(Instance.Proc()));
    }

    public static void ResultSkip()
    {
        if (Screen is not { } screen)
            return;
        var system = Instance;
        system.isSkipped = true;
        system.coResultProc?.Stop();
        system.coResultTapWait?.Stop();
        screen.Skip();
        if (BattleSystem.IsWin() && !system.isStartNewRecord)
            system.StartRoutine(system.NewRecord(screen));
    }

    /// <summary>Shows the notice that a meeting follows.</summary>
    public static BattleTouchOccurredUI? MeetingOccured() => Screen?.CreateMeetingOccured();

    public static void SetUIActive(bool active) => SetActive(Screen, active);

    IEnumerator Proc()
    {
        if (Screen is { } screen)
        {
            SetActive(screen, true);
            yield return screen.In(null);
            // The back key can skip while the screen comes in; the gauges must not run again from their end.
            if (!isSkipped)
            {
                coResultProc = StartRoutine(ResultProcess(screen));
                coResultTapWait = StartRoutine(TapWait(ResultSkip));
            }
            // Waiting on the handle itself would let a skip stop this routine too.
            yield return Wait.While(() => coResultProc is { IsRunning: true });
            // What follows the result waits for a new level, which takes the stage once the takings are read.
            IsDirectionFinished = !HasNewLevel;
            yield return Wait.Until(() => isOk);
            yield return screen.Out(null);
            if (HasNewLevel)
                yield return ShowLevelUp(userInfo[0]!, userInfo[1]!);
        }
        IsDirectionFinished = true;
        IsFinished = true;
    }

    IEnumerator ResultProcess(ResultUI screen)
    {
        if (BattleSystem.IsWin())
        {
            yield return screen.PlayMissionAnimation();
            yield return Wait.Seconds(.5f);
            yield return NewRecord(screen);
            yield return Wait.Seconds(.5f);
        }
        yield return screen.PlayPlayerExpUp();
        yield return Wait.Seconds(.2f);
        yield return screen.PlayCardExpUp();
        yield return Wait.Seconds(.2f);
        yield return screen.PlayGetReward();
        coResultTapWait?.Stop();
        screen.SetOKObj(true);
    }

    IEnumerator NewRecord(ResultUI screen)
    {
        isStartNewRecord = true;
        yield return screen.PlayNewRecordAnimation();
    }

    static IEnumerator TapWait(Action onFinished)
    {
        yield return Wait.Until(static () => Input.Touches is [{ Phase: TouchPhase.Began }, ..]);
        onFinished();
    }

    /// <summary>On the result's own stage, where the dancers go on.</summary>
    static IEnumerator ShowLevelUp(User.List before, User.List after)
    {
        var dialog = ModalPlayerLvUp.CreatePlayerLvUp(before, template: "Battle/LevelUp");
        dialog?.Init(before, after, () => dialog = null, isLevelKnown: true);
        yield return Wait.While(() => dialog.Exists());
    }
}
