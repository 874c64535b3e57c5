namespace KITRA.SceneWeekQuest;

using KITRA.App;
using KITRA.Common;
using KITRA.Network.Response;

/// <summary>One of the three periods that the week map can name. Its routines never end: start them in OnEnable.</summary>
public sealed class WeekPeriod(Func<WeekQuestMap, DateTime, bool> isOpenAt, Func<WeekQuestMap, string> closeOf)
{
    public static readonly WeekPeriod AllQuest = new((map, now) => map.IsOpenAllQuest(now), map => map.all_close),
        Boost = new((map, now) => map.IsBoost(now), map => map.boost_close),
        ApCampaign = new((map, now) => map.IsApCampaign(now), map => map.week_ap_recovery_close);

    public bool IsOpen => WeekQuestMapDataManager.Data is { } map && isOpenAt(map, GameTimer.Now);

    static long Second => GameTimer.Now.Ticks / TimeSpan.TicksPerSecond;

    /// <summary>Tells whether the period is open: now, and whenever that changes.</summary>
    public IEnumerator Follow(Action<bool> onChange)
    {
        bool? wasOpen = null;
        return EverySecond(() =>
        {
            var isOpen = IsOpen;
            if (isOpen != wasOpen)
                onChange(isOpen);
            wasOpen = isOpen;
        });
    }

    /// <summary>Keeps the time left in a label, which is hidden for a period without an end.</summary>
    public IEnumerator CountDown(Text? label, string daysKey, string clockKey)
    {
        Countdown? countdown = null;
        string? shownClose = null;
        return EverySecond(() =>
        {
            var close = WeekQuestMapDataManager.Data is { } map ? closeOf(map) : "";
            if (close != shownClose)
                countdown = close == "" ? null : new(label, close.ToDateTime(), daysKey, clockKey);
            shownClose = close;
            BehaviourBase.SetActive(label, countdown != null);
            countdown?.Update();
        });
    }

    // Not every frame, because each check parses the period's dates; but a new map does not wait for its own.
    static IEnumerator EverySecond(Action check)
    {
        while (true)
        {
            var (second, map) = (Second, WeekQuestMapDataManager.Data);
            check();
            while (second == Second && map == WeekQuestMapDataManager.Data)
                yield return null;
        }
    }
}
