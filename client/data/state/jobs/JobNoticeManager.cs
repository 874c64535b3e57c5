namespace KITRA.Notice;

using VemraUtil.Scene;

/// <summary>Tells the player when a job is done.</summary>
public sealed class JobNoticeManager : BehaviourSingleton<JobNoticeManager>
{
    /// <summary>Jobs whose end has been told; a new run of one is told again.</summary>
    static readonly HashSet<int> told = [];

    public static void Create() => _ = Instance;

    public static void Reset() => told.Clear();

    protected override void OnFrame()
    {
        // Jobs that ended while the game was closed share a notice.
        var lastEnd = DateTime.MinValue;
        foreach (var job in JobDataManager.JobDatas)
        {
            if (!job.IsEnd)
                told.Remove(job.JobID);
            else if (told.Add(job.JobID))
            {
                if (job.EndTime > lastEnd)
                    lastEnd = job.EndTime;
                job.SetEndJobStatus();
            }
        }
        // In the jobs app the player sees it happen.
        if (lastEnd > DateTime.MinValue && SceneManager.CurrentSceneId != SceneId.SceneJOBS)
            Notices.Raise(ToastType.Job, time: lastEnd);
    }
}
