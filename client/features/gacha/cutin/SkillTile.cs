namespace KITRA.Gacha.UI;

using KITRA.Common.Card;

/// <summary>One skill of a card at a level. Each way to fill it tells whether the card has such a skill.</summary>
public sealed class SkillTile : UIBase
{
    const int MaxLevel = 10;

    public required Picture imageIconSkill;
    public required Text textSkillName,
        textSkillLvNum,
        textSkillInfo;

    /// <summary>The skill that one more of the same card raises.</summary>
    public bool ShowGrowing(CardFace card, int level) =>
        card.IsChara ? ShowActive(card.Data as CardDataManager.CharaCardData, level) : ShowPassive(card, level);

    public bool ShowActive(CardDataManager.CharaCardData? card, int level)
    {
        if (card is not { master_charaCard: { } master, active: { } active })
            return false;
        var row = CardDataManager.masterActiveSkill?.list?.FirstOrDefault(x =>
            x.active_skill_id == active.active_skill_id && x.level == level
        );
        var score = LocalizeManager.Format("CONTACTS_SKILL_VALUE", (row?.skill_value ?? 0) / 100f);
        var effect = Describe(active.passive_skill_id, level);
        Show(CardMarks.FirstSkill(CardFace.Of(card)), master.active_skill_name, level, score + effect);
        return true;
    }

    public bool ShowPassive(CardFace card, int level)
    {
        var (id, name, icon) = card.Data switch
        {
            CardDataManager.CharaCardData { master_charaCard: { } x } => (
                x.passive_skill_id,
                x.passive_skill_name,
                CardMarks.SecondSkill(card)
            ),
            CardDataManager.MemoryCardData { master_memoryCard: { } x } => (
                x.passive_skill_id,
                x.passive_skill_name,
                CardMarks.FirstSkill(card)
            ),
            _ => (0, "", null),
        };
        var effect = Describe(id, level);
        Show(icon, name, level, effect);
        return effect != "";
    }

    /// <summary>Skills that never grow have a row for level 1 only.</summary>
    static string Describe(int passiveSkillId, int level)
    {
        var skill = new CardDataManager.PassiveSkillData();
        skill.Set(passiveSkillId, level);
        if (skill.passiveSkill == null)
            skill.Set(passiveSkillId, 1);
        return skill.passiveSkill?.long_info ?? "";
    }

    void Show(Sprite? icon, string name, int level, string info)
    {
        CardMarks.Show(imageIconSkill, icon);
        textSkillName.Value = name;
        textSkillInfo.Value = info.TrimEnd();
        textSkillLvNum.Value =
            level < MaxLevel
                ? LocalizeManager.Format("BATTLE_RESULT_LV", level)
                : LocalizeManager.Get("GACHA_CARDCUTIN_SKILL_LV_MAX");
    }
}
