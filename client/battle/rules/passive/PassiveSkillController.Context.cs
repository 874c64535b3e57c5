namespace KITRA.SceneBattle;

using Situation = ActiveSkillController.ActiveSkillUseSituation;

public sealed partial class PassiveSkillController
{
    /// <summary>What the test of a trigger can ask, seen from the skill's owner.</summary>
    readonly struct TriggerContext(PassiveSkillController duel, SkillData skill)
    {
        /// <summary>The number that the trigger of this skill is set to.</summary>
        public int Value => skill.Row.trigger_value;

        public int Turn => duel.Turn;

        /// <summary>The turn in which the skill last fired, of one that fires every few turns.</summary>
        public float LastTurn => skill.startTurn;
        public int LengthInTurns => (int)(BattleTimer.battleFirstTime / BattleSystem.ReductionTime);
        public float SecondsLeft => duel.Now;
        public float SecondsDanced => BattleTimer.battleFirstTime - duel.Now;

        public ScoreController Own => ScoreController.Of(skill.isPlayer);
        public ScoreController Other => ScoreController.Of(!skill.isPlayer);

        public Lead Lead => new(Own.totalScore - Other.totalScore, Own.GetScoreRatio(false) - Other.GetScoreRatio(false));

        /// <summary>The lead once the turn's scores have landed.</summary>
        public Lead PendingLead =>
            new(
                Own.GetScoreIncludWait() - Other.GetScoreIncludWait(),
                Own.GetScoreRatioIncludWait(false) - Other.GetScoreRatioIncludWait(false)
            );

        /// <summary>The grade that has just been given, a <see cref="BattleSystem.ScoreGrade"/>.</summary>
        public int Grade => (int)duel.judgedGrade;

        /// <summary>The rivals are graded last.</summary>
        public bool AreBothGraded => !duel.isJudgedPlayer;

        /// <summary>How many active skills have joined the exchange, of both sides.</summary>
        public int Chain => duel.activeSituation.chain;

        /// <summary>The skill's owner alone.</summary>
        public Party My => new(duel, skill.isPlayer, skill.charaNo);
        public Party MyTeam => new(duel, skill.isPlayer, WholeTeam);
        public Party Rivals => new(duel, !skill.isPlayer, WholeTeam);
    }

    /// <summary>How far a side is ahead, in points and in percent of the first line.</summary>
    readonly record struct Lead(int Points, int Ratio)
    {
        public bool IsBehindByPoints(int points) => Points != 0 && -Points >= points;

        public bool IsBehindByRatio(int percent) => Points != 0 && -Ratio >= percent;
    }

    /// <summary>A dancer or, with slot <see cref="WholeTeam"/>, a side.</summary>
    readonly struct Party(PassiveSkillController duel, bool isPlayer, int slot)
    {
        Situation Exchange => duel.activeSituation;

        public bool HasUsedSkill => Exchange.IsUseSkill(isPlayer, slot);

        /// <summary>Has used a skill, and its side opened the exchange.</summary>
        public bool HasOpened => Exchange.isPlayerFirst == isPlayer && HasUsedSkill;
        public bool HasAnswered => Exchange.IsUseCounter(isPlayer, slot);
        public bool HasWon => Exchange.isPlayerWin == isPlayer;

        /// <summary>Its side is the one that has just been graded.</summary>
        public bool IsGraded => duel.isJudgedPlayer == isPlayer;

        /// <summary>Its criticals of this turn.</summary>
        public int Criticals
        {
            get
            {
                var count = 0;
                foreach (var critical in duel.criticalSave)
                    if (critical.isPlayer == isPlayer && (slot == WholeTeam || critical.charaNo == slot))
                        count++;
                return count;
            }
        }

        /// <summary>A passive skill that has just fired laid this effect on it.</summary>
        public bool HasJustGot(int effect)
        {
            if (!duel.openPasses.TryPeek(out var pass))
                return false;
            foreach (var fired in pass)
                if (
                    fired.Row.effect_type == effect
                    && fired.isTargetPlayer == isPlayer
                    && (slot == WholeTeam || fired.Covers(isPlayer, slot))
                )
                    return true;
            return false;
        }
    }
}
