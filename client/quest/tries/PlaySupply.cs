namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;
using KITRA.Shop;

/// <summary>Checks that the player has a try and the AP for one play, and offers to buy what is missing.</summary>
public static class PlaySupply
{
    const float PauseBetweenOffers = .3f;

    /// <summary>Offers a pack that covers so many missing gems.</summary>
    public static IEnumerator SupplyItem(int difference, Action? onCancel = null) =>
        ShopShortageController.ShortageProc(difference, ItemType.RurerEdev, null, onCancel, null, true, null);

    /// <summary>True only if nothing was missing: after a purchase the player taps again. Pass no counter on a map without a limit.</summary>
    public static IEnumerator IsClearPartStartRequire(int requireAP, SecretMapChallengeUI? challenge)
    {
        if (challenge?.TriesLeft < 1)
        {
            var isClosed = false;
            challenge.CreateResetBattleCountModal(() => isClosed = true);
            yield return Wait.Until(() => isClosed);
            if (challenge.TriesLeft < 1 || ItemDataManager.ApTotalCount >= requireAP)
                yield break;
            yield return Wait.Seconds(PauseBetweenOffers);
        }
        if (ItemDataManager.ApTotalCount >= requireAP)
            yield return Outcome.True;
        else
            yield return CreateSupplyApModal(requireAP - ItemDataManager.ApTotalCount);
    }

    static IEnumerator CreateSupplyApModal(int shortage) =>
        ShopSupplyController.Supply(CurrencyType.AP, null, ShopSupplyController.CalcDefaultPayCount(shortage));
}
