namespace KITRA.SceneBattle;

using KITRA.Data;

// Stand-in for rules: every skill of a card has the plain icon.
public partial class PassiveSkillController
{
    public static void GetSkillIconNo(
        int card_id,
        int tieType,
        out int categoryNo,
        out int skillNo,
        CardDataManager.CharaCardData? chara,
        CardDataManager.MemoryCardData? memory
    ) => (categoryNo, skillNo) = (12, 1);
}
