namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using static KITRA.Data.CardDataManager.PassiveSkillTrigger;
using DanceType = Character.CharacterControl.DanceType;
using Situation = ActiveSkillController.ActiveSkillUseSituation;

// The moments at which waiting skills are checked, and the test of each trigger.
public sealed partial class PassiveSkillController
{
    /// <summary>The moment at which a trigger is tested.</summary>
    enum Timing
    {
        Never,
        Start,
        Score,
        ScoreByTurn,
        Time,
        Status,
        ActiveSkill,
        AfterResult,
        PassiveSkill,
    }

    /// <summary>A slot that danced a critical.</summary>
    readonly record struct criticalSaveData(int turn, bool isPlayer, int charaNo);

    /// <summary>This turn's criticals; only recorded while some skill waits for a grade or a critical.</summary>
    readonly List<criticalSaveData> criticalSave = [];

    /// <summary>The entries that the running pass has admitted, for skills that react to other skills.</summary>
    List<SkillData>? checkDatas;
    Situation activeSituation = new();
    BattleSystem.ScoreGrade judgedGrade;
    bool isJudgedPlayer;

    static Timing TimingOf(PassiveSkillTrigger trigger) =>
        trigger switch
        {
            start => Timing.Start,
            >= myScore and <= scoreDifferenceRaitoLose => Timing.Score,
            >= scoreDifferenceByTurn and <= scoreDifferenceRaitoLoseByTurn => Timing.ScoreByTurn,
            >= scoreDifferenceByMySkill and <= scoreDifferenceRaitoLoseByMySkill => Timing.ActiveSkill,
            time or remainingTime => Timing.Time,
            >= myCritical and <= eitherStatus => Timing.Status,
            >= mySkill and <= anotherSkillCounter => Timing.ActiveSkill,
            >= mySkillWin and <= anotherSkillCounterWin => Timing.AfterResult,
            >= eitherSkill and <= eitherSkillCounter => Timing.ActiveSkill,
            >= myTargetSkill and <= eitherTargetSkill => Timing.PassiveSkill,
            _ => Timing.Never,
        };

    bool HasClocks => getTimeFunc != null && getTurnFunc != null;

    public void StartTimingCheck()
    {
        PremiseCheak();
        CheakSkillValid(Timing.Start);
    }

    /// <summary>At the start of a turn and after each change of a score.</summary>
    public void TimingCheck() => CheakSkillValid(Timing.Score);

    public void TimingScoreByTurnCheck() => CheakSkillValid(Timing.ScoreByTurn);

    void TimingCheckTime()
    {
        if (getTimeFunc != null)
            CheakSkillValid(Timing.Time);
    }

    /// <summary>A side's turn is being scored, with the dances of its slots 0, 1 and 2.</summary>
    public void TimingCheckStatus(
        BattleSystem.ScoreGrade grade,
        DanceType chara1,
        DanceType chara2,
        DanceType chara3,
        bool isPlayer
    )
    {
        if (getTurnFunc == null || !WaitingSkills.Exists(entry => TimingOf(entry.Trigger) == Timing.Status))
            return;
        criticalSave.RemoveAll(critical => critical.turn < Turn);
        DanceType[] dances = [chara1, chara2, chara3];
        for (var slot = 0; slot < dances.Length; slot++)
            if (dances[slot] == DanceType.Critical && !IsParalysed(isPlayer, slot))
                criticalSave.Add(new(Turn, isPlayer, slot));
        judgedGrade = grade;
        isJudgedPlayer = isPlayer;
        CheakSkillValid(Timing.Status);
    }

    /// <summary>A skill has been added to the tally of an activation.</summary>
    public void TimingCheckActiveSkill(Situation skillUseSituation)
    {
        activeSituation = skillUseSituation;
        if (HasClocks)
            CheakSkillValid(Timing.ActiveSkill, skillUseSituation.activationCount);
    }

    public void TimingCheckActiveSkillAfterResult(Situation skillUseSituation)
    {
        activeSituation = skillUseSituation;
        if (HasClocks)
            CheakSkillValid(Timing.AfterResult);
    }

