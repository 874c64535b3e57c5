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

    /// <summary>Without a reward it hides.</summary>
    public void Init(CountReward? reward, int gachaId)
    {
        Node.Active = reward != null;
        if (reward == null)
            return;
        var card = reward.card_result;
        if (card.card_id > 0)
            ShowCard(card);
        else
            bonusIcon.Show(0, 0, reward.item_id, reward.get_count, reward.collection_id);
        var earned = new BonusProgress(GachaDataManager.Get(gachaId, true)).Earned;
        textOmakeGet.Value = LocalizeManager.FormatPlural("GACHA_RESULT_BONUS_INFO", earned);
    }

    /// <summary>A tap shows the player's own copy, whose picture may be changed there.</summary>
    void ShowCard(CardResult card) =>
        bonusIcon.ShowCard(card.card_id, card.card_lv, () =>
            Manager.OpenCardInfo(CardFace.Find(card.card_id, bonusIcon.cardS.isChara, false).Data, () => ShowCard(card))
        );
}
