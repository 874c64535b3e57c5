namespace KITRA.SceneQuest.UI.Event;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;

// Follows the server's clock while the page is shown: the start, the end, and the end of the claim period.
public sealed partial class EventTopModalUI
{
    public required Text releaseTimeText;

    SecondTicker ticker;
    Routine? reload;
    bool hasReloaded;
    bool isRewardWatchPaused;
    bool bOpenExpire;

    /// <summary>Holds back the notice that the claim period is over, while something else is open.</summary>
    public void PauseUpdateEventRewardEndDateTime() => isRewardWatchPaused = true;

    public void ResumeUpdateEventRewardEndDateTime() => isRewardWatchPaused = false;

    bool CanInterrupt => !EventCalls.IsBusy && !rewardConfirmModalUI.Exists() && reload is not { IsRunning: true };

    protected override void OnFrame()
    {
        if (eventData == null || !ticker.Tick())
            return;
        UpdateReleaseTime();
        CheckEventEndDate();
        CheckEventRewardEndDate();
    }

    void UpdateReleaseTime()
    {
        if (eventData.EventStatus == (int)EventStatus.Prerelease)
            releaseTimeText.Value = TimeText.Left(Row.Start - GameTimer.Now, "EVENT_RELEASE_DATE", "EVENT_RELEASE_TIME");
        else
            ReloadIfBehind(EventStatus.Prerelease);
    }

    void CheckEventEndDate()
    {
        if (eventData.EventStatus == (int)EventStatus.Close)
            ReloadIfBehind(EventStatus.Release);
    }

    void CheckEventRewardEndDate()
    {
        if (bOpenExpire || isRewardWatchPaused || !CanInterrupt || !eventData.IsHunt || Row.quest_id == 0)
            return;
        bOpenExpire = Row.hunt.RewardEnd <= GameTimer.Now;
        if (bOpenExpire)
            EventCalls.TellPeriodOver(toHomeEvent);
    }

    /// <summary>The page, or the record that came before it was opened, may still be in a phase that has passed.</summary>
    void ReloadIfBehind(EventStatus passed)
    {
        var isRecordBehind = Row.status == (int)passed && !hasReloaded;
        if ((shownStatus == passed || isRecordBehind) && CanInterrupt)
            reload = StartRoutine(Reload());
    }

    IEnumerator Reload()
    {
        hasReloaded = true;
        yield return new QuestGetChapter().SendCovered();
        Refresh();
        OfferRules();
    }
}
