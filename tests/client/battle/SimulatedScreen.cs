namespace Tests.Client;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.SceneBattle;
using static KITRA.SceneBattle.PassiveSkillController;
using DanceType = KITRA.SceneBattle.Character.CharacterControl.DanceType;

/// <summary>A battle screen without pictures. It keeps the real screen's timing, and plays the player's part if asked to.</summary>
sealed class SimulatedScreen : Component, IBattleScreen
{
    /// <summary>The frames that a number takes to count up, as long as the score display lets it.</summary>
    const float Counting = 10 / 60f;
    const float Reaction = .6f;
    static readonly float playerHit = DuelClips.Call("Dance_Ours", "UpdateScore");
    static readonly float enemyHit = DuelClips.Call("Dance_Rival", "UpdateScore");
    static readonly float popUp = DuelClips.Length("Score_Get_Player");
    static readonly float heartLife = DuelClips.Length("Heart_In") + DuelClips.Length("Heart_Out");

    sealed class Panel(bool isMovie) : ISkillCutIn
    {
        public bool IsMovie => isMovie;

        public IEnumerator OutAnim()
        {
            yield return Wait.Seconds(DuelClips.Length(isMovie ? "CutIn_Skill_Out_Anim" : "CutIn_Skill_Out"));
        }
    }

    readonly HashSet<bool> unscoredSides = [];
    Func<float> time = null!;
    int skillsShowing;
    float chainBonus;
    bool isSplitApplied;

    public Taps Taps { get; set; } = Taps.None;

    /// <summary>The cut-ins, scores and announcements so far.</summary>
    public List<string> Shown { get; } = [];
    public int HeartCount { get; set; }

    static ActiveSkillController Skills => ActiveSkillController.instance;

    public void Initialize()
    {
        foreach (var score in new[] { ScoreController.player, ScoreController.enemy })
        {
            score.maxScore = BattleSystem.stageData.scoreFullMax;
            score.firstThreshold = BattleSystem.stageData.stage.value_lv1;
            score.SetUIUpdate((isPlayer, value, _) => StartRoutine(ShowScore(isPlayer, value)), null, OfferHearts);
        }
        Skills.SetScoreCutInAnimAction(
            cutIn =>
            {
                Shown.Add(
                    $"cut-in {(cutIn.isPlayer ? "player" : "enemy")} {cutIn.charaNo} {cutIn.score}{(cutIn.isCounter ? " counter" : "")}"
                );
                return new Panel(BattleCards.At(cutIn.isPlayer, cutIn.charaNo)!.master_charaCard!.IsAnim());
            },
            (_, _, _, _, bonus) => chainBonus = bonus,
            (ratio, score, playerSkills) => StartRoutine(Split(ratio, score, playerSkills)),
            () => isSplitApplied,
            () => { }
        );
    }

    public void SetTimeFunc(Func<float> func, Func<bool> getIsTimerMove) => time = func;

