namespace KITRA.SceneBattle.UI;

using KITRA.Network.Response;
using KITRA.SceneBattle.Result;
using VemraUtil.Animation;
using static KITRA.Data.TeamDataManager;
using CardStatusData = Result.ResultSystem.CardStatusData;
using QuestScene = KITRA.SceneQuest.SceneQuest;

/// <summary>The result screen: hands the figures to its panels and plays each of them.</summary>
public sealed class ResultUI : UIBase
{
    /// <summary>Seconds between two cards or two rewards.</summary>
    const float Stagger = .1f;

    public required AnimationInOut animInOut;
    public required ResultStarUI starUI;
    public required ResultPlayerUI playerUI;
    public required ResultCardUI characterUI;
    public required ResultCardUI memoryUI;
    public required ResultRewardUI rewardUI;
    public required ResultNewRecordUI newRecordUI;
    public required Node touchOccuredObj;
    public required Node touchOccurredPrefab;
    public required Node okObj;
    public required Button okBtn;
    public required Text okBtnText;

    /// <summary>After a win that left a star out: how far it was, and what brings it.</summary>
    public required Text nextStarText;

    Action? onClick_OK;

    protected override void OnCreate()
    {
        Node.Get<Canvas>().SetCanvasCamera();
        SetButtonListener(okBtn, OnClick_OK);
        LetEnterPress(okBtn);
    }

    protected override void OnEnable()
    {
        BackButtonManager.SetBackAction(OnClick_OK);
        BackButtonManager.SetBackAction(ResultSystem.ResultSkip);
    }

    protected override void OnDisable()
    {
        if (!BackButtonManager.IsExistInstance)
            return;
        BackButtonManager.DelItemBackAction(ResultSystem.ResultSkip);
    }

    /// <summary>Shows the screen with everything as it was before the battle.</summary>
    public void Initialize(
        User.List?[] userInfo,
        TeamData? prevTeamData,
        List<CardStatusData> prevCardStatus,
        List<CardStatusData> prevMemoryStatus,
        int rp,
        int vipRp,
        int exp,
        int missionCnt,
        BattleResult.List.Reward[]? rewards,
        float huntBoostRate,
        bool isDropBoost,
        bool isVozedBoost,
        bool isExpBoost,
        Action _onClick_OK
    )
    {
        // First, because icons load their pictures in routines, which a hidden node cannot start.
        Node.Active = true;
        var teamAfter = prevTeamData == null ? null : TeamNumbered(prevTeamData.team.no);
        okBtnText.Value = LocalizeManager.Get(BattleSystem.IsWin() ? "BATTLE_RESULT_OK_BTN" : "BATTLE_RESULT_OK_BTN_LOST");
        playerUI.Init(userInfo[0], userInfo[1], rp, vipRp, isExpBoost);
        characterUI.Init(prevTeamData?.sortedChara, teamAfter?.sortedChara, prevCardStatus, exp);
        memoryUI.Init(prevTeamData?.memory, teamAfter?.memory, prevMemoryStatus, exp);
        rewardUI.Init(rewards, huntBoostRate, isDropBoost, isVozedBoost);
        starUI.Init(missionCnt);
        nextStarText.Value = NextStar(missionCnt);
        newRecordUI.Init(missionCnt, QuestScene.Option.oldStar, QuestScene.Option.oldGetStar);
        onClick_OK = _onClick_OK;
    }

    static string NextStar(int stars) =>
        stars is 1 or 2
            ? LocalizeManager.Format(
                "BATTLE_RESULT_NEXT_STAR",
                BattleSystem.stageData.stage.ScoreFor(stars + 1) - ScoreController.player.totalScore
            )
            : "";

    static TeamData? TeamNumbered(int no) => no == 0 ? saveRecommendedTeam : teamList.Find(x => x.team.no == no);

    public IEnumerator In(Action? enteredEvt)
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        if (animInOut.Exists())
            yield return animInOut.In();
        enteredEvt?.Invoke();
    }

    public IEnumerator Out(Action? exitedEvt)
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        if (animInOut.Exists())
            yield return animInOut.Out();
        exitedEvt?.Invoke();
    }

    public IEnumerator PlayMissionAnimation()
    {
        if (starUI.Exists())
            yield return starUI.Proc();
    }

    public IEnumerator PlayNewRecordAnimation()
    {
        if (newRecordUI.Exists())
            yield return newRecordUI.Proc();
    }

    public IEnumerator PlayPlayerExpUp()
    {
        if (playerUI.Exists())
            yield return playerUI.PlayRpGaugeProcess();
    }

    public IEnumerator PlayCardExpUp()
    {
        foreach (var bar in characterUI.CardBars.Concat(memoryUI.CardBars))
        {
            bar.PlayExpGaugeProgress();
            yield return Wait.Seconds(Stagger);
        }
        yield return Wait.While(() => !characterUI.IsExpProcFinished() || !memoryUI.IsExpProcFinished());
    }

    public IEnumerator PlayGetReward()
    {
        foreach (var bar in rewardUI.RewardBars)
        {
            bar.PlayRewardAnim();
            SePlayer.PlaySE(SeId.BattleResultReward, false);
            yield return Wait.Seconds(Stagger);
        }
    }

    /// <summary>Puts every panel into its end state.</summary>
    public void Skip()
    {
        starUI.Skip();
        playerUI.Skip();
        characterUI.Skip();
        memoryUI.Skip();
        rewardUI.Skip();
        SetOKObj(true);
    }

    public void SetOKObj(bool active)
    {
        BackButtonManager.DelItemBackAction(ResultSystem.ResultSkip);
        okObj.Active = active;
        nextStarText.Node.Active = active;
    }

    public BattleTouchOccurredUI? CreateMeetingOccured()
    {
        if (!touchOccuredObj.Exists() || Instantiate(touchOccurredPrefab, touchOccuredObj) is not { } notice)
            return null;
        notice.Active = true;
        return notice.Get<BattleTouchOccurredUI>();
    }

    void OnClick_OK()
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        onClick_OK?.Invoke();
    }
}
