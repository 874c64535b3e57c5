namespace KITRA.SceneJOBS.UI.ShopMark;

/// <summary>Writes the time that a job still takes. One belongs to each label, which it rewrites only when the second changes.</summary>
public sealed class JobsTimerTextGenerator
{
    /// <summary>From so many hours on, whole days are shown.</summary>
    const int NumberOfDaysThreshold = 48;

    long? shownSeconds;

    /// <summary>Someone else has written into the label.</summary>
    public void Forget() => shownSeconds = null;

    public void GenerateText(TimeSpan remaining, Text? text_time, Text? text_unit)
    {
        if (remaining <= TimeSpan.Zero || (long)remaining.TotalSeconds == shownSeconds)
            return;
        shownSeconds = (long)remaining.TotalSeconds;
        var inDays = remaining.TotalHours >= NumberOfDaysThreshold;
        BehaviourBase.SetActive(text_unit, inDays);
        if (inDays)
        {
            UIBase.SetText(text_time, $"{remaining.Days:#,0}");
            UIBase.SetText(text_unit, string.Format(LocalizeManager.Get("JOBS_JOBSINFO_RIMIT_TIME2", true), ""));
            return;
        }
        var format = LocalizeManager.Get("JOBS_JOBSINFO_RIMIT_TIME");
        UIBase.SetText(text_time, string.Format(format, (int)remaining.TotalHours, remaining.Minutes, remaining.Seconds));
    }
}
