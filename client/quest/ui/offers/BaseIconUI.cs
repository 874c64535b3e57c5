namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.SceneQuest.UI.Event;

/// <summary>An icon for something that ends: it counts down while it is shown, and hides at the end.</summary>
public class BaseIconUI : UIBase
{
    public required Text eventLimitText;

    protected DateTime endTime;
    bool isStartUpdateDateTime;
    long shownSeconds;

    public void SetActive(bool flag) => Node.Active = flag;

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
            eventLimitText.Value = EventTexts.Left(left);
        }
    }
}
