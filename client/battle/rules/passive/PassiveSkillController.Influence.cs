namespace KITRA.SceneBattle;

using System.Runtime.InteropServices;
using static KITRA.Data.CardDataManager;
using Effect = KITRA.Network.PassiveSkillType;

public sealed partial class PassiveSkillController
{
    /// <summary>What the rules can ask about the effects in force. Each kind sums several effects.</summary>
    public enum SkillInfluence
    {
        appeal,
        excellent,
        bad,
        miss,
        skillSpeed,
        skillBlock,
        great,
        performance,
        protection,
        counterBlock,
        paralysis,
        eventProbabilityUp,
        criticalBonus,
        skillPower,
        statusBonus,
        autoSkill,
        skillGaugeStop,
        confusion,
    }

    /// <summary>The influence of whole-team effects on a side.</summary>
    public int OfSide(SkillInfluence kind, bool isPlayer) => GetSkillInfluence(kind, isPlayer, -1, WholeTeam, false);

    /// <summary>The influence on a slot, with that of its side.</summary>
    public int OfSlot(SkillInfluence kind, bool isPlayer, int charaNo) => GetSkillInfluence(kind, isPlayer, -1, charaNo, false);

    public bool IsParalysed(bool isPlayer, int charaNo) =>
        GetSkillInfluence(SkillInfluence.paralysis, isPlayer, -1, charaNo, true) != 0;

    /// <summary>The summed strength of a kind of influence.</summary>
    /// <param name="influenceType">The kind.</param>
    /// <param name="isPlayer">The side that the effects lie on.</param>
    /// <param name="skillTarget">The grade for <see cref="SkillInfluence.statusBonus"/>, else -1.</param>
    /// <param name="charaNo">The slot, or <see cref="WholeTeam"/>.</param>
    /// <param name="deleteWait">Leaves out the effects that only begin with the next turn.</param>
    public int GetSkillInfluence(SkillInfluence influenceType, bool isPlayer, int skillTarget, int charaNo, bool deleteWait)
    {
        var sum = 0;
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(ValidSkills))
        {
            if (entry.isTargetPlayer != isPlayer || (deleteWait && StartsLater(entry)))
                continue;
            if (influenceType == SkillInfluence.statusBonus)
            {
                if (entry.Row.trigger_value == skillTarget)
                    sum += Sign(influenceType, entry.Effect) * entry.value;
            }
            else if (entry.Covers(isPlayer, charaNo))
            {
                if (entry.Effect == Effect.refresh && IsClearedByRefresh(influenceType))
                    return 0;
                if (skillTarget == -1)
                    sum += Sign(influenceType, entry.Effect) * entry.value;
            }
        }
        return sum;
    }

    bool StartsLater(in SkillData entry) => entry.End == PassiveSkillEndType.turnRoundUp && entry.startTime > Turn;

    static bool IsClearedByRefresh(SkillInfluence kind) =>
        kind is not (SkillInfluence.eventProbabilityUp or SkillInfluence.criticalBonus or SkillInfluence.skillPower);

    /// <summary>Whether an effect adds to an influence (1), takes from it (-1) or has nothing to do with it.</summary>
    static int Sign(SkillInfluence kind, Effect effect) =>
        (kind, effect) switch
        {
            (SkillInfluence.appeal, Effect.appealUp or Effect.berserker) => 1,
            (SkillInfluence.appeal, Effect.appealDown or Effect.frog or Effect.zombies or Effect.poison) => -1,
            (SkillInfluence.excellent, Effect.excellent) => 1,
            (SkillInfluence.bad, Effect.bad) => 1,
            (SkillInfluence.miss, Effect.miss) => 1,
            (SkillInfluence.skillSpeed, Effect.skillSpeedUp) => 1,
            (SkillInfluence.skillSpeed, Effect.skillSpeedDown) => -1,
            (SkillInfluence.skillBlock, Effect.skillBlock or Effect.frog or Effect.zombies or Effect.Confusion) => -1,
            (SkillInfluence.great, Effect.great) => 1,
            (SkillInfluence.performance, Effect.goodPerformance) => 1,
            (SkillInfluence.performance, Effect.badPerformance) => -1,
            (SkillInfluence.protection, Effect.protection) => 1,
            (SkillInfluence.counterBlock, Effect.counterBlock) => -1,
            (SkillInfluence.paralysis, Effect.paralysis or Effect.sleep or Effect.blackout or Effect.scarecrow) => -1,
            (SkillInfluence.eventProbabilityUp, Effect.eventProbabilityUp) => 1,
            (SkillInfluence.criticalBonus, Effect.criticalBonusUp) => 1,
            (SkillInfluence.criticalBonus, Effect.criticalBonusDown) => -1,
            (SkillInfluence.skillPower, Effect.skillPowerUp) => 1,
            (SkillInfluence.skillPower, Effect.skillPowerDown) => -1,
            (SkillInfluence.statusBonus, Effect.statusBonusUp) => 1,
            (SkillInfluence.statusBonus, Effect.statusBonusDown) => -1,
            (SkillInfluence.autoSkill, Effect.berserker) => 1,
            (SkillInfluence.skillGaugeStop, Effect.sleep or Effect.blackout) => -1,
            (SkillInfluence.confusion, Effect.Confusion) => -1,
            _ => 0,
        };
}
