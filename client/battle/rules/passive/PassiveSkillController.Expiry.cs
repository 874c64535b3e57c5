namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using EndType = KITRA.Data.CardDataManager.PassiveSkillEndType;

// When effects end.
public sealed partial class PassiveSkillController
{
    const float ForEver = -1;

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

    static bool HasCountedOut(in SkillData entry, int count) =>
        entry.Duration != ForEver && count - (int)entry.startTime >= (int)entry.Duration;
}