    protected internal override void OnFrame()
    {
        if (!BattleSystem.IsInBattle)
            return;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            var overdue = -Skills.RemainingTime(slot, true);
            if (overdue >= 0 && (IsAutomatic(true, slot) || (Taps.UsesSkills && IsTimely(slot, overdue))))
                BattleSystem.PlaySkill(slot);
            if (Skills.RemainingRatio(slot, false) >= 1 && IsAutomatic(false, slot))
                BattleSystem.EnemySkill(slot);
        }
    }

    bool IsTimely(int slot, float overdue) =>
        (overdue >= Reaction || Skills.canSkill)
        && (!Taps.KeepsSkills || Skills.CallOf(slot) is not (RingCall.Save or RingCall.Ready));

    static bool IsAutomatic(bool isPlayer, int slot) =>
        instance.GetSkillInfluence(SkillInfluence.autoSkill, isPlayer, -1, slot, true) != 0;

    // ---- turns

    public void PlayPlayerDance(DanceType leftPos, DanceType centerPos, DanceType rightPos) =>
        StartRoutine(Dance(true, playerHit));

    public void PlayEnemyDance(DanceType leftPos, DanceType centerPos, DanceType rightPos) =>
        StartRoutine(Dance(false, enemyHit));

    IEnumerator Dance(bool isPlayer, float hit)
    {
        unscoredSides.Add(isPlayer);
        var at = time() - hit;
        yield return Wait.Until(() => time() <= at);
        UpdateScore(isPlayer);
    }

    public void UpdateScore(bool isPlayer)
    {
        if (unscoredSides.Remove(isPlayer))
            ScoreController.Of(isPlayer).UpdateScore();
    }

    IEnumerator ShowScore(bool isPlayer, int value)
    {
        Shown.Add($"score {(isPlayer ? "player" : "enemy")} {value}");
        yield return Wait.Seconds(popUp);
        ScoreController.Of(isPlayer).AddScoreProc(false, 0);
        instance.ScoreChangeNumUp(isPlayer);
    }

    bool OfferHearts(int score, int pattern)
    {
        if (score < 1 || HeartCount > 0 || time() < 2 || pattern is < 1 or > 5)
            return false;
        Shown.Add($"hearts {score} {pattern}");
        StartRoutine(Hearts(score, pattern == 5 ? 8 : pattern));
        return true;
    }

    IEnumerator Hearts(int score, int count)
    {
        HeartCount = count;
        var caught = Enumerable.Range(0, count).Count(_ => Luck.Range(0, 100) < Taps.Hearts);
        yield return Wait.Seconds(1);
        if (caught > 0 && !BattleSystem.IsBattleFinish)
            ScoreController.player.ScoreVariation(score * caught / count);
        yield return Wait.Seconds(caught == count ? .3f : heartLife - 1);
        HeartCount = 0;
    }

    // ---- skills

    public bool SkillAvailableWithAnim() => true;

    public bool IsPlayingSkill() => skillsShowing > 0;

    public bool PlaySkillIn(int pos, Action finishedEvt) => StartSkill(pos, true, finishedEvt);

    public bool EnemySkillIn(int pos, Action finishedEvt) => StartSkill(pos, false, finishedEvt);

    bool StartSkill(int slot, bool isPlayer, Action finished)
    {
        var isOpen = Skills.isUseSkill ? Skills.canSkill : skillsShowing == 0;
        if (
            !isOpen
            || Skills.RemainingRatio(slot, isPlayer) < 1
            || Skills.IsAlreadyWait(slot, isPlayer)
            || BattleSystem.IsBattleFinish
        )
            return false;
        StartRoutine(Skill(slot, isPlayer, finished));
        return true;
    }

    IEnumerator Skill(int slot, bool isPlayer, Action finished)
    {
        skillsShowing++;
        Skills.SetSkillVoice(slot, Skills.GetActiveSkillWordType(slot, isPlayer, out _), 0, isPlayer);
        Skills.UseActiveSkill(slot, isPlayer);
        yield return Wait.Seconds(DuelClips.Length("Skill_In"));
        Skills.EndPreAnim();
        yield return Wait.While(() => Skills.isUseSkill);
        yield return Wait.Seconds(DuelClips.Length("Skill_Out"));
        skillsShowing--;
        finished();
    }

    IEnumerator Split(int ratio, int score, int playerSkills)
    {
        isSplitApplied = false;
        var result = ExchangeResult.Split(
            Skills.isFirstPlayer,
            score,
            (int)(chainBonus * score),
            ratio,
            playerSkills,
            OfferHearts
        );
        yield return Wait.Seconds(Counting);
        if (chainBonus > 1)
            yield return Wait.Seconds(DuelClips.Length("Skill_Chain_Out") + Counting);
        yield return Wait.Seconds(DuelClips.Length("Score_Skill_Out"));
        Shown.Add($"exchange {result.Player} {result.Enemy}");
        ScoreController.player.ScoreVariation(result.Player);
        ScoreController.enemy.ScoreVariation(result.Enemy);
        isSplitApplied = true;
    }

    // ---- the rest only takes time, or nothing

    public IEnumerator FeverStart() => Announce("fever", DuelClips.Length("Fever"));

    public IEnumerator PlayStageChange(int nextSins) =>
        Announce($"stage {nextSins}", DuelClips.Call("Stage_Change", "StageChangeEvent"));

    IEnumerator Announce(string what, float seconds)
    {
        Shown.Add(what);
        yield return Wait.Seconds(seconds);
    }

    public void BossStageChangeSkillSkillIn(Action finishEvt) => StartRoutine(CallForNextStage(finishEvt));

    static IEnumerator CallForNextStage(Action finish)
    {
        yield return Wait.Seconds(DuelClips.Length("Boss_Skill"));
        finish();
    }

    public bool ScoreGaugeMoveEnd() => true;

    public void SetTurnFunc(Func<int> func) { }

    public void UpdateTimer(float sec) { }

    public void SetStageModel(int stageSins) { }

    public void SetStageCurtain(int stageSins, bool boss) { }

    public void SetStageTitle(int attribute) { }

    public void FeverEnd() { }

    public void SendPlayerScoreGrade(bool isPlayer, BattleSystem.ScoreGrade grade) { }

    public void SpotLightOut() { }

    public void ScoreInGaugeForBattleCut(int totalScore) { }

    public void PlayWait() { }

    public void PlayerStop() { }

    public void EnemyStop() { }

    public void Resume() { }

    public void EndBattle() { }

    public void SetPlayerColliderEnable(bool enable) { }
}
