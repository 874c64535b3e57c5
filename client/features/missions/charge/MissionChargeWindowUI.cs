namespace KITRA.SceneMission;

using Engine;
using KITRA.Common.Card;
using KITRA.Network;
using KITRA.Network.Response;

/// <summary>An order as a window: a card reward is shown large, other rewards with their names.</summary>
public sealed class MissionChargeWindowUI : MissionListItemUIBase
{
    public ClipPlayer? turnAnim;
    public Node? rewardItemRoot,
        rewardCardRoot,
        awakenObj;
    public Text? nonAwakenText;
    public CardLUI? nonAwakenCard,
        awakenCard;

    protected override void ShowRewards(MasterMission.Tab.Mission.Order order)
    {
        SetActive(rewardCardRoot, order.HasCard());
        SetActive(rewardItemRoot, !order.HasCard());
        if (!order.HasCard())
        {
            base.ShowRewards(order);
            return;
        }
        var isChara = order.card_type == (int)CardType.Character;
        SetActive(awakenObj, isChara);
        SetActive(nonAwakenText, isChara);
        MissionCardListPickUpInfoUI.ShowFaces(order.card_id, isChara, nonAwakenCard!, awakenCard!);
    }
}
