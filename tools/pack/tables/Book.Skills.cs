namespace Pack.Tables;

partial class Book
{
    sealed class SkillDesign
    {
        public int levels;
        public List<Active> active = [];
        public List<Lines> lines = [];
        public List<Passive> passive = [];
        public Dictionary<string, int> when = [],
            does = [],
            until = [];
        public Dictionary<string, Aim> to = [];
        public List<RivalTricks> rivals = [];
    }

    /// <summary>Whom a passive skill hits: how many (-1 for a whole troupe), how they are picked, and of which side.</summary>
    sealed class Aim
    {
        public int count = 1,
            pick,
            side;
    }

    /// <summary>The passive skills of one temper's rival: a practised one has the first, a master the other two.</summary>
    sealed class RivalTricks
    {
        public string temper = "",
            practised = "",
            master = "",
            also = "";
    }

    /// <summary>Rivals of one temper differ only in their skills.</summary>
    enum RivalRank
    {
        Novice,
        Practised,
        Master,
    }

    sealed class Active
    {
        public string person = "";
        public int ratio;

        /// <summary>For the small one and for the great ones.</summary>
        public float[] seconds = [];
        public double[] small = [],
            middle = [],
            great = [];

        /// <summary>The passive skill that comes with the great one.</summary>
        public string also = "";
        public Words[] names = [];
    }

    sealed class Lines
    {
        public string person = "";
        public Words[] texts = [];
    }

    sealed class Passive
    {
        public string code = "",
            to = "self",
            premise = "",
            when = "",
            does = "",
            until = "seconds",
            on = "",
            at_effect = "",
            small_of = "",
            middle_of = "",
            great_of = "";
        public int id,
            at,
            again_after;
        public float time = -1;
        public double[] value = [1, 0],
            chance = [100, 0];
        public int[] bonus = [];
        public bool memory,
            repeats;
        public Words name = new("", "", "", ""),
            text = new("", "", "", "");
    }

    SkillDesign skills = new();

    /// <summary>Rivals have no character; their skill stands under this number.</summary>
    const int RivalSkill = 90;

    /// <summary>SR cards may have a passive skill of their own; rarer ones have the great skills.</summary>
    const int MiddleRarity = 3;

    /// <summary>How strong a memory's skill is by rarity, in per cent.</summary>
    static readonly int[] memoryStrength = [50, 70, 100, 135, 175];

    static int ActiveId(int person, bool great) => (person == 0 ? RivalSkill : person) * 10 + (great ? 2 : 1);

    Passive PassiveOf(string code) => skills.passive.Find(skill => skill.code == code) ?? throw design.Unknown("skill", code);

    Passive PassiveOf(int person, int rarity)
    {
        var name = people[person - 1].name;
        return skills.passive.Find(skill => rarity == MiddleRarity && skill.middle_of == name)
            ?? skills.passive.Find(skill => (rarity > MiddleRarity ? skill.great_of : skill.small_of) == name)
            ?? throw new InvalidDataException($"{name} has no passive skill");
    }

    RivalTricks TricksOf(int temper) =>
        skills.rivals.Find(tricks => TemperOf(tricks.temper) == temper) ?? throw design.Unknown("rival", tempers[temper]);

    Passive? PassiveOf(int temper, RivalRank rank) =>
        rank switch
        {
            RivalRank.Practised => PassiveOf(TricksOf(temper).practised),
            RivalRank.Master => PassiveOf(TricksOf(temper).master),
            _ => null,
        };

    /// <summary>A master's active skill has an id for each temper, because it brings that temper's passive along.</summary>
    static int RivalActiveId(int temper, RivalRank rank) =>
        ActiveId(0, false) + (int)rank + (rank == RivalRank.Master ? temper : 0);

    /// <summary>0 for the rivals.</summary>
    int SkillOwner(string person) => person == "rivals" ? 0 : PersonOf(person);

    /// <summary>A memory's skill has an id for each rarity and, where the card's temper matters, for each temper.</summary>
    static int MemorySkillId(Passive skill, int rarity, int temper) =>
        (skill.id * 10 + rarity) * 10 + (skill.premise == "temper" ? temper : 0);

    int RarityOf(string card) => Array.IndexOf(rarities, (string)design.Entry(card)["rarity"]!) + 1;

