namespace KITRA.Data;

/// <summary>What the records ask about the player's state. The stores answer in the partial methods.</summary>
public static partial class Holdings
{
    public static int ItemCount(int itemId)
    {
        var count = 0;
        CountItem(itemId, ref count);
        return count;
    }

    public static int ItemCountOfType(int itemType)
    {
        var count = 0;
        CountItems(itemType, ref count);
        return count;
    }

    /// <summary>AP that came back: the store's first entry of the type gets this total.</summary>
    public static void SetCountOfType(int itemType, int total) => ChangeItems(itemType, total);

    public static bool IsEnough(int itemId, int needCount)
    {
        var isEnough = false;
        CompareItem(itemId, needCount, ref isEnough);
        return isEnough;
    }

    public static bool HasCard(int cardId, int cardType)
    {
        var has = false;
        FindCard(cardId, cardType, ref has);
        return has;
    }

    public static bool HasCollection(int collectionId)
    {
        var has = false;
        FindCollection(collectionId, ref has);
        return has;
    }

    static partial void CountItem(int itemId, ref int count);
    static partial void CountItems(int itemType, ref int count);
    static partial void ChangeItems(int itemType, int total);
    static partial void CompareItem(int itemId, int needCount, ref bool isEnough);
    static partial void FindCard(int cardId, int cardType, ref bool has);
    static partial void FindCollection(int collectionId, ref bool has);
}
