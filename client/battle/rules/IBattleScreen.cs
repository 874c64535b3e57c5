namespace KITRA.SceneBattle;

using DanceType = Character.CharacterControl.DanceType;

/// <summary>What the rules ask of the battle screen. A simulation without pictures implements it too.</summary>
public interface IBattleScreen
{
    /// <summary>How many hearts are out.</summary>
    int HeartCount { get; }

    /// <summary>Sets up the displays and hands their callbacks to the score keepers, the skills and the tutorial.</summary>
    void Initialize();
    void SetTimeFunc(Func<float> func, Func<bool> getIsTimerMove);
    void SetTurnFunc(Func<int> func);
    void UpdateTimer(float sec);

    void SetStageModel(int stageSins);
    void SetStageCurtain(int stageSins, bool boss);
    void SetStageTitle(int attribute);
    void BossStageChangeSkillSkillIn(Action finishEvt);
    IEnumerator PlayStageChange(int nextSins);
    IEnumerator FeverStart();
    void FeverEnd();

    void SendPlayerScoreGrade(bool isPlayer, BattleSystem.ScoreGrade grade);
    void PlayPlayerDance(DanceType leftPos, DanceType centerPos, DanceType rightPos);
    void PlayEnemyDance(DanceType leftPos, DanceType centerPos, DanceType rightPos);

    /// <summary>Scores the side's turn, unless a dance hit has done so already.</summary>
    void UpdateScore(bool isPlayer);
    void SpotLightOut();
    void ScoreInGaugeForBattleCut(int totalScore);
    bool ScoreGaugeMoveEnd();

    bool SkillAvailableWithAnim();

    /// <summary>A dancer has stepped forward for a skill and is not back yet.</summary>
    bool IsPlayingSkill();

    /// <summary>Starts the slot's skill, which registers its use before this returns; false when it is refused.</summary>
    bool PlaySkillIn(int pos, Action finishedEvt);

    /// <inheritdoc cref="PlaySkillIn"/>
    bool EnemySkillIn(int pos, Action finishedEvt);

    void PlayWait();
    void PlayerStop();
    void EnemyStop();
    void Resume();
    void EndBattle();

    void SetPlayerColliderEnable(bool enable);
}

/// <summary>One skill's cut-in panel, as the activation steps through them.</summary>
public interface ISkillCutIn
{
    bool IsMovie { get; }

    /// <summary>Plays the panel out; ends at once if it is gone.</summary>
    IEnumerator OutAnim();
}
