/*
 * Shows a hunt event's points, the distance to the next reward and the badge of claimable things.
 * Points already credited can be held back: Await subtracts them from the display, Receive sends
 * them flying to the icon, and Count lets them run into the total once they land. The texts are
 * worked out anew in UpdateHantItemNum from the event's data less the awaited points, so the
 * event's own numbers are not changed here. The optional button opens the reward dialog, whose
 * changes come back through UpdateBadgeInfo.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using KITRA.SceneHome.UI.MenuIcon;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>The player's points in an event and the way to the next reward. On the map it opens the rewards.</summary>
public sealed class HantPointInfoUI : UIBase
{
    public required Text nowHantPointText;
    public required Text nextRewardGetText;
    public required RawPicture itemIcon;

    /// <summary>How many points have just arrived.</summary>
    public Text? gainText;
    public Modal.Button? rewardConfirmModalCreateButton;
    public BadgeNumIcon? hantRewardCheckButtonBadge;
    public EventBoost? hantLimitBoostEffectUI;

    const float CountSeconds = .6f,
        GainSeconds = 1.4f,
        GainFadeSeconds = .3f,
        HitScale = 1.3f;

    /// <summary>
    /// Stays null for an event that is not a hunt, as Initialize then returns early; the update
    /// methods do nothing in that case.
    /// </summary>
    EventData? eventData;
    RewardConfirmModalUI? dialog;

    /// <summary>Points that the player has, but that are still to be seen to arrive.</summary>
    int awaited;
    /// <summary>
    /// True from the start of the flight until it lands, so that a second Receive cannot send the
    /// same points again.
    /// </summary>
    bool isReceiving;

    public void Initialize(EventData eventData, bool isFromQuestMap, Action? toHomeEvent, Action? badgeEvent)
    {
        if (!eventData.IsHunt)
            return;
        Node.Active = !isFromQuestMap || EventCalls.IsUnlocked;
        this.eventData = eventData;
        EventPictures.PointIcon(eventData, itemIcon);
        rewardConfirmModalCreateButton?.OnTap(() => OnRewardConfirmModalCreateButton(eventData, toHomeEvent, badgeEvent));
        SetActiveHantLimitBoostEffectUI(true);
        UpdateHantItemNum();
    }

    public void SetActiveHantLimitBoostEffectUI(bool active) => hantLimitBoostEffectUI?.InitBoostInfo(active ? eventData : null);

    /// <summary>Hides the open reward dialog while another app covers the map, and shows it again.</summary>
    public void SetModalActive(bool active)
    {
        if (dialog.Exists())
            dialog.SetModalActive(active);
    }

    /// <summary>Leaves out so many points until <see cref="Receive"/>.</summary>
    public void Await(int points)
    {
        // A negative number counts as none, so the display never exceeds what the player has.
        awaited = Math.Max(0, points);
        UpdateHantItemNum();
    }

    /// <summary>Lets them fly here from a place on the screen, and counts them.</summary>
    public void Receive(Node from)
    {
        if (awaited == 0 || isReceiving)
            return;
        isReceiving = true;
        RewardFlight.Send(awaited, from, itemIcon, Count);
    }

    void Count()
    {
        isReceiving = false;
        // The flight may land after this object is gone; nothing below may touch its nodes then.
        if (!this.Exists())
            return;
        // Kept apart because ShowArrived shrinks awaited during the tween, while each step must
        // work from the full gain.
        var gain = awaited;
        SePlayer.PlaySE(SeId.BattleResultReward, false);
        itemIcon.Node.Scale = new(HitScale);
        Tween.Scale(itemIcon.Node, new(1), CountSeconds, Curve.Names["spring"]);
        Tween.Run(Node, share => ShowArrived(gain, share), CountSeconds, Curve.Names["out"]);
        if (!gainText.Exists())
            return;
        SetText(gainText, $"+{gain:#,0}");
        gainText.Node.Active = true;
        Tween.Fade(gainText.Node, 0, GainFadeSeconds, delay: GainSeconds);
    }

    void ShowArrived(int gain, float share)
    {
        // Rounds down what is still missing: with a gain of 10 and a share of 0.25, 7.5 becomes 7,
        // so 3 points have been counted. At a share of 1 nothing is left out.
        awaited = (int)(gain * (1 - share));
        UpdateHantItemNum();
    }

    public void UpdateHantItemNum()
    {
        if (eventData?.Data is not { } row)
            return;
        var hasBegun = eventData.EventStatus != (int)EventStatus.Prerelease;
        // Before the event begins, a blank takes the place of the number in each of these texts.
        string Points(string key, int points) => LocalizeManager.Format(key, hasBegun ? points : EventTexts.Blank);

        var inHand = eventData.NowHantPoint - awaited;
        // A box gacha event shows the total earned and the points in hand, instead of the way to a
        // next reward. Points on their way are missing from both.
        if (eventData.IsBoxGacha)
        {
            nowHantPointText.Value = Points("EVENT_TOP_GETPOINT_TOTAL_TEXT", row.hunt.point - awaited);
            nextRewardGetText.Value = Points("EVENT_TOP_GETPOINT_NOW_TEXT", inHand);
        }
        else
        {
            // With 120 points, 30 of them awaited, and a reward at 100, the player has 90 in hand
            // and 10 are missing. Without a next reward the requirement is 0, and Max keeps the
            // result from going negative.
            var missing = Math.Max(0, (eventData.NowNextHantRewardData?.getRewardRequirePoint ?? 0) - inHand);
            nowHantPointText.Value = Points("EVENT_TOP_GETPOINT_TEXT", inHand);
            nextRewardGetText.Value =
                eventData.EventStatus == (int)EventStatus.Close
                    ? ""
                    : Points("EVENT_TOP_NEXT_REWARD_GET_REQUIRE_POINT_TEXT", missing);
        }
        // Must come after the texts are set, because for a completed event it overwrites
        // nextRewardGetText.
        UpdateBadgeInfo();
    }

    public void UpdateBadgeInfo()
    {
        if (eventData == null)
            return;
        if (eventData.IsComplete)
            SetComplete();
        hantRewardCheckButtonBadge?.SetBadgeNum = eventData.AllCanGetHantRewardNum + eventData.PayableDraws();
    }

    // The event page has a longer note of its own in that place.
    void SetComplete() =>
        nextRewardGetText.Value = rewardConfirmModalCreateButton == null ? "" : LocalizeManager.Get("QUEST_HANT_COMPLETE");

    void OnRewardConfirmModalCreateButton(EventData shown, Action? toHomeEvent, Action? badgeEvent)
    {
        // Only one reward dialog at a time; once it is destroyed, the button can open another.
        if (dialog.Exists())
            return;
        dialog = RewardConfirmModalUI.Open(
            shown,
            RewardConfirmModalUI.TabType.HantReward,
            new()
            {
                ToHome = toHomeEvent,
                BadgeChanged = () =>
                {
                    // This badge is renewed first, then the caller's handler can renew those
                    // elsewhere.
                    UpdateBadgeInfo();
                    badgeEvent?.Invoke();
                },
                SetCovered = isCovered => QuestSystem.SetActiveCanvasGroup(!isCovered, true, !isCovered),
            }
        );
    }
}
