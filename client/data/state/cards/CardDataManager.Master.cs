/*
 * Gives the rest of CardDataManager its view of the master tables. Every property reads
 * ResponseCache.MetaGetData afresh, so all are null until that response is there, and callers must
 * allow for it. The lookups hand the current list to a RowIndex at each call.
 */
namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;

public static partial class CardDataManager
{
    static readonly RowIndex<int, MasterFragment.List> fragmentsOfCards = new(x => x.card_id);
    /// <summary>
    /// A skill has a row per level, so neither number is enough alone: skill 12 at level 3 is
    /// looked up as (12, 3).
    /// </summary>
    static readonly RowIndex<(int, int), MasterActiveSkill.List> activeSkills = new(x => (x.active_skill_id, x.level));
    static readonly RowIndex<(int, int), MasterPassiveSkill.List> passiveSkills = new(x => (x.passive_skill_id, x.level));

    static MetaGetData.ResponseData? Master => ResponseCache.MetaGetData;

    public static MasterCharaCard? masterCharaCard => Master?.master_chara_card;
    public static MasterMemoryCard? masterMemoryCard => Master?.master_memory_card;
    public static MasterActiveSkill? masterActiveSkill => Master?.master_active_skill;
    public static MasterActiveSkillText? masterActiveSkillText => Master?.master_active_skill_text;
    public static MasterPassiveSkill? masterPassiveSkill => Master?.master_passive_skill;
    public static MasterFragment? masterFragment => Master?.master_fragment;

    static MasterFragment.List? MasterFragmentOfCard(int cardId) => fragmentsOfCards.Find(masterFragment?.list, cardId);

    static MasterActiveSkill.List? ActiveSkill(int id, int level) => activeSkills.Find(masterActiveSkill?.list, (id, level));

    static MasterPassiveSkill.List? PassiveSkill(int id, int level) => passiveSkills.Find(masterPassiveSkill?.list, (id, level));
}
