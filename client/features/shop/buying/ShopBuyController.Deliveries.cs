namespace KITRA.Shop;

using KITRA.CardCutin;
using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.Shop.Modal;
using KITRA.Util.Purchasing;
using Hub = KITRA.Util.Ad.Event.Manager;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

// What was paid for earlier and has not arrived: the payment was confirmed later, or the game ended before the server's answer.
public partial class ShopBuyController
{
    /// <summary>Lineups that the month's limit holds back and of which the player was told on a visit to the shop.</summary>
    static readonly HashSet<int> toldHeld = [];

    /// <summary>The next account is told of its own held purchases.</summary>
    public static void Reset() => toldHeld.Clear();

    /// <summary>On entering the shop: brings what can be brought, shows it, and says once what the month's limit holds back.</summary>
    public static IEnumerator DeliverEarlier(Action onArrived)
    {
        List<MasterLineup> arrived = [];
        List<CardResult> cards = [];
        List<int> held = [];
        yield return CloseTransactions(arrived, cards, held, false);
        foreach (var lineup in held.Where(toldHeld.Add))
            using (new Hold(Off.Loading))
                yield return Read(OpenHeld(AppStatus.OverPay));
        if (arrived.Count == 0)
            yield break;
        yield return PurchaseInitializer.InitAndWait(null, false);
        onArrived();
        using (new Hold(Off.Loading))
        {
            yield return ModalGetSet.ShowGoods([.. arrived]);
            yield return CardCutinController.Show(cards);
        }
    }

    /// <summary>Shows the server each receipt that it has not taken yet.</summary>
    static IEnumerator CloseTransactions(
        List<MasterLineup> arrived,
        List<CardResult> cards,
        List<int>? heldByLimit,
        bool isSimpleLoading
    )
    {
        for (var left = PurchaseManager.PendingProducts.Count; left > 0; left--)
        {
            if (PurchaseManager.CloseTransaction() is not { } payment)
                yield break;
            if (isSimpleLoading)
                LoadingManager.SetSimpleLoading(true);
            yield return payment;
            if (isSimpleLoading)
                LoadingManager.SetSimpleLoading(false);
            cards.AddRange(payment.Cards);
            if (payment.Answer == AppStatus.Success)
            {
                if (Utility.FindMaster(payment.LineupId) is { } master)
                    arrived.Add(master);
                continue;
            }
            if (payment.Answer == AppStatus.OverPay)
                heldByLimit?.Add(payment.LineupId);
            Hub.CrashlyticsReport(
                new InvalidOperationException(
                    $"[ShopBuyController::CloseTransactions] status={payment.Answer} lineupId={payment.LineupId}"
                )
            );
        }
    }
}
