namespace KITRA.Gacha.UI;

using KITRA.Common.Card;
using KITRA.Gacha.Modal;
using KITRA.Network.Response;
using CountReward = KITRA.Network.Response.GachaResult.CountReward;

/// <summary>The bonus that a draw has earned, beside its results.</summary>
public sealed class ResultBonusInfo : UIBase
{
    public required PrizeIcon bonusIcon;
    public required Text textOmakeGet;

    CardResult? card;

    /// <summary>The player may have changed the card's picture.</summary>
    [Runtime]
    public Action? OnDetailsClosed;

    /// <summary>Without a reward it hides.</summary>
    public void Init(CountReward? reward, int gachaId)
    {
        Node.Active = reward != null;
        card = reward?.card_result;
        if (reward == null)
            return;
        ShowPicture();
        if (card is not { card_id: > 0 })
            bonusIcon.Show(0, 0, reward.item_id, reward.get_count, reward.collection_id);
        var earned = new BonusProgress(GachaDataManager.Get(gachaId, true)).Earned;
        textOmakeGet.Value = LocalizeManager.FormatPlural("GACHA_RESULT_BONUS_INFO", earned);
    }

    /// <summary>The one that the player has chosen for the card. A tap shows the player's own copy, where it may be changed.</summary>
    public void ShowPicture()
    {
        if (card is { card_id: > 0 and var id })
            bonusIcon.ShowCard(id, card.card_lv, () =>
                Manager.OpenCardInfo(CardFace.Find(id, bonusIcon.cardS.isChara, false).Data, OnDetailsClosed)
            );
    }
}
