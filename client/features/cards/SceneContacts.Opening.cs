namespace KITRA.SceneContacts;

using KITRA.SceneHome.App;
using VemraUtil.Scene;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>A card's tree, to arrive at the node that gives a reward, or at the one that lets the card bloom.</summary>
public sealed record TreeGoal(int CardId, int CollectionId = 0, bool IsBloom = false);

/// <summary>What a dialog does around a visit to a tree: once the app covers it, and when the player goes back or home.</summary>
public sealed record TreeDetour(Action Begun, Action Back, Action Home);

/// <summary>What the card app shows first; by itself the collection. Ids are 0 for none.</summary>
public sealed record Opening
{
    /// <summary>The card whose details open.</summary>
    public int CardId { get; init; }

    /// <summary>The scraps whose dialog opens.</summary>
    public int ScrapsItemId { get; init; }
    public TreeGoal? Tree { get; init; }
    public TreeDetour? Detour { get; init; }
}

// Whoever opens the app says with what.
public sealed partial class SceneContacts
{
    static Opening opening = new();

    /// <summary>The app opens on this card when it is loaded next; 0 for the collection.</summary>
    public static void OpenNextOn(int cardId) => opening = new() { CardId = cardId };

    /// <summary>The same for the dialog of these scraps, over their tab.</summary>
    public static void OpenNextOnScraps(int itemId) => opening = new() { ScrapsItemId = itemId };

    /// <summary>Without an opening picture the app comes behind that of the present screen.</summary>
    public static void Open(Opening first, Splash? splash = null)
    {
        opening = first;
        if (splash is { } picture)
            AppSceneManager.LoadAppScene(SceneId.SceneContacts, picture);
        else
            AppSceneManager.LoadAppScene(SceneId.SceneContacts, null);
    }

    public static void OpenOnCardParts(int itemId) => Open(new() { ScrapsItemId = itemId });

    /// <summary>Opens the app over the present screen, if the player's card has a tree to show.</summary>
    public static void OpenOnTree(TreeGoal goal, TreeDetour? detour = null)
    {
        SceneManager.StartCoroutineByInstance(ContactsApiManager.CardGetTree(goal.CardId, isLoadingView: false));
        SceneManager.StartCoroutineByInstance(OpenOnceFetched());

        IEnumerator OpenOnceFetched()
        {
            var fetch = CardTrees.Fetch(goal.CardId, isLoadingView: true);
            yield return fetch;
            if (fetch.HasResult())
                Open(new() { Tree = goal, Detour = detour }, Splash.CARD);
        }
    }

    public static void ResetOption()
    {
        opening = new();
        EnhanceTreeCsvManager.Reset();
    }

    static Opening TakeOpening()
    {
        var first = opening;
        opening = new();
        return first;
    }
}
