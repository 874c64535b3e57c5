namespace KITRA.Data;

using KITRA.Network.Response;
using KITRA.Notice;

/// <summary>Part-time jobs, the places to send characters from, and the result that was collected last.</summary>
public static partial class JobDataManager
{
    static readonly List<CharacterManager.CharaData> beforeCharaDatas = [];
    static readonly List<int> newOpenJobs = [];

    public static EntryList<JobData> JobDatas { get; } = new(x => x.JobID);
    public static EntryList<JobColumnData> JobColmunDatas { get; } = new(x => x.ColumnNo);

    public static void Set(Job? job)
    {
        if (job?.list == null || job.columns == null)
            return;
        foreach (var row in job.list)
        {
            if (row == null)
                continue;
            if (GetJob(row.job_id) is { IsOpen: false } && row.is_open == 1)
                newOpenJobs.Add(row.job_id);
            JobDatas.Take(row.job_id, row);
        }
        foreach (var row in job.columns)
            if (row != null)
                JobColmunDatas.Take(row.no, row);
        JobNoticeManager.Create();
    }

    public static void Reset()
    {
        ReleaseNewOpenJobs();
        JobDatas.Clear();
        JobColmunDatas.Clear();
        beforeCharaDatas.Clear();
        CurrentResult = null;
    }

    // ---- jobs

    public static JobData? GetJob(int job_id) => JobDatas.Get(job_id);

    public static List<JobData> GetProgressJobs(bool include_ended) => JobDatas.FindAll(x => x.IsProgress(include_ended));

    public static List<JobData> GetFinishedJobs() => JobDatas.FindAll(x => x.IsEnd);

    /// <summary>The job to which a character was sent.</summary>
    public static JobData? GetJobBySetCharaID(int chara_id, bool progress_only, bool include_ended)
    {
        foreach (var job in JobDatas)
            if ((!progress_only || job.IsProgress(include_ended)) && job.Has(chara_id))
                return job;
        return null;
    }

    // ---- places

    public static JobColumnData? GetColumn(int no) => JobColmunDatas.Get(no);

    public static JobColumnData? GetColumnByWorkingCharaID(int chara_id) => JobColmunDatas.Find(x => x.SetCharaID == chara_id);

    /// <summary>Free is an open place whose character has no job left to collect.</summary>
    public static int GetUnSetColumnsCount()
    {
        var count = 0;
        foreach (var column in JobColmunDatas)
            if (column.IsOpen && (column.SetCharaID == 0 || GetJobBySetCharaID(column.SetCharaID, true, true) == null))
                count++;
        return count;
    }

    // ---- result

    public static JobResultData? CurrentResult { get; private set; }

    public static void SetResult(JobResult result) => (CurrentResult ??= new()).Data = result;

    public static void ResetCurrentResult() => CurrentResult = null;

    /// <summary>Keeps the bonds as they are before a result changes them.</summary>
    public static void SetBeforeCharaData(int job_id)
    {
        beforeCharaDatas.Clear();
        foreach (var id in GetJob(job_id)?.CharacterIDs ?? [])
            if (CharacterManager.GetById(id) is { } bond)
                beforeCharaDatas.Add(new() { Data = bond.Data });
    }

    public static CharacterManager.CharaData? GetBeforeCharaData(int chara_id) =>
        beforeCharaDatas.Find(x => x.CharaId == chara_id);

    /// <summary>
    /// A story that comes before the wages has deepened a bond. The player sees this first, and then the job's own gain on top.
    /// </summary>
    /// <returns>The bond as the player saw it last, if the wages are still to be shown.</returns>
    public static CharacterManager.CharaData? AddBeforeResult(int chara_id, int points)
    {
        var index = beforeCharaDatas.FindIndex(x => x.CharaId == chara_id);
        if (CurrentResult == null || index < 0)
            return null;
        var seen = beforeCharaDatas[index];
        beforeCharaDatas[index] = seen.With(points);
        return seen;
    }

    // ---- jobs that have opened

    /// <summary>Kept until the player has seen them open.</summary>
    public static IReadOnlyList<int> NewOpenJobs => newOpenJobs;

    public static bool IsNewOpenJob(int job_id) => newOpenJobs.Contains(job_id);

    public static void ReleaseNewOpenJobs() => newOpenJobs.Clear();
}
