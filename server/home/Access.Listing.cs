namespace GameServer;

static partial class Access
{
    /// <summary>Chooses the routes that one answer lists: what the player can use now comes first, and what is gone is left out.</summary>
    sealed class Listing(Call call)
    {
        /// <summary>Counted for each kind, so that many duels do not push the shop or the weekly quest off a list.</summary>
        const int MostOfAKind = 12;

        readonly Lazy<Dictionary<int, int>> shopOfOffer = new(() =>
            (
                from shop in call.Game.Tables.All<MasterShop.List>()
                from lineup in shop.lineup
                where Shops.IsOffered(call, lineup) && !Shops.IsReduced(call, shop.lineup, lineup)
                select (lineup.lineup_id, shop.shop_id)
            ).ToDictionary()
        );

        /// <summary>The missions of the orders whose rewards the player has not claimed yet.</summary>
        readonly Lazy<Dictionary<int, MissionState>> missionOfOrder = new(() =>
            (
                from state in MissionState.All(call)
                where state.IsShown
                from order in state.Master.order
                where !state.IsReceived(order)
                select (order.order_id, state)
            ).ToDictionary()
        );

        public TargetAccess.Target.Access[] Of(IEnumerable<Route> routes) =>
            [
                .. routes
                    .Where(IsListed)
                    .Select(route => (Route: route, IsAble: IsAble(route)))
                    .OrderBy(row => !row.IsAble)
                    .DistinctBy(row => LabelOf(row.Route))
                    .GroupBy(row => row.Route.Kind)
                    .SelectMany(kind => kind.Take(MostOfAKind))
                    .OrderBy(row => !row.IsAble)
                    .Select(row => new TargetAccess.Target.Access
                    {
                        access_type = (int)row.Route.Kind,
                        id = row.Route.Id,
                        is_able = row.IsAble ? 1 : 0,
                    }),
            ];

        /// <summary>Equal for rows that would read alike: they name only the shop, or a weekly quest's place and difficulty.</summary>
        (TaAccessType Kind, int Place, int Difficulty) LabelOf(Route route) =>
            route.Kind switch
            {
                TaAccessType.ShopLineup => (route.Kind, shopOfOffer.Value[route.Id], 0),
                TaAccessType.WeekQuest => (route.Kind, WeekQuestOf(route).location_id, WeekQuestOf(route).difficulty_type),
                _ => (route.Kind, route.Id, 0),
            };

        MasterWeekQuest.List WeekQuestOf(Route route) => call.Game.Tables.Get<MasterWeekQuest.List>(route.Id);

        bool IsListed(Route route) =>
            route.Kind switch
            {
                TaAccessType.Gacha => Gachas.IsShown(call, call.Game.Tables.Find<MasterGacha.List>(route.Id)!),
                TaAccessType.ShopLineup => shopOfOffer.Value.ContainsKey(route.Id),
                TaAccessType.Mission => missionOfOrder.Value.ContainsKey(route.Order),
                TaAccessType.Ranking => Events.IsInTime(call, route.Id),
                _ => true,
            };

        bool IsAble(Route route) =>
            route.Kind switch
            {
                TaAccessType.Part => QuestMap.IsOpen(call, QuestMap.Get(call, route.Id)),
                TaAccessType.WeekQuest => WeekQuests.IsPlayable(call, WeekQuestOf(route)),
                TaAccessType.Mission => !missionOfOrder.Value[route.Order].IsLocked,
                TaAccessType.Hunt => Events.IsRunning(call, route.Id),
                _ => true,
            };
    }
}
