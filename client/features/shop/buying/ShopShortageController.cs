namespace KITRA.Shop;

using KITRA.Shop.Modal;
using VemraUtil.Scene;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>Offers the pack that best closes a shortage of premium currency, over any screen.</summary>
public static class ShopShortageController
{
    enum Choice
    {
        Cancel,
        Buy,
        Shop,
    }

    /// <summary>Exactly one of the three actions runs at the end. OK means that a purchase was tried: check the balance again.</summary>
    public static IEnumerator ShortageProc(
        int shortageCount,
        ItemType toShopItemType,
        Action? onOk,
        Action? onCancel,
        Action? onShop,
        bool isShopVisible = true,
        Node? parent = null
    )
    {
        var hasWarned = false;
        yield return Utility.OpenGoogleAcountCheck(shown => hasWarned = shown);
        if (hasWarned)
        {
            onCancel?.Invoke();
            yield break;
        }
        yield return ApiManager.EnsureShopList();
        if (GetNeededLineup(shortageCount) is not { } pack)
        {
            yield return OpenImpossibleBuyModal(onCancel);
            yield break;
        }
        var choice = Choice.Cancel;
        if (ShopDialogs.Load<ModalShortage>("Modal/Modal_Shop_Shortage_Test", parent) is { } dialog)
        {
            dialog.Init(pack, () => choice = Choice.Buy, null, () => choice = Choice.Shop, isShopVisible);
            yield return dialog.WaitForAnswer();
            if (choice == Choice.Buy)
            {
                var purchase = Purchase.Of(pack);
                // The goods come while the offer goes.
                purchase.OnBought = () => SceneManager.StartCoroutineByInstance(dialog.Finish(true));
                yield return purchase.Run();
                if (purchase.Outcome == PurchaseOutcome.Refused)
                    choice = Choice.Cancel;
            }
            yield return dialog.Finish(true);
        }
        (
            choice switch
            {
                Choice.Buy => onOk,
                Choice.Shop => onShop,
                _ => onCancel,
            }
        )?.Invoke();
        if (choice == Choice.Shop)
            SceneShop.PlayShopScene(toShopItemType);
    }

    /// <summary>Each shop's smallest pack that covers the shortage, else its largest; of these the smallest.</summary>
    public static MasterLineup? GetNeededLineup(int shortageCount)
    {
        static int Gems(Lineup lineup) => lineup.GetRewardCount((int)ItemType.RurerEdev);
        var pick = ShopDataManager
            .GetByShopType((int)ShopType.RurerEdev)
            .Where(shop => shop is { Data: not null, MasterData.IsLineupNullOrEmpty: false })
            .Select(shop =>
                shop.Data!.lineup.Where(lineup =>
                        lineup.IsDisplay() && lineup.IsValidProduct() && !lineup.IsRewardsNullOrEmpty() && !lineup.IsSet()
                    )
                    .OrderBy(Gems)
                    .ToList()
            )
            .Where(packs => packs.Count > 0)
            .Select(packs => packs.Find(pack => Gems(pack) >= shortageCount) ?? packs[^1])
            .MinBy(Gems);
        return pick == null ? null : ShopDataManager.GetLineup(pick.id)?.MasterData;
    }

    public static IEnumerator OpenImpossibleBuyModal(Action? onCancel)
    {
        var dialog = ShopTexts.OpenMessage(
            "SHOP_SHORTAGE_NOT_SOLD",
            "SHOP_MODAL_SHORTAGE_OK_BTN",
            null,
            global::KITRA.Modal.Size.M
        );
        yield return Wait.While(() => dialog.Exists());
        onCancel?.Invoke();
    }
}
