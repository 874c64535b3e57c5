namespace KITRA.SceneMission;

using Engine;
using KITRA.Localize;
using static MissionDataController;

/// <summary>The reward of a counter order: dark, then lit and swinging, then stamped.</summary>
public sealed class DailyLantern : UIBase
{
    const float ReceivedAlpha = .3f;

    public Text? achieveNeedNumText;
    public Button? achieveNumRewardBtn;
    public ClipPlayer? achieveNumRewardAnim;
    public Node? lit;
    public Picture? stamp;
    public MissionRewardItemUI? reward;

    int orderId;

    public void Show(MissionData? order)
    {
        SetActive(Node, order != null);
        if (order == null)
            return;
        reward!.IsBare = true;
        if (orderId != order.OrderId)
            MissionRewardItemUI.Fill([reward], order.master_mission);
        orderId = order.OrderId;
        var isWaiting = order.IsClaimable;
        SetText(achieveNeedNumText, LocalizeManager.Format("MISSION_DAILY_NEED_NUM", $"{order.master_mission.need_value:#,0}"));
        SetActive(lit, order.Status == MissionStatus.Receivable);
        reward.Node.Need<Group>().Alpha = order.Status == MissionStatus.Received ? ReceivedAlpha : 1;
        SetActive(stamp, order.Status == MissionStatus.Received || order.IsAsked);
        stamp?.Alpha = order.IsAsked ? MissionListItemUIBase.LightStamp : 1;
        SetActive(achieveNumRewardBtn, isWaiting);
        SetButtonListener(achieveNumRewardBtn, () => SceneMission.Claim(orderId));
        SetEnable(achieveNumRewardAnim, isWaiting);
        achieveNumRewardAnim!.Node.Rotation = 0;
    }
}
