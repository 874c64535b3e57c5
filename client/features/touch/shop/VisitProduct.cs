namespace KITRA.SceneTouch.UI.ItemMenu;

using KITRA.Shop.UI;

/// <summary>What a cell of the visit's shop adds to a product: the gold price of the featured offer, and a hop when it is bought.</summary>
public sealed class VisitProduct : UIBase
{
    public required Node goGold;
    public Text?[] prices = [];
    public Color colorOnGold;
    public required ClipPlayer anmBought;

    int owned;

    int OwnedNow => Node.Get<ProductUI>()?.ItemData?.TotalCount ?? 0;

    public void Init(bool isGold)
    {
        owned = OwnedNow;
        goGold.Active = isGold;
        ColorPrices();
    }

    /// <summary>After the cell has been refreshed, which gives its prices their usual colour. True if it has been bought.</summary>
    public bool UpdateView()
    {
        ColorPrices();
        var isBought = OwnedNow > owned;
        if (isBought)
            anmBought.Play("Bought");
        owned = OwnedNow;
        return isBought;
    }

    void ColorPrices()
    {
        if (goGold.Active)
            Array.ForEach(prices, price => SetColor(price, colorOnGold));
    }
}
