namespace KITRA.SceneBattle;

using KITRA.App;

// The battle loop, one turn, and the change of a boss stage. Times are seconds left on the countdown.
public sealed partial class BattleSystem
{
    const float StageChangeTime = 20;
    const float FeverTime = 8;

    // How long before the end of a turn each side is scored at the latest.
    const float LastScoreTimePlayer = .7f;
    const float LastScoreTimeEnemy = .3f;

    bool isStageChangeNow;

    IEnumerator BattleProc()
    {
        if (isErrorEnd)
            yield return StopForError();
        yield return BattleTutorialController.instance.StartStepProc();
        IsInBattle = true;
        Timer.StartTimer();

        var targetTime = BattleTimer.battleFirstTime;
        var nextStageChangeTime = targetTime - StageChangeTime;
        while (!IsBattleFinish)
        {
            if (isErrorEnd)
                yield return StopForError();
            if (!IsBattleFinish && stageData.isBoss && Timer.GetTime() <= nextStageChangeTime)
            {
                Screen.SetPlayerColliderEnable(false);
                yield return StageChangeProc();
                nextStageChangeTime -= StageChangeTime;
                Screen.SetPlayerColliderEnable(true);
            }
            if (!IsBattleFinish && IsFeverDue)
            {
                yield return FeverCheck();
                isFeverSettled = true;
            }
            if (IsBattleFinish)
                break;
            targetTime -= ReductionTime;
            yield return TurnProc(targetTime, targetTime + LastScoreTimePlayer, targetTime + LastScoreTimeEnemy);
        }
        IsInBattle = false;
    }

    IEnumerator StopForError()
    {
        if (Timer.IsMove())
        {
            Timer.StopTimer();
            IsBattleFinish = true;
        }
        yield return null;
    }

    IEnumerator TurnProc(float targetTime, float playerScoreTime, float enemyScoreTime)
    {
        turnNum++;
        IsBeginningTurn = true;
        spotType = Luck.Range(0, 100) < (isFever ? 30 : 10) ? Luck.Range(1, 4) : 0;

        var passives = PassiveSkillController.instance;
        passives.TurnCheak();
        passives.isTurnStarting = true;
        passives.TimingCheck();
        passives.TimingScoreByTurnCheck();
        passives.isTurnStarting = false;

        StartDance(true);
        StartDance(false);
        yield return Wait.Frames(2);
        IsBeginningTurn = false;

        while (IsCountingDownTo(playerScoreTime))
            yield return null;
        if (!IsCutShort)
            Screen.UpdateScore(true);
        while (IsCountingDownTo(enemyScoreTime))
            yield return null;
        if (!IsCutShort)
            Screen.UpdateScore(false);
        while (IsCountingDownTo(targetTime))
            yield return null;
        Screen.SpotLightOut();
    }

    /// <summary>The battle ended with time left, so the countdown stands for good.</summary>
    bool IsCutShort => IsBattleFinish && Timer.GetTime() > 0;

    bool IsCountingDownTo(float time) => Timer.GetTime() > time && !IsCutShort;

    void StartDance(bool isPlayer)
    {
        var score = ScoreController.Of(isPlayer);
        var grade = GradeJudgment(isPlayer);
        score.SetGrade(grade);
        Screen.SendPlayerScoreGrade(isPlayer, grade);
        var dances = CriticalJudgment(isPlayer, grade);
        if (isPlayer)
            Screen.PlayPlayerDance(dances[0], dances[1], dances[2]);
        else
            Screen.PlayEnemyDance(dances[0], dances[1], dances[2]);
        score.SetCritical(dances[0], dances[1], dances[2]);
    }

    IEnumerator StageChangeProc()
    {
        var skills = ActiveSkillController.instance;
        if (skills.isUseSkill)
            yield return Wait.While(() => !IsBattleFinish && (skills.isUseSkill || !Timer.IsMove()));
        if (IsBattleFinish)
            yield break;
        isStageChangeNow = true;
        using var hold = Timer.Hold();
        stageData.NextStage();

        BattleSoundSystem.StopBGM(1, false);
        BattleSoundSystem.PlayVoice(
            BattleSoundSystem.BattleVoiceId.battle014,
            CharacterDataStorage.enemy.GetCharaId(0),
            -1,
            true
        );
        CharacterDataStorage.player.teamData.ParamCalculation();
        CharacterDataStorage.enemy.teamData.ParamCalculation();

        Screen.PlayWait();
        var isIntroOver = false;
        Screen.BossStageChangeSkillSkillIn(() => isIntroOver = true);
        yield return Wait.Until(() => isIntroOver);
        yield return Screen.PlayStageChange(stageData.mainSins);
        BattleSoundSystem.PlayBGM(stageData.mainSins);
        yield return Wait.Seconds(1.5f);

        isStageChangeNow = false;
    }
}
