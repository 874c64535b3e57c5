namespace KITRA.SceneHome.UI;

using KITRA.App;
using KITRA.Common;

/// <summary>The server's time and date, in the device's time zone.</summary>
public sealed class DateTimeUI : UIBase
{
    public required Text labelHour,
        labelMinute,
        timerColon,
        labelDate;

    long shownMinute = -1;

    protected override void OnEnable() => OnFrame();

    protected override void OnFrame()
    {
        var minute = GameTimer.Now.Ticks / TimeSpan.TicksPerMinute;
        if (minute == shownMinute)
            return;
        shownMinute = minute;
        var now = GameTimer.Now.ToLocalTime();
        labelHour.Value = $"{now.Hour:00}</color>".Insert(1, "<color=#a3ffef>");
        labelMinute.Value = $"{now.Minute:00}";
        labelDate.Value = TimeText.Weekday(GameTimer.Now);
    }
}
