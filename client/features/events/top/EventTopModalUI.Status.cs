/*
 * Draws the page from the event record. Refresh copies the current phase into shownStatus,
 * switches the blocks by it, writes term, rank and boost, and ends with either the drawer numbers
 * or the next hunt reward. It runs on opening, on showing the page again and after a reload, so
 * blocks and tints are set for both outcomes instead of only being switched on. The timers compare
 * shownStatus with phases that have passed to see whether the page is behind, so it should change
 * only together with what is drawn.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using KITRA.Gacha.UI;
using KITRA.SceneHome.UI.MenuIcon;

// What the page shows before, during and after the event.
public sealed partial class EventTopModalUI
{
    /// <summary>
    /// The f suffix matters: 156 / 255 in integers would give 0, and so black, instead of a grey of
    /// about 0.61.
    /// </summary>
    static readonly Color endTint = new(156 / 255f, 156 / 255f, 156 / 255f, 1);

    public required Text termText;
    public required Node revivalMark;
    public required Node prereleaseBlock;

    /// <summary>Points and rank before the start, with their buttons greyed out.</summary>
    public required Node prereleaseHunt;
    public required Text prereleasePointTitle;
    public required Text prereleasePointLabel;
    public required Node huntBlock;
    public required Node boxGachaBlock;
    public required Node rankingBlock;
    public required Node bulbs;
    public List<Node> endFilters = [];
    public required EventBoost boost;
    public required HantPointInfoUI hantPointInfoUI;

    /// <summary>All points earned in the event; some may be spent.</summary>
    public required Text nowHantPointTotalText;

    /// <summary>Is left out until points have been spent.</summary>
    public required Node huntTotal;
    public required Text rankText;

    public required Node nextRewardRoot;

    /// <summary>In its place once there is nothing more to reach.</summary>
    public required Text completeRoot;
    public required PrizeIcon nextRewardIcon;
    public required Text nextRewardName;
    public required Text nextRewardNum;
    public required BadgeNumIcon hantRewardBadge;

    public required Text boxGachaPointText;
    public required Text boxGachaTotalText;

    /// <summary>Is left out until points have been spent.</summary>
    public required Node boxGachaTotal;
    public required Text boxGachaInfoText;
    public required BadgeNumIcon boxGachaBadge;

    /// <summary>The phase of the event that the page shows.</summary>
    EventStatus shownStatus;

    public void UpdateBadgeInfo()
    {
        var waiting = eventData.AllCanGetHantRewardNum;
        // Relies on shownStatus, so Refresh has to set that first. Exactly one of the two roots is
        // active afterwards.
        nextRewardRoot.Active = !eventData.IsComplete && shownStatus != EventStatus.Close;
        completeRoot.Node.Active = !nextRewardRoot.Active;
        // Completion wins over waiting rewards. A closed, incomplete event with 3 unclaimed
        // rewards shows the waiting text with 3, and with none the text that it is over. The value
        // is also written while its node is hidden.
        completeRoot.Value =
            eventData.IsComplete ? LocalizeManager.Get("EVENT_TOP_HANT_COMPLETE")
            : waiting > 0 ? LocalizeManager.Format("EVENT_TOP_HANT_WAITING", waiting)
            : LocalizeManager.Get("EVENT_TOP_HANT_OVER");
        hantRewardBadge.SetBadgeNum = waiting;
        hantPointInfoUI.UpdateHantItemNum();
    }

    /// <summary>
    /// The reward dialog gets this as its RankChanged callback, so a new rank appears without a
    /// full Refresh.
    /// </summary>
    void UpdateMyRank(int rank) => rankText.Value = EventTexts.Rank(eventData, rank);

    void Refresh()
    {
        // Comes first because the steps below read shownStatus, not the event's own status.
        shownStatus = (EventStatus)eventData.EventStatus;
        SetActiveObjByEventStatus();
        SetEventTermText();
        UpdateMyRank(eventData.NowRank);
        boost.InitBoostInfo(eventData);
        if (eventData.IsBoxGacha)
            SetBoxGachaInfo();
        else
            SetNextRewardInfo();
    }

    void SetActiveObjByEventStatus()
    {
        // Before the start both flags are false and after the close both are true; in any other
        // phase only hasBegun is true.
        var hasBegun = shownStatus != EventStatus.Prerelease;
        var hasEnded = shownStatus == EventStatus.Close;
        prereleaseBlock.Active = !hasBegun;
        // The announcement names no rewards yet, but the event's own item tells that it is a race for points.
        prereleaseHunt.Active = !hasBegun && eventData.HantItemId > 0;
        prereleasePointTitle.Value = LocalizeManager.Get(
            eventData.IsBoxGacha ? "EVENT_TOP_BOXGACHA_HAVE_TITLE" : "EVENT_TOP_NOW_HANT_ITEM_TITLE"
        );
        prereleasePointLabel.Value = LocalizeManager.Get(
            eventData.IsBoxGacha ? "EVENT_TOP_BOXGACHA_GO_BUTTON" : "EVENT_TOP_POINT_REWARD_BUTTON_TEXT"
        );
        // The hunt and drawer blocks exclude each other. An event without point rewards shows no
        // hunt block, and a rerun shows no ranking even if its record lists rewards.
        huntBlock.Active = hasBegun && !eventData.IsBoxGacha && Row.hunt.reward.Length > 0;
        boxGachaBlock.Active = hasBegun && eventData.IsBoxGacha;
        rankingBlock.Active = hasBegun && !eventData.IsRerun() && Row.ranking.reward.Length > 0;
        revivalMark.Active = eventData.IsRerun();
        bulbs.Active = !hasEnded;
        endFilters.ForEach(filter => filter.Active = hasEnded);
        // White is set explicitly, so that icons tinted by an earlier Refresh regain their
        // colours.
        foreach (var icon in hantIcons.Append(eventIcon))
            icon.Color = hasEnded ? endTint : Color.White;

        var hasCards = eventData.AllHantRewards_CardDatas.Length + eventData.AllRankingRewards_CardDatas.Length > 0;
        rewardInfoButton.Node.Active = hasBegun && hasCards;
        pickupButton.Node.Active = Row.appeal_card.CardCount > 0;
        gachaButton.Node.Active = Row.gacha.gacha_id > 0;
        // Compares with Release alone, so hasBegun is not enough: after the close the gacha button
        // can still be visible but is not interactable.
        foreach (var button in new[] { mapButton, gachaButton, boxGachaGoButton })
            button.ButtonInteractable = shownStatus == EventStatus.Release;
    }

    void SetEventTermText()
    {
        // If the colour cannot be parsed, the text keeps the one it has.
        if (Color.TryParse(eventData.MasterData?.text_period_color ?? "", out var color))
            termText.Color = color;
        // A closed hunt shows the end of the claim period instead of the event's end, with a
        // wording of its own for drawers.
        termText.Value =
            shownStatus != EventStatus.Close || !eventData.IsHunt ? TimeText.Fill("EVENT_TOP_EVENT_DATE", Row.End)
            : eventData.IsBoxGacha ? TimeText.Fill("EVENT_TOP_EVENT_DRAWERS_END_TEXT", Row.hunt.RewardEnd)
            : TimeText.Fill("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_TEXT", Row.hunt.RewardEnd);
    }

    void SetNextRewardInfo()
    {
        // Must precede UpdateBadgeInfo, which updates the item number in this same view.
        hantPointInfoUI.Initialize(eventData, false, null, null);
        nowHantPointTotalText.Value = LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", Row.hunt.point);
        // Equal numbers mean that nothing was spent: 500 earned and 500 held hides the total, 500
        // earned and 300 held shows it.
        huntTotal.Active = Row.hunt.point != eventData.NowHantPoint;
        // Without a next reward the icon and texts stay as they were; UpdateBadgeInfo decides
        // whether they are seen.
        if (eventData.NowNextHantRewardData is { } next)
        {
            var prize = Prize.Of(next.reward);
            prize.ShowIn(nextRewardIcon, withCount: false);
            nextRewardName.Value = prize.Name;
            nextRewardNum.Value = prize.CountText;
        }
        UpdateBadgeInfo();
    }

    void SetBoxGachaInfo()
    {
        var drawers = BoxGachaDataManager.Get(EventID)?.Data;
        boxGachaPointText.Value = LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", eventData.NowHantPoint);
        boxGachaTotalText.Value = LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", Row.hunt.point);
        boxGachaTotal.Active = Row.hunt.point != eventData.NowHantPoint;
        // Outside Release the badge is set to 0, whatever the points would pay for.
        boxGachaBadge.SetBadgeNum = shownStatus == EventStatus.Release ? eventData.PayableDraws() : 0;
        // After the close the line speaks only to players with points left and is blank for
        // others. Before that it names the need_count of the first cost; if the drawers, their
        // master or the cost list is missing or empty, the old text stays.
        if (shownStatus == EventStatus.Close)
            boxGachaInfoText.Value = eventData.NowHantPoint > 0 ? LocalizeManager.Get("EVENT_TOP_BOXGACHA_OVER") : "";
        else if (drawers?.GetData(drawers.box_gacha_id)?.Master?.cost is [var cost, ..])
            boxGachaInfoText.Value = LocalizeManager.Format("EVENT_TOP_BOXGACHA_INFO", cost.need_count);
    }
}
