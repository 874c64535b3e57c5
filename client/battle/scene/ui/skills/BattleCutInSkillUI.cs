namespace KITRA.SceneBattle.UI;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.SceneBattle.Loader;
using KITRA.Util.Sound;

/// <summary>The strip that announces one skill: the card's picture or film, the skill's name and score, and what it set off.</summary>
public sealed partial class BattleCutInSkillUI : UIBase, ISkillCutIn
{
    const string SkillNameFormat = "<i>{0}</i><color=#F2B65A><size=24>   Lv </size><size=40>{1}</size></color>";

    public ClipPlayer anim = null!;
    public Text? skillNameLbl;
    public Text? skillScoreLbl;
    public Node? counterObj;
    public Node? skillInfoObj;
    public Picture? skillInfoIconImage;
    public Text? skillInfoText;
    public RawPicture? charaImage;
    public MovieView? imageMovie;
    public BoostMarkUI? boostObj;
    public Text? boostText;

    bool isPlayer;
    int charaNo = -1;
    Action? inAnimAction;
    Action<bool>? skillChainVisibleAction;

    public bool IsMovie { get; private set; }

    public void SetInAnimAction(Action action) => inAnimAction = action;

    public void SetSkillChainVisibleAct(Action<bool> action) => skillChainVisibleAction = action;

    public void Init(CutInData data)
    {
        isPlayer = data.isPlayer;
        charaNo = data.charaNo;
        var card = BattleCards.At(isPlayer, charaNo)!;
        SetText(skillNameLbl, string.Format(SkillNameFormat, data.skillname, data.level));
        SetText(skillScoreLbl, $"<i>{data.score}</i>");
        var art = BattleLoader.GetCutInResource(isPlayer, card)?.cutInTex;
        SetTexture(charaImage, art);
        SetActive(charaImage, art != null);
        if (isPlayer && boostObj?.Show(card) is > 0 and int temper)
            SetText(boostText, "×" + TeamDataManager.MagnificationAppealBySin(temper, card.Types[temper]));
        IsMovie = card.master_charaCard!.IsAnim() && !MovieSystem.IsError(isPlayer, charaNo);
        SetActive(counterObj, data.isCounter);
        ShowPassive(data.passiveSkillId >= 1);
        BattleSoundSystem.PlaySE(data.isCounter ? SeId.BattleCutinCounter : SeId.BattleCutinSkill, false);
        skillChainVisibleAction?.Invoke(true);
        anim.Play(Clip("In"));
    }

    public IEnumerator OutAnim()
    {
        if (!this.Exists())
            yield break;
        yield return anim.Play(Clip("Out"));
        // The next panel, which has come in meanwhile, may be a film too.
        if (IsMovie && Node.Parent!.Children[^1] == Node)
            skillChainVisibleAction?.Invoke(true);
        Node.Destroy();
    }

    string Clip(string way) => $"CutIn_Skill_{way}{(IsMovie ? "_Anim" : "")}";

    void ShowPassive(bool hasFired)
    {
        SetActive(skillInfoObj, hasFired);
        if (!hasFired)
            return;
        PassiveSkillController.instance.GetActiveSkillIconNoByChara(charaNo, isPlayer, out var category, out var number);
        SetSprite(skillInfoIconImage, BattleCards.SkillIcon(category, number));
        SetText(skillInfoText, PassiveSkillController.GetPassiveSkillEffectName(category, number));
    }

    // ---- events of the clips

    public void InAnimAction() => inAnimAction?.Invoke();

    public void SkillChainInvisibleAct() => skillChainVisibleAction?.Invoke(false);

    public void PlaySkillVoice() => BattleSoundSystem.PlaySE(SeId.GachaSelectWordNormal, false);

    public void PlayMovieEvent() => MovieSystem.Play(isPlayer, charaNo, imageMovie);
}