    /// <summary>The passive that comes with this slot's active skill has fired in activation <paramref name="num"/>.</summary>
    public bool CheckUseSkillByActiveSkill(int charaNo, bool isPlayer, int num) =>
        ValidSkills
            .Concat(activeRemoveDatas)
            .Any(entry =>
                IsLinkedTo(entry, charaNo, isPlayer)
                && (entry.beforeNum == num || entry.Effect is PassiveSkillType.skillPowerUp or PassiveSkillType.skillPowerDown)
            );

    /// <summary>That passive is going to fire once the result is shown.</summary>
    public bool CheckUseSkillByActiveSkillAfterResult(int charaNo, bool isPlayer, Situation situation) =>
        HasClocks
        && WaitingSkills.Exists(entry =>
            IsLinkedTo(entry, charaNo, isPlayer) && TimingCheckActiveSkillAfterResultFunc(entry, situation)
        );

    static bool IsLinkedTo(in SkillData entry, int charaNo, bool isPlayer) =>
        entry.tieType == TieType.activeSkill && entry.isPlayer == isPlayer && entry.charaNo == charaNo;

    bool TriggerHolds(in SkillData data) =>
        TimingOf(data.Trigger) switch
        {
            Timing.Start => true,
            Timing.Score => TimingCheckFunc(data),
            Timing.ScoreByTurn => TimingScoreByTurnCheckFunc(data),
            Timing.Time => TimingCheckTimeFunc(data),
            Timing.Status => TimingCheckStatusFunc(data),
            Timing.ActiveSkill => TimingCheckActiveSkillFunc(data),
            Timing.AfterResult => TimingCheckActiveSkillAfterResultFunc(data, activeSituation),
            Timing.PassiveSkill => PassiveSkillTriggerCheck(data),
            _ => false,
        };

    /// <summary>How far a side is ahead, in points and in percent of the first line.</summary>
    readonly record struct Lead(int Points, int Ratio)
    {
        public static Lead Of(bool isPlayer, bool withPending)
        {
            var own = ScoreController.Of(isPlayer);
            var other = ScoreController.Of(!isPlayer);
            return withPending
                ? new(
                    own.GetScoreIncludWait() - other.GetScoreIncludWait(),
                    own.GetScoreRatioIncludWait(false) - other.GetScoreRatioIncludWait(false)
                )
                : new(own.totalScore - other.totalScore, own.GetScoreRatio(false) - other.GetScoreRatio(false));
        }

        public bool IsBehindByPoints(int points) => Points != 0 && -Points >= points;

        public bool IsBehindByRatio(int percent) => Points != 0 && -Ratio >= percent;
    }

    bool TimingCheckFunc(in SkillData data)
    {
        var needed = data.Row.trigger_value;
        var lead = Lead.Of(data.isPlayer, false);
        return data.Trigger switch
        {
            myScore => ScoreController.Of(data.isPlayer).totalScore >= needed,
            anotherScore => ScoreController.Of(!data.isPlayer).totalScore >= needed,
            myScoreRatio => ScoreController.Of(data.isPlayer).GetScoreRatio(false) >= needed,
            anotherScoreRatio => ScoreController.Of(!data.isPlayer).GetScoreRatio(false) >= needed,
            turn => Turn >= needed,
            everyTurn => Turn - data.startTurn >= needed,
            remainingTurn => (int)(BattleTimer.battleFirstTime / BattleSystem.ReductionTime) - Turn < needed,
            scoreDifference => lead.Points >= needed,
            scoreDifferenceRaito => lead.Ratio >= needed,
            scoreDifferenceLose => lead.IsBehindByPoints(needed),
            scoreDifferenceRaitoLose => lead.IsBehindByRatio(needed),
            _ => false,
        };
    }

    // Two names are swapped here and in the next group: "Raito" compares points behind, "Lose" percent ahead. The tables rely on it.
    static bool TimingScoreByTurnCheckFunc(in SkillData data)
    {
        var needed = data.Row.trigger_value;
        var lead = Lead.Of(data.isPlayer, true);
        return data.Trigger switch
        {
            scoreDifferenceByTurn => lead.Points >= needed,
            scoreDifferenceRaitoByTurn => lead.IsBehindByPoints(needed),
            scoreDifferenceLoseByTurn => lead.Ratio >= needed,
            scoreDifferenceRaitoLoseByTurn => lead.IsBehindByRatio(needed),
            _ => false,
        };
    }

