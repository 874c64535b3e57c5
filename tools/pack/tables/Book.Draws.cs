namespace Pack.Tables;

partial class Book
{
    sealed class DrawDesign
    {
        public Dictionary<string, double[]> odds = [];
        public int memory_percent;
        public List<Board> boards = [];
        public List<Drawer> drawers = [];
    }

    sealed class Board
    {
        public int id,
            type,
            @event,
            every,
            featured_times;

        /// <summary>The least that ten letters at once hold: a rarity, or "every" so many ones.</summary>
        public string promise = "";
        public string code = "",
            odds = "",
            like = "";

        /// <summary>"people" or "memories" on a board that holds no other cards.</summary>
        public string only = "";
        public string[] featured = [];
        public List<Way> modes = [];
        public List<Gift> counts = [];

        /// <summary>What a letter may hold instead of a card.</summary>
        public List<Gift> things = [];
    }

    /// <summary>One way to open letters of a board.</summary>
    sealed class Way
    {
        public int id,
            max;
        public bool ten,
            free;

        /// <summary>Only cards from this rarity on.</summary>
        public string ticket = "";
        public Dictionary<string, int> cost = [];
    }

    sealed class Gift
    {
        public int at,
            max;
        public bool special;
        public Dictionary<string, int> item = [];
        public string card = "",
            frame = "";

        /// <summary>The card whose scraps it is; max says how many.</summary>
        public string scraps = "";
        public double percent;
    }

    sealed class Drawer
    {
        public int id;
        public string code = "";

        /// <summary>The picture of content/effects that drifts behind it.</summary>
        public string effect = "";
        public Dictionary<string, int> cost = [];
        public List<List<Gift>> boxes = [];
    }

    const int LateLetters = 6,
        FirstThing = 9001;

    static readonly string[] promises = ["", "SR", "SSR", "UR", "every"],
        tickets = ["", "SSR", "UR", "UR+"];

    DrawDesign? drawDesign;

    /// <summary>The event whose board has the card as its great reward, or 0.</summary>
    int EventOf(Card card) =>
        (drawDesign ??= design.Read<DrawDesign>("draws"))
            .boards.Find(board => board.featured.FirstOrDefault() == card.Code)
            ?.@event
        ?? 0;

    int ItemIn(Gift gift) => gift.item.Count == 0 ? 0 : ItemOf(gift.item.Keys.First()).id;

    void AddDraws()
    {
        var draws = design.Read<DrawDesign>("draws");
        foreach (var board in draws.boards.Where(board => board.like != ""))
            Follow(board, draws.boards.Find(other => other.code == board.like) ?? throw design.Unknown("board", board.like));
        Add(
            "gacha",
            draws.boards.Select(
                (board, at) =>
                    new
                    {
                        sec = board.id,
                        gacha_id = board.id,
                        gacha_code = board.code,
                        gacha_type = board.type,
                        gacha_name = design.Name("fortune_boards/" + board.code),
                        sort_no = at + 1,
                        multipul_filter_type = Array.IndexOf(promises, board.promise),
                        message = design.Text("fortune_boards/" + board.code),
                        event_id = board.@event,
                        specify = board.every == 0 ? [] : new[] { new { count = board.every } },
                        mode = board.modes.Select(way => new
                        {
                            mode_id = way.id,
                            mode_type = way.ten ? 2 : 1,
                            gacha_mode_filter_type = Array.IndexOf(tickets, way.ticket),
                            is_free = way.free ? 1 : 0,
                            cost = Cost(way.cost),
                            max_count = way.max,
                        }),
                        lot = Lots(draws, board),
                        count_reward = board.counts.Select(gift => new
                        {
                            need_count = gift.at,
                            item_id = ItemIn(gift),
                            get_count = gift.item.Values.FirstOrDefault(),
                            card_id = gift.card == "" ? 0 : CardOf(gift.card).Id,
                            card_type = gift.card == "" ? 0 : CardOf(gift.card).Type,
                            card_lv = gift.card == "" ? 0 : 1,
                            collection_id = gift.frame == "" ? 0 : FrameEntry(gift.frame),
                        }),
                    }
            )
        );
        Add(
            "box_gacha",
            draws.drawers.Select(drawer => new
            {
                sec = drawer.id,
                box_gacha_id = drawer.id,
                box_gacha_code = drawer.code,
                name = design.Name("fortune_boards/" + drawer.code),
                is_loop = 1,
                effect_type = Flight(drawer.effect),
                texture = drawer.effect,
                cost = Cost(drawer.cost),
                box = drawer.boxes.Select(
                    (box, no) =>
                        new
                        {
                            box_id = drawer.id * 100 + no + 1,
                            box_no = no + 1,
                            reward = box.Select(
                                (gift, i) =>
                                    new
                                    {
                                        reward_id = (drawer.id * 100 + no + 1) * 100 + i + 1,
                                        is_special = gift.special ? 1 : 0,
                                        max_count = gift.max,
                                        item_id = ItemIn(gift),
                                        get_count = gift.item.Values.FirstOrDefault(),
                                        card_id = gift.card == "" ? 0 : CardOf(gift.card).Id,
                                        card_type = gift.card == "" ? 0 : CardOf(gift.card).Type,
                                        card_lv = gift.card == "" ? 0 : 1,
                                        collection_id = 0,
                                        detail = "",
                                    }
                            ),
                        }
                ),
            })
        );
    }

