namespace GameServer;

/// <summary>The player's battle teams; number 0 is the free one.</summary>
sealed class Teams
{
    public const int Count = 5,
        Slots = 3;

    public SortedDictionary<int, Team> All { get; set; } = [];

    static string DefaultName(Call call) => call.Game.Rules.Get<BattleRules>("battle").team_name.For(call);

    /// <summary>Every numbered team, so that an answer also takes back edits that were never saved.</summary>
    public static Response.Team Record(Call call)
    {
        var all = call.Player.Get<Teams>().All;
        var numbers = Enumerable.Range(1, Count).Union(all.Keys).Order();
        return new()
        {
            max_no = Count,
            list = [.. numbers.Select(no => all.GetValueOrDefault(no, new()).Record(no, DefaultName(call)))],
        };
    }

    public sealed class Team
    {
        public string name = "";
        public List<int> chara = [.. new int[Slots]];
        public List<int> memory = [.. new int[Slots]];

        public Response.Team.List Record(int no, string defaultName) =>
            new()
            {
                no = no,
                name = name == "" && no > 0 ? string.Format(defaultName, no) : name,
                chara_id_list = [.. chara.Select(id => new Response.Team.List.CharaIdList { id = id })],
                memory_id_list = [.. memory.Select(id => new Response.Team.List.MemoryIdList { id = id })],
            };
    }

    public static void Add(Dictionary<string, Handler> routes) =>
        routes["quest/setTeam"] = call =>
        {
            foreach (var team in call.Read<QuestSetTeamRequest>().team)
                Keep(call, team);
            return [];
        };

    /// <summary>Takes a team as the client describes it; cards that are not owned leave their slot empty.</summary>
    public static void Keep(Call call, QuestSetTeamRequest.Team team)
    {
        var no = team.team_no;
        if (no is < 0 or > Count)
            throw new Refusal(AppStatus.Ignore, $"there is no team {no}");
        var name = Profile.Clean(team.title, 20);
        var cards = call.Player.Get<Cards>();
        List<int> Owned(QuestSetTeamRequest.Slot[] wanted, int type)
        {
            var slots = new int[Slots];
            foreach (var slot in wanted)
                if (slot.no is >= 1 and <= Slots && !slots.Contains(slot.card_id) && cards.Find(type, slot.card_id) != null)
                    slots[slot.no - 1] = slot.card_id;
            return [.. slots];
        }
        call.Player.Get<Teams>().All[no] = new Team
        {
            // Kept as no name, so that it follows a change of language.
            name = name == string.Format(DefaultName(call), no) ? "" : name,
            chara = Owned(team.chara_card, (int)CardType.Character),
            memory = Owned(team.memory_card, (int)CardType.Memory),
        };
    }

    public static List<int> CardsOf(Call call, int no) =>
        call.Player.Get<Teams>().All.TryGetValue(no, out var team) && team.chara.Exists(id => id > 0)
            ? [.. team.chara.Concat(team.memory).Where(id => id > 0)]
            : [];

    /// <summary>The strongest troupe that the player's cards make.</summary>
    public static List<Card> Strongest(Game game, Player player) =>
        First(game, player.Look<Cards>().All.OrderByDescending(card => card.row.Power));

    /// <summary>The troupe that can become the strongest: the rarer a card, the further it grows.</summary>
    public static List<Card> Promising(Game game, Player player) =>
        First(
            game,
            player
                .Look<Cards>()
                .All.OrderByDescending(card => game.Tables.Card(card.type, card.row.card_id)!.rarity)
                .ThenByDescending(card => card.row.Power)
        );

    /// <summary>The first cards that make a troupe, one of each character.</summary>
    static List<Card> First(Game game, IEnumerable<Card> inOrder)
    {
        var cards = inOrder.ToLookup(card => (CardType)card.type);
        int CharacterOf(Card card) => game.Tables.Card(card.type, card.row.card_id)!.chara_id;
        return [.. cards[CardType.Character].DistinctBy(CharacterOf).Take(Slots), .. cards[CardType.Memory].Take(Slots)];
    }
}
