namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;

/// <summary>What a player pays and gains, as notes such as "item 3 -500". Tests compare them with what was promised.</summary>
static class Purse
{
    public const int Gem = 1,
        Money = 3,
        Scrap = 4,
        Ap = 5;

    public static (string, int) Item(int id, int count) => ($"item {id}", count);

    public static (string, int) Level(int card, int count) => ($"level of card {card}", count);

    public static (string, int) Skill(int card, int count) => ($"skill of card {card}", count);

    public static (string, int) Bond(int student, int points) => ($"bond with {student}", points);

    /// <summary>The player's own.</summary>
    public static (string, int) Experience(int points) => ("experience", points);

    /// <summary>Something to wear, a frame, a picture…</summary>
    public static (string, int) Entry(int id) => ($"entry {id}", 1);

    /// <summary>What a present, a stamp or a point reward names in an answer.</summary>
    public static IEnumerable<(string, int)> Goods(JsonNode row) =>
        [
            .. row["reward_item"]!.AsArray().Select(item => Item((int)item!["item_id"]!, (int)item["count"]!)),
            .. row["reward_collection"]!.AsArray().Select(entry => Entry((int)entry!["collection_id"]!)),
            .. (int)row["card_id"]! is > 0 and var card ? [Level(card, (int)row["card_lv"]!)] : Array.Empty<(string, int)>(),
        ];

    /// <summary>All that a deed has changed.</summary>
    public static async Task<string[]> Changes(this Host host, PlainClient player, Func<Task> deed)
    {
        var before = All(host.ReadBalances(player.PlayerId));
        await deed();
        var after = All(host.ReadBalances(player.PlayerId));
        return Owed(after.Concat(before.Select(thing => (thing.What, -thing.Count))));
    }

    /// <summary>The same notes of what was promised; a thing may be named several times.</summary>
    public static string[] Owed(params IEnumerable<(string What, int Count)> promised) =>
        [
            .. from thing in promised
            group thing.Count by thing.What into counts
            let sum = counts.Sum()
            where sum != 0
            orderby counts.Key
            select $"{counts.Key} {sum:+#;-#}",
        ];

    static IEnumerable<(string What, int Count)> All(Balances balances) =>
        [
            .. balances.Items.Concat(balances.Fragments).Append(new(Ap, balances.Ap)).Select(one => Item(one.Key, one.Value)),
            .. balances.CardLevels.Select(one => Level(one.Key, one.Value)),
            .. balances.CardSkills.Select(one => Skill(one.Key, one.Value)),
            .. balances.Bonds.Select(one => Bond(one.Key, one.Value)),
            .. balances.Entries.Select(Entry),
            Experience(balances.Experience),
        ];
}
