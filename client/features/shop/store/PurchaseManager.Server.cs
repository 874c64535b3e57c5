namespace KITRA.Util.Purchasing;

using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Shop;
using Hub = KITRA.Util.Ad.Event.Manager;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

// Reports transactions to the game server, and restores subscriptions.
public sealed partial class PurchaseManager
{
    /// <summary>A refused transaction stays paid and is sent again, which the buyer's screen explains.</summary>
    static readonly AppStatus[] refusals = [AppStatus.Ignore, AppStatus.ShopRefresh];

    IEnumerator Send2Server(Payment payment, bool bResend)
    {
        if (m_deferrdModal.Exists())
            yield return m_deferrdModal.Finish();
        m_deferrdModal = null;
        if (Array.Find(m_asLineup, lineup => lineup.id == payment.LineupId) is not { } target)
        {
            LogFailure($"[PurchaseManager.Send2Server] not found product. productId={payment.Product.Id}");
            EndWithoutAnswer(PurchaseOutcome.Held);
            yield break;
        }
        SetLoading(true);
        yield return payment.Product.Kind == ProductKind.Subscription
            ? SendSubscription(payment, target, bResend)
            : SendOneTime(payment, target, bResend);
    }

    IEnumerator SendOneTime(Payment payment, Lineup target, bool bResend)
    {
        var api = new ShopBuy { HandledStatuses = refusals };
        var purchased = payment.Product;
        var post = api.post_data;
        post.lineup_id = target.id;
        post.is_jp = IsYen(purchased) ? 1 : 0;
        post.product_id = purchased.Id;
        GetSignature(purchased.Receipt, out post.signature, out post.signature_items);
        post.purchase_items = CreatePurchaseItemJson(purchased);
        post.transaction_id = purchased.TransactionId;
        post.is_resend = bResend ? 1 : 0;
        post.udp_store_name = StoreName;
        post.debug_text = global::KITRA.Shop.ApiManager.DebugText(target.id, target);
        yield return api.Send(false);

        if (api.Status == Status.Success)
        {
            Hub.AfterPurchase(target.yen_price, api.response_data.shop_result);
            payment.Cards = api.response_data.shop_result.card_result;
        }
        EndReport(payment, api.Status, api.response_data);
    }

    IEnumerator SendSubscription(Payment payment, Lineup target, bool bResend)
    {
        var api = new ShopSubscriptionBuy { HandledStatuses = refusals };
        var purchased = payment.Product;
        var post = api.post_data;
        post.lineup_id = target.id;
        post.is_jp = IsYen(purchased) ? 1 : 0;
        post.product_id = purchased.Id;
        GetSignature(purchased.Receipt, out post.signature, out post.original_json);
        GetPurchaseToken(purchased.Receipt, out post.package_name, out post.purchase_token);
        post.is_resend = bResend ? 1 : 0;
        var info = GetSubscriptionInfo(purchased);
        yield return api.Send(false);

        if (api.Status == Status.Success)
            global::KITRA.SceneLoginBonus.SceneLoginBonus.ResetLastLoginBonusTime();
        if (api.Status == Status.Success && info is { IsFreeTrial: false })
            Hub.AfterPurchase(target.yen_price, api.response_data.shop_result);
        EndReport(payment, api.Status, api.response_data);
        if (payment.Answer == AppStatus.InterruptSubscription)
            ShopTexts.OpenMessage(
                "SHOP_MODAL_PURCHASING_RESULT_SUBSCRIPTION_INTERRUPT",
                "SHOP_MODAL_PURCHASING_RESULT_SUBSCRIPTION_INTERRUPT_BUTTON"
            );
    }

    void EndReport(Payment payment, Status status, ApiResponseBase response)
    {
        var answer = status == Status.Success ? AppStatus.Success : (AppStatus)response.api_status.api_status;
        var product = payment.Product;
        SetLoading(false);
        m_vPurchasingList.Remove(product);
        m_vPendingList.Remove(product);
        // A refused transaction goes to the end of the queue, so that it does not hold back the others.
        if (Payment.IsDelivered(answer))
            ConfirmPendingPurchase(product);
        else
            m_vPendingList.Add(product);
        m_sPayment = null;
        payment.End(answer);
    }

    void ConfirmPendingPurchase(StoreProduct product)
    {
        Platform.Store.Confirm(product);
        m_dProductList[product.Id] = product;
        if (product.Kind != ProductKind.Subscription)
            return;
        m_vsPaymentSubscriptionProduct.Remove(product);
        m_vsPaymentSubscriptionProduct.Add(product);
    }

    public static void Restore(Action<bool>? onResult)
    {
        if (!IsInitialized)
        {
            onResult?.Invoke(false);
            return;
        }
        Instance.SetLoading(true);
        Platform.Store.Restore(isRestored =>
        {
            if (isRestored)
            {
                Instance.StartRoutine(Instance.Send2Restore(onResult));
                return;
            }
            LogFailure("[PurchaseManager._Restore] Restore failure.");
            ShopTexts.OpenMessage("SHOP_MODAL_PURCHASING_RESTORE_FAIL", "SHOP_MODAL_PURCHASING_RESTORE_OK");
            Instance.SetLoading(false);
            onResult?.Invoke(false);
        });
    }

    IEnumerator Send2Restore(Action<bool>? onResult)
    {
        var api = new ShopSubscriptionRestore();
        var latest = GetLatestSubscription();
        if (latest != null)
        {
            GetSignature(latest.Receipt, out api.post_data.signature, out api.post_data.receipt);
            yield return api.Send(false);
        }
        SetLoading(false);
        var isRestored = latest == null || api.Status == Status.Success;
        if (isRestored)
            ShopTexts.OpenMessage("SHOP_MODAL_PURCHASING_RESTORE_SUCESS", "SHOP_MODAL_PURCHASING_RESTORE_OK");
        else if (api.response_data.api_status.Is(AppStatus.RestoreInvalid))
            ModalManager.Open1Button(
                Size.S,
                LocalizeManager.Get("SHOP_RESTORE_INVALID_MODAL_TITLE"),
                LocalizeManager.Get("SHOP_RESTORE_INVALID_MODAL_SENTENCE"),
                LocalizeManager.Get("SHOP_RESTORE_INVALID_MODAL_OK"),
                null
            );
        else
            LogFailure("[PurchaseManager.Send2Restore] Restore failure.");
        onResult?.Invoke(isRestored);
    }
}
