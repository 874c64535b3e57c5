namespace KITRA.SceneBattle;

using KITRA.Tutorial;

// The ways a battle ends, and what the end is worth.
public sealed partial class BattleSystem
{
    const int RainbowGlowStick = 37;
    const int MeetingPercentPerGlowStick = 5;

    Routine? tutorialEndWait;

    /// <summary>A side has filled its gauge. The prologue's battle first finishes its lesson.</summary>
    public void OnBattleGaugeMax()
    {
        if (TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Battle))
        {
            tutorialEndWait ??= StartRoutine(EndAfterTutorial());
            return;
        }
        if (!IsBattleFinish)
            BattleSoundSystem.PlaySE(SeId.BattleTimeUp, false);
        IsBattleFinish = true;
        ScreenOrNull?.EndBattle();
        StopScoring();
    }

    IEnumerator EndAfterTutorial()
    {
        yield return Wait.Until(static () => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Touch));
        OnBattleGaugeMax();
    }

    /// <summary>Scores that are still on their way are added all the same.</summary>
    public void OnBattleTimeOver(bool finished)
    {
        IsBattleFinish = finished;
        if (!finished)
            return;
        ScreenOrNull?.EndBattle();
        IsBattleTimeup = true;
    }

    public static void RetireBattle()
    {
        Instance.OnBattleRetire();
        Instance.ForceBattleEnd();
        BattleSoundSystem.StopCyalumesSE();
    }

    public void OnBattleRetire()
    {
        IsBattleFinish = true;
        StopScoring();
        CharacterDataStorage.player.ResetCyalume();
        IsBattleRetire = true;
    }

    public void ForceBattleEnd()
    {
        battleProc?.Stop();
        IsInBattle = false;
    }

    /// <summary>Ends a skipped battle at once with the player's gauge full.</summary>
    public static void CutBattle()
    {
        IsBattleFinish = true;
        ScoreController.player.SetScoreForCut();
        Instance.OnBattleGaugeMax();
        Instance.Screen.ScoreInGaugeForBattleCut(ScoreController.player.totalScore);
    }

    void StopScoring()
    {
        Timer.StopTimer();
        ScoreController.player.ScoreEnd();
        ScoreController.enemy.ScoreEnd();
        ActiveSkillController.instance.gameEndFlg = true;
    }

    /// <summary>The player passed the first line and is not behind.</summary>
    public static bool IsWin() =>
        !IsBattleRetire
        && ScoreController.player.IsWinThresholdOver
        && ScoreController.player.totalScore >= ScoreController.enemy.totalScore;

    /// <summary>The stars earned: one for each line of the gauge, none without a win.</summary>
    public static int GetMissionCnt() => IsWin() ? stageData.stage.StarsFor(ScoreController.player.totalScore) : 0;

    /// <summary>The chance in percent that a meeting follows the battle.</summary>
    public static float GetToMeetingPercentage()
    {
        var percent = GetMissionCnt() switch
        {
            3 => ServerSettingManager.Get(ServerSettingType.SuggestionRateStar3)?.value ?? 75,
            2 => ServerSettingManager.Get(ServerSettingType.SuggestionRateStar2)?.value ?? 25,
            1 => ServerSettingManager.Get(ServerSettingType.SuggestionRateStar1)?.value ?? 25,
            _ => 0,
        };
        var glowSticks = CharacterDataStorage.player.teamData.setCyalumes.Count(item => item > 0 && item != RainbowGlowStick);
        percent += glowSticks * MeetingPercentPerGlowStick;
        percent += PassiveSkillController.instance.OfSide(PassiveSkillController.SkillInfluence.eventProbabilityUp, true);
        return Math.Min(percent, 100);
    }
}
