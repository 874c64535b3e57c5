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
    public List<Tip> tips = [];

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

    public sealed class Tip
    {
        public Words message = new();
        public int target_type;

        /// <summary>Only for whoever has a dancer, a memory or any card that can still be raised in this way, and can pay for it.</summary>
        public bool needs_levels,
            needs_memory,
            needs_tree;

        /// <summary>Only for whoever has a card that is at its highest level until its tree gives it a star, and can pay for that star and a level.</summary>
        public bool needs_star;

        /// <summary>Only for whoever has a card with all its stars whose level limit can be raised at once, and can then pay for a level.</summary>
        public bool needs_limit;

        /// <summary>Only for whoever can open a fortune letter, free or paid, and left no dancer of the stage's tempers at home.</summary>
        public bool needs_letter;

        /// <summary>Only while the free letter of this board waits.</summary>
        public string free_letter = "";

        /// <summary>Not on the map, where there is no duel to dance again.</summary>
        public bool after_duel;

        /// <summary>Only when no card can be raised: it tells what brings that about.</summary>
        public bool if_no_card_rises;

        /// <summary>Only after a duel that was lost for this reason.</summary>
        public bool if_weaker,
            if_off_temper,
            if_gaps,
            if_stronger_at_home,
            if_no_skill,
            if_short_chain;

        /// <summary>Only if a dancer was left at home who would have made the troupe stronger. The message names them.</summary>
        public bool names_dancer;

        public bool TellsWhy => if_weaker || if_off_temper || if_gaps || if_stronger_at_home || if_no_skill || if_short_chain;

        /// <summary>After a duel only for a troupe that lacked glow sticks and can get some. On the map it leads to the shop, which sells gems too.</summary>
        bool IsAboutSticks => (TipTarget)target_type == TipTarget.GlowSticks && !TellsWhy;

        bool IsAboutLevels => needs_levels || needs_memory;

        bool IsAboutCards => IsAboutLevels || needs_tree || needs_star || needs_limit;

        /// <summary>Of the cards that can be raised so at once, the one that gains most power.</summary>
        Card? BestOf(Call call, List<Card> cards) =>
            IsAboutCards ? cards.FindAll(card => Raises(call, card)).MaxBy(card => GainFor(call, card)) : null;

        /// <summary>What its button leads to: the free letter's board or the card to raise, if any.</summary>
        public int TargetFor(Call call, List<Card> cards) =>
            free_letter != ""
                ? call.Game.Tables.All<MasterGacha.List>().Find(board => board.gacha_code == free_letter)!.gacha_id
                : BestOf(call, cards)?.row.card_id ?? 0;

        /// <summary>The power that following it brings: levels can be bought for several cards at once.</summary>
        public long GainFor(Call call, List<Card> cards) =>
            IsAboutLevels ? cards.FindAll(card => Raises(call, card)).Sum(card => GainFor(call, card))
            : BestOf(call, cards) is { } card ? GainFor(call, card)
            : 0;

        /// <summary>Levels take one tap, a star many steps. So levels hold unless they are a trifle to the troupe.</summary>
        public bool IsEasyGain(Call call, List<Card> cards) =>
            IsAboutLevels && GainFor(call, cards) * 50 >= cards.Sum(card => card.row.Power);

        long GainFor(Call call, Card card) => needs_tree ? Trees.GainOfStep(call, card) : CardCalls.GainFor(call, card);

        bool Raises(Call call, Card card) =>
            (!needs_levels || (card.type == (int)CardType.Character && CardCalls.CanRise(call, card)))
            && (!needs_memory || (card.type == (int)CardType.Memory && CardCalls.CanRise(call, card)))
            && (!needs_tree || Trees.GainOfStep(call, card) > 0)
            && (!needs_star || (WaitsForStar(call, card) && CardCalls.GainFor(call, card) > 0))
            && (!needs_limit || (Exceeds.PriceOfNext(call, card) != null && CardCalls.GainFor(call, card) > 0));

        /// <summary>It can be followed at once.</summary>
        public bool Helps(Call call, List<Card> cards, DancedDuel? duel) =>
            (duel is not { BestWouldDo: true } || (!IsAboutCards && !if_no_card_rises))
            && (!IsAboutCards || cards.Exists(card => Raises(call, card)))
            && (!needs_letter || (duel?.LeftAtHome == null && Gachas.CanDraw(call)))
            && (free_letter == "" || Gachas.HasFreeDraw(call, free_letter))
            && (!IsAboutSticks || duel == null || (!duel.HadAllSticks && CanGetSticks(call)))
            && (!after_duel || duel != null)
            && (!if_weaker || duel is { WasWeaker: true })
            && (!if_off_temper || duel is { WasOffTemper: true })
            && (!if_gaps || duel is { HadGaps: true })
            && (!if_stronger_at_home || duel is { LeftStrongerAtHome: true })
            && (!if_no_skill || duel is { LongestChain: 0 })
            && (!if_short_chain || duel is { LongestChain: 1 or 2, HadFreeRings: true })
            && (!names_dancer || duel is { WouldGain: true });

        public string MessageFor(Call call, DancedDuel? duel) =>
            names_dancer ? string.Format(message.For(call), NameOf(call, duel!.LeftAtHome!)) : message.For(call);

        static string NameOf(Call call, Card card)
        {
            var person = call.Game.Tables.Card(card.type, card.row.card_id)!.chara_id;
            return call.Game.Tables.All<MasterCharacter.List>(call.Language).Find(row => row.character_id == person)!.title;
        }

        static bool WaitsForStar(Call call, Card card) =>
            card.row.level >= card.row.max_level && Trees.PriceOfNextStar(call, card) != null;

        static bool CanGetSticks(Call call) =>
            call
                .Game.Tables.All<MasterItem.List>()
                .Exists(item =>
                    item.Type == ItemType.Cheering
                    && (call.Player.Look<Items>().Count(item.item_id) > 0 || Shops.CanBuy(call, item.item_id))
                );
    }

    /// <summary>What advice after a duel depends on.</summary>
    /// <param name="Cards">The troupe, dancers and memories.</param>
    /// <param name="Best">The strongest troupe that the player's cards make.</param>
    /// <param name="Power">The troupe's, as the stage counted it.</param>
    /// <param name="WasOffTemper">No dancer had one of the stage's tempers.</param>
    /// <param name="LeftAtHome">Then the player's strongest dancer who has one.</param>
    /// <param name="LongestChain">So many skills were used in a row at most.</param>
    /// <param name="HadFreeRings">The rivals' skills leave time in which all three rings are full and free.</param>
    public sealed record DancedDuel(
        List<Card> Cards,
        List<Card> Best,
        int Power,
        int RivalPower,
        bool WasOffTemper,
        Card? LeftAtHome,
        bool HadAllSticks,
        int LongestChain,
        bool HadFreeRings
    )
    {
        public bool WasWeaker => Power < RivalPower;

        /// <summary>Places stayed empty though there are cards for them.</summary>
        public bool HadGaps => Cards.Count < Best.Count;

        /// <summary>Every place was taken, but others would have had so much more power that no temper of the stage makes up for it.</summary>
        public bool LeftStrongerAtHome => !HadGaps && PowerOf(Best) >= 1.5 * PowerOf(Cards);

        /// <summary>Others would have been a match for the rivals as they are, so nobody needs to be raised.</summary>
        public bool BestWouldDo =>
            (HadGaps || LeftStrongerAtHome) && (double)Power * PowerOf(Best) >= (double)RivalPower * PowerOf(Cards);

        /// <summary>Nobody is advised to spend tokens on cards that others would better replace.</summary>
        public List<Card> ToRaise => HadGaps || LeftStrongerAtHome ? Best : Cards;

        static long PowerOf(List<Card> cards) => cards.Sum(card => card.row.Power);

        /// <summary>The stage adds to what its tempers bring, so equal power is enough to be better there.</summary>
        public bool WouldGain =>
            LeftAtHome is { } dancer && Cards.Exists(card => card.type == dancer.type && card.row.Power <= dancer.row.Power);
    }

    /// <summary>One tip of each type in the player's language. One that tells why a duel was lost comes first: of several, levels that make a difference, then what brings most power, or else the first in the list. The others take turns by the minute.</summary>
    /// <param name="duel">None on the map, where the strongest troupe counts.</param>
    public Tips.List[] TipsFor(Call call, DancedDuel? duel = null)
    {
        var cards = duel?.ToRaise ?? Teams.Strongest(call);
        var helpful = tips.FindAll(tip => tip.Helps(call, cards, duel));
        if (helpful.Exists(tip => (TipTarget)tip.target_type == TipTarget.Cards))
            helpful.RemoveAll(tip => tip.if_no_card_rises);
        return
        [
            .. from same in helpful.GroupBy(tip => tip.target_type)
            let best = same.GroupBy(tip => tip.TellsWhy).MaxBy(tips => tips.Key)!
            orderby best.Key descending
            let tip = best.Key
                ? best.MaxBy(tip => (tip.IsEasyGain(call, cards), tip.GainFor(call, cards)))!
                : best.ElementAt(call.Now.Minute % best.Count())
            select new Tips.List
            {
                message = tip.MessageFor(call, duel),
                target_type = tip.target_type,
                target_id = tip.TargetFor(call, cards),
            },
        ];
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
