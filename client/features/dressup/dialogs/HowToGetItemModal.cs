namespace KITRA.SceneZevevida.Modal;

using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneContacts;

/// <summary>A locked item and the tree of the card that brings it. It needs no list of places from the server.</summary>
public sealed class HowToGetItemModal : ReusableModal
{
    public required RewardPicture itemIconImage;
    public required Text itemNameText;
    public required Engine.Button getTreeButton;

    MasterCollection.List itemParam = null!;

    /// <summary>Shows the item, and ends when the dialog is closed.</summary>
    public IEnumerator Set(MasterCollection.List collection, int charaId)
    {
        itemParam = collection;
        itemIconImage.Show(collection, charaId);
        itemNameText.Value = collection.title;
        SetButtonListener(getTreeButton, OnClickCardTree);
        return Run();
    }

    void OnClickCardTree()
    {
        if (IsFinished)
            return;
        var isOwned = itemParam.IsHaveCard();
        SePlayer.PlaySE(isOwned ? SeId.DecideBig : SeId.DecideSmall, false);
        if (!isOwned)
            return;
        SceneContacts.OpenOnTree(new(itemParam.card_id, itemParam.collection_id));
        closeAction();
    }
}
