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
            raises = [];
    }

    sealed class Active
    {
        public string person = "";
        public int ratio;
        public float seconds;
        public double[] small = [],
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
            raises = "",
            until = "",
            small_of = "",
            great_of = "";
        public int id,
            at,
            again_after;
        public float time = -1;
        public double[] value = [];
        public int[] bonus = [];
        public bool memory;
        public Words name = new("", "", "", ""),
            text = new("", "", "", "");
    }

    SkillDesign skills = new();

    /// <summary>Rivals have no character; their skill stands under this number.</summary>
    const int RivalSkill = 90;

    /// <summary>How strong a memory's skill is by rarity, in per cent.</summary>
    static readonly int[] MemoryStrength = [50, 70, 100, 135, 175];

    static int ActiveId(int person, bool great) => (person == 0 ? RivalSkill : person) * 10 + (great ? 2 : 1);

    Passive PassiveOf(string code) => skills.passive.Find(skill => skill.code == code) ?? throw design.Unknown("skill", code);

    Passive PassiveOf(int person, bool great) =>
        skills.passive.Find(skill => (great ? skill.great_of : skill.small_of) == people[person - 1].name)
        ?? throw new InvalidDataException($"{people[person - 1].name} has no passive skill");

    /// <summary>0 for the rivals.</summary>
    int SkillOwner(string person) => person == "rivals" ? 0 : PersonOf(person);

    /// <summary>A memory's skill has an id for each rarity and, where the card's temper matters, for each temper.</summary>
    static int MemorySkillId(Passive skill, int rarity, int temper) =>
        (skill.id * 10 + rarity) * 10 + (skill.premise == "temper" ? temper : 0);

    int RarityOf(string card) => Array.IndexOf(Rarities, (string)design.Entry(card)["rarity"]!) + 1;

    void AddSkills()
    {
        skills = design.Read<SkillDesign>("skills");
        var levels = Enumerable.Range(1, skills.levels).ToList();
        Add(
            "active_skill",
            skills.active.SelectMany(skill =>
                new[] { false, true }.SelectMany(great =>
                    levels.Select(level => new
                    {
                        active_skill_id = ActiveId(SkillOwner(skill.person), great),
                        level,
                        necessary_time = skill.seconds,
                        skill_type = 1,
                        skill_value = At(great ? skill.great : skill.small, level),
                        skill_raito = skill.ratio,
                        skill_name = skill.names[great ? 1 : 0],
                        passive_skill_id = great && skill.also != "" ? PassiveOf(skill.also).id : 0,
                    })
                )
            )
        );
        Add(
            "active_skill_text",
            skills.lines.SelectMany(person =>
                person.texts.Select(
                    (text, type) =>
                        new
                        {
                            active_skill_text_id = SkillOwner(person.person) is > 0 and var owner ? owner : RivalSkill,
                            text_type = type,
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
            var (skill, rarity) = (PassiveOf(memory.skill), RarityOf("memory_cards/" + memory.name));
            var id = MemorySkillId(skill, rarity, TemperOf(memory.main));
            if (made.Add(id))
                rows.AddRange(levels.Select(level => Row(skill, id, level, MemoryStrength[rarity - 1], TemperOf(memory.main))));
        }
        Add("passive_skill", rows);
    }

    static int At(double[] curve, int level) => (int)Math.Round(curve[0] + curve[1] * (level - 1));

    object Row(Passive skill, int id, int level, int strength, int temper)
    {
        const int self = 1,
            wholeTroupe = -1,
            once = 1,
            always = 3,
            afterTurns = 4;
        int Number(Dictionary<string, int> codes, string name) =>
            codes.TryGetValue(name, out var number) ? number : throw design.Unknown("code of a skill", name);
        var value = Math.Max(1, At(skill.value, level) * strength / 100);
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
            info = skill.text.Put("{v}", value).Put("{t}", skill.time),
            long_info = skill.text.Put("{v}", value).Put("{t}", skill.time),
            level,
            probability = 100,
            value,
            effect_time = skill.time,
            condition_target_type = 0,
            condition_type = premise,
            condition_value = new { list = skill.bonus.Select(bonus => new { value = bonus }) },
            condition_trigger_value = new { list = operands.Select(operand => new { value = operand }) },
            trigger_type = Number(skills.when, skill.when),
            trigger_value = skill.at,
            reuse_type = skill.again_after > 0 ? afterTurns
            : skill.until == "exchange" ? always
            : once,
            run_time = (float)skill.again_after,
            effect_type = Number(skills.raises, skill.raises),
            end_type = skill.until switch
            {
                "turns" => 1,
                "exchange" => 5,
                _ => 0,
            },
            target_num = skill.to == "self" ? self : wholeTroupe,
            target_max_num = 0,
            target_select_type = 0,
            target_team = 0,
            condition_target_value = 0,
        };
    }
}
