namespace GameServer;

/// <summary>A player's counts by id, for tests that compare a client with the accounts. AP stands apart, since it grows between calls.</summary>
public sealed record Balances(Dictionary<int, int> Items, Dictionary<int, int> Fragments, Dictionary<int, int> CardLevels, int Ap)
{
    internal static Balances Of(Player player, Game game) =>
        new(
            player
                .Look<Items>()
                .Owned.Values.Where(item => item.id != ItemId.Ap)
                .ToDictionary(item => item.id, item => item.Total),
            player.Look<Fragments>().All.ToDictionary(fragment => fragment.item_id, fragment => fragment.have_num),
            player.Look<Cards>().All.ToDictionary(card => card.row.card_id, card => card.row.level),
            GameServer.Ap.CountNow(player, game)
        );
}
