namespace KITRA.Shop;

using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Util.Purchasing;
using VemraUtil.Scene;
using SceneShop = KITRA.SceneShop.SceneShop;

/// <summary>Buys the VIP subscription in the store, and leads to where it is cancelled.</summary>
public static class ShopSubscriptionBuyController
{
    public static void Buy(int lineupId, Action? onFinish)
    {
        if (lineupId < 0)
            onFinish?.Invoke();
        else
            SceneManager.StartCoroutineByInstance(BuyProc(lineupId, onFinish));
    }

    /// <summary>Opens the store's page of subscriptions, then lets the server know what was decided there.</summary>
    public static IEnumerator Manage()
    {
        var isDone = false;
        Platform.Store.ManageSubscriptions(() => isDone = true);
        yield return Wait.Until(() => isDone);
        yield return PurchaseInitializer.InitAndWait(null, true);
    }

    static IEnumerator BuyProc(int lineupId, Action? onFinish)
    {
        LoadingManager.SetSimpleLoading(true);
        var result = new PaymentResult<ShopSubscriptionBuy.ResponseData>();
        // One that is paid already is delivered instead of bought twice.
        if (
            PurchaseManager.CloseTransactionSubscription(result.Set)
            || PurchaseManager.StartSubscriptionPurchase(lineupId, result.Set)
        )
            yield return result;
        LoadingManager.SetSimpleLoading(false);
        if (result.Answer != null)
        {
            yield return PurchaseInitializer.InitAndWait(null, true);
            global::KITRA.SceneLoginBonus.SceneLoginBonus.ResetLastLoginBonusTime();
            ShopBuyController.TellIfHeld(result.Answer.api_status);
        }
        SceneShop.OnUpdateImportantVisibleByShopScene?.Invoke();
        onFinish?.Invoke();
    }
}
