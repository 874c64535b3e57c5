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
        foreach (var job in JobDataManager.JobDatas)
        {
            if (!job.IsEnd)
                told.Remove(job.JobID);
            else if (told.Add(job.JobID))
            {
                // In the jobs app the player sees it happen.
                if (SceneManager.CurrentSceneId != SceneId.SceneJOBS)
                    Notices.Raise(ToastType.Job);
                job.SetEndJobStatus();
            }
        }
    }
}
