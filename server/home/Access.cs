namespace GameServer;

/// <summary>Where cards, items and dress-up entries can be got: the answer to "how do I get this?".</summary>
static partial class Access
{
    const int Card = 1,
        Item = 2,
        Collection = 3;
    const int Gacha = 1,
        PartDrop = 2,
        Lineup = 3,
        Mission = 5,
        Hunt = 6,
        Ranking = 7,
        Present = 8,
        LoginBonus = 9,
        Week = 10;

    sealed record Route(int Kind, int Id);

    sealed class Index : Dictionary<(int Target, int Id), List<Route>>
    {
        public void Add(int target, int id, int kind, int route)
        {
            if (id <= 0)
                return;
            if (!TryGetValue((target, id), out var routes))
            {
                routes = [];
                this[(target, id)] = routes;
            }
            if (!routes.Contains(new Route(kind, route)))
                routes.Add(new Route(kind, route));
        }

        public void Add(Reward reward, int kind, int route)
        {
            Add(Card, reward.card_id, kind, route);
            Add(Item, reward.item_id, kind, route);
            Add(Collection, reward.collection_id, kind, route);
        }
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getTargetAccess"] = GetTarget;
        routes["info/viewReview"] = call =>
        {
            call.Player.Get<User>().is_review = 1;
            return new() { ["target_access"] = Of(call, []) };
        };
    }

    static Index IndexOf(Game game) =>
        game.Remember(() =>
        {
            var index = new Index();
            foreach (var gacha in game.Tables.All<GachaMaster>())
            foreach (var lot in gacha.lot)
                index.Add(
                    lot.lot_type == GachaMaster.Card ? Card : Item,
                    lot.lot_type == GachaMaster.Card ? lot.card_id : lot.item_id,
                    Gacha,
                    gacha.gacha_id
                );
            var battle = game.Rules.Get<BattleRules>("battle");
            foreach (var part in QuestMap.All(game).Values.Where(part => part.Stage != null))
            foreach (var (_, item) in battle.DropsOf(game, part))
                index.Add(Item, item, PartDrop, part.Id);
            var shelves = game.Tables.All<ShopMaster>().Where(shop => shop.shop_type != ShopMaster.Surprises);
            foreach (var lineup in shelves.SelectMany(shop => shop.lineup))
            foreach (var reward in lineup.Rewards)
                index.Add(reward, Lineup, lineup.lineup_id);
            foreach (var mission in game.Tables.All<MissionTab>().SelectMany(tab => tab.mission))
            foreach (var order in mission.order)
            {
                foreach (var reward in order.reward_item.Concat(order.reward_collection))
                    index.Add(reward, Mission, mission.mission_id);
                index.Add(Card, order.card_id, Mission, mission.mission_id);
                index.Add(Collection, order.collection_id, Mission, mission.mission_id);
            }
            foreach (var quest in game.Tables.All<WeekQuestMaster>())
            foreach (var reward in quest.reward)
                index.Add(reward, Week, quest.week_quest_id);
            foreach (var item in game.Tables.All<EventItemMaster>())
            {
                index.Add(Item, item.item_id, Hunt, item.event_id);
                foreach (var hunt in game.Rules.Get<EventRules>("event").hunt.Where(hunt => hunt.event_id == item.event_id))
                    index.Add(hunt.reward.For(game), Hunt, item.event_id);
                foreach (var band in game.Rules.Get<EventRules>("event").ranking)
                foreach (var prize in band.PrizesIn(game, item.event_id))
                    index.Add(prize, Ranking, item.event_id);
            }
            foreach (var bonus in game.Rules.Get<List<LoginBonusRule>>("login_bonus"))
            foreach (var day in bonus.login_bonus_type == LoginBonusRule.Normal ? bonus.days : [])
                index.Add(day.For(game), LoginBonus, bonus.login_bonus_id);
            return index;
        });

    /// <summary>What waits in the player's post box.</summary>
    static Index InPost(Call call)
    {
        var index = new Index();
        foreach (var present in Presents.Of(call).All)
            index.Add(present.reward, Present, 0);
        return index;
    }

    static IEnumerable<(int Target, int Id)> Everything(Call call) => IndexOf(call.Game).Keys.Concat(InPost(call).Keys);

    static object Record(Call call, IEnumerable<(int Target, int Id)> targets)
    {
        var index = IndexOf(call.Game);
        var listing = new Listing(call);
        var presents = InPost(call);
        IEnumerable<Route> RoutesTo((int, int) target) =>
            [.. presents.GetValueOrDefault(target) ?? [], .. index.GetValueOrDefault(target) ?? []];
        return new
        {
            target = targets
                .Distinct()
                .Where(target => RoutesTo(target).Any())
                .Select(target => new
                {
                    target_type = target.Target,
                    id = target.Id,
                    access = listing.Of(RoutesTo(target)),
                }),
        };
    }

    public static object Of(Call call, IEnumerable<int> items) => Record(call, items.Select(item => (Item, item)));

    /// <summary>Featured cards with the ways to them.</summary>
    public static object Appeal(Call call, IEnumerable<int> cards)
    {
        var shown = cards.Distinct().Take(6).ToList();
        var scraps = call.Game.Tables.All<MasterFragment.List>().Where(row => shown.Contains(row.card_id));
        return new
        {
            list = shown.Select(
                (card, i) =>
                    new
                    {
                        id = card,
                        movie_still_type = StillTypeOf(call.Game.Tables, card),
                        sort_no = i + 1,
                        release = "",
                        close = "",
                    }
            ),
            target_access = Record(call, shown.Select(card => (Card, card)).Concat(scraps.Select(row => (Item, row.item_id)))),
        };
    }

    /// <summary>How the first of a card's moving stills plays; 0 for a card without one.</summary>
    static int StillTypeOf(Tables tables, int card) =>
        tables
            .All<MasterMovieStill.List>()
            .Find(still => tables.Find<MasterCollection.List>(still.collection_id)?.card_id == card)
            ?.movie_still_type
        ?? 0;

    public static object OfCollections(Call call) => Record(call, Everything(call).Where(key => key.Target == Collection));

    /// <summary>Routes to the profile icons and to the cards that bring them.</summary>
    public static object OfIcons(Call call) =>
        Record(
            call,
            call.Game.Tables.All<MasterCollection.List>()
                .Where(entry => entry.collection_type == CollectionType.Icon)
                .SelectMany(icon => new[] { (Collection, icon.collection_id), (Card, icon.card_id) })
        );

    /// <summary>Routes for one card (its pieces and what its tree needs), or for everything when none is named.</summary>
    static Answer GetTarget(Call call)
    {
        var id = call.Int("card_id");
        var tables = call.Game.Tables;
        var targets =
            id == 0
                ? Everything(call)
                : tables
                    .All<MasterFragment.List>()
                    .Where(row => row.card_id == id)
                    .Select(row => (Item, row.item_id))
                    .Concat(
                        tables
                            .All<MasterItem.List>()
                            .Where(item => item.item_type == ItemType.Tree)
                            .Select(item => (Item, item.item_id))
                    )
                    .Append((Item, ItemId.Exchange))
                    .Append((Card, id));
        return new() { ["target_access"] = Record(call, targets) };
    }
}
