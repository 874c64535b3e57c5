namespace KITRA.Data;

using KITRA.Network;

public static partial class Holdings
{
    static partial void CountItem(int itemId, ref int count) => count = ItemDataManager.TotalCountByItemId(itemId);
    static partial void CountItems(int itemType, ref int count) => count = ItemDataManager.TotalCountByItemType(itemType);
    static partial void CompareItem(int itemId, int needCount, ref bool isEnough) => isEnough = ItemDataManager.IsEnough(itemId, needCount);

    static partial void ChangeItems(int itemType, int total)
    {
        if (ItemDataManager.items.Find(x => x.ItemType == itemType)?.Data is { } row) row.free_count = total - row.paid_count;
    }

    static partial void FindCard(int cardId, int cardType, ref bool has) => has = (CardType)cardType switch
    {
        CardType.Character => CardDataManager.GetCharaCardByCardID(cardId) != null,
        CardType.Memory => CardDataManager.GetMemoryCardByCardID(cardId) != null,
        _ => false,
    };

    static partial void FindCollection(int collectionId, ref bool has) => has = DressupCollectionManager.IsHaveCollection(collectionId);
}