    /// <summary>The same ways and rewards as another board, but its own great card.</summary>
    static void Follow(Board board, Board other)
    {
        board.type = board.type == 0 ? other.type : board.type;
        board.odds = other.odds;
        board.promise = other.promise;
        board.every = other.every;
        board.featured_times = other.featured_times;
        board.featured = board.featured.Length > 0 ? board.featured : other.featured;
        board.modes =
        [
            .. other
                .modes.Where(way => !way.free || board.type != LateLetters)
                .Select(
                    (way, i) =>
                        new Way
                        {
                            id = board.id * 100 + i + 1,
                            max = way.max,
                            ten = way.ten,
                            free = way.free,
                            ticket = way.ticket,
                            cost = way.cost,
                        }
                ),
        ];
        board.counts =
        [
            .. other.counts.Select(gift => new Gift
            {
                at = gift.at,
                item = gift.item,
                card = gift.card == "" ? "" : board.featured[0],
            }),
        ];
    }

    /// <summary>Weights that add up to a million: the share of a rarity, split between people and memories, then among the cards.</summary>
    List<object> Lots(DrawDesign draws, Board board)
    {
        var lots = new List<object>();
        var memories = board.only switch
        {
            "people" => 0,
            "memories" => 100,
            "" => draws.memory_percent,
            _ => throw design.Unknown("kind of card", board.only),
        };
        for (var rarity = 1; rarity <= 5; rarity++)
        {
            var share = draws.odds[board.odds][rarity - 1] * 10_000;
            if (share <= 0)
                continue;
            foreach (var type in new[] { 1, 2 })
            {
                var group = cards.FindAll(card => card.Rarity == rarity && card.Type == type);
                var part = share * (type == 2 ? memories : 100 - memories) / 100;
                double Times(Card card) => board.featured.Contains(card.Code) ? board.featured_times : 1;
                // The promise dialog lists the cards in this order: those that the board is about come first.
                if (part > 0)
                    lots.AddRange(
                        group
                            .OrderByDescending(Times)
                            .Select(card => new
                            {
                                lot_id = board.id * 10_000 + card.Id,
                                weight = Math.Max(1, (int)Math.Round(part * Times(card) / group.Sum(Times))),
                                lot_type = 2,
                                item_id = 0,
                                get_count = 0,
                                card_id = card.Id,
                                card_type = card.Type,
                                card_lv = 1,
                            })
                    );
            }
        }
        lots.AddRange(
            board.things.Select(
                (thing, i) =>
                    new
                    {
                        lot_id = board.id * 10_000 + FirstThing + i,
                        weight = (int)(thing.percent * 10_000),
                        lot_type = 1,
                        item_id = thing.scraps == "" ? ItemIn(thing) : CardOf(thing.scraps).Id + ScrapId,
                        get_count = thing.scraps == "" ? thing.item.Values.First() : thing.max,
                        card_id = 0,
                        card_type = 0,
                        card_lv = 0,
                    }
            )
        );
        return lots;
    }
}
