namespace KITRA.SceneQuest.UI.Event;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;

// Follows the server's clock while the page is shown: the start, the end, and the end of the claim period.
public sealed partial class EventTopModalUI
{
    public Text releaseTimeText = null!;

    SecondTicker ticker;
    Routine? reload;
    bool bOpenExpire;

    protected override void OnFrame()
    {
        if (eventData == null || !ticker.Tick())
            return;
        if (shownStatus == EventStatus.Prerelease)
            UpdateReleaseTime();
        if (EventCalls.IsBusy || rewardConfirmModalUI.Exists() || reload is { IsRunning: true })
            return;
        if (shownStatus != (EventStatus)eventData.EventStatus)
            reload = StartRoutine(Reload());
        else if (!bOpenExpire && eventData.IsHunt && Row.quest_id > 0 && Row.hunt.RewardEnd <= GameTimer.Now)
        {
            bOpenExpire = true;
            EventCalls.TellPeriodOver(toHomeEvent);
        }
    }

    void UpdateReleaseTime()
    {
        var left = TimeSpan.FromTicks(Math.Max(0, (Row.Start - GameTimer.Now).Ticks));
        SetText(
            releaseTimeText,
            EventTexts.Countdown(left, days => LocalizeManager.FormatPlural("EVENT_RELEASE_DATE", days), "EVENT_RELEASE_TIME")
        );
    }

    IEnumerator Reload()
    {
        yield return EventCalls.Send(new QuestGetChapter());
        Refresh();
        OfferRules();
    }
}
