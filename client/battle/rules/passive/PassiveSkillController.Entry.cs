namespace KITRA.SceneBattle;

using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;

public sealed partial class PassiveSkillController
{
    /// <summary>One card's passive skill, either waiting for its trigger or in force on one target. Assigning it copies it.</summary>
    public record struct SkillData
    {
        /// <summary>Shared with the card: never change its row, use <see cref="Extended"/>.</summary>
        public PassiveSkillData? skill;

        /// <summary>The owner's slot; for a memory card its memory slot.</summary>
        public int charaNo;
        public bool isPlayer;
        public TieType tieType;

        public bool isTargetPlayer;

        /// <summary>The target's slot, or <see cref="WholeTeam"/>.</summary>
        public int targetCharaNo;

        /// <summary>The strength, with the premise's bonus.</summary>
        public int value;

        /// <summary>The chance in percent, with the premise's bonus.</summary>
        public int probability;

        /// <summary>In force: the time, turn or score count at which it began. Waiting: the time or turn of its last firing.</summary>
        public float startTime;

        /// <summary>The turn in which a skill that fires every few turns last did.</summary>
        public float startTurn;

        /// <summary>The activation in which it last fired; 0 for other triggers.</summary>
        public int beforeNum;

        /// <summary>All targets of one firing share this number.</summary>
        public int SkillNo;

        /// <summary>Its state has been shown on the dancer.</summary>
        public bool isStart;

        /// <summary>It comes with an active skill that takes from the other side more than it gains.</summary>
        public bool isAttackType;
        public bool isReflect;

        /// <summary>What extensions have added to the row's duration.</summary>
        float extension;

        public readonly MasterPassiveSkill.List Row => skill!.passiveSkill!;
        public readonly PassiveSkillType Effect => (PassiveSkillType)Row.effect_type;
        public readonly PassiveSkillTrigger Trigger => (PassiveSkillTrigger)Row.trigger_type;
        public readonly PassiveSkillEndType End => (PassiveSkillEndType)Row.end_type;
        public readonly PassiveSkillRestartType Restart => (PassiveSkillRestartType)Row.reuse_type;

        /// <summary>The effect that a cancel, an extension or a reflect acts on.</summary>
        public readonly PassiveSkillType NamedEffect => (PassiveSkillType)Row.value;

        /// <summary>Seconds, turns or score changes, by the end rule; -1 is for ever.</summary>
        public readonly float Duration => Row.effect_time + extension;

        /// <summary>The entry of a skill of the battle's teams; without a row when the card has none there.</summary>
        public static SkillData Of(int charaNo, bool isPlayer, TieType tie)
        {
            var team = CharacterDataStorage.instance(isPlayer);
            var card = tie == TieType.memory ? null : team.Card(charaNo);
            var memory = tie == TieType.memory ? team.teamData.memory?.ElementAtOrDefault(charaNo) : null;
            return Of(card, memory, charaNo, isPlayer, tie);
        }

        internal static SkillData Of(CharaCardData? card, MemoryCardData? memory, int charaNo, bool isPlayer, TieType tie)
        {
            var entry = new SkillData
            {
                charaNo = charaNo,
                isPlayer = isPlayer,
                tieType = tie,
                isAttackType = tie == TieType.activeSkill && card?.active is { skill_raito: < 50 },
                skill = tie switch
                {
                    TieType.chara => card?.passive,
                    TieType.memory => memory?.passive,
                    TieType.activeSkill => card?.passive_inActive,
                    _ => null,
                },
            };
            if (entry.skill?.passiveSkill is not { } row)
                return entry;
            entry.value = row.value;
            entry.probability = row.probability;
            entry.isTargetPlayer = !entry.IsTargetTeamBySelect(false);
            entry.targetCharaNo = row.target_num;
            return entry;
        }

        /// <summary>The skill aims at this side.</summary>
        public readonly bool IsTargetTeamBySelect(bool IsPlayer) =>
            (PassiveSkillTargetTeam)Row.target_team switch
            {
                PassiveSkillTargetTeam.my => IsPlayer == isPlayer,
                PassiveSkillTargetTeam.another => IsPlayer != isPlayer,
                PassiveSkillTargetTeam.all => true,
                _ => false,
            };

        public readonly bool HasSameTarget(in SkillData other) =>
            isTargetPlayer == other.isTargetPlayer && targetCharaNo == other.targetCharaNo;

        /// <summary>It lies on this slot or on the slot's whole side.</summary>
        public readonly bool Covers(bool side, int slot) =>
            isTargetPlayer == side && (targetCharaNo == WholeTeam || targetCharaNo == slot);

        public readonly SkillData On(bool side, int slot) => this with { isTargetPlayer = side, targetCharaNo = slot };

        /// <summary>A copy that lasts longer.</summary>
        public readonly SkillData Extended(float by) => this with { extension = extension + by };

        /// <summary>Raises strength or chance if the stage or the owner's team meets the skill's premise.</summary>
        public void PremiseCheak()
        {
            if (Row.condition_type == (int)PassiveSkillPremiseType.none)
                return;
            value = Row.value;
            probability = Row.probability;
            RiseByPremise(PremiseCount());
        }

        void RiseByPremise(int num)
        {
            var steps = Row.condition_value.list ?? [];
            if (num == 0 || steps.Length == 0)
                return;
            var rise = steps[Math.Min(num, steps.Length) - 1].value;
            if (Row.condition_target_type == (int)PassiveSkillPremiseTargetType.value)
                value += rise;
            else if (Row.condition_target_type == (int)PassiveSkillPremiseTargetType.probability)
                probability += rise;
        }

        /// <summary>How many times the premise is met.</summary>
        readonly int PremiseCount()
        {
            var wanted = (Row.condition_trigger_value.list ?? []).Select(operand => operand.value).ToList();
            var stage = BattleSystem.stageData;
            var cards = CharacterDataStorage.instance(isPlayer).teamData.sortedChara.OfType<CharaCardData>().ToList();
            var charas = cards.ConvertAll(card => card.master_charaCard?.chara_id ?? 0);
            var sins = cards.ConvertAll(card => card.GoodSin());
            return (PassiveSkillPremiseType)Row.condition_type switch
            {
                PassiveSkillPremiseType.stageAttr => (stage.subSins ?? []).Append(stage.mainSins).Count(wanted.Contains),
                PassiveSkillPremiseType.boss => Once(stage.isBoss),
                PassiveSkillPremiseType.stageID => Once(wanted.Contains(stage.stage.id)),
                PassiveSkillPremiseType.chara => charas.Count(wanted.Contains),
                PassiveSkillPremiseType.charaAll => Once(wanted.TrueForAll(charas.Contains)),
                PassiveSkillPremiseType.charaSeries => cards.Count(card =>
                    wanted.Contains(card.master_charaCard?.series_id ?? 0)
                ),
                PassiveSkillPremiseType.charaAttr => sins.Count(wanted.Contains),
                PassiveSkillPremiseType.OnlyCharaAttr => Once(sins.TrueForAll(wanted.Contains)),
                PassiveSkillPremiseType.charaAttrAll => Once(wanted.TrueForAll(sins.Contains)),
                PassiveSkillPremiseType.charaAttrNum => Once(wanted.Count > 0 && sins.Distinct().Count() >= wanted[0]),
                _ => 0,
            };

            static int Once(bool isMet) => isMet ? 1 : 0;
        }
    }
}
