namespace KITRA.SceneMission;

using KITRA.Common.Card;
using KITRA.Network.Response;

/// <summary>An order as a window: a card reward is shown large, other rewards with their names.</summary>
public sealed class MissionChargeWindowUI : MissionListItemUIBase
{
    public required ClipPlayer turnAnim;
    public required Node rewardItemRoot,
        rewardCardRoot,
        awakenObj;
    public required Text nonAwakenText;
    public required CardLUI nonAwakenCard,
        awakenCard;

    protected override void ShowRewards(MasterMission.Tab.Mission.Order order)
    {
        rewardCardRoot.Active = order.HasCard();
        rewardItemRoot.Active = !order.HasCard();
        if (!order.HasCard())
        {
            base.ShowRewards(order);
            return;
        }
        var isChara = order.card_type == (int)CardType.Character;
        awakenObj.Active = isChara;
        nonAwakenText.Node.Active = isChara;
        MissionCardListPickUpInfoUI.ShowFaces(order.card_id, isChara, nonAwakenCard, awakenCard);
    }
}
