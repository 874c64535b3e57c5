namespace KITRA.Data;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>What the player holds of each item, bought and free.</summary>
public static class ItemDataManager
{
    const int VirtualItem = 3,
        ApItem = 5;

    public static readonly EntryList<ItemData> items = new(x => x.ItemId);

    public static void Set(Item? item)
    {
        foreach (var row in item?.list ?? [])
        {
            if (row == null)
                continue;
            if (items.Get(row.id)?.Data is { } before && before.TotalCount > row.TotalCount)
                Hub.UseItem(row.id, before.TotalCount - row.TotalCount);
            items.Take(row.id, row);
        }
    }

    public static void Reset() => items.Clear();

    /// <summary>An item that exists but was never owned gets an entry with nothing in it.</summary>
    public static ItemData? Get(int itemId)
    {
        if (items.Get(itemId) is { } known)
            return known;
        return ResponseCache.GetMasterItem(itemId) == null ? null : items.Take(itemId, new Item.List { id = itemId });
    }

    /// <summary>The first item of a type, for types that have only one.</summary>
    public static ItemData? Get(ItemType itemType) =>
        ResponseCache.MetaGetData?.GetItems((int)itemType) is [var master, ..] ? Get(master.item_id) : null;

    public static ItemData? GetAp() => Get(ApItem);

    public static ItemData? GetVirtual() => Get(VirtualItem);

    public static List<ItemData>? GetsByItemType(int itemType) =>
        items.Count == 0 ? null : items.FindAll(x => x.Data != null && x.ItemType == itemType);

    // ---- totals; what does not fit counts as the largest number

    public static int RurerEdevTotalCount => TotalCountByItemType(ItemType.RurerEdev);

    public static int ApTotalCount => TotalCountByItemType(ItemType.Ap);

    public static int TotalCountByItemType(ItemType itemType) => TotalCountByItemType((int)itemType);

    public static int TotalCountByItemType(int itemType)
    {
        long sum = 0;
        if (itemType < 1)
            return 0;
        foreach (var item in items)
            if (item.ItemType == itemType)
                sum += item.TotalCount;
        return (int)Math.Min(sum, int.MaxValue);
    }

    /// <summary>Any id of the free currency gives all of it.</summary>
    public static int TotalCountByItemId(int itemId) =>
        items.Get(itemId) is not { } item ? 0
        : item.ItemType == (int)ItemType.Virtual ? TotalCountByItemType(ItemType.Virtual)
        : item.TotalCount;

    /// <summary>What the player holds of an item; a currency counts with all its kinds, scraps with their card.</summary>
    public static int HeldCount(int itemId) =>
        Get(itemId) is not { } item ? 0
        : item.ItemType == (int)ItemType.CardFragment ? CardDataManager.GetCardFragmentByItemId(itemId).fragment.have_num
        : Payable(item);

    /// <summary>Currencies pay with all their kinds.</summary>
    static int Payable(ItemData item) =>
        (ItemType)item.ItemType is ItemType.RurerEdev or ItemType.Virtual ? TotalCountByItemType(item.ItemType) : item.TotalCount;

    public static bool IsEnough(int itemId, int needCount) => Get(itemId) is { } item && Payable(item) >= needCount;

    /// <summary>Below zero when there is more than enough.</summary>
    public static int GetShortageCount(int itemId, int needCount) => Get(itemId) is { } item ? needCount - Payable(item) : 0;

    // ---- changed before the server's next counts come

    /// <summary>The first item of the type takes what the total has more or less.</summary>
    public static void SetTotalCount(ItemType itemType, int total)
    {
        if (items.Find(x => x.ItemType == (int)itemType)?.Data is { } row)
            row.free_count += total - TotalCountByItemType(itemType);
    }

    public static void SubItem(int itemId, int num)
    {
        if (Get(itemId) is not { } item)
            return;
        if (item.ItemType == (int)ItemType.Virtual)
            SubVozed(num);
        else
            item.Spend(ref num);
    }

    public static void SubVozed(int num)
    {
        foreach (var item in items)
            if (num > 0 && item.ItemType == (int)ItemType.Virtual)
                item.Spend(ref num);
    }

    /// <summary>One item.</summary>
    public sealed class ItemData : Entry<Item.List>
    {
        public int ItemId => Data?.id ?? -1;
        public MasterItem.List? MasterData => ResponseCache.GetMasterItem(ItemId);
        public int ItemType => MasterData?.item_type ?? -1;
        public int TotalCount => Data?.TotalCount ?? 0;

        /// <summary>Takes free ones first; what is missing stays in the number.</summary>
        internal void Spend(ref int num)
        {
            if (Data is not { } row || num < 1)
                return;
            Take(ref row.free_count, ref num);
            Take(ref row.paid_count, ref num);
        }

        static void Take(ref int count, ref int num)
        {
            var taken = Math.Clamp(num, 0, Math.Max(0, count));
            count -= taken;
            num -= taken;
        }
    }
}
