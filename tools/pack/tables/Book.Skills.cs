namespace Pack.Tables;

partial class Book
{
    sealed class SkillDesign
    {
        public int levels;
        public List<Active> active = [];
        public List<Lines> lines = [];
        public List<Passive> passive = [];
    }

    sealed class Active
    {
        public int person, ratio;
        public float seconds;
        public double[] small = [], great = [];
        /// <summary>The passive skill that comes with the great one.</summary>
        public string also = "";
        public Words[] names = [];
    }

    sealed class Lines
    {
        public int person;
        public Words[] texts = [];
    }

    sealed class Passive
    {
        public string code = "", to = "self", premise = "";
        public int id, trigger, trigger_value, effect, end;
        public int reuse = 1;
        public float time = -1, wait;
        public double[] value = [];
        public int[] bonus = [];
        /// <summary>Whose small and great passive it is.</summary>
        public int[] people = [0, 0];
        public bool memory;
        public Words name = new("", "", "", ""), text = new("", "", "", "");
    }

    SkillDesign skills = new();
    /// <summary>Rivals have no character; their skill stands under this number.</summary>
    const int RivalSkill = 90;
    /// <summary>How strong a memory's skill is by rarity, in per cent.</summary>
    static readonly int[] MemoryStrength = [50, 70, 100, 135, 175];

    static int ActiveId(int person, bool great) => (person == 0 ? RivalSkill : person) * 10 + (great ? 2 : 1);

    Passive PassiveOf(string code) => skills.passive.Find(skill => skill.code == code) ?? throw new InvalidDataException($"there is no skill {code}");
    Passive PassiveOf(int person, bool great) => skills.passive.Find(skill => skill.people[great ? 1 : 0] == person)
        ?? throw new InvalidDataException($"person {person} has no passive skill");

    /// <summary>A memory's skill has an id for each rarity and, where the card's temper matters, for each temper.</summary>
    static int MemorySkillId(Passive skill, int rarity, int temper) => (skill.id * 10 + rarity) * 10 + (skill.premise == "temper" ? temper : 0);

    int RarityOf(string card) => Array.IndexOf(Rarities, (string)design.Entry(card)["rarity"]!) + 1;

    void AddSkills()
    {
        skills = design.Read<SkillDesign>("skills");
        var levels = Enumerable.Range(1, skills.levels).ToList();
        Add("active_skill", skills.active.SelectMany(skill => new[] { false, true }.SelectMany(great => levels.Select(level => new
        {
            active_skill_id = ActiveId(skill.person, great), level, necessary_time = skill.seconds, skill_type = 1,
            skill_value = At(great ? skill.great : skill.small, level), skill_raito = skill.ratio,
            skill_name = skill.names[great ? 1 : 0], passive_skill_id = great && skill.also != "" ? PassiveOf(skill.also).id : 0,
        }))));
        Add("active_skill_text", skills.lines.SelectMany(person => person.texts.Select((text, type) =>
            new { active_skill_text_id = person.person == 0 ? RivalSkill : person.person, text_type = type, text })));

        var rows = skills.passive.Where(skill => !skill.memory).SelectMany(skill => levels.Select(level => Row(skill, skill.id, level, 100, 0))).ToList();
        var made = new HashSet<int>();
        foreach (var memory in design.Read<CardDesign>("cards").memories)
        {
            var (skill, rarity) = (PassiveOf(memory.skill), RarityOf("memory_cards/" + memory.name));
            var id = MemorySkillId(skill, rarity, memory.main);
            if (made.Add(id)) rows.AddRange(levels.Select(level => Row(skill, id, level, MemoryStrength[rarity - 1], memory.main)));
        }
        Add("passive_skill", rows);
    }

    static int At(double[] curve, int level) => (int)Math.Round(curve[0] + curve[1] * (level - 1));

    static object Row(Passive skill, int id, int level, int strength, int temper)
    {
        const int self = 1, wholeTroupe = -1;
        var value = Math.Max(1, At(skill.value, level) * strength / 100);
        var (premise, operands) = skill.premise switch
        {
            "temper" => (1, new[] { temper }), "boss" => (2, [1]), "mixed" => (10, [3]), _ => (0, Array.Empty<int>()),
        };
        return new
        {
            passive_skill_id = id, skill.name, info = skill.text.Put("{v}", value).Put("{t}", skill.time),
            long_info = skill.text.Put("{v}", value).Put("{t}", skill.time), level, probability = 100, value, effect_time = skill.time,
            condition_target_type = 0, condition_type = premise,
            condition_value = new { list = skill.bonus.Select(bonus => new { value = bonus }) },
            condition_trigger_value = new { list = operands.Select(operand => new { value = operand }) },
            trigger_type = skill.trigger, skill.trigger_value, reuse_type = skill.reuse, run_time = skill.wait,
            effect_type = skill.effect, end_type = skill.end,
            target_num = skill.to == "self" ? self : wholeTroupe, target_max_num = 0, target_select_type = 0, target_team = 0, condition_target_value = 0,
        };
    }
}
