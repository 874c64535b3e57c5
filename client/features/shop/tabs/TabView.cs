namespace KITRA.Shop;

using KITRA.Shop.UI;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>What a tab of the shop shows.</summary>
public abstract class TabView : UIBase
{
    /// <summary>Marks stick out above their cell; scrolling to it leaves them room.</summary>
    const float ScrollMargin = 12;

    public ScrollView? scrollRect;

    /// <summary>Refreshes the view from the last shop list.</summary>
    public abstract void UpdateView();

    /// <summary>The tab has come up: scrolls to a lineup, else to a category, else to the top.</summary>
    public virtual void ScrollToStart(int lineupId, ItemType itemType) { }

    public void ResetScrollPosition() => ScrollTo(0);

    /// <summary>Scrolls so far down from the top, or as far as the list can.</summary>
    protected void ScrollTo(float depth)
    {
        if (scrollRect?.Content is not { } content)
            return;
        scrollRect.StopMovement();
        var range = content.Size.Y - scrollRect.Viewport.Size.Y;
        scrollRect.VerticalPosition = range > 0 ? 1 - Math.Clamp(depth / range, 0, 1) : 1;
    }

    /// <summary>The scroll depth that brings a node to the top of the list; 0 for one that is not shown.</summary>
    protected float DepthOf(Node? target) =>
        scrollRect?.Content is { } content && target is { ActiveInTree: true }
            ? TopOf(content) - TopOf(target) - ScrollMargin
            : 0;

    static float TopOf(Node node) => node.ToScreen(node.Rect.Corner + node.Rect.Size).Y;
}

/// <summary>A tab that is one list of product cells.</summary>
public abstract class CellListView : TabView
{
    protected readonly List<ProductUI> uiList = [];
    protected readonly LineupPurchase purchase;

    protected CellListView() => purchase = new(UpdateView);

    public override void UpdateView()
    {
        foreach (var cell in uiList)
            cell.UpdateInfo();
    }

    public void Clear()
    {
        foreach (var cell in uiList)
            cell.Destroy();
        uiList.Clear();
    }

    protected void AddCell(Node? template, Lineup lineup, MasterLineup master)
    {
        if (
            ProductUI.Create(
                template,
                lineup,
                master,
                () => purchase.Buy(Purchase.Of(master)),
                scrollRect?.Viewport ?? Node,
                uiList.Count
            ) is
            { } cell
        )
            uiList.Add(cell);
    }
}
