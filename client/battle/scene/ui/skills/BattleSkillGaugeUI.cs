namespace KITRA.SceneBattle.UI;

using Engine;

/// <summary>A dancer's skill ring: its charge, whether it is ready or locked, and the effects on this dancer.</summary>
public sealed class BattleSkillGaugeUI : UIBase
{
    /// <summary>The ring fills in this many steps.</summary>
    const int Steps = 90;

    public Picture skillGauge = null!;
    public Sprite? skillFillEnemy;
    public Picture? skillIconImage;
    public Node? skillFullObj;
    public Node? tapTextObj;
    public Node? skillLoclObj;
    public Node? tutorialRect;
    public BoostMarkUI? boostObj;
    public BattleBuffUI buffs = null!;

    /// <summary>The square icons of passive effects are smaller, so that their corners stay inside the ring.</summary>
    const float RoundIcon = 64,
        SquareIcon = 52;

    bool isFull;

    public bool IsLocked => skillLoclObj is { Active: true };

    public void Init(bool isPlayer, int charaNo)
    {
        if (!isPlayer)
            skillGauge.Sprite = skillFillEnemy;
        SkillIconSet(isPlayer, charaNo);
    }

    void SkillIconSet(bool isPlayer, int charaNo)
    {
        if (BattleCards.At(isPlayer, charaNo) == null)
            return;
        PassiveSkillController.instance.GetActiveSkillIconNoByChara(charaNo, isPlayer, out var category, out var number);
        SetSprite(skillIconImage, BattleCards.SkillIcon(category, number));
        skillIconImage!.Node.Size = new(category is PassiveIcon.ActiveSkill or PassiveIcon.Other ? RoundIcon : SquareIcon);
    }

    public void SetGaugeValue(float value) => skillGauge.FillAmount = MathF.Floor(Math.Clamp(value, 0, 1) * Steps) / Steps;

    public void SetSkillFull(bool active)
    {
        isFull = active;
        SetActive(skillFullObj, active);
        SetColor(skillIconImage, active ? Color.White : new(.7f, .66f, .78f));
    }

    public void CheckSkillLock(bool isPlayer, int charaNo)
    {
        if (!isPlayer)
            return;
        var isLocked = BattleSystem.IsSkillBlocked(charaNo, isPlayer);
        var isTooLateToJoin = ActiveSkillController.instance is { isUseSkill: true, canSkill: false };
        SetActive(tapTextObj, isFull && !isLocked && !isTooLateToJoin);
        SetActive(skillLoclObj, isLocked);
    }

    public void BattleStartBoostAnim(bool isPlayer, int charaNo) => boostObj?.Show(BattleCards.At(isPlayer, charaNo));

    public Node? GetRect() => tutorialRect;

    public void SetTurnFunc(Func<int> query) => buffs.SetTurnFunc(query);

    public void CreateBuff(PassiveSkillController.SkillBuffIconData iconData) => buffs.CreateBuff(iconData);
}
