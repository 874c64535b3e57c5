namespace KITRA.SceneWeekQuest;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Shop;

/// <summary>The periods that the week map can name.</summary>
public enum WeekPeriod
{
    AllQuest,
    Boost,
    ApCampaign,
}

/// <summary>Shows a banner or a mark while a period is open, with the time left. It must lie outside what it hides.</summary>
public sealed class PeriodMark : UIBase
{
    public WeekPeriod period;
    public Node? root;
    public Text? textTime;
    public string daysKey = "WEEKQUEST_ALLQUEST_DAYS",
        clockKey = "WEEKQUEST_ALLQUEST_TIMES";

    Countdown? countdown;
    string shownEnd = "";
    long checkedSecond;

    protected override void OnEnable() => Refresh();

    // Once a second is enough, as every look parses the period's dates.
    protected override void OnFrame()
    {
        if (GameTimer.Now.Ticks / TimeSpan.TicksPerSecond != checkedSecond)
            Refresh();
    }

    void Refresh()
    {
        var now = GameTimer.Now;
        checkedSecond = now.Ticks / TimeSpan.TicksPerSecond;
        var (isOpen, end) = WeekQuestMapDataManager.Data is not { } map
            ? (false, "")
            : period switch
            {
                WeekPeriod.AllQuest => (map.IsOpenAllQuest(now), map.all_close),
                WeekPeriod.Boost => (map.IsBoost(now), map.boost_close),
                _ => (map.IsApCampaign(now), map.week_ap_recovery_close),
            };
        SetActive(root, isOpen);
        SetActive(textTime, end != "");
        if (!isOpen || end == "" || textTime == null)
            return;
        if (end != shownEnd)
            countdown = new(textTime, end.ToDateTime(), daysKey, clockKey);
        shownEnd = end;
        countdown!.Update();
    }
}
