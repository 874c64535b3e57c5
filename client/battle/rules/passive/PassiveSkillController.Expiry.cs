namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using EndType = KITRA.Data.CardDataManager.PassiveSkillEndType;

// When effects end.
public sealed partial class PassiveSkillController
{
    const float ForEver = -1;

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
        RemoveEnded(EndType.Time);
        SkillEndCheak();
    }

    /// <summary>At the start of a turn, before its triggers.</summary>
    public void TurnCheak()
    {
        if (getTurnFunc == null)
            return;
        RemoveEnded(EndType.turn);
        RemoveEnded(EndType.turnRoundUp);
        RemoveEnded(EndType.ScoreChangeNum);
        RemoveEnded(EndType.scoreChangeTimingByTurn);
        SkillEndCheak();
        StateSkillAfterTurn();
    }

    void SkillEndCheak() => RemoveEnded(EndType.always);

    /// <summary>Before either side's total changes.</summary>
    public void ScoreChange(bool isPlayer) => RemoveEnded(EndType.scoreChangeTiming);

    /// <summary>An exchange of active skills is over. Its cancels also take what the exchange laid on after them.</summary>
    public void ActiveSkillEndCheak()
    {
        foreach (var cancel in activeRemoveDatas)
            if (cancel.Effect == PassiveSkillType.effectCancel)
                ValidSkills.RemoveAll(entry => Names(cancel, entry) && entry.beforeNum == cancel.beforeNum);
        activeRemoveDatas.Clear();
        RemoveEnded(EndType.activeSkillEnd);
    }

    void RemoveEnded(EndType end)
    {
        for (var i = ValidSkills.Count - 1; i >= 0; i--)
            if (ValidSkills[i].End == end && HasEnded(ValidSkills[i]))
                ValidSkills.RemoveAt(i);
    }

    bool HasEnded(in SkillData entry) =>
        entry.End switch
        {
            EndType.Time => entry.Duration != ForEver && entry.startTime - Now > entry.Duration,
            EndType.turn or EndType.turnRoundUp => HasCountedOut(entry, Turn),
            EndType.ScoreChangeNum => HasCountedOut(entry, ScoreChanges(entry.isTargetPlayer)),
            EndType.always => !PassiveSkillTriggerCheck(entry),
            EndType.activeSkillEnd => true,
            EndType.scoreChangeTiming => !TimingCheckFunc(entry),
            EndType.scoreChangeTimingByTurn => !TimingScoreByTurnCheckFunc(entry),
            _ => false,
        };

    static bool HasCountedOut(in SkillData entry, int count) =>
        entry.Duration != ForEver && count - (int)entry.startTime >= (int)entry.Duration;
}
