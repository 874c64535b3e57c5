namespace Pack.Tables;

partial class Book
{
    sealed class CardDesign
    {
        public int[] low = [],
            high = [],
            scraps = [],
            glue = [];
        public int memory_percent,
            main_percent,
            second_percent,
            rival_low,
            rival_high;
        public List<Memory> memories = [];

        /// <summary>The duel outfits of the rarest cards, by student.</summary>
        public Dictionary<string, Words> outfits = [];
    }

    sealed class Memory
    {
        public int id;
        public string name = "",
            skill = "",
            person = "",
            main = "",
            second = "";
    }

    /// <summary>A card as the other tables need it.</summary>
    sealed record Card(int Id, int Type, string Code, int Person, int Rarity, Words Name);

    readonly List<Card> cards = [];
    CardDesign values = new();

    static readonly string[] rarities = ["N", "R", "SR", "SSR", "UR"];

    /// <summary>Tempers by number; the columns name them in another order.</summary>
    static readonly string[] tempers = ["", "pride", "greed", "envy", "wrath", "lust", "glutony", "sloth"];
    static readonly int[] columnOrder = [6, 5, 2, 4, 7, 1, 3];
    public const int ScrapId = 10000,
        RivalId = 9000,
        RivalRarity = 5;

    Card CardOf(string code) => cards.Find(card => card.Code == code) ?? throw design.Unknown("card", code);

    void AddCards()
    {
        values = design.Read<CardDesign>("cards");
        var people = new List<Dictionary<string, object>>();
        foreach (var entry in design.Entries("character_cards"))
        {
            var code = (string)entry["id"]!;
            var person = PersonOf((string)entry["character"]!);
            var rarity = RarityOf("character_cards/" + code);
            var card = new Card(1000 + person * 10 + rarity, 1, code, person, rarity, design.Name("character_cards/" + code));
            cards.Add(card);
            // Each rarity leans to another second temper, so that no two cards of a person suit the same stages.
            people.Add(
                CharacterRow(card, person, (person - 1 + rarity) % 7 + 1, values.low[rarity - 1], values.high[rarity - 1])
            );
        }
        foreach (var rank in Enum.GetValues<RivalRank>())
            for (var temper = 1; temper <= 7; temper++)
                people.AddRange([RivalRow(temper, rank), LeaderRow(temper, rank)]);
        Add("chara_card", people);

        var memories = new List<Dictionary<string, object>>();
        foreach (var memory in values.memories)
        {
            var card = new Card(
                memory.id,
                2,
                memory.name,
                PersonOf(memory.person),
                RarityOf("memory_cards/" + memory.name),
                design.Name("memory_cards/" + memory.name)
            );
            cards.Add(card);
            memories.Add(MemoryRow(card, memory));
        }
        Add("memory_card", memories);
        Add(
            "fragment",
            cards.Select(
                (card, i) =>
                    new
                    {
                        item_id = card.Id + ScrapId,
                        card_id = card.Id,
                        card_type = card.Type,
                        need_num = values.scraps[card.Rarity - 1],
                        need_money = values.glue[card.Rarity - 1],
                        sort_no = i + 1,
                    }
            )
        );
        // Type 1 treats all cards alike; on secret maps (2) a card shines in its own tempers only.
        Add(
            "battle_type",
            new[]
            {
                new
                {
                    id = 1,
                    sin_rank_id = 0,
                    main_rate = 150,
                    sub_rate = 125,
                    other_rate = 100,
                },
                new
                {
                    id = 2,
                    sin_rank_id = 1,
                    main_rate = 200,
                    sub_rate = 150,
                    other_rate = 100,
                },
                new
                {
                    id = 2,
                    sin_rank_id = 2,
                    main_rate = 150,
                    sub_rate = 130,
                    other_rate = 100,
                },
                new
                {
                    id = 2,
                    sin_rank_id = 3,
                    main_rate = 100,
                    sub_rate = 100,
                    other_rate = 100,
                },
            }
        );
    }

    static int RivalCardId(int temper, RivalRank rank) => RivalId + (int)rank * 10 + temper;

    Dictionary<string, object> RivalRow(int temper, RivalRank rank)
    {
        var card = new Card(RivalCardId(temper, rank), 1, "rival_" + temper, 0, RivalRarity, design.Name("terms/fogbell"));
        var row = CharacterRow(card, temper, temper % 7 + 1, values.rival_low, values.rival_high);
        row["active_skill_id"] = RivalActiveId(temper, rank);
        if (rank == RivalRank.Master)
            row["active_skill_name"] = skills.active.Find(skill => SkillOwner(skill.person) == 0)!.names[1];
        if (PassiveOf(temper, rank) is { } passive)
        {
            row["passive_skill_id"] = passive.id;
            row["passive_skill_name"] = passive.name;
        }
        return row;
    }

