namespace KITRA.SceneContacts;

using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>Fetches the growth trees of the player's cards.</summary>
public static class CardTrees
{
    /// <summary>Has the <see cref="CardTree"/> as its result once tree and layout are there, else tells the player why not.</summary>
    public static IEnumerator Fetch(int cardId, bool isLoadingView)
    {
        if (AnyCard.Owned(cardId) is not { } card)
            yield break;
        yield return ContactsApiManager.Covered(Load(card), isLoadingView);
        if (StoredTreeOf(cardId) is not { } tree)
            yield break;
        if (tree.is_open != 1)
            Words.Toast("CONTACTS_QUEST_LIMIT");
        else if (EnhanceTreeCsvManager.enhanceTreePosData.Count == 0)
            Words.Toast("NETWORK_00003");
        else
            yield return new Outcome(tree);
    }

    /// <summary>Asks again for the prices of the tree in view and writes them into its nodes. The outcome is true only if they came.</summary>
    public static IEnumerator RenewPrices(int cardId)
    {
        var shown = StoredTreeOf(cardId);
        yield return ContactsApiManager.CardGetTree(cardId, isLoadingView: true);
        if (shown == null || StoredTreeOf(cardId) is not { } latest || latest == shown)
            yield break;
        foreach (var node in latest.tree)
            shown.NodeNo(node.node_no)?.money = node.money;
        ResponseCache.CardGetTree!.card_tree = shown;
        yield return Outcome.True;
    }

    static IEnumerator Load(AnyCard card)
    {
        yield return EnhanceTreeCsvManager.LoadCsv(card.TreeCode);
        TargetAccessManager.Send(SceneType.AddressTree, card.CardId);
        yield return Wait.While(NetworkManager.ExistQueue<CardGetTree>);
        // The stored answer may be another card's: nobody asked for this one, or the call failed.
        if (StoredTreeOf(card.CardId) == null)
            yield return ContactsApiManager.CardGetTree(card.CardId, isLoadingView: false);
    }

    static CardTree? StoredTreeOf(int cardId) =>
        ResponseCache.CardGetTree?.card_tree is { } tree && tree.card_id == cardId ? tree : null;
}
