namespace KITRA.SceneQuest.UI.Event;

using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Gacha.UI;
using KITRA.Localize;
using KITRA.Network;
using KITRA.SceneHome.UI.MenuIcon;

// What the page shows before, during and after the event.
public sealed partial class EventTopModalUI
{
    static readonly Color endTint = new(156 / 255f, 156 / 255f, 156 / 255f, 1);

    public Text termText = null!;
    public Node revivalMark = null!;
    public Node prereleaseBlock = null!;

    /// <summary>Points and rank before the start, with their buttons greyed out.</summary>
    public Node prereleaseHunt = null!;
    public Text prereleasePointTitle = null!;
    public Text prereleasePointLabel = null!;
    public Node huntBlock = null!;
    public Node boxGachaBlock = null!;
    public Node rankingBlock = null!;
    public Node bulbs = null!;
    public List<Node> endFilters = [];
    public EventBoost boost = null!;
    public HantPointInfoUI hantPointInfoUI = null!;

    /// <summary>All points earned in the event; some may be spent.</summary>
    public Text nowHantPointTotalText = null!;
    public Text rankText = null!;

    public Node nextRewardRoot = null!;
    public Node completeRoot = null!;
    public PrizeIcon nextRewardIcon = null!;
    public Text nextRewardName = null!;
    public Text nextRewardNum = null!;
    public BadgeNumIcon hantRewardBadge = null!;

    public Text boxGachaPointText = null!;
    public Text boxGachaTotalText = null!;
    public Text boxGachaInfoText = null!;
    public BadgeNumIcon boxGachaBadge = null!;

    /// <summary>The phase of the event that the page shows.</summary>
    EventStatus shownStatus;

    public void UpdateBadgeInfo()
    {
        nextRewardRoot.Active = !eventData.IsComplete;
        completeRoot.Active = eventData.IsComplete;
        hantRewardBadge.SetBadgeNum = eventData.AllCanGetHantRewardNum;
        hantPointInfoUI.UpdateHantItemNum();
    }

    void UpdateMyRank(int rank) => SetText(rankText, EventTexts.Rank(eventData, rank));

    void Refresh()
    {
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
        var hasBegun = shownStatus != EventStatus.Prerelease;
        var hasEnded = shownStatus == EventStatus.Close;
        prereleaseBlock.Active = !hasBegun;
        // The announcement names no rewards yet, but the event's own item tells that it is a race for points.
        prereleaseHunt.Active = !hasBegun && eventData.HantItemId > 0;
        SetText(
            prereleasePointTitle,
            LocalizeManager.Get(eventData.IsBoxGacha ? "EVENT_TOP_BOXGACHA_HAVE_TITLE" : "EVENT_TOP_NOW_HANT_ITEM_TITLE")
        );
        SetText(
            prereleasePointLabel,
            LocalizeManager.Get(eventData.IsBoxGacha ? "EVENT_TOP_BOXGACHA_GO_BUTTON" : "EVENT_TOP_POINT_REWARD_BUTTON_TEXT")
        );
        huntBlock.Active = hasBegun && !eventData.IsBoxGacha && Row.hunt.reward.Length > 0;
        boxGachaBlock.Active = hasBegun && eventData.IsBoxGacha;
        rankingBlock.Active = hasBegun && !eventData.IsRerun() && Row.ranking.reward.Length > 0;
        revivalMark.Active = eventData.IsRerun();
        bulbs.Active = !hasEnded;
        endFilters.ForEach(filter => filter.Active = hasEnded);
        foreach (var icon in hantIcons.Append(eventIcon))
            icon.Color = hasEnded ? endTint : Color.White;

        var hasCards = eventData.AllHantRewards_CardDatas.Length + eventData.AllRankingRewards_CardDatas.Length > 0;
        SetActive(rewardInfoButton, hasBegun && hasCards);
        SetActive(pickupButton, Row.appeal_card.CardCount > 0);
        SetActive(gachaButton, Row.gacha.gacha_id > 0);
        foreach (var button in new[] { mapButton, gachaButton, boxGachaGoButton })
            button.ButtonInteractable = shownStatus == EventStatus.Release;
    }

    void SetEventTermText()
    {
        if (Color.TryParse(eventData.MasterData?.text_period_color ?? "", out var color))
            termText.Color = color;
        SetText(
            termText,
            shownStatus != EventStatus.Close || !eventData.IsHunt ? TimeText.Fill("EVENT_TOP_EVENT_DATE", Row.End)
                : eventData.IsBoxGacha ? TimeText.Fill("EVENT_TOP_EVENT_DRAWERS_END_TEXT", Row.hunt.RewardEnd)
                : TimeText.Fill("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_TEXT", Row.hunt.RewardEnd)
        );
    }

    void SetNextRewardInfo()
    {
        hantPointInfoUI.Initialize(eventData, false, null, null);
        SetText(nowHantPointTotalText, LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", Row.hunt.point));
        if (eventData.NowNextHantRewardData is { } next)
        {
            var prize = Prize.Of(next.reward);
            prize.ShowIn(nextRewardIcon, withCount: false);
            SetText(nextRewardName, prize.Name);
            SetText(nextRewardNum, prize.CountText);
        }
        UpdateBadgeInfo();
    }

    void SetBoxGachaInfo()
    {
        var drawers = BoxGachaDataManager.Get(EventID)?.Data;
        SetText(boxGachaPointText, LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", eventData.NowHantPoint));
        SetText(boxGachaTotalText, LocalizeManager.Format("EVENT_TOP_GETPOINT_TEXT", Row.hunt.point));
        boxGachaBadge.SetBadgeNum = shownStatus == EventStatus.Release ? eventData.PayableDraws() : 0;
        if (drawers?.GetData(drawers.box_gacha_id)?.Master?.cost is [var cost, ..])
            SetText(boxGachaInfoText, LocalizeManager.Format("EVENT_TOP_BOXGACHA_INFO", cost.need_count));
    }
}
