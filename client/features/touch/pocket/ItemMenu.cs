namespace KITRA.SceneTouch.UI.ItemMenu;

using KITRA.Network.Response;
using KITRA.SceneTouch.Item;

/// <summary>The list of the player's items in the chosen tab.</summary>
public sealed class ItemMenu : UIBase
{
    public required Node itemMenuRoot;
    public required ScrollView scrollRect;
    public required Node noitemText;

    readonly SortedDictionary<int, TouchItem> itemList = [];
    ReactionItemType[] lineupItemTypeList = [];
    Action? takeBackUse;

    static ItemMenu? Instance => TouchItemMenuUI.Instance?.itemsView;

    public static bool EnableScroll
    {
        set => Instance?.scrollRect.Vertical = value;
    }

    /// <summary>The items of a type that the player owns, in the order of the master table.</summary>
    public static IEnumerable<(MasterReactionItem.List Row, ItemDataManager.ItemData Data)> Owned(ReactionItemType type) =>
        from row in ResponseCache.MetaGetData?.GetReactionItems((int)type) ?? []
        let data = ItemDataManager.Get(row.item_id)
        where data is { TotalCount: > 0 }
        select (row, data);

    public static void EnableScrollAllItem(bool enable) =>
        Instance?.GetViewItemList().ForEach(item => item.IsEnableJudgeScroll = enable);

    public static void EnableViewItemInfoAllItem(bool enable) =>
        Instance?.GetViewItemList().ForEach(item => item.EnableViewItemInfo = enable);

    /// <summary>By item id.</summary>
    public List<TouchItem> GetViewItemList() => [.. itemList.Values];

    public void SelectItemMenu(ReactionItemType[] itemTypes)
    {
        lineupItemTypeList = itemTypes;
        SetLineItem(isResetList: true);
        scrollRect.VerticalPosition = 1;
    }

    /// <summary>Adds what has been bought, and brings the counts up to date.</summary>
    public void UpdateViews() => SetLineItem(isResetList: false);

    public void ScrollTo(int itemId)
    {
        if (itemList.TryGetValue(itemId, out var item))
            scrollRect.Reveal(item.Node);
    }

    void SetLineItem(bool isResetList)
    {
        if (isResetList)
        {
            GetViewItemList().ForEach(item => item.Node.Destroy());
            itemList.Clear();
        }
        foreach (var (row, data) in lineupItemTypeList.SelectMany(Owned))
            if (itemList.TryGetValue(row.item_id, out var shown))
                shown.UpdateItemData(data);
            else if (ItemUICreator.CreateItemUI(itemMenuRoot, row, data) is { } created)
                itemList[row.item_id] = created;
        foreach (var item in itemList.Values.OrderBy(item => item.ReactionItem.sort_no))
            item.Node.SetLast();
        noitemText.Active = itemList.Count == 0;
    }

    /// <summary>Takes one piece out of the player's stock, a free one first. The server hears of it with the touch report.</summary>
    public static void UseItem(TouchItem use)
    {
        if (Instance is not { } menu || ItemDataManager.Get(use.ReactionItem.item_id)?.Data is not { } stock)
            return;
        if (stock.free_count >= 1)
        {
            stock.free_count--;
            menu.takeBackUse = () => stock.free_count++;
        }
        else if (stock.paid_count >= 1)
        {
            stock.paid_count--;
            menu.takeBackUse = () => stock.paid_count++;
        }
        if (use.HaveCount < 1 && menu.itemList.Remove(use.ReactionItem.item_id))
            use.Node.Destroy();
        menu.noitemText.Active = menu.itemList.Count == 0;
    }

    /// <summary>Puts the last used piece back, as the server has refused it.</summary>
    public static void TakeBackUse()
    {
        if (Instance is not { } menu)
            return;
        menu.takeBackUse?.Invoke();
        menu.takeBackUse = null;
        menu.UpdateViews();
    }
}

/// <summary>Makes the menu's icons, and the copies that are carried.</summary>
public static class ItemUICreator
{
    public static TouchItem? CreateItemUI(Node? parent, MasterReactionItem.List reactionItem, ItemDataManager.ItemData itemData)
    {
        var item = Templates.Load<TouchItem>("Touch/Item", parent);
        item?.Init(reactionItem, itemData);
        return item;
    }

    public static GrabItem? CreateGrabItemUI(TouchItem touchItem)
    {
        var copy = Templates.Load<GrabItem>("Touch/GrabItem", touchItem.Node);
        copy?.Init(touchItem);
        return copy;
    }
}
