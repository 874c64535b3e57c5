namespace KITRA.Shop;

using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Modal;

/// <summary>Puts the icon of a reward into a place, scaled to fit it.</summary>
public static class RewardIcons
{
    /// <summary>An item or a card fragment; a count below 0 is not shown.</summary>
    public static void AddItem(Node? place, int itemId, int count = -1, bool opensDetail = false)
    {
        if (ResponseCache.GetMasterItem(itemId)?.item_type != (int)ItemType.CardFragment)
            AddItemIcon(place, opensDetail)?.Init(itemId, count);
        else if (Add<CardPartsSUI>("ui/CardPartsS", place, opensDetail) is { } fragment)
        {
            fragment.Init(itemId, getCount: count);
            fragment.SetDetailViewEnabled(opensDetail);
        }
    }

    public static void AddCollection(Node? place, int collectionId, bool opensDetail = false) =>
        AddItemIcon(place, opensDetail)?.Init(collectionId);

    public static void AddCard(Node? place, int cardId, bool opensDetail = false) =>
        Add<CardSUI>("ui/CardS", place, opensDetail)
            ?.InitCatalogue(cardId, 1, onClick: opensDetail ? () => OpenCardDetailModal(cardId) : null);

    static void OpenCardDetailModal(int cardId)
    {
        SePlayer.PlaySE(SeId.Select, false);
        Templates.Load<CardInfoModal>(CardInfoModal.Template)?.Init(CardFace.Find(cardId).Data, isRewardInfo: true);
    }

    static ItemSUI? AddItemIcon(Node? place, bool opensDetail)
    {
        var icon = Add<ItemSUI>("ui/Item", place, opensDetail);
        icon?.IsEnableViewItemInfo = opensDetail;
        return icon;
    }

    static T? Add<T>(string template, Node? place, bool takesTaps)
        where T : Component
    {
        if (!place.Exists() || Templates.Load<T>(template, place) is not { } icon)
            return null;
        icon.Node.Scale = new(place.Size.Y / icon.Node.Size.Y);
        var group = icon.Node.Need<Group>();
        group.BlocksTouches = takesTaps;
        group.Interactable = takesTaps;
        return icon;
    }
}
