namespace GameServer;

/// <summary>Where cards, items and dress-up entries can be got: the answer to "how do I get this?".</summary>
static partial class Access
{
    /// <param name="Order">Of a mission, the order that gives the thing.</param>
    sealed record Route(TaAccessType Kind, int Id, int Order = 0);

    sealed class Index : Dictionary<(TaTargetType Target, int Id), List<Route>>
    {
        public void Add(TaTargetType target, int id, TaAccessType kind, int route, int order = 0)
        {
            if (id <= 0)
                return;
            if (!TryGetValue((target, id), out var routes))
            {
                routes = [];
                this[(target, id)] = routes;
            }
            if (!routes.Contains(new Route(kind, route, order)))
                routes.Add(new Route(kind, route, order));
        }

        public void Add(Reward reward, TaAccessType kind, int route, int order = 0)
        {
            Add(TaTargetType.Card, reward.card_id, kind, route, order);
            Add(TaTargetType.Item, reward.item_id, kind, route, order);
            Add(TaTargetType.Collection, reward.collection_id, kind, route, order);
        }
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getTargetAccess"] = GetTarget;
        routes["info/viewReview"] = call =>
        {
            call.Player.Get<User>().is_review = 1;
            return new() { Of(call, []) };
        };
    }

    static Index IndexOf(Game game) =>
        game.Remember(() =>
        {
            var index = new Index();
            // They come first: what they name is sure, while letters and duels only may bring it.
            foreach (var quest in game.Tables.All<MasterWeekQuest.List>())
            foreach (var reward in quest.reward)
                index.Add(TaTargetType.Item, reward.item_id, TaAccessType.WeekQuest, quest.week_quest_id);
            foreach (var gacha in game.Tables.All<MasterGacha.List>())
            foreach (var lot in gacha.lot)
                index.Add(
                    lot.IsCard ? TaTargetType.Card : TaTargetType.Item,
                    lot.IsCard ? lot.card_id : lot.item_id,
                    TaAccessType.Gacha,
                    gacha.gacha_id
                );
            var battle = game.Rules.Get<BattleRules>("battle");
            foreach (var part in QuestMap.All(game).Values.Where(part => part.Stage != null))
            foreach (var (_, item) in battle.DropsOf(game, part))
                index.Add(TaTargetType.Item, item, TaAccessType.Part, part.Id);
            // What comes only as a surprise offer has no shelf in the shop.
            var shelves = game.Tables.All<MasterShop.List>().Where(shop => shop.shop_type != (int)ShopType.GuerillaSale);
            foreach (var lineup in shelves.SelectMany(shop => shop.lineup))
            foreach (var reward in lineup.Rewards)
                index.Add(reward, TaAccessType.ShopLineup, lineup.lineup_id);
            foreach (var mission in game.Tables.All<MasterMission.Tab>().SelectMany(tab => tab.mission))
            foreach (var order in mission.order)
            foreach (var reward in Missions.RewardsOf(order))
                index.Add(reward, TaAccessType.Mission, mission.mission_id, order.order_id);
            foreach (var item in game.Tables.All<MasterEventItem.List>())
            {
                index.Add(TaTargetType.Item, item.item_id, TaAccessType.Hunt, item.event_id);
                foreach (var hunt in game.Rules.Get<EventRules>("event").hunt.Where(hunt => hunt.event_id == item.event_id))
                    index.Add(hunt.reward.For(game), TaAccessType.Hunt, item.event_id);
                foreach (var band in game.Rules.Get<EventRules>("event").ranking)
                foreach (var prize in band.PrizesIn(game, item.event_id))
                    index.Add(prize, TaAccessType.Ranking, item.event_id);
            }
            foreach (var bonus in game.Rules.Get<List<LoginBonusRule>>("login_bonus"))
            foreach (var day in bonus.login_bonus_type == LoginBonusType.Normal ? bonus.days : [])
                index.Add(day.For(game), TaAccessType.LoginBonus, bonus.login_bonus_id);
            return index;
        });

    /// <summary>What waits in the player's post box.</summary>
    static Index InPost(Call call)
    {
        var index = new Index();
        foreach (var present in Presents.Of(call).All)
            index.Add(present.reward, TaAccessType.Present, 0);
        return index;
    }

