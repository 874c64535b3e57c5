namespace KITRA.Notice;

using KITRA.Data;
using KITRA.Network;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;

/// <summary>Tells the player when a job is done, and when a new place to send somebody from has opened.</summary>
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
                    NoticeWidManager.AddNotice(ToastType.Job, 0, 0);
                job.SetEndJobStatus();
            }
        }
    }

    /// <summary>The player has risen from one level to another.</summary>
    public static void CheckOpenJobColumns(int prev_plv, int plv)
    {
        var done = JobDataManager.JobDatas.Sum(job => job.JobCount);
        foreach (var column in ResponseCache.MetaGetData?.GetJobColumns() ?? [])
        {
            if (column.is_vip == 1 || column.need_lv <= prev_plv || column.need_lv > plv || column.need_count > done)
                continue;
            NoticeWidManager.AddNotice(ToastType.JobColumns, 0, 0);
            return;
        }
    }
}
