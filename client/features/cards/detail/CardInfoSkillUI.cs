namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;

/// <summary>One skill of a card; template "Contacts/Skill".</summary>
public sealed class CardInfoSkillUI : UIBase
{
    static readonly Color activeColor = new(1, 109 / 255f, 162 / 255f),
        charaColor = new(1, 164 / 255f, 110 / 255f),
        passiveColor = new(121 / 255f, 219 / 255f, 174 / 255f);

    public required Text skillNameText,
        skillLevelText,
        skillInfoText,
        skillTitleText;
    public required Picture skillIcon;

    public void Init(MasterActiveSkill.List active, int categoryNo, int skillNo, string skillTxt, string skillName)
    {
        var info = LocalizeManager.Format("CONTACTS_SKILL_VALUE", active.skill_value / 100f) + skillTxt;
        Show("CONTACTS_ACTIVE_SKILL", activeColor, skillName, active.level, info, CardMarks.Skill(categoryNo, skillNo));
    }

    public void Init(PassiveSkillData passive, bool isMemory, int categoryNo, int skillNo, string skillName)
    {
        if (passive.passiveSkill is not { } skill)
            return;
        var (title, color) = isMemory ? ("CONTACTS_PASSIVE_SKILL", passiveColor) : ("CONTACTS_CHARA_SKILL", charaColor);
        Show(title, color, skillName, skill.level, skill.long_info, CardMarks.Skill(categoryNo, skillNo));
    }

    void Show(string titleKey, Color color, string name, int level, string info, Sprite? icon)
    {
        skillTitleText.Value = LocalizeManager.Get(titleKey);
        skillTitleText.Color = color;
        skillNameText.Value = name;
        skillLevelText.Value = Words.Level(level);
        skillInfoText.Value = info.TrimEnd();
        CardMarks.Show(skillIcon, icon);
    }
}
