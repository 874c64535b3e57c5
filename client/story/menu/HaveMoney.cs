namespace KITRA.Adv.Menu;

using System.Globalization;

/// <summary>The player's gems, shown beside answers that cost some.</summary>
public sealed class HaveMoney : UIBase
{
    public required Text textHaveMoney;
    public required Button buttonShop;

    int rurerEdevCountOld = -1;

    public Action? OnShop { get; set; }
    public Action? OnReturnAdv { get; set; }

    protected override void OnCreate() => SetButtonListener(buttonShop, OpenShop);

    protected override void OnFrame()
    {
        var count = ItemDataManager.RurerEdevTotalCount;
        if (count == rurerEdevCountOld)
            return;
        rurerEdevCountOld = count;
        textHaveMoney.Value = count.ToString("#,0", CultureInfo.InvariantCulture);
    }

    void OpenShop()
    {
        OnShop?.Invoke();
        SceneShop.SceneShop.PlayShopScene(ShopType.RurerEdev, true, () => OnReturnAdv?.Invoke());
    }
}
