namespace KITRA.SceneMission;

using Engine;
using KITRA.Localize;
using static MissionDataController;

/// <summary>The reward of a counter order: dark, then lit and swinging, then stamped.</summary>
public sealed class DailyLantern : UIBase
{
    const float ReceivedAlpha = .3f;

    public required Text achieveNeedNumText;
    public required Button achieveNumRewardBtn;
    public required ClipPlayer achieveNumRewardAnim;
    public required Node lit;
    public required Picture stamp;
    public required MissionRewardItemUI reward;

    int orderId;

    public void Show(MissionData? order)
    {
        SetActive(Node, order != null);
        if (order == null)
            return;
        reward.IsBare = true;
        if (orderId != order.OrderId)
            MissionRewardItemUI.Fill([reward], order.master_mission);
        orderId = order.OrderId;
        var isWaiting = order.IsClaimable;
        achieveNeedNumText.Value = LocalizeManager.Format("MISSION_DAILY_NEED_NUM", $"{order.master_mission.need_value:#,0}");
        lit.Active = order.Status == MissionStatus.Receivable;
        reward.Node.Need<Group>().Alpha = order.Status == MissionStatus.Received ? ReceivedAlpha : 1;
        stamp.Node.Active = order.Status == MissionStatus.Received || order.IsAsked;
        stamp.Alpha = order.IsAsked ? MissionListItemUIBase.LightStamp : 1;
        achieveNumRewardBtn.Node.Active = isWaiting;
        SetButtonListener(achieveNumRewardBtn, () => SceneMission.Claim(orderId));
        achieveNumRewardAnim.Enabled = isWaiting;
        achieveNumRewardAnim.Node.Rotation = 0;
    }
}
