/*
 * Fills a tile with one skill at two levels and marks the numbers that differ. ShowActive and
 * ShowPassive find the name and icon, then hand Show a function that gives the description at a
 * level. Show calls it for the old and the new level, and ShowChanges merges the two texts. The
 * tile doesn't hide itself: callers use the returned bool for that.
 */
namespace KITRA.Gacha.UI;

using System.Text.RegularExpressions;
using KITRA.Common.Card;

/// <summary>One skill of a card as it rises from a level to another. Each way to fill it tells whether the card has such a skill.</summary>
public sealed partial class SkillTile : UIBase
{
    const int MaxLevel = 10;

    public required Picture imageIconSkill;
    public required Text textSkillName,
        textOldLevel,
        textSkillLvNum,
        textSkillInfo;

    public bool ShowActive(CardDataManager.CharaCardData? card, int oldLevel, int level)
    {
        if (card is not { master_charaCard: { } master, active: { } active })
            return false;
        Show(CardMarks.FirstSkill(CardFace.Of(card)), master.active_skill_name, oldLevel, level, InfoAt);
        return true;

        // The score is skill_value divided by 100, so 250 gives 2.5, and a level without a row
        // counts as 0. The text of the passive skill tied to the active one follows it.
        string InfoAt(int level)
        {
            var row = CardDataManager.masterActiveSkill?.list?.FirstOrDefault(x =>
                x.active_skill_id == active.active_skill_id && x.level == level
            );
            var score = LocalizeManager.Format("CONTACTS_SKILL_VALUE", (row?.skill_value ?? 0) / 100f);
            return score + Describe(active.passive_skill_id, level);
        }
    }

    public bool ShowPassive(CardFace card, int oldLevel, int level)
    {
        // The passive is a character's second skill but a memory card's only one, hence the
        // different icons. Other data gives id 0 and an empty name.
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
        Show(icon, name, oldLevel, level, level => Describe(id, level));
        // The description alone decides whether there is a skill; icon and name have been written
        // by then either way.
        return textSkillInfo.Value != "";
    }

    /// <summary>Skills that never grow have a row for level 1 only.</summary>
    static string Describe(int passiveSkillId, int level)
    {
        var skill = new CardDataManager.PassiveSkillData();
        skill.Set(passiveSkillId, level);
        // Falling back to level 1 gives a skill that never grows the same text at both levels, so
        // no change is marked.
        if (skill.passiveSkill == null)
            skill.Set(passiveSkillId, 1);
        return skill.passiveSkill?.long_info ?? "";
    }

    void Show(Sprite? icon, string name, int oldLevel, int level, Func<int, string> infoAt)
    {
        CardMarks.Show(imageIconSkill, icon);
        textSkillName.Value = name;
        textSkillInfo.Value = ShowChanges(infoAt(oldLevel).TrimEnd(), infoAt(level).TrimEnd());
        textOldLevel.Value = LocalizeManager.Format("BATTLE_RESULT_LV", oldLevel);
        textSkillLvNum.Value =
            level < MaxLevel
                ? LocalizeManager.Format("BATTLE_RESULT_LV", level)
                : LocalizeManager.Get("GACHA_CARDCUTIN_SKILL_LV_MAX");
    }

    /// <summary>A skill says the same at each level but for its numbers: one that has changed follows the one before.</summary>
    static string ShowChanges(string before, string after)
    {
        // Numbers are paired by their place in the text: "10% for 3 turns" and "12% for 3 turns"
        // give "10→12% for 3 turns", with the arrow and the 12 coloured. The counter moves on for
        // unchanged numbers too, or the later pairs would slip. A number with no partner in the
        // old text stays plain.
        var old = Numbers().Matches(before);
        var next = 0;
        return Numbers()
            .Replace(after, number =>
                old.ElementAtOrDefault(next++) is { } was && was.Value != number.Value
                    ? $"{was}<color=#8FF0DC>→{number}</color>"
                    : number.Value
            );
    }

    /// <summary>
    /// Takes "-3", "2.5" and "1,000" as one number each. A separator counts only with a digit after
    /// it, so the full stop of a sentence stays outside.
    /// </summary>
    [GeneratedRegex(@"-?\d+([.,]\d+)*")]
    private static partial Regex Numbers();
}
