namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.App;
using KITRA.Localize;

/// <summary>An icon for something that ends: it counts down while it is shown, and hides at the end.</summary>
public class BaseIconUI : UIBase
{
    public Text? eventLimitText;

    protected DateTime endTime;
    bool isStartUpdateDateTime;
    long shownSeconds;

    public void SetActive(bool flag) => Node.Active = flag;

    /// <summary>Whole days from two days on; below that hours, minutes and seconds.</summary>
    public static string RemainingText(TimeSpan left) =>
        left.TotalDays >= 2
            ? string.Format(LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_DAYS"), (int)left.TotalDays)
            : string.Format(
                LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_TIMES"),
                (int)left.TotalHours,
                left.Minutes,
                left.Seconds
            );

    protected void StartCountdown(DateTime end)
    {
        endTime = end;
        isStartUpdateDateTime = true;
        shownSeconds = -1;
        SetActive(true);
        UpdateEndDateTime();
    }

    protected override void OnFrame()
    {
        if (isStartUpdateDateTime)
            UpdateEndDateTime();
    }

    void UpdateEndDateTime()
    {
        var left = endTime - GameTimer.Now;
        if (left <= TimeSpan.Zero)
            SetActive(false);
        else if ((long)left.TotalSeconds != shownSeconds)
        {
            shownSeconds = (long)left.TotalSeconds;
            SetText(eventLimitText, RemainingText(left));
        }
    }
}
