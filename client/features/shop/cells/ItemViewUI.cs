namespace KITRA.Shop.UI;

using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>The cells of one category of items. It sells them, and hides its header when none is left.</summary>
public sealed class ItemViewUI : UIBase
{
    /// <summary>Template of a cell; the cells become its siblings.</summary>
    public required Node itemBarSObj;

    public List<ProductUI> ProductUIs { get; } = [];
    public CategoryUI? categoryUI { get; set; }

    /// <param name="lineups">In the order to show.</param>
    /// <param name="onFinish">Runs after a purchase, whatever its outcome.</param>
    /// <param name="isShortageShopButtonVisible">A shortage offer may lead to the shop.</param>
    /// <param name="isConfirmModalVisible">Trades ask first.</param>
    /// <param name="targetViewport">Where cells count as seen.</param>
    public void Init(
        Lineup[]? lineups,
        Action? onFinish,
        bool isShortageShopButtonVisible,
        bool isConfirmModalVisible,
        Node? targetViewport
    )
    {
        if (lineups == null)
            return;
        Clear();
        var counter = new LineupPurchase(onFinish + CheckCategoryEmpty);
        void Buy(MasterLineup master)
        {
            var purchase = Purchase.Of(master);
            purchase.IsShopButtonVisible = isShortageShopButtonVisible;
            purchase.IsConfirmModalVisible = isConfirmModalVisible;
            counter.Buy(purchase);
        }
        foreach (var lineup in lineups)
            if (
                Utility.FindMaster(lineup.id) is { } master
                && ProductUI.Create(itemBarSObj, lineup, master, () => Buy(master), targetViewport, ProductUIs.Count) is { } cell
            )
                ProductUIs.Add(cell);
    }

    public void UpdateView()
    {
        foreach (var cell in ProductUIs.Where(cell => cell.Exists()))
            cell.UpdateInfo();
    }

    public void Clear()
    {
        foreach (var cell in ProductUIs)
            cell.Destroy();
        ProductUIs.Clear();
    }

    public void CheckCategoryEmpty()
    {
        if (!ProductUIs.Exists(cell => cell.Exists() && cell.Node.Active))
            SetActive(categoryUI, false);
    }

    public Node? GetUIRectTrasnform(int lineupId) =>
        ProductUIs.Find(cell => cell.Exists() && cell.LineupId == lineupId)?.RectTransformSelf;
}

/// <summary>The header of a category.</summary>
public sealed class CategoryUI : UIBase
{
    public required Text titleText;

    public Node GetRect => Node;

    public void Init(string title) => titleText.Value = title;
}