    void AddSkills()
    {
        skills = design.Read<SkillDesign>("skills");
        var levels = Enumerable.Range(1, skills.levels).ToList();
        IEnumerable<object> ActiveRows(Active skill, int id, float seconds, double[] value, Words name, string also) =>
            levels.Select(level => new
            {
                active_skill_id = id,
                level,
                necessary_time = seconds,
                skill_type = 1,
                skill_value = At(value, level),
                skill_raito = skill.ratio,
                skill_name = name,
                passive_skill_id = also == "" ? 0 : PassiveOf(also).id,
            });
        var actives = new List<object>();
        foreach (var skill in skills.active)
        {
            var owner = SkillOwner(skill.person);
            actives.AddRange(ActiveRows(skill, ActiveId(owner, false), skill.seconds[0], skill.small, skill.names[0], ""));
            if (owner > 0)
            {
                actives.AddRange(
                    ActiveRows(skill, ActiveId(owner, true), skill.seconds[1], skill.great, skill.names[1], skill.also)
                );
                continue;
            }
            actives.AddRange(
                ActiveRows(skill, RivalActiveId(0, RivalRank.Practised), skill.seconds[1], skill.middle, skill.names[0], "")
            );
            foreach (var tricks in skills.rivals)
            {
                var id = RivalActiveId(TemperOf(tricks.temper), RivalRank.Master);
                actives.AddRange(ActiveRows(skill, id, skill.seconds[1], skill.great, skill.names[1], tricks.also));
            }
        }
        Add("active_skill", actives);
        Add(
            "active_skill_text",
            skills.lines.SelectMany(person =>
                person.texts.Select(
                    (text, type) =>
                        new
                        {
                            active_skill_text_id = SkillOwner(person.person) is > 0 and var owner ? owner : RivalSkill,
                            text_type = type % 4,
                            text,
                        }
                )
            )
        );

        var rows = skills
            .passive.Where(skill => !skill.memory)
            .SelectMany(skill => levels.Select(level => Row(skill, skill.id, level, 100, 0)))
            .ToList();
        var made = new HashSet<int>();
        foreach (var memory in design.Read<CardDesign>("cards").memories)
        {
            var skill = PassiveOf(memory.skill);
            var rarity = RarityOf("memory_cards/" + memory.name);
            var id = MemorySkillId(skill, rarity, TemperOf(memory.main));
            if (made.Add(id))
                rows.AddRange(levels.Select(level => Row(skill, id, level, memoryStrength[rarity - 1], TemperOf(memory.main))));
        }
        Add("passive_skill", rows);
    }

    static int At(double[] curve, int level) => (int)Math.Round(curve[0] + curve[1] * (level - 1));

    /// <summary>Strengths are whole numbers, and every level that is paid for adds at least one to a skill that grows.</summary>
    static int StrengthAt(Passive skill, int level, int strength)
    {
        var value = Math.Max(1, At(skill.value, level) * strength / 100);
        return level > 1 && skill.value[1] > 0 ? Math.Max(value, StrengthAt(skill, level - 1, strength) + 1) : value;
    }

    object Row(Passive skill, int id, int level, int strength, int temper)
    {
        const int once = 1,
            always = 3,
            afterTurns = 4;
        int Number(Dictionary<string, int> codes, string name) =>
            codes.TryGetValue(name, out var number) ? number : throw design.Unknown("code of a skill", name);
        var aim = skills.to.GetValueOrDefault(skill.to) ?? throw design.Unknown("target of a skill", skill.to);
        // A cancel, an extension and a reflect hold the effect they act on in place of a strength.
        var value = skill.on != "" ? Number(skills.does, skill.on) : StrengthAt(skill, level, strength);
        var chance = Math.Min(100, At(skill.chance, level));
        var text = skill.text.Put("{v}", value).Put("{t}", skill.time).Put("{c}", chance);
        var (premise, operands) = skill.premise switch
        {
            "temper" => (1, new[] { temper }),
            "boss" => (2, [1]),
            "mixed" => (10, [3]),
            _ => (0, Array.Empty<int>()),
        };
        return new
        {
            passive_skill_id = id,
            skill.name,
            info = text,
            long_info = text,
            level,
            probability = chance,
            value,
            effect_time = skill.time,
            condition_target_type = 0,
            condition_type = premise,
            condition_value = new { list = skill.bonus.Select(bonus => new { value = bonus }) },
            condition_trigger_value = new { list = operands.Select(operand => new { value = operand }) },
            trigger_type = Number(skills.when, skill.when),
            trigger_value = skill.at_effect != "" ? Number(skills.does, skill.at_effect) : skill.at,
            reuse_type = skill.again_after > 0 ? afterTurns
            : skill.repeats ? always
            : once,
            run_time = (float)skill.again_after,
            effect_type = Number(skills.does, skill.does),
            end_type = Number(skills.until, skill.until),
            target_num = aim.count,
            target_max_num = 0,
            target_select_type = aim.pick,
            target_team = aim.side,
            condition_target_value = 0,
        };
    }
}
