namespace KITRA.Shop;

using global::Common.Modal;
using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Shop.Modal;
using VemraUtil.Scene;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>A purchase for an item the player holds, or for nothing: the question, the stock, the trade and the goods.</summary>
public sealed class ShopTradeController(MasterLineup master) : Purchase(master)
{
    bool isOver;

    /// <summary>Notes, snacks and the like are bought by the dozen, so a short message tells that they are there.</summary>
    bool IsSmall =>
        Master.reward_item.Length == 1
        && !Master.IsCardPartsReward()
        && ResponseCache.MetaGetData!.master_shop.GetShopType(Master.lineup_id) is ShopType.Item or ShopType.Exchange;

    protected override IEnumerator Buy()
    {
        using var series = new DialogSeries();
        var question = IsConfirmModalVisible ? MakeQuestion() : null;
        var held = new Dictionary<int, int>();
        while (true)
        {
            var isAgreed = !IsConfirmModalVisible;
            if (question.Exists())
            {
                question.Init(Master, () => isAgreed = true, null);
                yield return question.WaitForAnswer();
            }
            if (!isAgreed)
                break;
            if (Master.cost_type == (int)ShopCostType.Free || ItemDataManager.IsEnough(Master.cost_item_id, Master.cost_count))
            {
                held = Utility.HeldCounts(Master);
                yield return Trade();
                break;
            }
            var asksAgain = false;
            SePlayer.PlaySE(SeId.Select, false);
            yield return OfferWhatIsMissing(() => asksAgain = IsConfirmModalVisible);
            if (!asksAgain)
                break;
        }
        var closing = question.Exists() ? SceneManager.StartCoroutineByInstance(question.Finish(true)) : null;
        // The receipt comes while the question goes, or the screen behind would look out between them.
        if (Outcome != PurchaseOutcome.Bought)
            yield return closing;
        if (isOver)
            yield return RefuseEnded();
        else if (Outcome == PurchaseOutcome.Bought && IsSmall)
            ModalGetSet.Tell(Master.reward_item[0]);
        else if (Outcome == PurchaseOutcome.Bought)
        {
            // Nothing follows the receipt, which takes the blur along as it closes.
            series.Dispose();
            yield return ModalGetSet.Show(Master, held);
        }
    }

    ModalBuyBase? MakeQuestion()
    {
        ModalBuyBase? question =
            Utility.FindLineup(Master.lineup_id)?.IsSet() == true ? ShopDialogs.GetModalBuySet() : ShopDialogs.GetModalBuy();
        question?.Reason = Reason;
        return question;
    }

    IEnumerator Trade()
    {
        using var still = new Hold(Off.Counters);
        SePlayer.PlaySE(SeId.DecideBuy, false);
        yield return ApiManager.ShopTrade(
            Master.lineup_id,
            api =>
            {
                isOver = api.response_data.api_status.Is(AppStatus.ShopRefresh);
                End(api.Status == Status.Success ? PurchaseOutcome.Bought : PurchaseOutcome.Refused);
            },
            AppStatus.ShopRefresh
        );
        if (!isOver)
            yield return ApiManager.ShopGetList(null, true, true);
    }

    /// <summary>Tells what is missing; for premium currency it offers a pack. The action runs if the player stays with the trade.</summary>
    IEnumerator OfferWhatIsMissing(Action onStay)
    {
        if (Master.cost_type != (int)ShopCostType.Item || ResponseCache.GetMasterItem(Master.cost_item_id) is not { } item)
            yield break;
        if (item.item_type == (int)ItemType.RurerEdev)
            yield return ShopShortageController.ShortageProc(
                ItemDataManager.GetShortageCount(Master.cost_item_id, Master.cost_count),
                ItemType.RurerEdev,
                onStay,
                onStay,
                SceneShop.ShowBillingTabIfOpen,
                IsShopButtonVisible,
                null
            );
        else
        {
            ToastCommonManager.SetToastCommon(
                LocalizeManager.Format("SHOP_SHORTAGE_NOTICE", CountText.InSentence(item.title, Master.cost_count))
            );
            onStay();
        }
    }
}
