namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Network.Response;
using Reward = MissionCardListModal.MissionCardListModalData;

/// <summary>A goal that the whole town works on.</summary>
public sealed class MissionScreenUICoopUI : MissionEventScreenBase
{
    public required MissionCoopList coopList;

    public void OnChallenge()
    {
        if (missionDataList is { missionList.is_access_able: not 0, master_mission.access: [var access, ..] })
            MissionJump.Go(getMissionId, (MissionTargetType)access.access_type, access.id, true, returnHomeAct);
        else
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("MISSION_COOP_ACCESS_DENIED"));
    }

    protected override void ShowOrders()
    {
        coopList.OnChallenge = OnChallenge;
        coopList.OnGet = orderId => SceneMission.Claim(orderId);
        coopList.CreateView(missionDataList!);
        OfferClaimAll(missionDataList!.missionList!.is_join != 0 ? missionDataList.missionDatas : []);
        coopList.challengeLook.SetPrimary(receiveAllBtn is not { Node.Active: true });
        SetDetail();
    }

    protected override void LockMove() => coopList.SetEventClose();

    protected override (string Play, string Receive) PeriodTexts(Mission.List entry)
    {
        return (
            LocalizeManager.Format("MISSION_COOP_PERIOD_PLAY", TimeText.DayAndTime(entry.Close)),
            LocalizeManager.Format("MISSION_COOP_PERIOD_RECEIVE", TimeText.DayAndTime(entry.RewardClose))
        );
    }

    /// <summary>The button lists the cards among the rewards, and those whose scraps are.</summary>
    void SetDetail()
    {
        var cards = new List<Reward?>();
        foreach (var order in missionDataList!.missionDatas.Select(row => row.master_mission))
        {
            cards.Add(MissionCardListModal.RewardOf(order.card_id, order.card_type, 1, null));
            foreach (var item in order.reward_item)
                if (ResponseCache.MetaGetData?.GetFragment(item.item_id) is { } scrap)
                    cards.Add(MissionCardListModal.RewardOf(scrap.card_id, scrap.card_type, 1, null));
        }
        rewardDetailsBtn.Node.Active = cards.Exists(card => card != null);
        SetButtonListener(rewardDetailsBtn, () => OpenCardList()?.Init([.. cards.OfType<Reward>()]));
    }
}
