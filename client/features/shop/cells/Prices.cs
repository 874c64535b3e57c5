namespace KITRA.Shop.UI;

using KITRA.Common.Item;

/// <summary>One price: an item with its count, or money.</summary>
public sealed class ProductCostUI : UIBase
{
    static readonly Color dimmedInk = new(.66f, .6f, .8f);

    public Node? iconObj;
    public RawPicture? iconImage;
    public required Text costText;
    Color? ink;

    public void Init(int itemId, int cost)
    {
        Utility.LoadHeaderIcon(itemId, iconImage);
        SetActive(iconObj, true);
        costText.Value = $"{cost:#,0}";
    }

    public void Init(string currencyUnit, string price)
    {
        SetActive(iconObj, false);
        costText.Value = currencyUnit + price;
    }

    public void InitFree() => Init("", LocalizeManager.Get("SHOP_PRICE_FREE"));

    /// <summary>Pale ink for the dark tag of what cannot be bought.</summary>
    public void SetDimmed(bool isDimmed)
    {
        if (!costText.Exists())
            return;
        ink ??= costText.Color;
        costText.Color = isDimmed ? dimmedInk : ink.Value;
    }
}

/// <summary>A price before and after its discount.</summary>
public sealed class SaleProductCostUI : UIBase
{
    public required ProductCostUI beforeCostUI,
        afterCostUI;

    public void Init(int costItemId, int beforeCostCount, int afterCostCount)
    {
        beforeCostUI.Init(costItemId, beforeCostCount);
        afterCostUI.Init(costItemId, afterCostCount);
    }

    public void Init(string currencyUnit, string price, string originPrice)
    {
        beforeCostUI.Init(currencyUnit, originPrice);
        afterCostUI.Init(currencyUnit, price);
    }

    public void SetDimmed(bool isDimmed) => afterCostUI.SetDimmed(isDimmed);
}

/// <summary>The total of a receipt: what is paid with, and how much.</summary>
public sealed class CostInfoUI : UIBase
{
    public required RawPicture costImage;
    public required Text costText,
        costNameText;

    /// <summary>A cost, in the warning colour when the player holds less.</summary>
    public static string CostText(int needCount, int heldCount) =>
        heldCount < needCount ? LocalizeManager.Format("COMMON_SHOP_PAY_WARNING_NUM", needCount) : $"{needCount:#,0}";

    public void Init(int itemId, int needCount)
    {
        SetText(costNameText, CountText.Title(itemId, needCount));
        Utility.LoadHeaderIcon(itemId, costImage);
        costText.Value = CostText(needCount, ItemDataManager.HeldCount(itemId));
    }

    public void InitByProduct(string productId)
    {
        Utility.GetCurrencyUnitAndPrice(productId, 0, out var unit, out var price, out _);
        ShowPrice(unit + price);
    }

    public void InitFree() => ShowPrice(LocalizeManager.Get("SHOP_PRICE_FREE"));

    void ShowPrice(string price)
    {
        costNameText.Value = LocalizeManager.Get("SHOP_MODAL_SHORTAGE_PRODUCT_INFO");
        costImage.Node.Active = false;
        costText.Value = price;
    }
}
