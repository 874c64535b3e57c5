namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using Effect = KITRA.Network.PassiveSkillType;

// The firing pass: turns the waiting skills whose trigger holds into effects.
public sealed partial class PassiveSkillController
{
    /// <summary>What each pass has admitted whose consequences are still being worked out, the innermost on top.</summary>
    readonly Stack<List<SkillData>> openPasses = [];

    void CheakSkillValid(Moment moment, int nowNum = 0)
    {
        List<SkillData>? admitted = null;
        for (var i = 0; i < WaitingSkills.Count; i++)
        {
            var entry = WaitingSkills[i];
            if (
                !TriggerHolds(entry, moment)
                || IsResting(entry, moment)
                || WouldFeedItself(entry, moment)
                || LacksAnEffectToExtend(entry)
            )
                continue;
            entry.SkillNo = skillNo++;
            entry.beforeNum = nowNum;
            // The skill is spent or re-armed even when its roll then fails.
            if (Rearm(ref entry))
                WaitingSkills[i] = entry;
            else
                WaitingSkills.RemoveAt(i--);

            var effects = SetValidSkillData(entry);
            if (effects.Count == 0)
                continue;
            (admitted ??= []).AddRange(effects);
            if (SoundOf(entry.Effect) is { } sound)
                BattleSoundSystem.PlaySE(sound, false);
        }
        if (admitted == null)
            return;

        openPasses.Push(admitted);
        CheakSkillValid(Moment.PassiveSkill);
        InstantlySkill();
        openPasses.Pop();
    }

    bool IsResting(in SkillData entry, Moment moment) =>
        (moment == Moment.SkillUse && HasFiredInThisExchange(entry))
        || entry.startTime != 0
            && entry.Restart switch
            {
                PassiveSkillRestartType.runTurn => Turn - entry.startTime < entry.Row.run_time,
                PassiveSkillRestartType.runTime => entry.startTime - Now < entry.Row.run_time,
                _ => false,
            };

    /// <summary>A skill that need not rest still fires only once in an exchange, however many dancers join it.</summary>
    bool HasFiredInThisExchange(in SkillData entry)
    {
        var needsNoRest =
            entry.Restart == PassiveSkillRestartType.always
            || (entry.Restart is PassiveSkillRestartType.runTime or PassiveSkillRestartType.runTurn && entry.Row.run_time == 0);
        return needsNoRest && entry.beforeNum != 0 && entry.beforeNum == activeSituation.activationCount;
    }

    /// <summary>A reaction or an instant score must not fire again as a consequence of itself, which would never end.</summary>
    bool WouldFeedItself(in SkillData entry, Moment moment)
    {
        if (moment != Moment.PassiveSkill && entry.Effect is not (Effect.scoreUp or Effect.scoreDown))
            return false;
        foreach (var pass in openPasses)
        foreach (var firing in pass)
            if (firing.SkillNo == entry.SkillNo)
                return true;
        return false;
    }

    bool LacksAnEffectToExtend(SkillData entry) =>
        entry.Effect == Effect.effectExtendedTime
        && !ValidSkills.Exists(effect =>
            effect.Effect == entry.NamedEffect && effect.Duration != ForEver && entry.IsTargetTeamBySelect(effect.isTargetPlayer)
        );

    /// <summary>Notes when the skill fired; false when it fires only once.</summary>
    bool Rearm(ref SkillData entry)
    {
        if (entry.Trigger == PassiveSkillTrigger.everyTurn)
            entry.startTurn = Turn;
        else if (entry.Restart <= PassiveSkillRestartType.none)
            return false;
        else
            entry.startTime = entry.Restart == PassiveSkillRestartType.runTurn ? Turn : Now;
        return true;
    }

    /// <summary>Stamps the start of a firing, picks its targets and returns the entries that were admitted.</summary>
    List<SkillData> SetValidSkillData(SkillData data)
    {
        data.startTime = data.End switch
        {
            PassiveSkillEndType.Time => Now,
            PassiveSkillEndType.turn => Turn,
            PassiveSkillEndType.turnRoundUp => NextWholeTurn,
            PassiveSkillEndType.ScoreChangeNum => ScoreChanges(data.isTargetPlayer),
            _ => data.startTime,
        };
        var targets = SetSelectTarget(data);
        return targets.Count == 0 ? targets : SetData(targets);
    }

    int NextWholeTurn => isTurnStarting ? Turn : Turn + 1;

    static SeId? SoundOf(Effect effect) =>
        effect switch
        {
            Effect.appealUp => SeId.PassiveAppealUp,
            Effect.goodPerformance => SeId.PassiveGoodPerformance,
            Effect.skillSpeedUp => SeId.PassiveSkillSpeedUp,
            Effect.great => SeId.PassiveGreat,
            Effect.excellent => SeId.PassiveExcellent,
            Effect.protection => SeId.PassiveProtection,
            Effect.appealDown => SeId.PassiveAppealDown,
            Effect.badPerformance => SeId.PassiveBadPerformance,
            Effect.skillSpeedDown => SeId.PassiveSkillSpeedDown,
            Effect.skillBlock or Effect.counterBlock => SeId.PassiveBlock,
            Effect.bad => SeId.PassiveBad,
            Effect.miss => SeId.PassiveMiss,
            Effect.refresh => SeId.PassiveRefresh,
            Effect.effectCancel => SeId.PassiveEffectCancel,
            _ => IsState(effect) ? SeId.PassiveState : null,
        };
}
