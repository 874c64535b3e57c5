namespace KITRA.SceneContacts;

using KITRA.Network.Response;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>The icon and the words of each kind of node.</summary>
static class NodeLook
{
    const int LevelCap = 8;

    public static Sprite? HiddenIcon => Icon((int)NodeType.hide, 1);
    public static Sprite? LevelCapIcon => Icon(LevelCap, 1);

    public static MasterCollection.List? Collection(this TreeNode node) =>
        ResponseCache.MetaGetData?.GetCollection(node.collection_id);

    /// <summary>0 for an unknown collection.</summary>
    public static CollectionType RewardType(this TreeNode node) => (CollectionType)(node.Collection()?.collection_type ?? 0);

    public static Sprite? RewardIcon(CollectionType type) => Icon((int)NodeType.reward, (int)type);

    public static Sprite? Icon(TreeNode node) =>
        node.Kind() switch
        {
            NodeType.enhance => node.sin_bonus is [var bonus, ..] ? Icon(node.node_type, bonus.sin) : HiddenIcon,
            NodeType.reward => RewardIcon(node.RewardType()),
            NodeType.start or NodeType.rankup or NodeType.blooming or NodeType.item => Icon(node.node_type, 1),
            _ => HiddenIcon,
        };

    public static string Label(TreeNode node) =>
        node.Kind() switch
        {
            NodeType.enhance when node.sin_bonus is [var bonus, ..] => $"+{bonus.bonus_count:#,0}",
            NodeType.reward => RewardName(node.RewardType()),
            NodeType.rankup => LocalizeManager.Get("CONTACTS_TREE_RANKUP_MASS"),
            NodeType.blooming => LocalizeManager.Get("CONTACTS_TREE_BLOOMING_MASS"),
            NodeType.item => LocalizeManager.Get("CONTACTS_TREE_REWARD_MASS8"),
            _ => "",
        };

    public static string Need(TreeNode node) =>
        node.need_level > 0 ? LocalizeManager.Format("CONTACTS_TREE_NEED_LEVEL", node.need_level)
        : node.need_skill_level > 0 ? LocalizeManager.Format("CONTACTS_TREE_NEED_SKILL_LEVEL", node.need_skill_level)
        : "";

    // Text 8 is the one for items, so from films on a text's number is its type's plus 1.
    static string RewardName(CollectionType type) =>
        LocalizeManager.Get($"CONTACTS_TREE_REWARD_MASS{(int)type + (type >= CollectionType.Movie ? 1 : 0)}");

    static Sprite? Icon(int kind, int number) => Assets.Sprite($"Contacts/icon_mass/Mass_Tree_{kind:D2}_{number:D2}");
}
