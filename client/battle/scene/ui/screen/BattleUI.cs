namespace KITRA.SceneBattle.UI;

using KITRA.SceneBattle.Character;
using DanceType = Character.CharacterControl.DanceType;
using Effect = KITRA.Network.PassiveSkillType;
using Grade = BattleSystem.ScoreGrade;

/// <summary>The battle screen: the one door from the rules to every display. It owns no rules.</summary>
public sealed partial class BattleUI : UIBase, IBattleScreen
{
    /// <summary>Everything in front of the stage; hidden during a meeting.</summary>
    public required Node canvas2DObj;
    public required FieldController playerField;
    public required FieldController enemyField;
    public required BattleTimerUI battleTimerUI;
    public required BattleGaugeUI playerGaugeUI;
    public required BattleGaugeUI enemyGaugeUI;
    public required Node playerScorePosObj;
    public required Node enemyScorePosObj;
    public required BattleScoreUI scoreNumberPrefab;
    public required BattleHeartRootUI heartUI;

    public static BattleUI? Instance { get; private set; }

    public int HeartCount => BattleHeartRootUI.heartNum;

    FieldController FieldOf(bool isPlayer) => isPlayer ? playerField : enemyField;

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this)
            Instance = null;
    }

    public void Initialize()
    {
        playerField.Initialize(this);
        enemyField.Initialize(this);
        var stage = BattleSystem.stageData.stage;
        foreach (var (gauge, score) in new[] { (playerGaugeUI, ScoreController.player), (enemyGaugeUI, ScoreController.enemy) })
        {
            gauge.Initialize(stage.value_lv1, stage.value_lv2, stage.value_lv3);
            score.maxScore = BattleSystem.stageData.scoreFullMax;
            score.firstThreshold = stage.value_lv1;
            score.SetUIUpdate(ScoreIn, ScoreInGauge, heartUI.SetHeart);
        }
        InitializeSkills();
        InitializeTutorial();
        textDirectionUI.Init();
        heartUI.Init();
    }

    void InitializeTutorial()
    {
        var tutorial = BattleTutorialController.instance;
        tutorial.SetScoreGaugeRect(playerGaugeUI.Node, playerGaugeUI.starsRect);
        tutorial.SetCharaAnimAction(
            () =>
            {
                PlayerStop();
                EnemyStop();
            },
            Resume
        );
    }

    public void SetTimeFunc(Func<float> func, Func<bool> getIsTimerMove)
    {
        posBuffEffect.SetTimeFunc(func);
        passiveSkillPlayer.SetTimeFunc(func, getIsTimerMove);
        passiveSkillEnemy.SetTimeFunc(func, getIsTimerMove);
        heartUI.SetTimeFunc(func);
    }

    public void SetTurnFunc(Func<int> func)
    {
        buffPlayer.SetTurnFunc(func);
        buffEnemy.SetTurnFunc(func);
        playerField.SetTurnFunc(func);
        enemyField.SetTurnFunc(func);
    }

    public void UpdateTimer(float sec) => battleTimerUI.UpdateTimer(sec);

    // ---- a turn

    public void SendPlayerScoreGrade(bool isPlayer, Grade grade) => FieldOf(isPlayer).SendScoreGrade(grade);

    public void PlayPlayerDance(DanceType leftPos, DanceType centerPos, DanceType rightPos) =>
        PlayDances(playerField, leftPos, centerPos, rightPos);

    public void PlayEnemyDance(DanceType leftPos, DanceType centerPos, DanceType rightPos) =>
        PlayDances(enemyField, leftPos, centerPos, rightPos);

    static void PlayDances(FieldController field, DanceType left, DanceType center, DanceType right)
    {
        field.TurnRefresh();
        PlayDance(field, (int)FieldController.CharaPosition.LEFT, left);
        PlayDance(field, (int)FieldController.CharaPosition.CENTER, center);
        PlayDance(field, (int)FieldController.CharaPosition.RIGHT, right);
    }

    static void PlayDance(FieldController field, int slot, DanceType dance)
    {
        if (dance == DanceType.Normal)
            field.PlayNormalDance(slot);
        else if (dance == DanceType.Critical)
            field.PlayCriticalDance(slot);
        else if (dance == DanceType.Bad)
            field.PlayBadDance(slot);
        else if (field.ImageChange(slot) is Effect.sleep or Effect.blackout or Effect.scarecrow)
            field.CharaWait(slot);
        else
            field.CharaParalysis(slot);
    }

    public void UpdateScore(bool isPlayer) => FieldOf(isPlayer).UpdateScore();

    public void SpotLightOut()
    {
        playerField.SpotOut();
        enemyField.SpotOut();
    }

    public void ScoreIn(bool isPlayer, int value, Grade grade) => this.StartRoutine(ScoreInProc(isPlayer, value, grade));

    /// <summary>The turn's score counts only after its pop-up.</summary>
    IEnumerator ScoreInProc(bool isPlayer, int value, Grade grade)
    {
        if (value < 0 && grade is Grade.NICE or Grade.GREAT or Grade.EXCELLENT)
            grade = Grade.BAD;
        if (isPlayer && grade is Grade.GREAT or Grade.EXCELLENT)
            house.Cheer();
        var popUp = Instantiate(scoreNumberPrefab, isPlayer ? playerScorePosObj : enemyScorePosObj)!;
        popUp.Initialize(value, grade, isPlayer);
        yield return isPlayer ? popUp.PlayerScoreIn() : popUp.EnemyScoreIn();
        ScoreController.Of(isPlayer).AddScoreProc(false, 0);
        PassiveSkillController.instance.ScoreChangeNumUp(isPlayer);
    }

    public void ScoreInGauge(bool isPlayer, int totalScore) => (isPlayer ? playerGaugeUI : enemyGaugeUI).UpdateScore(totalScore);

    public void ScoreInGaugeForBattleCut(int totalScore) => playerGaugeUI.UpdateScoreForBattleCut(totalScore);

    public bool ScoreGaugeMoveEnd() => !playerGaugeUI.isMove && !enemyGaugeUI.isMove;

    // ---- all dancers

    public void PlayWait()
    {
        playerField.PlayWait();
        enemyField.PlayWait();
    }

    public void PlayWin()
    {
        playerField.PlayWin();
        enemyField.PlayLose();
    }

    public void PlayLose()
    {
        playerField.PlayLose();
        enemyField.PlayWin();
    }

    public void PlayerStop() => playerField.Stop();

    public void EnemyStop() => enemyField.Stop();

    public void Resume()
    {
        playerField.Resume();
        enemyField.Resume();
    }

    public void SetPlayerColliderEnable(bool enable) => playerField.SetColliderEnable(enable);

    public void EndBattle()
    {
        battleTimerUI.OffGlow();
        SetPlayerColliderEnable(false);
    }

    public void SetActiveBattleUI(bool active) => canvas2DObj.Active = active;

    public void SetActivePlayerCharacters(bool active)
    {
        playerField.Node.Active = active;
        if (!active)
            curtainCall.Node.Active = false;
    }

    public void SetActiveEnemyCharacters(bool active) => enemyField.Node.Active = active;
}
