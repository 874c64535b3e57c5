namespace KITRA.Util.Purchasing;

using System.Collections;
using Engine;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Shop;
using Hub = KITRA.Util.Ad.Event.Manager;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

// Reports transactions to the game server, and restores subscriptions.
public sealed partial class PurchaseManager
{
    /// <summary>A refused transaction stays paid and is sent again, which the buyer's screen explains.</summary>
    static readonly AppStatus[] refusals = [AppStatus.Ignore, AppStatus.ShopRefresh];

    /// <summary>Whether the goods have arrived, with this call or an earlier one.</summary>
    public static bool IsDelivered(ShopBuy.ResponseData? answer) =>
        answer != null && (answer.api_status.Is(AppStatus.Success) || answer.api_status.Is(AppStatus.InterruptShop));

    IEnumerator Send2Server(StoreProduct purchased, bool bResend)
    {
        m_bPurchasing = true;
        if (m_deferrdModal.Exists())
            yield return m_deferrdModal.Finish();
        m_deferrdModal = null;
        if (Array.Find(m_asLineup, lineup => lineup.product_id == purchased.Id) is not { } target)
        {
            LogFailure($"[PurchaseManager.Send2Server] not found product. productId={purchased.Id}");
            EndWithoutAnswer();
            yield break;
        }
        SetLoading(true);
        yield return purchased.Kind == ProductKind.Subscription
            ? SendSubscription(purchased, target, bResend)
            : SendOneTime(purchased, target, bResend);
    }

    IEnumerator SendOneTime(StoreProduct purchased, Lineup target, bool bResend)
    {
        var api = new ShopBuy { HandledStatuses = refusals };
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
            Hub.AfterPurchase(target.yen_price, api.response_data.shop_result);
        EndReport(purchased, api.Status == Status.Success || IsDelivered(api.response_data));
        Answer(ref m_sOnPaymentResult, target.id, api.response_data);
    }

    IEnumerator SendSubscription(StoreProduct purchased, Lineup target, bool bResend)
    {
        var api = new ShopSubscriptionBuy { HandledStatuses = refusals };
        var post = api.post_data;
        post.lineup_id = target.id;
        post.is_jp = IsYen(purchased) ? 1 : 0;
        post.product_id = purchased.Id;
        GetSignature(purchased.Receipt, out post.signature, out post.original_json);
        GetPurchaseToken(purchased.Receipt, out post.package_name, out post.purchase_token);
        post.is_resend = bResend ? 1 : 0;
        var info = GetSubscriptionInfo(purchased);
        yield return api.Send(false);

        var status = (AppStatus)api.response_data.api_status.api_status;
        if (status == AppStatus.Success && info is { IsFreeTrial: false })
            Hub.AfterPurchase(target.yen_price, api.response_data.shop_result);
        EndReport(
            purchased,
            api.Status == Status.Success || status is AppStatus.InterruptShop or AppStatus.InterruptSubscription
        );
        if (status == AppStatus.InterruptSubscription)
            ShopTexts.OpenMessage(
                "SHOP_MODAL_PURCHASING_RESULT_SUBSCRIPTION_INTERRUPT",
                "SHOP_MODAL_PURCHASING_RESULT_SUBSCRIPTION_INTERRUPT_BUTTON"
            );
        Answer(ref m_sOnSubscriptionPaymentResult, target.id, api.response_data);
    }

    void EndReport(StoreProduct product, bool isTaken)
    {
        m_bPurchasing = false;
        SetLoading(false);
        m_vPurchasingList.Remove(product);
        PendingListOf(product).Remove(product);
        // A refused transaction goes to the end of the queue, so that it does not hold back the others.
        if (isTaken)
            ConfirmPendingPurchase(product);
        else
            PendingListOf(product).Add(product);
    }

    void ConfirmPendingPurchase(StoreProduct product)
    {
        Platform.Store.Confirm(product);
        m_dProductList[product.Id] = product;
        if (product.Kind != ProductKind.Subscription)
            return;
        m_sEnableSubscriptionProduct = product;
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
