namespace KITRA.Shop;

using System.Collections;
using Engine;
using global::Common.Modal;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Shop.Modal;
using KITRA.Util.Sound;
using VemraUtil.Scene;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>Buys a lineup with an item the player holds: confirmation, stock check, the trade and its toast.</summary>
public sealed class ShopTradeController : Singleton<ShopTradeController>
{
    sealed record Option(
        MasterLineup? masterLineup,
        Action? onFinish,
        bool isShopVisible,
        bool isConfirmModalVisible,
        Action<bool>? onPurchaseFinished
    );

    ModalBuyBase? modalBuy;
    Routine? coTradeProc;
    Option? option;

    public static void Trade(
        ModalBuy? buyModal,
        MasterLineup? masterLineup,
        Action? onFinish,
        bool isShopVisible,
        bool isConfirmModalVisible,
        Action<bool>? onPurchaseFinished
    ) => Instance.Start(buyModal, new(masterLineup, onFinish, isShopVisible, isConfirmModalVisible, onPurchaseFinished));

    public static void Trade(
        Node? template,
        MasterLineup? masterLineup,
        Action? onFinish,
        bool isShopVisible,
        bool isConfirmModalVisible,
        Action<bool>? onPurchaseFinished
    ) =>
        Trade(
            isConfirmModalVisible ? ShopDialogs.Create<ModalBuy>(template) : null,
            masterLineup,
            onFinish,
            isShopVisible,
            isConfirmModalVisible,
            onPurchaseFinished
        );

    public static void TradeSet(
        ModalBuySet? buySetModal,
        MasterLineup? masterLineup,
        Action? onFinish,
        bool isShopVisible,
        bool isConfirmModalVisible,
        Action<bool>? onPurchaseFinished
    ) => Instance.Start(buySetModal, new(masterLineup, onFinish, isShopVisible, isConfirmModalVisible, onPurchaseFinished));

    public static void TradeSet(
        Node? template,
        MasterLineup? masterLineup,
        Action? onFinish,
        bool isShopVisible,
        bool isConfirmModalVisible,
        Action<bool>? onPurchaseFinished
    ) =>
        TradeSet(
            isConfirmModalVisible ? ShopDialogs.Create<ModalBuySet>(template) : null,
            masterLineup,
            onFinish,
            isShopVisible,
            isConfirmModalVisible,
            onPurchaseFinished
        );

    /// <summary>Drops a running trade and its dialog.</summary>
    public static void Cleanup()
    {
        Instance.coTradeProc?.Stop();
        Instance.modalBuy?.Node.Destroy();
        Instance.modalBuy = null;
        Instance.option = null;
    }

    void Start(ModalBuyBase? dialog, Option request)
    {
        var replaced = option;
        Cleanup();
        replaced?.onFinish?.Invoke();
        if (!request.isConfirmModalVisible)
            dialog?.Node.Destroy();
        BehaviourBase.SetActive(dialog, false);
        modalBuy = dialog;
        option = request;
        coTradeProc = SceneManager.StartCoroutineByInstance(TradeProc(request));
    }

    IEnumerator TradeProc(Option request)
    {
        using var series = new DialogSeries();
        var isTraded = false;
        var held = new Dictionary<int, int>();
        while (request.masterLineup is { } master)
        {
            var buyCommit = !request.isConfirmModalVisible;
            if (modalBuy.Exists())
            {
                modalBuy.Init(master, () => buyCommit = true, () => request.onPurchaseFinished?.Invoke(false));
                yield return modalBuy.WaitForAnswer();
            }
            if (!buyCommit)
                break;
            if (master.cost_type == (int)ShopCostType.Free || ItemDataManager.IsEnough(master.cost_item_id, master.cost_count))
            {
                held = master
                    .reward_item.DistinctBy(item => item.item_id)
                    .ToDictionary(item => item.item_id, item => Utility.HeldCount(item.item_id));
                yield return Pay(master, succeeded =>
                {
                    isTraded = succeeded;
                    request.onPurchaseFinished?.Invoke(succeeded);
                });
                break;
            }
            var asksAgain = false;
            SePlayer.PlaySE(SeId.Select, false);
            yield return ShortageProc(master, request.isShopVisible, () => asksAgain = request.isConfirmModalVisible);
            if (!asksAgain)
                break;
        }
        var closing = modalBuy.Exists() ? SceneManager.StartCoroutineByInstance(modalBuy.Finish(true)) : null;
        // The receipt comes while the question goes, or the screen behind would look out between them.
        if (!isTraded)
            yield return closing;
        modalBuy = null;
        option = null;
        ShopBuyController.SetHeaderAutoUpdate(true);
        if (isTraded)
            yield return Announce(request.masterLineup!, held);
        request.onFinish?.Invoke();
    }

    static IEnumerator Pay(MasterLineup master, Action<bool> onAnswer)
    {
        ShopBuyController.SetHeaderAutoUpdate(false);
        SePlayer.PlaySE(SeId.DecideBuy, false);
        yield return ApiManager.ShopTrade(master.lineup_id, api => onAnswer(api.Status == Status.Success));
        yield return ApiManager.ShopGetList(null, true, true);
    }

    /// <summary>Tells what is missing; for premium currency it offers a pack. The action runs if the player stays with the trade.</summary>
    static IEnumerator ShortageProc(MasterLineup master, bool isShopVisible, Action onStay)
    {
        if (master.cost_type != (int)ShopCostType.Item || ResponseCache.GetMasterItem(master.cost_item_id) is not { } item)
            yield break;
        if (item.item_type != (int)ItemType.RurerEdev)
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Format("SHOP_SHORTAGE_NOTICE", item.title));
            onStay();
            yield break;
        }
        yield return RurerEdevShortage(
            ItemDataManager.GetShortageCount(master.cost_item_id, master.cost_count),
            isShopVisible,
            onStay
        );
    }

    static IEnumerator RurerEdevShortage(int shortageCount, bool isShopVisible, Action onStay) =>
        ShopShortageController.ShortageProc(
            shortageCount,
            ItemType.RurerEdev,
            onStay,
            onStay,
            SceneShop.ShowBillingTabIfOpen,
            isShopVisible,
            null
        );

    /// <summary>Hands the goods over in a small dialog.</summary>
    static IEnumerator Announce(MasterLineup master, Dictionary<int, int> heldBefore)
    {
        SaleDataManager.NoticeEventLimitedSale(master.lineup_id);
        if (ShopDialogs.GetModalGetSet() is not { } receipt)
            yield break;
        receipt.Init(master, heldBefore);
        yield return receipt.WaitForAnswer();
        yield return receipt.Finish(true);
    }
}
