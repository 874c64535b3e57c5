namespace KITRA.SceneBattle.UI;

using KITRA.SceneBattle.Loader;

public sealed partial class BattleUI
{
    /// <summary>Dims the flat stage of the simple setting, which has no lights, during fever.</summary>
    static readonly Color feverTint = new(89 / 255f, 89 / 255f, 89 / 255f);

    /// <summary>How long fever's garland and its dusk take to go.</summary>
    public const float FeverLeaveSeconds = .25f;

    /// <summary>All that the closed curtain hides.</summary>
    public required Node stageRoot;
    public required Node stageParentTrans;

    /// <summary>Gauges, timer and pause button; they come once the curtain is open.</summary>
    public required Node topObj;

    /// <summary>Clears the upper part of the screen for the sign that ends the duel.</summary>
    public required ClipPlayer displaysAnim;
    public required Picture imageBgReduction;
    public required BattleStageAnimation stageAnim;
    public required BattleStageTitleUI stageTitleUI;
    public required BattleTextDirectionUI textDirectionUI;
    public required HouseUI house;
    public required CurtainCall curtainCall;
    public required ClipPlayer feverTime;
    public required Node feverTop;

    /// <summary>The lit stage now shown; null under the simple setting.</summary>
    BattleStageUI? stageUI;

    public RawPicture? StageCurtainTexture => stageAnim.curtainHalves.FirstOrDefault();

    public void SetStageModel(int stageSins)
    {
        if (BattleLoader.GetStageResource(stageSins) is not { texturestageBg: { } backdrop } stage)
            return;
        stageUI?.Node.Destroy();
        stageUI = stage.stagePrefab == null ? null : Templates.Load<BattleStageUI>(stage.stagePrefab, stageParentTrans);
        imageBgReduction.Sprite = new("backdrop", backdrop);
        imageBgReduction.Node.Active = stageUI == null;
    }

    public void SetStageCurtain(int stageSins, bool boss)
    {
        if (BattleLoader.GetStageResource(stageSins)?.stageCurtainTex is { } curtain)
            stageAnim.SetCurtain(curtain, stageSins);
    }

    public void SetStageTitle(int attribute) => stageTitleUI.Set(attribute);

    public IEnumerator PlayStageIn(bool bBattleCut)
    {
        stageAnim.OnBoostAct = playerField.BattleStartBoostAnim;
        yield return stageAnim.PlayStageIn(bBattleCut);
        topObj.Active = true;
        ArmPause();
    }

    public IEnumerator PlayStageOut() => stageAnim.PlayStageOut();

    public IEnumerator PlayStageChange(int nextSins)
    {
        // The next stage's own curtain closes: it must not change while it is seen.
        SetStageCurtain(nextSins, BattleSystem.stageData.isBoss);
        SetStageAttribute(nextSins);
        return stageAnim.PlayStageChange();
    }

    /// <summary>The stage that is set while the curtain is closed.</summary>
    void SetStageAttribute(int nextSins) =>
        stageAnim.OnStageChange = () =>
        {
            SetStageModel(nextSins);
            SetStageTitle(nextSins);
        };

    public void BossStageChangeSkillSkillIn(Action finishEvt) => enemyField.BossStageChangeSkillSkillIn(finishEvt);

    public IEnumerator FeverStart()
    {
        feverTime.Node.Active = true;
        imageBgReduction.Color = feverTint;
        if (stageUI != null)
            stageUI.setFeverFilterEnable = true;
        yield return feverTime;
        feverTop.Active = true;
        feverTime.Node.Active = false;
        if (stageUI != null)
            stageUI.setFeverLightEnable = true;
        StepAside(true);
    }

    public void FeverEnd()
    {
        imageBgReduction.Color = Color.White;
        Tween.FadeAway(feverTop, FeverLeaveSeconds);
        StepAside(false);
        if (stageUI == null)
            return;
        stageUI.setFeverFilterEnable = false;
        stageUI.setFeverLightEnable = false;
    }

    /// <summary>The grades stand between the fever sign and the bars of passive skills.</summary>
    void StepAside(bool isAside)
    {
        playerScorePosObj.Shift = isAside ? new(-100, -40) : default;
        enemyScorePosObj.Shift = isAside ? new(100, -40) : default;
    }

    public IEnumerator PlayTimeupAnim() => textDirectionUI.PlayTimeupAnim();

    public void SetWinOrLose(bool isWin)
    {
        BackButtonManager.DelItemBackAction(OnClick_Pause);
        displaysAnim.Play("Leave");
        textDirectionUI.SetWinOrLose(isWin);
        house.Decide(isWin);
    }

    /// <summary>Our dancers come before the closed curtain, where they stay through the result.</summary>
    public void ShowCurtainCall(bool isWin)
    {
        stageRoot.Active = false;
        SetActiveBattleUI(false);
        curtainCall.Show(isWin);
    }
}