    static IEnumerable<(TaTargetType Target, int Id)> Everything(Call call) => IndexOf(call.Game).Keys.Concat(InPost(call).Keys);

    /// <summary>The routes to each target; those of the event, if one is given, come before the others.</summary>
    static TargetAccess Record(Call call, IEnumerable<(TaTargetType Target, int Id)> targets, int? eventId = null)
    {
        var index = IndexOf(call.Game);
        var listing = new Listing(call);
        var presents = InPost(call);
        IEnumerable<Route> RoutesTo((TaTargetType, int) target) =>
            [.. presents.GetValueOrDefault(target) ?? [], .. index.GetValueOrDefault(target) ?? []];
        return new()
        {
            target =
            [
                .. targets
                    .Distinct()
                    .Where(target => RoutesTo(target).Any())
                    .Select(target => new TargetAccess.Target
                    {
                        target_type = (int)target.Target,
                        id = target.Id,
                        access = listing.Of(RoutesTo(target).OrderBy(route => !IsOfEvent(call, route, eventId))),
                    }),
            ],
        };
    }

    static bool IsOfEvent(Call call, Route route, int? eventId) =>
        route.Kind switch
        {
            TaAccessType.Gacha => call.Game.Tables.Get<MasterGacha.List>(route.Id).event_id == eventId,
            TaAccessType.Hunt or TaAccessType.Ranking => route.Id == eventId,
            _ => false,
        };

    public static TargetAccess Of(Call call, IEnumerable<int> items) =>
        Record(call, items.Select(item => (TaTargetType.Item, item)));

    /// <summary>Featured cards with the ways to them; an event that features them names its own first.</summary>
    public static AppealCard Appeal(Call call, IEnumerable<int> cards, int? eventId = null)
    {
        var shown = cards.Distinct().Take(6).ToList();
        var scraps = call.Game.Tables.All<MasterFragment.List>().Where(row => shown.Contains(row.card_id));
        return new()
        {
            list =
            [
                .. shown.Select(
                    (card, i) =>
                        new AppealCard.List
                        {
                            id = card,
                            movie_still_type = StillTypeOf(call.Game.Tables, card),
                            sort_no = i + 1,
                        }
                ),
            ],
            target_access = Record(
                call,
                shown.Select(card => (TaTargetType.Card, card)).Concat(scraps.Select(row => (TaTargetType.Item, row.item_id))),
                eventId
            ),
        };
    }

    /// <summary>How the first of a card's moving stills plays; 0 for a card without one.</summary>
    static int StillTypeOf(Tables tables, int card) =>
        tables
            .All<MasterMovieStill.List>()
            .Find(still => tables.Find<MasterCollection.List>(still.collection_id)?.card_id == card)
            ?.movie_still_type
        ?? 0;

    public static TargetAccess OfCollections(Call call) =>
        Record(call, Everything(call).Where(key => key.Target == TaTargetType.Collection));

    /// <summary>Routes to the profile icons and to the cards that bring them.</summary>
    public static TargetAccess OfIcons(Call call) =>
        Record(
            call,
            call.Game.Tables.All<MasterCollection.List>()
                .Where(entry => entry.Type == CollectionType.Icon)
                .SelectMany(icon => new[] { (TaTargetType.Collection, icon.collection_id), (TaTargetType.Card, icon.card_id) })
        );

    /// <summary>Routes for one card (its pieces and what its tree needs), or for everything when none is named.</summary>
    static Answer GetTarget(Call call)
    {
        var id = call.Read<InfoGetTargetAccessRequest>().card_id;
        var tables = call.Game.Tables;
        var targets =
            id == 0
                ? Everything(call)
                : tables
                    .All<MasterFragment.List>()
                    .Where(row => row.card_id == id)
                    .Select(row => (TaTargetType.Item, row.item_id))
                    .Concat(
                        tables
                            .All<MasterItem.List>()
                            .Where(item => item.Type == ItemType.ContactsTree)
                            .Select(item => (TaTargetType.Item, item.item_id))
                    )
                    .Append((TaTargetType.Item, ItemId.Exchange))
                    .Append((TaTargetType.Card, id));
        return new() { Record(call, targets) };
    }
}
