namespace KITRA.SceneBattle;

using static PassiveSkillController;
using Effect = KITRA.Network.PassiveSkillType;
using Trigger = KITRA.Data.CardDataManager.PassiveSkillTrigger;

/// <summary>Names the picture and the text of a passive effect. Category 0 means that it has none.</summary>
public readonly record struct PassiveIcon(int Category, int Number)
{
    public const int Buff = 1;
    public const int Debuff = 2;
    public const int BuffCancel = 3;
    public const int DebuffCancel = 4;
    public const int BuffExtension = 5;
    public const int Instant = 7;
    public const int GradeBonusUp = 8;
    public const int GradeBonusDown = 9;
    public const int Meeting = 10;
    public const int ActiveSkill = 11;
    public const int Other = 12;
    public const int Reflect = 13;

    static readonly PassiveIcon generic = new(Other, 1);
    static readonly PassiveIcon attack = new(ActiveSkill, 6);

    public static bool IsCancel(int category) => category is BuffCancel or DebuffCancel;

    public static PassiveIcon Of(in SkillData entry)
    {
        if (entry.skill?.passiveSkill == null)
            return Plain(entry);
        var named = Lasting(entry.NamedEffect, entry);
        return entry.Effect switch
        {
            Effect.eventProbabilityUp => new(Meeting, 1),
            Effect.scoreUp => new(Instant, 1),
            Effect.scoreDown => new(Instant, 2),
            Effect.skillGaugeUp => new(Instant, 3),
            Effect.skillGaugeDown => new(Instant, 4),
            Effect.skillPowerUp => entry.tieType == TieType.activeSkill ? Linked(entry) : new(Instant, 5),
            Effect.skillPowerDown => new(Instant, 6),
            Effect.effectCancel => named is var (category, number) ? new(category - Buff + BuffCancel, number) : default,
            Effect.effectExtendedTime => named is var (category, number) ? new(category - Buff + BuffExtension, number) : default,
            Effect.statusBonusUp => new(GradeBonusUp, GradeNumber(entry)),
            Effect.statusBonusDown => new(GradeBonusDown, GradeNumber(entry)),
            Effect.reflect => named is (Debuff, var number) ? new(Reflect, number) : default,
            _ => Lasting(entry.Effect, entry) ?? generic,
        };
    }

    static PassiveIcon Plain(in SkillData entry) => entry.isAttackType ? attack : generic;

    /// <summary>The icon of a buff or a debuff; null for other effects.</summary>
    static PassiveIcon? Lasting(Effect effect, in SkillData entry) =>
        effect switch
        {
            Effect.appealUp => new(Buff, 1),
            Effect.goodPerformance => new(Buff, 2),
            Effect.skillSpeedUp => new(Buff, 3),
            Effect.great => new(Buff, 4),
            Effect.excellent => new(Buff, 5),
            Effect.protection => new(Buff, 6),
            Effect.refresh when entry.isTargetPlayer == entry.isPlayer => new(Buff, entry.targetCharaNo == WholeTeam ? 8 : 7),
            Effect.appealDown => new(Debuff, 1),
            Effect.badPerformance => new(Debuff, 2),
            Effect.skillSpeedDown => new(Debuff, 3),
            Effect.counterBlock => new(Debuff, 4),
            Effect.skillBlock => new(Debuff, 5),
            Effect.paralysis => new(Debuff, 6),
            Effect.bad => new(Debuff, 7),
            Effect.miss => new(Debuff, 8),
            Effect.refresh => new(Debuff, entry.targetCharaNo == WholeTeam ? 10 : 9),
            Effect.frog => new(Debuff, 11),
            Effect.zombies => new(Debuff, 12),
            Effect.berserker => new(Debuff, 13),
            Effect.sleep => new(Debuff, 14),
            Effect.poison => new(Debuff, 15),
            Effect.blackout => new(Debuff, 16),
            Effect.scarecrow => new(Debuff, 17),
            Effect.Confusion => new(Debuff, 18),
            _ => null,
        };

    /// <summary>A boost of the card's own active skill shows when it applies.</summary>
    static PassiveIcon Linked(in SkillData entry) =>
        entry.Trigger switch
        {
            Trigger.mySkillFirst or Trigger.myTeamSkillFirst or Trigger.mySkillFirstWin or Trigger.myTeamSkillFirstWin => new(
                ActiveSkill,
                1
            ),
            Trigger.mySkillCounter or Trigger.myTeamSkillCounter or Trigger.mySkillCounterWin or Trigger.myTeamSkillCounterWin =>
                new(ActiveSkill, 2),
            Trigger.remainingTurn or Trigger.remainingTime => new(ActiveSkill, 3),
            Trigger.scoreDifferenceLose => new(ActiveSkill, 4),
            Trigger.scoreDifferenceRaitoLose => new(ActiveSkill, entry.Row.trigger_value < 50 ? 4 : 5),
            _ => Plain(entry),
        };

    static int GradeNumber(in SkillData entry) =>
        (BattleSystem.ScoreGrade)entry.Row.trigger_value switch
        {
            BattleSystem.ScoreGrade.EXCELLENT => 1,
            BattleSystem.ScoreGrade.GREAT => 2,
            BattleSystem.ScoreGrade.BAD => 3,
            _ => 0,
        };
}
