namespace KITRA.SceneQuest.UI;

using KITRA.Network.Api;

/// <summary>The row of running sales on the map.</summary>
public sealed class SaleControlUI : UIBase
{
    const int MaxIconCreateNum = 2;

    public string buttonSaleQuestPrefab = "";
    readonly List<SaleButtonUI> campaignButtonUIs = [];

    public void Initialize()
    {
        ClearIcons();
        var sales = ResponseCache.QuestGetChapter?.sale.list ?? [];
        if (sales.Length > 0 && ResponseCache.ShopGetList == null)
            FetchShopList();
        foreach (var sale in sales)
        {
            if (campaignButtonUIs.Count == MaxIconCreateNum)
                return;
            if (
                ResponseCache.MetaGetData?.GetMasterSale(sale.sale_id) is { } master
                && EventIconManager.GetIconData((int)EventIconType.Sale, master.sale_id) is { IconType: > 0 } icon
                && sale.IsDisplayCampaign()
                && Templates.Load<SaleButtonUI>(buttonSaleQuestPrefab, Node) is { } button
            )
            {
                campaignButtonUIs.Add(button);
                button.Initialize_Sale(master, sale, icon.EventID);
            }
        }
    }

    /// <summary>Only the shop's list tells whether anything of a sale is left to buy. The map does not wait for it.</summary>
    void FetchShopList()
    {
        if (!NetworkManager.ExistQueue<ShopGetList>())
            // Not on this row, which an event's page may hide.
            QuestSystem.StartCoroutineByInstance(
                Shop.ApiManager.ShopGetList(
                    call =>
                    {
                        if (call.Status == Status.Success)
                            Initialize();
                    },
                    isDisplayModalIfFailed: false,
                    isSimpleLoading: false
                )
            );
    }

    public void ClearIcons()
    {
        foreach (var button in campaignButtonUIs)
            button.Node.Destroy();
        campaignButtonUIs.Clear();
    }
}
