namespace KITRA.SceneBattle.UI;

using KITRA.Common.Card;
using BuffSendData = BattlePassiveSkillUI.BuffSendData;

/// <summary>One bar: the card, the skill's icon and name. It removes itself when its clip has played.</summary>
public sealed class BattlePassiveSkillIconUI : UIBase
{
    /// <summary>The bar grows with the skill's name. Its clip moves it by more than its width.</summary>
    const float Margins = 160,
        Narrowest = 340,
        Widest = 500;

    /// <summary>What must still read when the bar is mirrored.</summary>
    public List<Node> upright = [];
    public required Picture iconImage;
    public required RawPicture cardImage;
    public required Text icontext;
    public required Text typeText;
    public required BoostMarkUI boostObj;

    /// <summary>The edge's colour tells help from harm.</summary>
    public required Node buff;
    public required Node debuff;

    public required BattlePassiveSkillBarAnimation anim;

    Action<BuffSendData>? action;
    BuffSendData buffSendData = null!;

    public static bool IsBuff(int category, int number) =>
        category
            is PassiveIcon.Buff
                or PassiveIcon.DebuffCancel
                or PassiveIcon.BuffExtension
                or PassiveIcon.GradeBonusUp
                or PassiveIcon.Meeting
                or PassiveIcon.Reflect
        || category == PassiveIcon.Instant && number % 2 == 1;

    public void Init(BuffSendData data, Action<BuffSendData>? action)
    {
        buffSendData = data;
        this.action = action;
        anim.Init(BuffAction);
        ShowSkill(data.categoryNo, data.skillNo, data.isChara);
        ShowCard(data.card_code, data.image_no, data.enemyDefault, !data.isChara);
        if (data.isSendPlayer)
            boostObj.Show(data.memory);
    }

    public void InitSetMemory(CardDataManager.MemoryCardData card, bool isPlayer)
    {
        var master = card.master_memoryCard!;
        PassiveSkillController.GetSkillIconNo(
            master.card_id,
            PassiveSkillController.TieType.memory,
            out var category,
            out var number,
            memory: card
        );
        ShowSkill(category, number, false);
        ShowCard(master.card_code, card.memoryCard.image_no, card.GoodSin(), true);
        if (isPlayer)
            boostObj.Show(card);
    }

    public void FaceLeft()
    {
        foreach (var part in upright)
            part.Scale = new(-1, 1);
        icontext.Align = TextAlign.Right | TextAlign.Middle;
        typeText.Align = icontext.Align;
    }

    void ShowSkill(int category, int number, bool isChara)
    {
        iconImage.Sprite = BattleCards.SkillIcon(category, number);
        icontext.Value = PassiveSkillController.GetPassiveSkillEffectName(category, number);
        Node.Width = Math.Clamp(icontext.PreferredWidth + Margins, Narrowest, Widest);
        typeText.Value = LocalizeManager.Get(isChara ? "BATTLE_SKILL_TYPE_CHARA" : "BATTLE_SKILL_TYPE_MEMORY");
        buff.Active = IsBuff(category, number);
        debuff.Active = !IsBuff(category, number);
        anim.SetBarAnim();
    }

    void ShowCard(string code, int imageNo, int temper, bool isMemory)
    {
        if (code != "")
        {
            CardLoader.LoadCardSTexture(code, imageNo, cardImage, null, null, "");
            return;
        }
        cardImage.uvRect = new(0, 0, 1, 1);
        cardImage.Texture = BattleCards.RivalPicture(temper, isMemory);
    }

    void BuffAction() => action?.Invoke(buffSendData);
}

/// <summary>Slides a passive skill's bar in and out, and removes it.</summary>
public sealed class BattlePassiveSkillBarAnimation : UIBase
{
    public required ClipPlayer anim;

    Action? action;

    /// <summary>The action runs when the skill's light leaves the bar.</summary>
    public void Init(Action action) => this.action = action;

    public void SetBarAnim() => anim.Play("PassiveSkill_Bar_In");

    // ---- events of the clip

    public void BuffEffect() => action?.Invoke();

    public void Remove() => Node.Destroy();
}
