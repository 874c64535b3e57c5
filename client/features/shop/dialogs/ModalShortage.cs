namespace KITRA.Shop.Modal;

using KITRA.Shop.UI;
using DialogButton = KITRA.Modal.Button;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>Proposes one pack of premium currency: buy it, go to the shop, or cancel.</summary>
public sealed class ModalShortage : ModalBase
{
    public required Text titleText,
        messageText,
        packText;
    public required DialogButton shopBtn,
        cancelBtn,
        okBtn;
    public required CostInfoUI costInfoUI;
    public required Node itemParent;
    public required VizidAraraInfoUI vizidAraraInfo;
    Action? onCancel;

    public void Init(MasterLineup? lineupMaster, Action? onOk, Action? onCancel, Action? onShop, bool isShopVisible)
    {
        this.onCancel = onCancel;
        shopBtn.Node.Active = isShopVisible;
        Bind(okBtn, "SHOP_MODAL_SHORTAGE_OK_BTN", () => Answer(onOk));
        Bind(cancelBtn, "SHOP_MODAL_SHORTAGE_CANCEL_BTN", OnBackKey);
        Bind(shopBtn, "SHOP_MODAL_SHORTAGE_SHOP_BTN", () => Answer(onShop));
        Show();
        if (lineupMaster != null)
            ShowPack(lineupMaster, Utility.FindLineup(lineupMaster.lineup_id));
    }

    void ShowPack(MasterLineup master, Lineup? lineup)
    {
        if (lineup?.reward_item is [var first, ..] && ResponseCache.GetMasterItem(first.item_id) is { } item)
        {
            titleText.Value = LocalizeManager.Format("SHOP_MODAL_SHORTAGE_TITLE", item.title);
            packText.Value = LocalizeManager.Format("SHOP_PRODUCT_REWARD_INFO_2", item.title, lineup.GetRewardCount());
            RewardIcons.AddItem(itemParent, first.item_id);
        }
        messageText.Value = LocalizeManager.Format("SHOP_MODAL_SHORTAGE_MESSAGE", master.lineup_title, 1);
        if (lineup != null && lineup.IsProduct())
            costInfoUI.InitByProduct(lineup.product_id);
        else if (master.cost_item_id > 0)
            costInfoUI.Init(master.cost_item_id, master.cost_count);
        vizidAraraInfo.Set(lineup);
    }

    protected override void OnBackKey() => Answer(onCancel);
}
