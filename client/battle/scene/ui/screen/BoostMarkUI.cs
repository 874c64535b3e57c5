namespace KITRA.SceneBattle.UI;

/// <summary>The temper in which the stage boosts a card, with arrows.</summary>
public sealed class BoostMarkUI : UIBase
{
    public required Picture temper;

    /// <summary>Shows it if the card is boosted; returns that temper, or 0.</summary>
    public int Show(CardDataManager.CardData? card)
    {
        var boosted = TeamDataManager.isNewLogic ? TeamDataManager.BoostSin(card) : 0;
        temper.Sprite = BattleCards.TemperIcon(boosted);
        SetActive(this, boosted > 0);
        return boosted;
    }
}
