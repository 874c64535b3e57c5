namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using static KITRA.Data.CardDataManager.PassiveSkillTrigger;
using static PassiveSkillController.Moment;

public sealed partial class PassiveSkillController
{
    /// <summary>The moments of a duel at which waiting skills are looked at.</summary>
    internal enum Moment
    {
        DuelStart,

        /// <summary>A turn begins, or a score has changed.</summary>
        Score,
        TurnStart,
        EachFrame,

        /// <summary>A side's turn has been graded.</summary>
        Grade,

        /// <summary>An active skill has joined the exchange.</summary>
        SkillUse,

        /// <summary>The exchange of active skills is decided.</summary>
        SkillResult,

        /// <summary>Other passive skills have just fired.</summary>
        PassiveSkill,
    }

    /// <summary>When a trigger is tested, and what must hold then.</summary>
    readonly record struct TriggerRule(Moment Moment, Func<TriggerContext, bool> Holds);

#pragma warning disable CS8524 // Skills with an unknown trigger never get here.
    static TriggerRule RuleOf(PassiveSkillTrigger trigger) =>
        trigger switch
        {
            start => new(DuelStart, _ => true),

            myScore => new(Score, x => x.Own.totalScore >= x.Value),
            anotherScore => new(Score, x => x.Other.totalScore >= x.Value),
            myScoreRatio => new(Score, x => x.Own.GetScoreRatio(false) >= x.Value),
            anotherScoreRatio => new(Score, x => x.Other.GetScoreRatio(false) >= x.Value),
            turn => new(Score, x => x.Turn >= x.Value),
            everyTurn => new(Score, x => x.Turn - x.LastTurn >= x.Value),
            remainingTurn => new(Score, x => x.LengthInTurns - x.Turn < x.Value),

            scoreDifference => new(Score, x => x.Lead.Points >= x.Value),
            scoreDifferenceRaito => new(Score, x => x.Lead.Ratio >= x.Value),
            scoreDifferenceLose => new(Score, x => x.Lead.IsBehindByPoints(x.Value)),
            scoreDifferenceRaitoLose => new(Score, x => x.Lead.IsBehindByRatio(x.Value)),

            // In the next two groups "Raito" compares points behind and "Lose" percent ahead. The tables rely on it.
            scoreDifferenceByTurn => new(TurnStart, x => x.PendingLead.Points >= x.Value),
            scoreDifferenceRaitoByTurn => new(TurnStart, x => x.PendingLead.IsBehindByPoints(x.Value)),
            scoreDifferenceLoseByTurn => new(TurnStart, x => x.PendingLead.Ratio >= x.Value),
            scoreDifferenceRaitoLoseByTurn => new(TurnStart, x => x.PendingLead.IsBehindByRatio(x.Value)),

            scoreDifferenceByMySkill => new(SkillUse, x => x.My.HasUsedSkill && x.Lead.Points >= x.Value),
            scoreDifferenceRaitoByMySkill => new(SkillUse, x => x.My.HasUsedSkill && x.Lead.IsBehindByPoints(x.Value)),
            scoreDifferenceLoseByMySkill => new(SkillUse, x => x.My.HasUsedSkill && x.Lead.Ratio >= x.Value),
            scoreDifferenceRaitoLoseByMySkill => new(SkillUse, x => x.My.HasUsedSkill && x.Lead.IsBehindByRatio(x.Value)),

            time => new(EachFrame, x => x.SecondsDanced >= x.Value),
            remainingTime => new(EachFrame, x => x.SecondsLeft <= x.Value),

            myCritical => new(Grade, x => x.My.IsGraded && x.My.Criticals > 0),
            myTeamCritical => new(Grade, x => x.MyTeam.IsGraded && x.MyTeam.Criticals >= x.Value),
            anotherTeamCritical => new(Grade, x => x.Rivals.IsGraded && x.Rivals.Criticals >= x.Value),
            everyTeamCritical => new(Grade, x => x.AreBothGraded && x.MyTeam.Criticals + x.Rivals.Criticals >= x.Value),
            myStatus => new(Grade, x => x.MyTeam.IsGraded && x.Grade == x.Value),
            anotherStatus => new(Grade, x => x.Rivals.IsGraded && x.Grade == x.Value),
            eitherStatus => new(Grade, x => x.Grade == x.Value),

            mySkill => new(SkillUse, x => x.My.HasUsedSkill),
            mySkillFirst => new(SkillUse, x => x.My.HasOpened),
            mySkillChain => new(SkillUse, x => x.My.HasUsedSkill && x.Chain >= x.Value),
            mySkillCounter => new(SkillUse, x => x.My.HasAnswered),
            myTeamSkill => new(SkillUse, x => x.MyTeam.HasUsedSkill),
            myTeamSkillFirst => new(SkillUse, x => x.MyTeam.HasOpened),
            myTeamSkillChain => new(SkillUse, x => x.MyTeam.HasUsedSkill && x.Chain >= x.Value),
            myTeamSkillCounter => new(SkillUse, x => x.MyTeam.HasAnswered),
            anotherSkill => new(SkillUse, x => x.Rivals.HasUsedSkill),
            anotherSkillFirst => new(SkillUse, x => x.Rivals.HasOpened),
            anotherSkillChain => new(SkillUse, x => x.Rivals.HasUsedSkill && x.Chain >= x.Value),
            anotherSkillCounter => new(SkillUse, x => x.Rivals.HasAnswered),
            eitherSkill => new(SkillUse, _ => true),
            eitherSkillChain => new(SkillUse, x => x.Chain >= x.Value),
            eitherSkillCounter => new(SkillUse, x => x.MyTeam.HasAnswered || x.Rivals.HasAnswered),

            mySkillWin => new(SkillResult, x => x.My.HasWon && x.My.HasUsedSkill),
            mySkillFirstWin => new(SkillResult, x => x.My.HasWon && x.My.HasOpened),
            mySkillChainWin => new(SkillResult, x => x.My.HasWon && x.My.HasUsedSkill && x.Chain >= x.Value),
            mySkillCounterWin => new(SkillResult, x => x.My.HasWon && x.My.HasAnswered),
            myTeamSkillWin => new(SkillResult, x => x.MyTeam.HasWon && x.MyTeam.HasUsedSkill),
            myTeamSkillFirstWin => new(SkillResult, x => x.MyTeam.HasWon && x.MyTeam.HasOpened),
            myTeamSkillChainWin => new(SkillResult, x => x.MyTeam.HasWon && x.MyTeam.HasUsedSkill && x.Chain >= x.Value),
            myTeamSkillCounterWin => new(SkillResult, x => x.MyTeam.HasWon && x.MyTeam.HasAnswered),
            anotherSkillWin => new(SkillResult, x => x.Rivals.HasWon && x.Rivals.HasUsedSkill),
            anotherSkillFirstWin => new(SkillResult, x => x.Rivals.HasWon && x.Rivals.HasOpened),
            anotherSkillChainWin => new(SkillResult, x => x.Rivals.HasWon && x.Rivals.HasUsedSkill && x.Chain >= x.Value),
            anotherSkillCounterWin => new(SkillResult, x => x.Rivals.HasWon && x.Rivals.HasAnswered),

            myTargetSkill => new(PassiveSkill, x => x.My.HasJustGot(x.Value)),
            myTeamTargetSkill => new(PassiveSkill, x => x.MyTeam.HasJustGot(x.Value)),
            anotherTargetSkill => new(PassiveSkill, x => x.Rivals.HasJustGot(x.Value)),
            eitherTargetSkill => new(PassiveSkill, x => x.MyTeam.HasJustGot(x.Value) || x.Rivals.HasJustGot(x.Value)),
        };
#pragma warning restore CS8524

    /// <summary>False too when the trigger is not tested at that moment.</summary>
    bool TriggerHolds(in SkillData skill, Moment moment)
    {
        var rule = RuleOf(skill.Trigger);
        return rule.Moment == moment && rule.Holds(new(this, skill));
    }
}
