namespace KITRA.SceneBattle;

using KITRA.Common.Card;
using static KITRA.Data.CardDataManager;

// What the screens ask about passive skills.
public sealed partial class PassiveSkillController
{
    /// <summary>The icon of an effect on one target.</summary>
    public sealed class SkillBuffIconData
    {
        const int LastBuff = 8;
        const int LastDebuff = 18;

        /// <summary>It is a cancel: it breaks the icon that its category and number name.</summary>
        public bool isResist;

        /// <summary>The target's side.</summary>
        public bool isPlayer;
        public int categoryNo;
        public int skillNo;

        /// <summary>The target's slot, or -1 for the whole side.</summary>
        public int target;
        public int overlapNum;

        /// <summary>The turn from which it counts; 0 for at once.</summary>
        public int startTurn;

        /// <summary>The number of a cancel in <see cref="canViewIconNo"/>.</summary>
        public int iconNo;
        public PassiveSkillType effectId;

        /// <summary>False when the effect leaves no icon on its target.</summary>
        public bool SetData(
            int category,
            int skill,
            int targetNo,
            int overlap,
            bool IsPlayer,
            int turn,
            PassiveSkillType EffectId
        )
        {
            isResist = PassiveIcon.IsCancel(category);
            target = targetNo;
            overlapNum = overlap;
            startTurn = turn;
            isPlayer = IsPlayer;
            effectId = EffectId;
            if (category > PassiveIcon.DebuffCancel)
                return false;
            categoryNo = isResist ? category - PassiveIcon.BuffCancel + PassiveIcon.Buff : category;
            skillNo = skill;
            return (categoryNo, skill) is not ((PassiveIcon.Buff, > LastBuff) or (PassiveIcon.Debuff, > LastDebuff));
        }
    }

    /// <summary>The icon of a card's first skill, or of a character card's passive one.</summary>
    public static (int Category, int Number) IconOf(CardFace face, bool isSecond)
    {
        var tie =
            isSecond ? TieType.chara
            : face.IsChara ? TieType.activeSkill
            : TieType.memory;
        GetSkillIconNo(
            face.CardId,
            tie,
            out var category,
            out var number,
            face.Data as CharaCardData,
            face.Data as MemoryCardData
        );
        return (category, number);
    }

    /// <summary>The icon of a card's passive skill. It needs no battle; without a card it looks the id up.</summary>
    public static void GetSkillIconNo(
        int card_id,
        TieType tieType,
        out int categoryNo,
        out int skillNo,
        CharaCardData? chara = null,
        MemoryCardData? memory = null
    )
    {
        if (tieType == TieType.memory)
            memory ??= GetMemoryCardByCardID_NoUser(card_id, 1);
        else
            chara ??= GetCharaCardByCardID_NoUser(card_id, 1);
        var entry = SkillData.Of(chara, memory, 0, true, tieType);
        if (entry.skill?.passiveSkill != null)
            entry.isTargetPlayer = entry.IsTargetTeamBySelect(true);
        (categoryNo, skillNo) = PassiveIcon.Of(entry);
    }

    /// <summary>The icon of the passive that comes with a slot's active skill.</summary>
    public void GetActiveSkillIconNoByChara(int charaNo, bool isPlayer, out int categoryNo, out int skillNo) =>
        (categoryNo, skillNo) = PassiveIcon.Of(SkillData.Of(charaNo, isPlayer, TieType.activeSkill));

    /// <summary>How many effects in force stand behind an icon.</summary>
    public int CheckPassiveNumByIcon(SkillBuffIconData iconData)
    {
        var count = 0;
        foreach (var entry in ValidSkills)
            if (
                entry.isTargetPlayer == iconData.isPlayer
                && entry.targetCharaNo == iconData.target
                && CheakPassiveIconType(entry, iconData)
            )
                count++;
        return count;
    }

    static bool CheakPassiveIconType(in SkillData skillData, SkillBuffIconData iconData) =>
        PassiveIcon.Of(skillData) == new PassiveIcon(iconData.categoryNo, iconData.skillNo);

    public static string GetPassiveSkillEffectName(int categoryNo, int skillNo) =>
        LocalizeManager.Get($"BATTLE_PASSIVE_TYPE_{categoryNo:00}_{skillNo:000}");

    /// <summary>The buffs and debuffs on exactly this target, each as category and number.</summary>
    public List<int[]> GetBuffByTarget(bool isPlayerTarget, int charaNo) =>
        [
            .. from entry in ValidSkills
            where entry.isTargetPlayer == isPlayerTarget && entry.targetCharaNo == charaNo
            let icon = PassiveIcon.Of(entry)
            where icon.Category <= PassiveIcon.Debuff
            select new[] { icon.Category, icon.Number },
        ];
}
