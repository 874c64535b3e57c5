/*
 * Draws an event's two boosts at once when InitBoostInfo hands the event over, then again from
 * OnFrame whenever the server's clock enters a new second. Each redraw reads the stored event
 * afresh, so the countdown and a change of status show without another call.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.App;
using KITRA.SceneBattle.UI;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Shows an event's point boosts: the one for a limited time with its countdown, and the one that owned cards give.</summary>
public sealed class EventBoost : UIBase
{
    public required EventBoostInfoUI eventBoostObj;
    public required Text eventLimitText;
    public required Node cardBoost;
    public required Text hantCardBoostUI;

    EventData? eventData;
    SecondTicker ticker;

    public void InitBoostInfo(EventData? data)
    {
        eventData = data;
        Draw();
    }

    protected override void OnFrame()
    {
        if (ticker.Tick())
            Draw();
    }

    void Draw()
    {
        // An event in any status but Release is treated like no event at all.
        var data = eventData is { EventStatus: (int)EventStatus.Release } ? eventData : null;
        // A rate of 1 adds nothing, and null > 1 is false, so both hide the card boost.
        cardBoost.Active = data?.HantSpecialRate > 1;
        if (data != null)
            hantCardBoostUI.Value = LocalizeManager.Format("EVENT_HANT_CARD_BOOST_TEXT", data.HantSpecialRate);
        UpdateHantLimitBoostTime(data);
    }

    void UpdateHantLimitBoostTime(EventData? data)
    {
        var isBoosted = DropBoosts.IsHuntTimeBoost(data);
        eventBoostObj.Node.Active = isBoosted;
        if (!isBoosted)
            return;
        eventBoostObj.textBoostNum.Value = $"×{data!.HantLimitedTimeRate}";
        eventLimitText.Value = EventTexts.Left(data.Data!.hunt.boost.End - GameTimer.Now);
    }
}
