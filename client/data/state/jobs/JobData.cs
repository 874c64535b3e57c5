namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

public static partial class JobDataManager
{
    const int Idle = 0,
        Ended = 2;

    /// <summary>One job.</summary>
    public sealed class JobData : Entry<Job.List>
    {
        public int JobID => Data?.job_id ?? 0;
        public int JobCount => Data?.count ?? 0;
        public bool IsOpen => Data?.is_open == 1;
        public DateTime EndTime => Data?.End ?? DateTime.MinValue;
        public Job.List.Access[]? Accesses => Data?.access;
        public Job.List.Character[]? Characters => Data?.character;
        public List<int>? CharacterIDs => Characters?.Select(x => x.character_id).Where(id => id != 0).ToList();

        /// <summary>The job is over and its result can be collected.</summary>
        public bool IsEnd => Data is { is_end: not Idle } row && (row.is_end == Ended || row.End <= GameTimer.Now);

        public bool IsProgress(bool include_ended) => Data is { is_end: > Idle } && (include_ended || !IsEnd);

        public MasterJob.List? MasterJob => ResponseCache.MetaGetData?.GetMasterJob(JobID);
        public string Code => MasterJob?.job_code ?? "";
        public int RewardVozed => MasterJob?.reward_money ?? 0;
        public int NeedTimeTotalSeconds => MasterJob?.need_sec ?? 0;
        public RewardItem[]? RewardItem => MasterJob?.reward_item;

        public bool IsBonusByCharaID(int chara_id) =>
            MasterJob?.character.Any(x => x.character_id == chara_id && x.is_good == 1) ?? false;

        internal bool Has(int chara_id) => chara_id != 0 && Array.Exists(Characters ?? [], x => x.character_id == chara_id);

        public void SetEndJobStatus()
        {
            if (Data != null)
                Data.is_end = Ended;
        }
    }

    /// <summary>A place to send a character from.</summary>
    public sealed class JobColumnData : Entry<Job.Columns>
    {
        public int ColumnNo => Data?.no ?? 0;
        public int SetCharaID => Data?.character_id ?? 0;
        public bool IsOpen => Data?.is_open == 1;
        public MasterJob.Columns? MasterColmun => ResponseCache.MetaGetData?.GetJobColumn(ColumnNo);
        public bool IsVip => MasterColmun?.is_vip == 1;
    }

    /// <summary>What a job brought.</summary>
    public sealed class JobResultData : Entry<JobResult>
    {
        /// <summary>The street stands at this job's shop when the player comes back from its story.</summary>
        public int JobID { get; set; }

        public JobResult.List[]? Rewards => Data?.list;

        /// <summary>A story that plays after the result; 0 for none.</summary>
        public int ScenarioID => Data?.scenario_id ?? 0;
    }
}
