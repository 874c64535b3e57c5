namespace KITRA.Shop;

using KITRA.Shop.UI;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using ShopRecord = KITRA.Network.Response.Shop;

/// <summary>The item tab or the exchange tab: categories of small cells, each under its header.</summary>
public sealed class ItemViewController : TabView
{
    /// <summary>Categories beside the item types.</summary>
    public enum ItemTypeExtend
    {
        Costume = 1000,
        Pickup,
    }

    sealed record CategoryGroupItem(CategoryUI CategoryUI, ItemViewUI ItemViewUI);

    const int Costume = (int)ItemTypeExtend.Costume,
        Pickup = (int)ItemTypeExtend.Pickup;

    // The categories that come first on each tab; the others follow by item type.
    static readonly int[] itemOrder =
    [
        Pickup,
        (int)ItemType.CardStory,
        (int)ItemType.Gacha,
        (int)ItemType.Cheering,
        (int)ItemType.Meeting,
    ];
    static readonly int[] exchangeOrder =
    [
        Pickup,
        (int)ItemType.CardFragment,
        Costume,
        (int)ItemType.Gacha,
        (int)ItemType.Cheering,
        (int)ItemType.Meeting,
    ];

    public required CategoryUI titleSubObj;
    public required ItemViewUI itemViewObj;
    readonly OrderedDictionary<int, CategoryGroupItem> categoryGroupItems = [];

    public static int CompareToItemView(int itemType) => Rank(itemOrder, itemType);

    public static int CompareToExchangeView(int itemType) => Rank(exchangeOrder, itemType);

    static int Rank(int[] order, int key) => Array.IndexOf(order, key) is >= 0 and var rank ? rank : key + order.Length - 1;

    public void Init(ShopRecord.List[]? list, bool isExchangeView)
    {
        Clear();
        var categories = Utility
            .ListedLineups(list)
            .SelectMany(entry => CategoriesOf(entry.Master), (entry, key) => (entry.Lineup, Key: key))
            .GroupBy(entry => entry.Key, entry => entry.Lineup)
            .OrderBy(category => isExchangeView ? CompareToExchangeView(category.Key) : CompareToItemView(category.Key));
        foreach (var category in categories)
            AddCategory(category.Key, [.. category.DistinctBy(lineup => lineup.id)]);
    }

    static int[] CategoriesOf(MasterLineup master)
    {
        var own = master.IsCollectionReward() ? Costume : master.GetLineupItemType();
        return master.IsPickup ? [Pickup, own] : [own];
    }

    void AddCategory(int key, Lineup[] lineups)
    {
        if (
            Instantiate(titleSubObj, scrollRect?.Content) is not { } header
            || Instantiate(itemViewObj, scrollRect?.Content) is not { } cells
        )
            return;
        header.Init(
            LocalizeManager.Get(
                key switch
                {
                    Costume => "SHOP_ITEM_CATEGORY_COSTUME",
                    Pickup => "SHOP_ITEM_CATEGORY_PICKUP",
                    _ => $"SHOP_ITEM_CATEGORY_{key:00}",
                }
            )
        );
        SetActive(header, true);
        SetActive(cells, true);
        cells.categoryUI = header;
        cells.Init(lineups, OnExchangeFinished, true, true, scrollRect?.Viewport);
        categoryGroupItems[key] = new(header, cells);
    }

    public bool IsPickupNew() =>
        categoryGroupItems.TryGetValue(Pickup, out var group)
        && group.ItemViewUI.ProductUIs.Exists(cell => cell.IsDisplay && cell.IsNew);

    public override void UpdateView()
    {
        foreach (var (header, cells) in categoryGroupItems.Values)
        {
            cells.UpdateView();
            var hasCells = cells.ProductUIs.Exists(cell => cell.Node.Active);
            SetActive(header, hasCells);
            SetActive(cells, hasCells);
        }
    }

    /// <summary>Fills the shelves anew, as offers have come or gone; the player stays where he is.</summary>
    public void Renew(ShopRecord.List[]? list, bool isExchangeView)
    {
        var place = scrollRect?.VerticalPosition ?? 1;
        Init(list, isExchangeView);
        UpdateView();
        scrollRect?.VerticalPosition = place;
    }

    void OnExchangeFinished()
    {
        if (!scrollRect.Exists())
            return;
        var saveScrollPosition = scrollRect.VerticalPosition;
        UpdateView();
        scrollRect.VerticalPosition = saveScrollPosition;
    }

    public override void ScrollToStart(int lineupId, ItemType itemType)
    {
        if (lineupId > 0)
            SelectLineupPosition(lineupId);
        else if (itemType != ItemType.Invalid)
            SelectCategoryPosition(itemType);
        else
            ResetScrollPosition();
    }

    public void SelectLineupPosition(int lineupId) => ScrollTo(CalcLineupPosY(lineupId));

    public void SelectCategoryPosition(ItemType itemType) => ScrollTo(CalcCategoryPosY(itemType));

    float CalcLineupPosY(int lineupId) =>
        DepthOf(
            categoryGroupItems
                .Values.Select(group => group.ItemViewUI.GetUIRectTrasnform(lineupId))
                .FirstOrDefault(cell => cell != null)
        );

    float CalcCategoryPosY(ItemType itemType) => DepthOf(categoryGroupItems.GetValueOrDefault((int)itemType)?.CategoryUI.GetRect);

    public void Clear()
    {
        foreach (var (header, cells) in categoryGroupItems.Values)
        {
            header.Node.Destroy();
            cells.Node.Destroy();
        }
        categoryGroupItems.Clear();
    }
}