    /// <summary>The star of the rivals' troupe: as strong as any other of it, with a face, a dancer and lines of his own.</summary>
    const string Leader = "tuvrik";

    static int LeaderCardId(int temper, RivalRank rank) => RivalCardId(temper, rank) + 30;

    Dictionary<string, object> LeaderRow(int temper, RivalRank rank)
    {
        var row = RivalRow(temper, rank);
        var person = PersonOf(Leader);
        row["card_id"] = row["sort_no"] = LeaderCardId(temper, rank);
        row["card_code"] = row["skill_card_code"] = "rival_" + Leader;
        row["card_name"] = NameOf(person);
        row["chara_id"] = person;
        row["battle_image_no"] = person * 10000 + 1;
        row["active_skill_text_id"] = person;
        return row;
    }

    Dictionary<string, object> CharacterRow(Card card, int main, int second, int low, int high)
    {
        var great = card.Rarity >= 4 && card.Person > 0;
        var active = skills.active.Find(skill => SkillOwner(skill.person) == card.Person)!;
        var row = Row(card);
        row["series_id"] = card.Person;
        Powers(row, main, second, low, high);
        row["active_skill_id"] = ActiveId(card.Person, great);
        row["active_skill_text_id"] = card.Person == 0 ? RivalSkill : card.Person;
        row["active_skill_name"] = active.names[great ? 1 : 0];
        row["passive_skill_id"] = card.Person == 0 ? 0 : PassiveOf(card.Person, card.Rarity).id;
        row["passive_skill_name"] = card.Person == 0 ? "" : PassiveOf(card.Person, card.Rarity).name;
        if (great)
        {
            // They dance in what their pictures show, and the rarest in a costume of their own.
            const int stage = 2,
                premiere = 3;
            var isRarest = card.Rarity == rarities.Length;
            row["battle_image_no"] = card.Person * 10000 + (isRarest ? premiere : stage);
            row["battle_image_name"] = isRarest ? values.outfits[people[card.Person - 1].name] : Wardrobe.outfits.stage;
        }
        row["is_anime"] = great && card.Rarity == 5 ? 1 : 0;
        row["is_movie_still"] = great ? 1 : 0;
        row["tree_reward"] = card.Person == 0 ? [] : TreeRewards(card);
        return row;
    }

    Dictionary<string, object> MemoryRow(Card card, Memory memory)
    {
        var skill = PassiveOf(memory.skill);
        var row = Row(card);
        Powers(
            row,
            TemperOf(memory.main),
            TemperOf(memory.second),
            values.low[card.Rarity - 1] * values.memory_percent / 100,
            values.high[card.Rarity - 1] * values.memory_percent / 100
        );
        row["passive_skill_id"] = MemorySkillId(skill, card.Rarity, TemperOf(memory.main));
        row["passive_skill_name"] = skill.name;
        row["is_movie_still"] = 0;
        row["tree_reward"] = TreeRewards(card);
        return row;
    }

    Dictionary<string, object> Row(Card card) =>
        new()
        {
            // Rivals are a page of their own: players' devices fetch what changed, page by page.
            ["sec"] = card.Person == 0 ? 2 : 1,
            ["card_id"] = card.Id,
            ["card_code"] = card.Code,
            ["card_name"] = card.Name,
            ["chara_id"] = card.Person,
            ["battle_image_no"] = 0,
            ["battle_image_name"] = "",
            ["skill_card_code"] = "",
            ["rarity"] = card.Rarity,
            ["sort_no"] = card.Id,
            ["tree_code"] = "tree_" + rarities[card.Rarity - 1].ToLowerInvariant(),
            ["event_id"] = EventOf(card),
        };

    void Powers(Dictionary<string, object> row, int main, int second, int low, int high)
    {
        int Share(int temper) =>
            temper == main ? values.main_percent
            : temper == second ? values.second_percent
            : (100 - values.main_percent - values.second_percent) / 5;
        foreach (var (prefix, total) in new[] { ("param_", low), ("max_param_", high), ("all_max_param_", high * 13 / 10) })
        foreach (var temper in columnOrder)
            row[prefix + tempers[temper]] = total * Share(temper) / 100;
        foreach (var temper in columnOrder)
            row["type_" + tempers[temper]] =
                temper == main ? 1
                : temper == second ? 2
                : 3;
    }
}
