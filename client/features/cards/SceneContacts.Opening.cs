namespace KITRA.SceneContacts;

using KITRA.SceneHome;
using KITRA.SceneHome.App;
using VemraUtil.Scene;
using Splash = KITRA.SplashScreen.SplashScreenManager.TextureType;

/// <summary>A card's tree, to arrive at the node that gives a reward, or at the one that lets the card bloom.</summary>
public sealed record TreeGoal(int CardId, int CollectionId = 0, bool IsBloom = false);

/// <summary>What a dialog does around a visit to a tree: once the app covers it, and when the player goes back or home.</summary>
public sealed record TreeDetour(Action Begun, Action Back, Action Home);

/// <summary>The card app opens on the details of a card, the dialog of scraps, or a tree; by itself on the collection.</summary>
public sealed record ContactsOpening : AppOpening
{
    public int ScrapsItemId { get; init; }
    public TreeGoal? Tree { get; init; }
    public TreeDetour? Detour { get; init; }
}

// The ways in that take more than a card.
public sealed partial class SceneContacts
{
    public static void OpenOnCardParts(int itemId) =>
        AppSceneManager.LoadAppScene(SceneId.SceneContacts, null, opening: new ContactsOpening { ScrapsItemId = itemId });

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
                AppSceneManager.LoadAppScene(
                    SceneId.SceneContacts,
                    Splash.CARD,
                    opening: new ContactsOpening { Tree = goal, Detour = detour }
                );
        }
    }
}
