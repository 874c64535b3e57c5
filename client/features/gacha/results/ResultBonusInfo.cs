namespace KITRA.Gacha.UI;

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
        bonusIcon.Show(card.card_id, card.card_lv, reward.item_id, reward.get_count, reward.collection_id);
        var earned = new BonusProgress(GachaDataManager.Get(gachaId, true)).Earned;
        textOmakeGet.Value = LocalizeManager.FormatPlural("GACHA_RESULT_BONUS_INFO", earned);
    }
}
