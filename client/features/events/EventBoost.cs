namespace KITRA.SceneQuest.UI.Event;

using Engine;
using KITRA.App;
using KITRA.Network;
using KITRA.SceneBattle.UI;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Shows an event's point boosts: the one for a limited time with its countdown, and the one that owned cards give.</summary>
public sealed class EventBoost : UIBase
{
    public EventBoostInfoUI eventBoostObj = null!;
    public Text eventLimitText = null!;
    public Text hantCardBoostUI = null!;

    EventData? eventData;
    SecondTicker ticker;

    public void Show(EventData? data)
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
        var data = eventData is { EventStatus: (int)EventStatus.Release } ? eventData : null;
        var boost = data?.Data?.hunt.boost;
        var isBoosted = data?.HantLimitedTimeRate > 1 && boost!.Start <= GameTimer.Now && GameTimer.Now < boost.End;
        SetActive(eventBoostObj, isBoosted);
        SetActive(hantCardBoostUI, data?.HantSpecialRate > 1);
        if (data == null)
            return;
        SetText(hantCardBoostUI, EventTexts.Format("EVENT_HANT_CARD_BOOST_TEXT", data.HantSpecialRate));
        if (!isBoosted)
            return;
        SetText(eventBoostObj.textBoostNum, $"×{data.HantLimitedTimeRate}");
        SetText(eventLimitText, BaseIconUI.RemainingText(boost!.End - GameTimer.Now));
    }
}
