namespace KITRA.SceneBattle.UI;

public sealed partial class BattleUI
{
    public required ActiveSkillWordController playerSkillWordUI;
    public required ActiveSkillWordController enemySkillWordUI;
    public required Node cutinSkillRoot;
    public required BattleCutInSkillUI cutinSkillPlayerPrefab;
    public required BattleCutInSkillUI cutinSkillEnemyPrefab;
    public required BattleScoreSkillUI ScoreSkillUI;
    public required BattleCyalumesUI cyalumesUI;
    public required BattleBuffUI buffPlayer;
    public required BattleBuffUI buffEnemy;
    public required BattlePassiveSkillUI passiveSkillPlayer;
    public required BattlePassiveSkillUI passiveSkillEnemy;
    public required BattlePosBuffEffectUI posBuffEffect;

    void InitializeSkills()
    {
        ActiveSkillController.instance.SetScoreCutInAnimAction(
            SkillCutin,
            ScoreSkillUI.SetScore,
            ScoreSkillUI.ReflectScore,
            ScoreSkillUI.ReflectScoreEnd,
            SkillCutinEnd
        );
        PassiveSkillController.instance.stateAction = StateAnim;
        PassiveSkillController.instance.SetIconCreateAct(SetBuffIcon, PassiveIconCreate);
        ScoreSkillUI.SetFunc(heartUI.SetHeart);
        passiveSkillPlayer.Init(posBuffEffect.CreateEffect);
        passiveSkillEnemy.Init(posBuffEffect.CreateEffect);
        posBuffEffect.SetPlaces(this);
        cyalumesUI.Init();
    }

    public bool IsPlayingSkill() => playerField.IsPlayingSkill || enemyField.IsPlayingSkill;

    public bool SkillAvailableWithAnim() => playerField.IsSkillEnabled() && enemyField.IsSkillEnabled();

    public bool PlaySkillIn(int pos, Action finishedEvt) => StartSkill(true, pos, finishedEvt);

    public bool EnemySkillIn(int pos, Action finishedEvt) => StartSkill(false, pos, finishedEvt);

    bool StartSkill(bool isPlayer, int pos, Action finishedEvt)
    {
        var skills = ActiveSkillController.instance;
        var isStageFree = skills.isUseSkill ? skills.canSkill : !IsPlayingSkill();
        if (
            !isStageFree
            || skills.RemainingRatio(pos, isPlayer) < 1
            || skills.IsAlreadyWait(pos, isPlayer)
            || BattleSystem.IsBattleFinish
        )
            return false;
        FieldOf(isPlayer).PlaySkill(pos, finishedEvt);
        return true;
    }

    public void DisableCharacterSkillEffect()
    {
        playerField.SetActiveSkillFull(false);
        enemyField.SetActiveSkillFull(false);
    }

    public void ActiveSkillWordIn(bool isPlayer, string serif_txt, int charaIconId)
    {
        PassiveSkillsOf(isPlayer).GiveWay();
        (isPlayer ? playerSkillWordUI : enemySkillWordUI).PlayActiveSkillWordIn(serif_txt, charaIconId);
    }

    /// <summary>A counter is thrown over to the other side.</summary>
    public void CounterSkillWordIn(bool isPlayer, string serif_txt, int charaIconId)
    {
        PassiveSkillsOf(isPlayer).GiveWay();
        (isPlayer ? enemySkillWordUI : playerSkillWordUI).PlayCounterSkillWordIn(serif_txt, charaIconId);
    }

    public IEnumerator SkillWordOut()
    {
        var ours = this.StartRoutine(playerSkillWordUI.SkillWordsOut());
        yield return enemySkillWordUI.SkillWordsOut();
        yield return ours;
    }

    public BattleCutInSkillUI SkillCutin(BattleCutInSkillUI.CutInData cutInData)
    {
        cutinSkillRoot.Active = true;
        var panel = Instantiate(cutInData.isPlayer ? cutinSkillPlayerPrefab : cutinSkillEnemyPrefab, cutinSkillRoot)!;
        panel.SetInAnimAction(ScoreSkillUI.ScoreChange);
        panel.SetSkillChainVisibleAct(ScoreSkillUI.SetScoreChainVisible);
        panel.Init(cutInData);
        return panel;
    }

    public void SkillCutinEnd()
    {
        cutinSkillRoot.Active = false;
        cyalumesUI.SkillOut();
        // The duel ended meanwhile, so nobody will ask for the exchange's result.
        if (ActiveSkillController.instance.gameEndFlg)
            ScoreSkillUI.Hide();
    }

    public void CyalumeSkillIn(int charaPos) => cyalumesUI.SkillIn(charaPos);

    // ---- passive skills

    public void SetMemoryCardAnim()
    {
        this.StartRoutine(passiveSkillPlayer.CreateMemorySet(true));
        this.StartRoutine(passiveSkillEnemy.CreateMemorySet(false));
    }

    BattlePassiveSkillUI PassiveSkillsOf(bool isPlayer) => isPlayer ? passiveSkillPlayer : passiveSkillEnemy;

    public void PassiveIconCreate(BattlePassiveSkillUI.BuffSendData sendData, bool isPlayer) =>
        PassiveSkillsOf(isPlayer).CreateIcon(sendData);

    public void SetBuffIcon(PassiveSkillController.SkillBuffIconData iconData) => this.StartRoutine(SetBuffIconProc(iconData));

    IEnumerator SetBuffIconProc(PassiveSkillController.SkillBuffIconData iconData)
    {
        if (!iconData.isResist)
            yield return Wait.While(static () => ActiveSkillController.instance.isNotBuffIcon);
        if (iconData.target == PassiveSkillController.WholeTeam)
            (iconData.isPlayer ? buffPlayer : buffEnemy).CreateBuff(iconData);
        else
            FieldOf(iconData.isPlayer).SetBuffIcon(iconData);
    }
}
