namespace KITRA.Shop;

using global::Common.Modal;
using KITRA.CardCutin;
using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.Shop.Modal;
using KITRA.Util.Purchasing;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>A purchase for real money: the month's limit, the store, the server, and the goods.</summary>
public partial class ShopBuyController(MasterLineup master) : Purchase(master)
{
    /// <summary>What the store will take now.</summary>
    protected virtual int Price =>
        (int)(PurchaseManager.GetProduct(Utility.FindLineup(Master.lineup_id)?.product_id)?.Price ?? 0);

    /// <summary>The goods are shown in a dialog.</summary>
    protected virtual bool HasReceipt => true;

    protected override IEnumerator Buy()
    {
        // Home may just be showing the server a subscription.
        yield return Wait.While(static () => PurchaseInitializer.IsInitializing);
        // The question for the player's age is one of the dialogs that follow one another.
        using var series = new DialogSeries();
        var isAllowed = false;
        yield return SpendingChecks(Price, allowed => isAllowed = allowed);
        if (!isAllowed)
            yield break;
        using var still = new Hold(Off.Counters);
        List<MasterLineup> arrived = [];
        List<CardResult> cards = [];
        yield return CloseTransactions(arrived, cards, null, true);
        // It was paid before and has arrived just now; paying again could even buy past its limit.
        if (arrived.Exists(IsMine))
            End(PurchaseOutcome.Bought);
        else if (PurchaseManager.IsPending(Master.lineup_id))
        {
            yield return Read(ShopTexts.OpenMessage("SHOP_PENDING_TEXT", "SHOP_PENDING_BUTTON"));
            End(PurchaseOutcome.Held);
        }
        else
            yield return Pay(arrived, cards);

        // The list comes first, so that the goods are never shown under the loading overlay.
        if (arrived.Count > 0)
            yield return PurchaseInitializer.InitAndWait(null, true);
        // What was bought now comes first, then what was paid for earlier.
        if (arrived.RemoveAll(IsMine) > 0 && HasReceipt)
            arrived.Insert(0, Master);
        // No dialog follows the last receipt, which takes the blur along as it closes.
        series.Dispose();
        yield return ModalGetSet.ShowGoods([.. arrived]);
        yield return CardCutinController.Show(cards);
        SceneShop.OnUpdateImportantVisibleByShopScene?.Invoke();
    }

    bool IsMine(MasterLineup lineup) => lineup.lineup_id == Master.lineup_id;

    IEnumerator Pay(List<MasterLineup> arrived, List<CardResult> cards)
    {
        OnPaying?.Invoke();
        LoadingManager.SetSimpleLoading(true);
        var payment = PurchaseManager.StartPurchase(Master.lineup_id);
        yield return payment;
        LoadingManager.SetSimpleLoading(false);
        if (payment == null)
            yield break;
        if (payment.Answer == AppStatus.Success)
            arrived.Add(Master);
        cards.AddRange(payment.Cards);
        End(payment.Outcome);
        if (payment is { Outcome: PurchaseOutcome.Held, Answer: { } answer })
            yield return Read(OpenHeld(answer));
    }

    /// <summary>Says when the goods come, as the store took the payment but the server did not hand them over.</summary>
    static UIBase? OpenHeld(AppStatus answer) =>
        answer == AppStatus.OverPay
            ? ShopTexts.OpenMessage("SHOP_HELD_BY_LIMIT_TEXT", "SHOP_PENDING_BUTTON")
            : ShopTexts.OpenMessage("SHOP_DEFERRD_TITLE", "SHOP_DEFERRD_OK_BUTTON", size: global::KITRA.Modal.Size.M);

    static Wait Read(UIBase? dialog) => Wait.While(() => dialog.Exists());
}
