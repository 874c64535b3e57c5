namespace KITRA.SceneBattle;

using System.Runtime.InteropServices;
using static KITRA.Data.CardDataManager;
using DanceType = Character.CharacterControl.DanceType;
using Situation = ActiveSkillController.ActiveSkillUseSituation;

// The duel tells here that a moment has come, and what happened.
public sealed partial class PassiveSkillController
{
    /// <summary>A slot that danced a critical.</summary>
    readonly record struct criticalSaveData(int turn, bool isPlayer, int charaNo);

    /// <summary>This turn's criticals; only recorded while some skill waits for a grade or a critical.</summary>
    readonly List<criticalSaveData> criticalSave = [];

    Situation activeSituation = new();
    BattleSystem.ScoreGrade judgedGrade;
    bool isJudgedPlayer;

    bool HasClocks => getTimeFunc != null && getTurnFunc != null;

    public void StartTimingCheck()
    {
        PremiseCheak();
        CheakSkillValid(Moment.DuelStart);
    }

    /// <summary>At the start of a turn and after each change of a score.</summary>
    public void TimingCheck() => CheakSkillValid(Moment.Score);

    public void TimingScoreByTurnCheck() => CheakSkillValid(Moment.TurnStart);

    void TimingCheckTime()
    {
        if (getTimeFunc != null)
            CheakSkillValid(Moment.EachFrame);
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
        if (getTurnFunc == null || !WaitingSkills.Exists(entry => RuleOf(entry.Trigger).Moment == Moment.Grade))
            return;
        criticalSave.RemoveAll(critical => critical.turn < Turn);
        DanceType[] dances = [chara1, chara2, chara3];
        for (var slot = 0; slot < dances.Length; slot++)
            if (dances[slot] == DanceType.Critical && !IsParalysed(isPlayer, slot))
                criticalSave.Add(new(Turn, isPlayer, slot));
        judgedGrade = grade;
        isJudgedPlayer = isPlayer;
        CheakSkillValid(Moment.Grade);
    }

    /// <summary>A skill has been added to the tally of an activation.</summary>
    public void TimingCheckActiveSkill(Situation skillUseSituation)
    {
        activeSituation = skillUseSituation;
        if (HasClocks)
            CheakSkillValid(Moment.SkillUse, skillUseSituation.activationCount);
    }

    public void TimingCheckActiveSkillAfterResult(Situation skillUseSituation)
    {
        activeSituation = skillUseSituation;
        if (HasClocks)
            CheakSkillValid(Moment.SkillResult);
    }

    /// <summary>By how many percent this slot's own passives are sure to raise its active skill in an exchange that it opens or answers.</summary>
    public int SurePowerOfSkill(int charaNo, bool isPlayer, bool isAnswer)
    {
        var trigger = isAnswer ? PassiveSkillTrigger.mySkillCounter : PassiveSkillTrigger.mySkillFirst;
        var most = 0;
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(WaitingSkills))
            if (
                entry.isPlayer == isPlayer
                && entry.charaNo == charaNo
                && entry.tieType != TieType.memory
                && entry.Trigger == trigger
                && entry.Effect == PassiveSkillType.skillPowerUp
                && entry.Row.target_select_type == (int)PassiveSkillTargetSelect.my
                && entry.probability >= 100
            )
                most = Math.Max(most, entry.value);
        return most;
    }

    /// <summary>
    /// Seconds on the countdown until the other side's passives lock a slot of this side. Only those that fire every few turns are
    /// foreseen.
    /// </summary>
    public float SecondsUntilLock(bool isPlayer)
    {
        var passed = BattleTimer.battleFirstTime - Now;
        var soonest = float.MaxValue;
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(WaitingSkills))
        {
            if (
                entry.isPlayer == isPlayer
                || entry.Trigger != PassiveSkillTrigger.everyTurn
                || !entry.IsTargetTeamBySelect(isPlayer)
            )
                continue;
            var turnsBefore = entry.startTurn + entry.Row.trigger_value - 1;
            foreach (var kind in locks)
                if (Sign(kind, entry.Effect) != 0)
                    soonest = Math.Min(soonest, turnsBefore * BattleSystem.ReductionTime - passed);
        }
        return soonest;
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
    public bool CheckUseSkillByActiveSkillAfterResult(int charaNo, bool isPlayer, Situation situation)
    {
        activeSituation = situation;
        return HasClocks
            && WaitingSkills.Exists(entry => IsLinkedTo(entry, charaNo, isPlayer) && TriggerHolds(entry, Moment.SkillResult));
    }

    static bool IsLinkedTo(in SkillData entry, int charaNo, bool isPlayer) =>
        entry.tieType == TieType.activeSkill && entry.isPlayer == isPlayer && entry.charaNo == charaNo;
}
