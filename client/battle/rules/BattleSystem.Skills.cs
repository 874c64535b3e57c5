namespace KITRA.SceneBattle;

using static PassiveSkillController;

// Requests to use an active skill: by a tap, by the enemy, or by a passive effect.
public sealed partial class BattleSystem
{
    /// <summary>Holds the countdown from the first skill of an activation until its dancer has stepped back.</summary>
    IDisposable? activationHold;

    public static void PlaySkill(int pos)
    {
        if (!MayAskForSkill(pos, true))
            return;
        if (ActiveSkillController.instance.RemainingRatio(pos, true) >= 1)
            BattleTutorialController.instance.isWaitTap = false;
        Instance.StartRoutine(Instance.PlaySkillProc(pos, true));
    }

    /// <summary>False when no skill may be asked for now.</summary>
    public static bool EnemySkill(int pos)
    {
        if (!MayAskForSkill(pos, false))
            return false;
        Instance.StartRoutine(Instance.PlaySkillProc(pos, false));
        return true;
    }

    static bool MayAskForSkill(int pos, bool isPlayer) =>
        IsInBattle
        && !IsSkillBlocked(pos, isPlayer)
        && !Instance.isStageChangeNow
        && (isPlayer || ActiveSkillController.instance.isUseSkill || !Instance.IsFeverDue)
        && BattleTutorialController.instance.IsCanSkill(pos, isPlayer);

    /// <summary>A passive effect keeps this slot from using its skill now.</summary>
    public static bool IsSkillBlocked(int pos, bool isPlayer)
    {
        var passives = PassiveSkillController.instance;
        var skills = ActiveSkillController.instance;
        var isCounter = skills.isUseSkill && skills.isFirstPlayer != isPlayer;
        return passives.OfSlot(SkillInfluence.skillBlock, isPlayer, pos) != 0
            || (isCounter && passives.OfSlot(SkillInfluence.counterBlock, isPlayer, pos) != 0)
            || passives.IsParalysed(isPlayer, pos);
    }

    IEnumerator PlaySkillProc(int pos, bool isPlayer)
    {
        var skills = ActiveSkillController.instance;
        // A tap counts, too, while the dancers of the last exchange step back.
        while (!skills.isUseSkill && (Screen.IsPlayingSkill() || !Screen.SkillAvailableWithAnim()))
            yield return null;
        if (isStageChangeNow)
            yield break;

        var wasRunning = skills.isUseSkill;
        var isAccepted = isPlayer ? Screen.PlaySkillIn(pos, OnSkillFinished) : Screen.EnemySkillIn(pos, OnSkillFinished);
        if (!isAccepted || wasRunning)
            yield break;
        activationHold ??= Timer.Hold();
        if (isPlayer)
            Screen.EnemyStop();
        else
            Screen.PlayerStop();
    }

    void OnSkillFinished()
    {
        // The next activation may have opened while this dancer stepped back; its own end resumes the battle.
        if (ActiveSkillController.instance.isUseSkill)
            return;
        activationHold?.Dispose();
        activationHold = null;
        Screen.Resume();
    }
}
