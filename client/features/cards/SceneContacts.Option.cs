namespace KITRA.SceneContacts;

public sealed partial class SceneContacts
{
    public static readonly Option option = new();

    /// <summary>What the card app shows when it opens next.</summary>
    public sealed class Option
    {
        /// <summary>Item id of the scraps to select, 0 for none.</summary>
        public int SelectCardPartsItemId;
    }

    /// <summary>Opens the card app on the scraps of one card.</summary>
    public static void OpenOnCardParts(int itemId)
    {
        option.SelectCardPartsItemId = itemId;
        SceneHome.App.AppSceneManager.LoadAppScene(SceneId.SceneContacts, null);
    }
}
