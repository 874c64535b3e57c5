namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Data;
using KITRA.Network;

/// <summary>The row of running sales on the map.</summary>
public sealed class SaleControlUI : UIBase
{
    const int MaxIconCreateNum = 2;

    public string buttonSaleQuestPrefab = "";
    readonly List<SaleButtonUI> campaignButtonUIs = [];

    public void Initialize()
    {
        ClearIcons();
        foreach (var sale in ResponseCache.QuestGetChapter?.sale.list ?? [])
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

    public void ClearIcons()
    {
        foreach (var button in campaignButtonUIs)
            button.Node.Destroy();
        campaignButtonUIs.Clear();
    }
}
