namespace KITRA.SceneQuest.UI.Event;

using KITRA.Gacha.UI;
using EventData = KITRA.Data.EventDataManager.EventData;
using PageReward = KITRA.Network.Response.ReleaseEvent.List.Hunt.Reward.PageReward;

/// <summary>One point reward: not reached yet, ready to be claimed, or claimed.</summary>
public sealed class HantRewardInfoUI : UIBase
{
    const float ClaimedAlpha = .5f;
    const float StampSeconds = .36f;
    const float StampScale = 1.6f;
    const float PrizeHop = 14;

    public required PrizeIcon icon;
    public required RawPicture itemIcon;
    public required Text requireHantPointText;
    public required Text rewardNameText;
    public required Text annotationText;
    public required Modal.Button receiptButton;
    public required Node receiptNotAchievedButton;
    public required Group receiptFinishButton;
    public required Node stamp;
    public required Group details;
    public required Node readyGround;
    public required Node litLantern;

    public int RewardID { get; private set; }
    public Prize Prize { get; private set; }

    public void Initialize(EventData data, PageReward reward, bool isRevivalNotOpen, Action onReceipt)
    {
        var prize = Prize = Prize.Of(reward);
        RewardID = reward.hunt_event_reward_id;
        prize.ShowIn(icon, withCount: false);
        EventPictures.PointIcon(data, itemIcon);
        rewardNameText.Value = prize.Name;
        annotationText.Value = $"{prize.CountText} {reward.detail}".Trim();
        annotationText.Node.Active = annotationText.Value != "";
        requireHantPointText.Value = LocalizeManager.Format("REWARD_CONFIRM_MODAL_REQUIRE_POINT", reward.need_point);
        receiptButton.OnTap(onReceipt);
        receiptButton.ButtonInteractable = !isRevivalNotOpen;
        SetStatusReceiptButton(reward.is_get != 0, data.NowHantPoint >= reward.need_point);
    }

    /// <summary>Marks the reward as claimed: the stamp lands and the row dims.</summary>
    public void Stamp(float delay)
    {
        SetStatusReceiptButton(true, true);
        Pose(0);
        Tween.Run(stamp, Pose, StampSeconds, Curve.Out, delay);

        void Pose(float share)
        {
            receiptFinishButton.Alpha = share;
            stamp.Scale = new(float.Lerp(StampScale, 1, share));
            details.Alpha = float.Lerp(1, ClaimedAlpha, share);
            icon.Node.Shift = new(0, PrizeHop * MathF.Sin(share * MathF.PI));
        }
    }

    void SetStatusReceiptButton(bool isClaimed, bool isReached)
    {
        receiptButton.Node.Active = isReached && !isClaimed;
        receiptFinishButton.Node.Active = isClaimed;
        readyGround.Active = isReached && !isClaimed;
        receiptNotAchievedButton.Active = !isReached && !isClaimed;
        litLantern.Active = isReached || isClaimed;
        details.Alpha = isClaimed ? ClaimedAlpha : 1;
    }
}
