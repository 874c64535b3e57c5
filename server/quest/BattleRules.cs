namespace GameServer;

/// <summary>What battles give, from the file battle.json.</summary>
sealed class BattleRules
{
    /// <summary>For each AP of the stage.</summary>
    public int money_per_ap,
        rp_per_ap,
        exp_per_ap;
    public int boss_percent = 100;

    /// <summary>Share of the rewards by stars, in percent; place 0 is a lost battle.</summary>
    public int[] star_percent = [0, 100, 110, 120];

    /// <summary>Share of the tokens by chapter, in percent; the last one holds for all later chapters.</summary>
    public int[] chapter_money_percent = [100];
    public int bond_per_win;
    public List<Drop> drops = [];
    public List<Advice.Row> tips = [];

    /// <summary>What a team is called until the player names it; {0} is its number.</summary>
    public Words team_name = new();

    public sealed class Drop
    {
        /// <summary>A certain item, or one of a kind: "tier" says which, counted from one, else each part has its own.</summary>
        public int item_id,
            item_type,
            tier;

        /// <summary>Pieces of cards of these rarities, whose temper is the stage's.</summary>
        public int[] rarity = [1, 5];

        /// <summary>Only on maps of this type; 0 for all.</summary>
        public int mode;

        /// <summary>Only from the first to the last of these chapters. An event's map is chapter 1.</summary>
        public int[] chapters = [1, int.MaxValue];

        /// <summary>Only in these parts; empty for all.</summary>
        public List<int> parts = [];

        /// <summary>Chance in percent for each star.</summary>
        public int percent;
        public int min = 1,
            max = 1;

        /// <summary>Whoever wins gets at least so many, and twice as many from a boss.</summary>
        public int least;

        /// <summary>A duel that costs this many AP gives the number above, and dearer ones more in proportion; 0: all give the same.</summary>
        public int for_ap;
        public bool special;

        /// <summary>Only in quests of an event that owns the item.</summary>
        public bool of_event;

        public bool FallsIn(Part part) =>
            (parts.Count == 0 || parts.Contains(part.Id))
            && (mode == 0 || mode == part.Mode.mode_type)
            && chapters[0] <= part.Chapter.no
            && part.Chapter.no <= chapters[1];
    }

    public int MoneyPerAp(Part part) =>
        money_per_ap * chapter_money_percent[Math.Clamp(part.Chapter.no, 1, chapter_money_percent.Length) - 1] / 100;

    /// <summary>What a part can drop.</summary>
    public IEnumerable<(Drop Drop, int Item)> DropsOf(Game game, Part part)
    {
        foreach (var drop in drops.Where(drop => drop.FallsIn(part)))
        {
            var item = drop.item_id > 0 ? drop.item_id : Choose(game, part, drop);
            if (item > 0)
                yield return (drop, item);
        }
    }

    static int Choose(Game game, Part part, Drop drop)
    {
        List<int> kinds;
        if (drop.of_event)
            kinds =
                part.Quest.event_id == 0
                    ? []
                    :
                    [
                        .. game
                            .Tables.All<MasterEventItem.List>()
                            .Where(row => row.event_id == part.Quest.event_id)
                            .Select(row => row.item_id),
                    ];
        else if ((ItemType)drop.item_type == ItemType.CardFragment)
            kinds =
            [
                .. game
                    .Tables.All<MasterFragment.List>()
                    .Where(row =>
                        game.Tables.Card(row.card_type, row.card_id) is { } card
                        && (card.event_id == 0 || card.event_id == part.Quest.event_id)
                        && drop.rarity[0] <= card.rarity
                        && card.rarity <= drop.rarity[1]
                        && (part.Stage!.sins_list.list is not [var main, ..] || Sins.MainOf(card) == main.sin)
                    )
                    .Select(row => row.item_id),
            ];
        else
            kinds =
            [
                .. game
                    .Tables.All<MasterItem.List>()
                    .Where(item => item.item_type == drop.item_type)
                    .Select(item => item.item_id),
            ];
        return kinds.Count == 0 ? 0 : kinds[drop.tier > 0 ? Math.Min(drop.tier, kinds.Count) - 1 : part.Id % kinds.Count];
    }
}
