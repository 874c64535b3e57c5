namespace GameServer;

/// <summary>
/// What a player has, by id, for tests that compare it with what the game shows or has promised. AP stands apart, since it
/// grows between calls.
/// </summary>
public sealed record Balances(
    Dictionary<int, int> Items,
    Dictionary<int, int> Fragments,
    Dictionary<int, int> CardLevels,
    Dictionary<int, int> CardSkills,
    Dictionary<int, int> Bonds,
    HashSet<int> Entries,
    int Experience,
    int Ap
)
{
    internal static Balances Of(Player player, Game game) =>
        new(
            player
                .Look<Items>()
                .Owned.Values.Where(item => item.id != ItemId.Ap)
                .ToDictionary(item => item.id, item => item.Total),
            player.Look<Fragments>().All.ToDictionary(fragment => fragment.item_id, fragment => fragment.have_num),
            player.Look<Cards>().All.ToDictionary(card => card.row.card_id, card => card.row.level),
            player.Look<Cards>().All.ToDictionary(card => card.row.card_id, card => card.row.skill_level),
            player.Look<Bonds>().All.ToDictionary(bond => bond.Key, bond => bond.Value.lp),
            [.. player.Look<Wardrobe>().Owned.Keys],
            player.Look<User>().rp,
            GameServer.Ap.CountNow(player, game)
        );
}
