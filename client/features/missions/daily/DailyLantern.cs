namespace KITRA.SceneMission;

using KITRA.Network.Response;
using static MissionDataController;

/// <summary>The reward of a counter order: dark, then lit and swinging, then stamped.</summary>
public sealed class DailyLantern : UIBase
{
    const float ReceivedAlpha = .3f,
        OneRewardScale = .9f,
        TwoRewardsScale = .62f;

    public required Text achieveNeedNumText;
    public required Button achieveNumRewardBtn;
    public required ClipPlayer achieveNumRewardAnim;
    public required Node lit;
    public required Picture stamp;
    public required Group rewardGroup;
    public List<MissionRewardItemUI> rewards = [];

    int orderId;

    public void Show(MissionData? order)
    {
        SetActive(Node, order != null);
        if (order == null)
            return;
        if (orderId != order.OrderId)
            ShowRewards(order.master_mission);
        orderId = order.OrderId;
        var isWaiting = order.IsClaimable;
        achieveNeedNumText.Value = LocalizeManager.Format("MISSION_DAILY_NEED_NUM", $"{order.master_mission.need_value:#,0}");
        lit.Active = order.Status == MissionStatus.Receivable;
        rewardGroup.Alpha = order.Status == MissionStatus.Received ? ReceivedAlpha : 1;
        stamp.Node.Active = order.Status == MissionStatus.Received || order.IsAsked;
        stamp.Alpha = order.IsAsked ? MissionListItemUIBase.LightStamp : 1;
        achieveNumRewardBtn.Node.Active = isWaiting;
        SetButtonListener(achieveNumRewardBtn, () => SceneMission.Claim(orderId));
        achieveNumRewardAnim.Enabled = isWaiting;
        achieveNumRewardAnim.Node.Rotation = 0;
    }

    void ShowRewards(MasterMission.Tab.Mission.Order order)
    {
        rewards.ForEach(reward => reward.IsBare = true);
        MissionRewardItemUI.Fill(rewards, order);
        rewardGroup.Node.Scale = new(rewards.Count(reward => reward.Node.Active) > 1 ? TwoRewardsScale : OneRewardScale);
    }
}
