namespace KITRA.SceneBattle;

using KITRA.App;
using Select = KITRA.Data.CardDataManager.PassiveSkillTargetSelect;

// Whom a firing hits.
public sealed partial class PassiveSkillController
{
    readonly record struct Target(bool IsPlayer, int Slot)
    {
        public bool HasCard => CharacterDataStorage.instance(IsPlayer).Card(Slot) != null;
        public int Status => CharacterDataStorage.instance(IsPlayer).GetCharaStatus(Slot, true);
    }

    /// <summary>One entry for each target; none when the roll fails.</summary>
    List<SkillData> SetSelectTarget(SkillData data)
    {
        if (isMemoryForced && data.tieType == TieType.memory)
            data.probability = 100;
        var row = data.Row;
        if (row.target_num == WholeTeam)
            return Roll() ? [.. Sides(data).Select(side => data.On(side, WholeTeam))] : [];

        var count = row.target_max_num == 0 ? row.target_num : Luck.Range(row.target_num, row.target_max_num + 1);
        var select = (Select)row.target_select_type;
        var rollsEach = select is Select.critical or Select.activeSkill or Select.skillTarget;
        if (!rollsEach && !Roll())
            return [];

        var targets = select switch
        {
            Select.my => [new(data.isPlayer, data.charaNo)],
            Select.rand or Select.boss or Select.strong or Select.weak => Ranked(data, select)
                .Take(count)
                .Where(target => target.HasCard),
            Select.critical or Select.criticalAll => criticalSave
                .Where(critical => critical.turn == Turn && data.IsTargetTeamBySelect(critical.isPlayer))
                .Select(critical => new Target(critical.isPlayer, critical.charaNo)),
            Select.activeSkill or Select.activeSkillAll => activeSituation
                .datas.Where(use => data.IsTargetTeamBySelect(use.isPlayer))
                .Select(use => new Target(use.isPlayer, use.charaNo)),
            Select.skillTarget or Select.skillTargetAll => AllSlots(data)
                .Where(target => Carries(target, (PassiveSkillType)row.trigger_value)),
            _ => [],
        };
        return [.. targets.Where(_ => !rollsEach || Roll()).Select(target => data.On(target.IsPlayer, target.Slot))];

        bool Roll() => Luck.Range(0, 100) <= data.probability;
    }

    bool Carries(Target target, PassiveSkillType effect) =>
        ValidSkills.Exists(entry => entry.Effect == effect && entry.Covers(target.IsPlayer, target.Slot));

    static IEnumerable<bool> Sides(SkillData data) => bothSides.Where(side => data.IsTargetTeamBySelect(side));

    static IEnumerable<Target> AllSlots(SkillData data) =>
        from side in Sides(data)
        from slot in Enumerable.Range(0, CharacterDataStorage.Slots)
        select new Target(side, slot);

    /// <summary>The slots of the target teams, the best choice first; equal ones in random order.</summary>
    static IEnumerable<Target> Ranked(SkillData data, Select select)
    {
        var choices = AllSlots(data).Select(target => (Target: target, Random: Luck.Range(0, 100))).ToList();
        return choices
            .OrderByDescending(choice => Rank(choice.Target))
            .ThenByDescending(choice => choice.Random)
            .Select(choice => choice.Target);

        int Rank(Target target) =>
            select switch
            {
                Select.strong => target.Status,
                _ when !target.HasCard => int.MinValue,
                Select.weak => -target.Status,
                Select.boss when BattleSystem.stageData.isBoss && target is (false, 0) => 1,
                _ => 0,
            };
    }
}
