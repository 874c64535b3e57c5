/*
 * Fills the dialog from one tree node: a reward node with a collection shows its picture and
 * title, any other the joined names of its items. Set clears what the last node left behind and
 * must come before the taps, which lead to OpenPresent and then to Close.
 */
namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Common.Item;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>A node's reward in a box: the first tap opens it, the second closes the dialog.</summary>
public sealed class ContactsPresentModal : ContactsDialog
{
    public required RewardPicture picture;
    public required Text nameText;
    public required Node itemRootObj;
    public required ClipPlayer box;
    bool isOpened;

    /// <summary>False if the node has nothing to show.</summary>
    public bool Set(TreeNode data, int charaId)
    {
        isOpened = false;
        // Destroying a child may change the list being walked, so the loop runs over a copy.
        foreach (var child in itemRootObj.Children.ToArray())
            child.Destroy();
        var collection = data.Kind() == NodeType.reward ? data.Collection() : null;
        picture.Node.Active = collection != null;
        if (collection != null)
            picture.Show(collection, charaId);
        // AddItem also builds the icons, and Select is lazy: ToList runs it exactly once per
        // reward. OfType drops the nulls of unknown items.
        var names = data.reward.Select(AddItem).OfType<string>().ToList();
        SetText(nameText, collection == null ? string.Join(" / ", names) : CollectionIcons.TitleOf(collection.collection_id));
        // A reward node counts even without a collection or a known item.
        return data.Kind() == NodeType.reward || names.Count > 0;
    }

    protected override void OutsideModalClick()
    {
        if (isOpened)
            Close();
        else
            OpenPresent();
    }

    void OpenPresent()
    {
        isOpened = true;
        SePlayer.PlaySE(SeId.DecideSmall, false);
        box.Play("Present_Open");
    }

    /// <summary>Gives the item's name, or null for an unknown one.</summary>
    string? AddItem(TreeNode.Reward reward)
    {
        if (ResponseCache.MetaGetData!.GetItem(reward.item_id) is not { } item)
            return null;
        if (item.item_type == (int)ItemType.CardFragment)
            Templates.Load<CardPartsSUI>("ui/CardPartsS", itemRootObj)!.Init(reward.item_id, getCount: reward.get_count);
        else
            Templates.Load<ItemSUI>("ui/Item", itemRootObj)!.Init(reward.item_id, reward.get_count);
        return item.title;
    }
}
