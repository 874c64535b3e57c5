/*
 * Draws one dancer's skill ring and decides when the skill is offered for a tap. Init picks the
 * fill and the icon; after that the charge and the readiness come in through separate calls, so a
 * full charge alone does not make the ring ready. CheckSkillLock weighs the stored readiness
 * against the lock, the running exchange and the tutorial, and sets the prompt, the answer light
 * and the lock sign from that.
 */
namespace KITRA.SceneBattle.UI;

/// <summary>A dancer's skill ring: its charge, whether it is ready or locked, and the effects on this dancer.</summary>
public sealed class BattleSkillGaugeUI : UIBase
{
    /// <summary>The ring fills in this many steps.</summary>
    const int Steps = 90;

    public required Picture skillGauge;
    public required Sprite skillFillEnemy;
    public required Picture skillIconImage;
    public required Node skillFullObj;
    public required Node tapTextObj;
    public required Picture tapPlate;
    public required Sprite plateOfCall;
    public required Sprite plateOfRest;
    public required Text tapText;
    public required ClipPlayer tapAnim;

    /// <summary>Lights up behind the ring while it is needed against a rival's skill.</summary>
    public required Node answerLight;
    public required Node skillLoclObj;

    /// <summary>The ring with its dancer, which the tutorial lights up.</summary>
    public required Node tutorialRect;
    public required BoostMarkUI boostObj;
    public required BattleBuffUI buffs;

    /// <summary>The square icons of passive effects are smaller, so that their corners stay inside the ring.</summary>
    const float RoundIcon = 64,
        SquareIcon = 52;

    bool isFull;
    /// <summary>
    /// The call now on the plate; null until the first one, so that the first is always written.
    /// </summary>
    RingCall? call;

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
        skillIconImage.Sprite = BattleCards.SkillIcon(category, number);
        skillIconImage.Node.Size = new(category is PassiveIcon.ActiveSkill or PassiveIcon.Other ? RoundIcon : SquareIcon);
    }

    /// <summary>
    /// Rounds down to whole steps, so the ring closes only at a full charge: .5 gives 45/90, but
    /// .999 still gives 89/90.
    /// </summary>
    public void SetGaugeValue(float value) => skillGauge.FillAmount = MathF.Floor(Math.Clamp(value, 0, 1) * Steps) / Steps;

    /// <summary>
    /// The prompt does not follow at once: CheckSkillLock reads isFull the next time it runs.
    /// </summary>
    public void SetSkillFull(bool active)
    {
        isFull = active;
        skillFullObj.Active = active;
        skillIconImage.Color = active ? Color.White : new(.7f, .66f, .78f);
    }

    public void CheckSkillLock(bool isPlayer, int charaNo)
    {
        if (!isPlayer)
            return;
        var isLocked = BattleSystem.IsSkillBlocked(charaNo, isPlayer);
        // An exchange is running and takes no further skills, so even a full ring is not offered.
        var isTooLateToJoin = ActiveSkillController.instance is { isUseSkill: true, canSkill: false };
        var isOffered =
            isFull && !isLocked && !isTooLateToJoin && BattleTutorialController.instance.IsCanSkill(charaNo, isPlayer);
        tapTextObj.Active = isOffered;
        if (isOffered)
            Say(ActiveSkillController.instance.CallOf(charaNo));
        // Must come after Say, which updates call. While nothing is offered call keeps its old
        // value, and isOffered keeps that from lighting the ring.
        answerLight.Active =
            isOffered && ActiveSkillController.instance.isUseSkill && call is (RingCall.Answer or RingCall.Both or RingCall.All);
        skillLoclObj.Active = isLocked;
    }

    void Say(RingCall now)
    {
        // Repeated checks with the same call stop here; otherwise each would start the clip again.
        if (call == now)
            return;
        call = now;
        tapText.Value = LocalizeManager.Get($"BATTLE_SKILL_{now.ToString().ToUpperInvariant()}");
        var isCalling = now is not (RingCall.Save or RingCall.Ready);
        tapPlate.Sprite = isCalling ? plateOfCall : plateOfRest;
        tapAnim.Play(isCalling ? "Throb" : "Rest");
    }

    public void BattleStartBoostAnim(bool isPlayer, int charaNo) => boostObj.Show(BattleCards.At(isPlayer, charaNo));

    public void SetTurnFunc(Func<int> query) => buffs.SetTurnFunc(query);

    public void CreateBuff(PassiveSkillController.SkillBuffIconData iconData) => buffs.CreateBuff(iconData);
}