    bool TimingCheckActiveSkillFunc(in SkillData data)
    {
        var hasNoWait =
            data.Restart == PassiveSkillRestartType.always
            || (data.Restart is PassiveSkillRestartType.runTime or PassiveSkillRestartType.runTurn && data.Row.run_time == 0);
        if (hasNoWait && data.beforeNum != 0 && data.beforeNum == activeSituation.activationCount)
            return false;

        var needed = data.Row.trigger_value;
        var lead = Lead.Of(data.isPlayer, false);
        var isUsed = activeSituation.IsUseSkill(data.isPlayer, data.charaNo);
        return data.Trigger switch
        {
            scoreDifferenceByMySkill => isUsed && lead.Points >= needed,
            scoreDifferenceRaitoByMySkill => isUsed && lead.IsBehindByPoints(needed),
            scoreDifferenceLoseByMySkill => isUsed && lead.Ratio >= needed,
            scoreDifferenceRaitoLoseByMySkill => isUsed && lead.IsBehindByRatio(needed),
            eitherSkill => true,
            eitherSkillChain => activeSituation.chain >= needed,
            eitherSkillCounter => activeSituation.isUseCounter,
            _ => SkillUseHolds(data.Trigger, data, activeSituation),
        };
    }

    /// <summary>Each of these triggers is one of the skill-use triggers, and the side that it names has won.</summary>
    static bool TimingCheckActiveSkillAfterResultFunc(in SkillData data, Situation situation)
    {
        if (TimingOf(data.Trigger) != Timing.AfterResult)
            return false;
        var use = mySkill + (data.Trigger - mySkillWin);
        var side = use >= anotherSkill ? !data.isPlayer : data.isPlayer;
        return situation.isPlayerWin == side && SkillUseHolds(use, data, situation);
    }

    static bool SkillUseHolds(PassiveSkillTrigger trigger, in SkillData data, Situation situation)
    {
        var side = trigger >= anotherSkill ? !data.isPlayer : data.isPlayer;
        var slot = trigger >= myTeamSkill ? WholeTeam : data.charaNo;
        return situation.IsUseSkill(side, slot)
            && trigger switch
            {
                mySkill or myTeamSkill or anotherSkill => true,
                mySkillFirst or myTeamSkillFirst or anotherSkillFirst => situation.isPlayerFirst == side,
                mySkillChain or myTeamSkillChain or anotherSkillChain => situation.chain >= data.Row.trigger_value,
                mySkillCounter or myTeamSkillCounter or anotherSkillCounter => situation.IsUseCounter(side, slot),
                _ => false,
            };
    }

    bool TimingCheckTimeFunc(in SkillData data) =>
        data.Trigger switch
        {
            time => BattleTimer.battleFirstTime - Now >= data.Row.trigger_value,
            remainingTime => Now <= data.Row.trigger_value,
            _ => false,
        };

    bool TimingCheckStatusFunc(SkillData data)
    {
        var needed = data.Row.trigger_value;
        var isOwnSide = isJudgedPlayer == data.isPlayer;
        var sideCriticals = criticalSave.Count(critical => critical.isPlayer == isJudgedPlayer);
        return data.Trigger switch
        {
            myCritical => isOwnSide && criticalSave.Contains(new(Turn, data.isPlayer, data.charaNo)),
            myTeamCritical => isOwnSide && sideCriticals >= needed,
            anotherTeamCritical => !isOwnSide && sideCriticals >= needed,
            everyTeamCritical => !isJudgedPlayer && criticalSave.Count >= needed,
            myStatus => isOwnSide && (int)judgedGrade == needed,
            anotherStatus => !isOwnSide && (int)judgedGrade == needed,
            eitherStatus => (int)judgedGrade == needed,
            _ => false,
        };
    }

    bool PassiveSkillTriggerCheck(in SkillData data)
    {
        if (checkDatas == null)
            return false;
        foreach (var admitted in checkDatas)
        {
            var isOnTarget = data.Trigger switch
            {
                myTargetSkill => admitted.Covers(data.isPlayer, data.charaNo),
                myTeamTargetSkill => admitted.isTargetPlayer == data.isPlayer,
                anotherTargetSkill => admitted.isTargetPlayer != data.isPlayer,
                eitherTargetSkill => true,
                _ => false,
            };
            if (isOnTarget && admitted.Row.effect_type == data.Row.trigger_value)
                return true;
        }
        return false;
    }
}
