namespace KITRA.SceneBattle;

using EndType = KITRA.Data.CardDataManager.PassiveSkillEndType;

// When effects end.
public sealed partial class PassiveSkillController
{
    const float ForEver = -1;

    static readonly SkillInfluence[] locks = [SkillInfluence.skillBlock, SkillInfluence.paralysis];

    /// <summary>The moments of a duel at which effects can end.</summary>
    enum EndMoment
    {
        EachFrame,
        TurnStart,

        /// <summary>Both of them.</summary>
        AnyTime,
        ScoreChange,
        ExchangeEnd,
    }

#pragma warning disable CS8524 // Skills with an unknown end rule never get here.
    /// <summary>Every end rule, with the moment at which it is tested.</summary>
    bool HasEnded(in SkillData entry, EndMoment moment) =>
        entry.End switch
        {
            EndType.Time => moment == EndMoment.EachFrame && entry.Duration != ForEver && entry.startTime - Now > entry.Duration,
            EndType.turn or EndType.turnRoundUp => moment == EndMoment.TurnStart && HasCountedOut(entry, Turn),
            EndType.ScoreChangeNum => moment == EndMoment.TurnStart && HasCountedOut(entry, ScoreChanges(entry.isTargetPlayer)),
            EndType.always => moment == EndMoment.AnyTime && !TriggerHolds(entry, Moment.PassiveSkill),
            EndType.activeSkillEnd => moment == EndMoment.ExchangeEnd,
            EndType.scoreChangeTiming => moment == EndMoment.ScoreChange && !TriggerHolds(entry, Moment.Score),
            EndType.scoreChangeTimingByTurn => moment == EndMoment.TurnStart && !TriggerHolds(entry, Moment.TurnStart),
        };
#pragma warning restore CS8524

    int scoreChangePlayer;
    int scoreChangeEnemy;

    int ScoreChanges(bool isPlayer) => isPlayer ? scoreChangePlayer : scoreChangeEnemy;

    /// <summary>A turn's score has landed on this side.</summary>
    public void ScoreChangeNumUp(bool isPlayer)
    {
        if (isPlayer)
            scoreChangePlayer++;
        else
            scoreChangeEnemy++;
    }

    void TimeCheak()
    {
        if (getTimeFunc == null)
            return;
        RemoveEnded(EndMoment.EachFrame);
        SkillEndCheak();
    }

    /// <summary>At the start of a turn, before its triggers.</summary>
    public void TurnCheak()
    {
        if (getTurnFunc == null)
            return;
        RemoveEnded(EndMoment.TurnStart);
        SkillEndCheak();
        StateSkillAfterTurn();
    }

    void SkillEndCheak() => RemoveEnded(EndMoment.AnyTime);

    /// <summary>Before either side's total changes.</summary>
    public void ScoreChange(bool isPlayer) => RemoveEnded(EndMoment.ScoreChange);

    /// <summary>An exchange of active skills is over. The cancels that it fired also take what it laid on after them.</summary>
    public void ActiveSkillEndCheak()
    {
        foreach (var cancel in activeRemoveDatas)
            if (cancel.Effect == PassiveSkillType.effectCancel && cancel.beforeNum != 0)
                ValidSkills.RemoveAll(entry => Names(cancel, entry) && entry.beforeNum == cancel.beforeNum);
        activeRemoveDatas.Clear();
        RemoveEnded(EndMoment.ExchangeEnd);
    }

    void RemoveEnded(EndMoment moment)
    {
        for (var i = ValidSkills.Count - 1; i >= 0; i--)
            if (HasEnded(ValidSkills[i], moment))
                ValidSkills.RemoveAt(i);
    }

    /// <summary>Seconds on the countdown until the effects that keep this slot from using its skill have ended.</summary>
    public float SecondsLocked(bool isPlayer, int charaNo)
    {
        var longest = 0f;
        foreach (var kind in locks)
        {
            if (OfSlot(kind, isPlayer, charaNo) == 0)
                continue;
            foreach (var entry in ValidSkills)
                if (Sign(kind, entry.Effect) != 0 && entry.Covers(isPlayer, charaNo))
                    longest = Math.Max(longest, SecondsLeft(entry));
        }
        return longest;
    }

    /// <summary>For ever, if it ends neither by time nor by turns.</summary>
    float SecondsLeft(in SkillData entry)
    {
        if (entry.Duration == ForEver)
            return float.MaxValue;
        var passed = BattleTimer.battleFirstTime - Now;
        return entry.End switch
        {
            EndType.Time => entry.Duration - (entry.startTime - Now),
            // The first turn begins with the duel.
            EndType.turn or EndType.turnRoundUp => (entry.startTime + entry.Duration - 1) * BattleSystem.ReductionTime - passed,
            _ => float.MaxValue,
        };
    }

    static bool HasCountedOut(in SkillData entry, int count) =>
        entry.Duration != ForEver && count - (int)entry.startTime >= (int)entry.Duration;
}
