namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>The seven attributes in the order in which records list them, and their numbers.</summary>
static class Sins
{
    public static readonly string[] Names = ["glutony", "lust", "greed", "wrath", "sloth", "pride", "envy"];
    public static readonly int[] Numbers = [6, 5, 2, 4, 7, 1, 3];

    /// <summary>The attribute in which the card is strongest.</summary>
    public static int MainOf(CardRow card) => Numbers[card.MaxAttributes().Index().MaxBy(value => value.Item).Index];
}

/// <summary>The player's cards, one of each kind at most.</summary>
sealed class Cards
{
    public List<Card> All { get; set; } = [];

    [JsonIgnore]
    public HashSet<Card> Touched { get; } = [];

    public Card? Find(int type, int cardId) => All.Find(card => card.type == type && card.row.card_id == cardId);

    /// <summary>An owned card by its id alone: the ids of the two kinds never meet.</summary>
    public Card Get(int cardId) =>
        All.Find(card => card.row.card_id == cardId) ?? throw new Refusal(AppStatus.Ignore, $"card {cardId} is not owned");

    /// <summary>The same for a card that is about to change, so that the answer brings its new row.</summary>
    public Card Change(int cardId)
    {
        var card = Get(cardId);
        Touched.Add(card);
        return card;
    }

    public static CharaCard Characters(IEnumerable<Card> cards) =>
        new() { list = Records<CharaCard.List>((int)CardType.Character, cards) };

    public static MemoryCard Memories(IEnumerable<Card> cards) =>
        new() { list = Records<MemoryCard.List>((int)CardType.Memory, cards) };

    static T[] Records<T>(int type, IEnumerable<Card> cards)
        where T : OwnedCard, new() => [.. cards.Where(card => card.type == type).Select(card => card.row.Record<T>())];
}

/// <summary>One owned card with what only the server needs to know of it.</summary>
sealed class Card
{
    public int type;
    public Row row = new();

    /// <summary>Opened nodes of the enhancement tree, by number.</summary>
    public SortedSet<int> nodes = [];

    /// <summary>Opened stages above the normal level cap.</summary>
    public int exceeds;

    /// <summary>What the tree has added to each attribute.</summary>
    public int[] bonus = new int[7];

    public sealed class Row
    {
        public int id;
        public int card_id;
        public string card_code = "";
        public int level = 1;
        public int max_level;
        public int exp;
        public int next_need_exp;
        public int rank = 1;
        public int param_glutony,
            param_lust,
            param_greed,
            param_wrath,
            param_sloth,
            param_pride,
            param_envy;
        public int skill_level = 1;
        public int unlock_progress;
        public int exceed_rest_num;

        /// <summary>Picture 0 is the card as it came, 1 the bloomed one.</summary>
        public int max_image_no;
        public int image_no;
        public int new_flag = 1;
        public int get_no;
        public string get_datetime = "";

        [JsonIgnore]
        public long Power =>
            (long)param_glutony + param_lust + param_greed + param_wrath + param_sloth + param_pride + param_envy;

        public T Record<T>()
            where T : OwnedCard, new() =>
            new()
            {
                id = id,
                card_id = card_id,
                card_code = card_code,
                level = level,
                max_level = max_level,
                exp = exp,
                next_need_exp = next_need_exp,
                rank = rank,
                param_glutony = param_glutony,
                param_lust = param_lust,
                param_greed = param_greed,
                param_wrath = param_wrath,
                param_sloth = param_sloth,
                param_pride = param_pride,
                param_envy = param_envy,
                skill_level = skill_level,
                unlock_progress = unlock_progress,
                exceed_rest_num = exceed_rest_num,
                max_image_no = max_image_no,
                image_no = image_no,
                new_flag = new_flag,
                get_no = get_no,
                get_datetime = get_datetime,
            };
    }
}

/// <summary>Numbers that follow from a card's level and tree.</summary>
static class CardMath
{
    const int LevelsPerRank = 10;

    public static int CapOf(int rank) => rank * LevelsPerRank;

    /// <summary>The lowest rank at which a card can have this level.</summary>
    public static int RankFor(int level) => (level + LevelsPerRank - 1) / LevelsPerRank;

    /// <summary>Brings the row in line with its level, rank, tree and exceeds.</summary>
    public static void Refresh(Game game, Card card)
    {
        var master = game.Tables.Card(card.type, card.row.card_id)!;
        var row = card.row;
        row.max_level = CapOf(row.rank) + card.exceeds * Exceeds.LevelsPerStage;
        row.exceed_rest_num = Exceeds.StagesOf(game, master) - card.exceeds;
        row.next_need_exp = Math.Max(0, NeedExp(game, row.level) - row.exp);
        row.unlock_progress = Trees.Progress(game, card);
        var values = ParametersAt(game, card, row.level);
        row.param_glutony = values[0];
        row.param_lust = values[1];
        row.param_greed = values[2];
        row.param_wrath = values[3];
        row.param_sloth = values[4];
        row.param_pride = values[5];
        row.param_envy = values[6];
    }

    public static int NeedExp(Game game, int level) =>
        game.Tables.Whole<MasterCardLv>().list!.FirstOrDefault(row => row.lv == level)?.need_exp ?? 0;

    /// <summary>The seven attributes at a level, with what the tree has added.</summary>
    public static int[] ParametersAt(Game game, Card card, int level)
    {
        var master = game.Tables.Card(card.type, card.row.card_id)!;
        var cap = game.Tables.Whole<MasterCardLv>().normal_parameter_cap;
        var (low, high) = (master.Attributes(), master.MaxAttributes());
        return [.. card.bonus.Select((bonus, i) => bonus + CardCurve.LevelBaseParam(low[i], high[i], level, master.rarity, cap))];
    }
}
