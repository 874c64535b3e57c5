namespace KITRA.Debug;

using KITRA.App;

// Compares what the game believes the player owns with the server's accounts.
public sealed partial class Drive
{
    IEnumerator GoHomeAndCompareBalances()
    {
        // A call on its way may have changed the accounts already, and one that failed waits for a tap.
        do
        {
            for (var home = GoHome(); home.MoveNext(); )
                yield return home.Current;
        } while (NetworkManager.IsConnecting && !IsOnGuidedRoad);
        if (IsOnGuidedRoad || LocalServer.Running is not { } server)
            yield break;

        var accounts = server.ReadBalances(NetworkManager.PlayerId);
        var items = ItemDataManager.items.Where(item => item.ItemType != (int)ItemType.Ap);
        var levels = CardDataManager
            .chara.Select(card => (card.charaCard.card_id, card.charaCard.level))
            .Concat(CardDataManager.memory.Select(card => (card.memoryCard.card_id, card.memoryCard.level)));
        ThrowIfDifferent("item", items.Select(item => (item.ItemId, item.TotalCount)), accounts.Items);
        ThrowIfDifferent(
            "scrap",
            CardDataManager.fragment.Select(row => (row.fragment.item_id, row.fragment.have_num)),
            accounts.Fragments
        );
        ThrowIfDifferent("the level of card", levels, accounts.CardLevels);
        // The next one may be due on one side only.
        var ap = ItemDataManager.ApTotalCount;
        if (Math.Abs(ap - accounts.Ap) > 1)
            throw new DriveException($"there are {ap} AP in the game, {accounts.Ap} on the server");
    }

    static void ThrowIfDifferent(string what, IEnumerable<(int Id, int Count)> rows, Dictionary<int, int> onServer)
    {
        var inGame = rows.ToDictionary();
        foreach (var id in inGame.Keys.Union(onServer.Keys))
            if (inGame.GetValueOrDefault(id) != onServer.GetValueOrDefault(id))
                throw new DriveException(
                    $"{what} {id} is {inGame.GetValueOrDefault(id)} in the game, {onServer.GetValueOrDefault(id)} on the server"
                );
    }
}
