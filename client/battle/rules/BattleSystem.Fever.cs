namespace KITRA.SceneBattle;

using VemraUtil;
using static PassiveSkillController;

// The bonus phase of the last seconds.
public sealed partial class BattleSystem
{
    /// <summary>It has been decided whether there is a fever, and its sign has gone.</summary>
    bool isFeverSettled;

    /// <summary>Rivals open no exchange meanwhile: the sign would hide what there is to answer.</summary>
    bool IsFeverDue => !isFeverSettled && Timer.GetTime() <= FeverTime;

    IEnumerator FeverCheck()
    {
        if (IsFeverBlocked())
            yield break;
        isFever = ProbabilityCalc.DetectFromPercent(GetFeverPercent());
        if (isFever)
            yield return FeverProc();
    }

    internal bool IsFeverBlocked()
    {
        var passives = PassiveSkillController.instance;
        if (Screen.HeartCount > 0 || HasBadGrades(true))
            return true;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
            if (passives.IsParalysed(true, slot) || passives.OfSlot(SkillInfluence.performance, true, slot) < 0)
                return true;
        return false;
    }

    /// <summary>Fever mostly comes to a team that is the stronger one but too weak to fill its gauge.</summary>
    internal static int GetFeverPercent()
    {
        if (stageData.isBoss)
            return 85;
        var playerSum = CharacterDataStorage.player.GetBaseStatus();
        var enemySum = CharacterDataStorage.enemy.GetBaseStatus();
        return playerSum >= enemySum && playerSum < stageData.scoreFullMax / 10f ? 50 : 15;
    }

    IEnumerator FeverProc()
    {
        BattleSoundSystem.StopBGM(0, false);
        BattleSoundSystem.PlaySE(SeId.BattleFever);
        using (Timer.Hold())
            yield return Screen.FeverStart();
        StartRoutine(FeverEndWait());
        if (!IsBattleFinish)
            BattleSoundSystem.PlayBGM(stageData.mainSins);
        // The next turn must not start under a skill that was used during the announcement.
        yield return Wait.While(() => !Timer.IsMove() && !IsBattleFinish);
    }

    IEnumerator FeverEndWait()
    {
        while (!IsBattleFinish && Timer.GetTime() > 0)
            yield return null;
        Screen.FeverEnd();
        isFever = false;
    }
}
