/*
 * Shows one shop lineup and runs its purchase. Initialize stores the cost, amount and name that a
 * later press uses. The press starts a routine that either lets the player supply missing gems or
 * makes the trade, and then has the dialog refresh its counts. The dialog's tap blocker stays up
 * until that routine is through.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Network.Response;
using KITRA.Shop.UI;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

/// <summary>One offer of glow sticks for gems.</summary>
public sealed class CyalumeInPurchaseUI : UIBase
{
    public required ProductUI productUI;
    public required Node mark_ALL;
    SupportItemPurchaseModalUI? dialog;
    string buyItemName = "";
    int lineupID,
        consumeNum,
        buyNum;

    public void Initialize(
        SupportItemPurchaseModalUI dialog,
        Lineup lineup,
        MasterShop.List.Lineup lineupMaster,
        bool isForAll,
        bool isForDancer
    )
    {
        this.dialog = dialog;
        lineupID = lineupMaster.lineup_id;
        consumeNum = lineupMaster.cost_count;
        buyNum = lineup.reward_item.FirstOrDefault()?.count ?? 0;
        buyItemName = ItemDataManager.Get(lineupMaster.reward_item[0].item_id)?.MasterData?.title ?? "";
        productUI.Init(lineup, lineupMaster, OnButton, isActiveCharaImage: true);
        productUI.EnableParticleL = isForAll;
        productUI.EnableParticleS = isForDancer;
        mark_ALL.Active = isForAll;
    }

    public void UpdateHaveNum() => productUI.UpdateInfo();

    void OnButton() => StartRoutine(Buy());

    IEnumerator Buy()
    {
        dialog!.SetActiveBlockTap(true);
        // With a cost of 50 and a total of 30 the shortage is 20, so supply opens and nothing is
        // traded; buying then takes another press.
        var shortage = consumeNum - ItemDataManager.RurerEdevTotalCount;
        yield return shortage > 0 ? PlaySupply.SupplyItem(shortage) : TradeCyalume();
        dialog.UpdateHaveNum();
        dialog.SetActiveBlockTap(false);
    }

    IEnumerator TradeCyalume()
    {
        QuestSoundSystem.PlaySE(SeId.DecideBuy);
        // The request's callback sets this, so the toast appears only after a successful trade.
        var isBought = false;
        yield return KITRA.Shop.ApiManager.ShopTrade(lineupID, call => isBought = call.Status == Status.Success);
        if (isBought)
            ToastCommonManager.SetToastCommon(
                LocalizeManager.Format("COMMON_SHOP_GET_MESSAGE", CountText.Title(buyItemName, buyNum), buyNum)
            );
    }
}
