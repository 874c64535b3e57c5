namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;
using KITRA.Sale;
using KITRA.SceneHome.UI;
using KITRA.SceneShop;
using SaleRow = KITRA.Network.Response.Sale.List;

/// <summary>A sale that ends: opens its dialog, or the shop.</summary>
public sealed class SaleButtonUI : BaseIconUI
{
    public required Button button;
    public required RawPicture icon;

    public void Initialize_Sale(MasterSale.List masterSale, SaleRow sale, int eventID)
    {
        SetButtonListener(button, () => OnButton(masterSale, sale));
        AppIconCreator.SetTexture(icon, eventID, isLoaded => icon.Node.Active = isLoaded);
        StartCountdown(sale.Close);
    }

    static void OnButton(MasterSale.List masterSale, SaleRow sale)
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        // Not on this button: it hides when the sale ends, and is destroyed when the row is rebuilt.
        if (masterSale.ToModal)
            QuestSystem.StartCoroutineByInstance(ShowSale(sale));
        else if (masterSale.ToShop)
            SceneShop.PlayShopScene(masterSale.lineup_id);
    }

    static IEnumerator ShowSale(SaleRow sale)
    {
        yield return TimeLimitSaleController.Execute(sale, false, null, true, false, 0);
        QuestUI.Instance?.SetActiveAllAdModalButtonUI(false);
        QuestUI.Instance?.InitSaleControl();
    }
}
