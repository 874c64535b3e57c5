namespace KITRA.SceneContacts;

using Engine;

// Stand-in for cards: nobody reads the list yet.
/// <summary>How the growth tree was entered, and what to bring back afterwards.</summary>
public static partial class EnhanceTreeOption
{
    /// <summary>The dialogs that were open when the tree was entered.</summary>
    public static readonly List<Node> preModal = [];
}
