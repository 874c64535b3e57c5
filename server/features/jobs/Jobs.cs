namespace GameServer;

sealed class JobMaster : IMaster
{
    public static string Table => "master_job";
    public int Key => job_id;
    public int job_id;
    public int reward_money;
    public int need_sec;
    public List<Reward> reward_item = [];
    public int max_character_count;
    public List<NeedJob> need_job = [];
    public List<NeedStory> need_scenaro = [];
    public List<Worker> character = [];

    public sealed class NeedJob
    {
        public int job_id,
            need_count;
    }

    public sealed class NeedStory
    {
        public int scenario_id;
    }

    public sealed class Worker
    {
        public int character_id,
            is_good;
    }

    /// <summary>A slot for a working character.</summary>
    public sealed class Column
    {
        public int no,
            need_lv,
            need_count,
            is_vip;
    }
}

/// <summary>Part-time jobs: characters work for a while and bring home pay, items and stories to tell.</summary>
sealed class Jobs
{
    /// <summary>Bond points of each worker; those who are good at the job gain half as much again.</summary>
    const int BondPerJob = 10;

    public SortedDictionary<int, Job> All { get; set; } = [];

    public sealed class Job
    {
        public int count;
        public List<int> workers = [];
        public long end;

        /// <summary>The workers of the last time, whom the client suggests again.</summary>
        public List<int> last_workers = [];
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getJobList"] = call => new() { ["job"] = Record(call) };
        routes["info/setJob"] = Begin;
        routes["info/receiveJob"] = Receive;
    }

    static bool IsOpen(Call call, JobMaster job)
    {
        var mine = call.Player.Get<Jobs>();
        return job.need_job.TrueForAll(need => mine.All.GetValueOrDefault(need.job_id)?.count >= need.need_count)
            && job.need_scenaro.TrueForAll(need => QuestMap.IsPassed(call, need.scenario_id));
    }

    /// <summary>The story of each job that has one, from the file job.json.</summary>
    public static Dictionary<int, int> StoriesByJob(Game game) => game.Rules.Get<Dictionary<int, int>>("job");

    public static bool WasDone(Call call, int job) => call.Player.Get<Jobs>().All.GetValueOrDefault(job)?.count > 0;

    /// <summary>A job tells its story when its wages are collected, until that has been read to its end.</summary>
    static int StoryOf(Call call, int job) =>
        StoriesByJob(call.Game).TryGetValue(job, out var story)
        && call.Game.Tables.Find<ScenarioMaster>(story) != null
        && !call.Player.Get<Stories>().IsRead(story)
            ? story
            : 0;

    static List<JobMaster.Column> Columns(Call call) =>
        call.Game.Tables.Beside<List<JobMaster.Column>>("master_job", "columns") ?? [];

    static bool IsOpen(Call call, JobMaster.Column column)
    {
        var user = call.Player.Get<User>();
        return column.need_lv <= user.level
            && column.need_count <= call.Player.Get<Jobs>().All.Values.Sum(job => job.count)
            && (column.is_vip == 0 || user.is_vip == 1);
    }

    static object Record(Call call)
    {
        var mine = call.Player.Get<Jobs>();
        var busy = new Queue<int>(mine.All.Values.SelectMany(job => job.workers));
        return new
        {
            count = mine.All.Values.Sum(job => job.count),
            list = call
                .Game.Tables.All<JobMaster>()
                .Select(master =>
                {
                    var job = mine.All.GetValueOrDefault(master.job_id) ?? new Job();
                    return new
                    {
                        master.job_id,
                        job.count,
                        character = (job.workers.Count > 0 ? job.workers : job.last_workers).Select(worker => new
                        {
                            character_id = worker,
                        }),
                        end = job.workers.Count == 0 ? "" : Wire.Date(job.end),
                        is_open = IsOpen(call, master) ? 1 : 0,
                        access = master
                            .need_scenaro.SelectMany(need => QuestMap.PartsOf(call, need.scenario_id))
                            .Select(part => new
                            {
                                access_type = 1,
                                id = part.Id,
                                is_able = QuestMap.IsOpen(call, part) ? 1 : 0,
                            }),
                        is_end = job.workers.Count == 0 ? 0
                        : call.Now.UtcTicks < job.end ? 1
                        : 2,
                    };
                }),
            columns = Columns(call)
                .Select(column => (column.no, IsOpen: IsOpen(call, column)))
                .Select(column => new
                {
                    column.no,
                    character_id = column.IsOpen && busy.TryDequeue(out var worker) ? worker : 0,
                    is_open = column.IsOpen ? 1 : 0,
                }),
        };
    }

    static Answer Begin(Call call)
    {
        var master = call.Game.Tables.Get<JobMaster>(call.Int("job_id"));
        var mine = call.Player.Get<Jobs>();
        var workers = call.List("character").Select(worker => Call.Int(worker, "character_id")).Distinct().ToList();
        var busy = mine.All.Values.SelectMany(job => job.workers).ToList();
        if (!mine.All.TryGetValue(master.job_id, out var job))
        {
            job = new Job();
            mine.All[master.job_id] = job;
        }
        if (
            !IsOpen(call, master)
            || job.workers.Count > 0
            || workers.Count == 0
            || workers.Count > master.max_character_count
            || workers.Exists(worker => busy.Contains(worker) || !master.character.Exists(one => one.character_id == worker))
            || busy.Count + workers.Count > Columns(call).Count(column => IsOpen(call, column))
        )
            throw new Refusal(Status.Ignore, $"job {master.job_id} cannot be taken up");
        job.workers = workers;
        job.end = call.Now.AddSeconds(master.need_sec).UtcTicks;
        return new() { ["job"] = Record(call) };
    }

    static Answer Receive(Call call)
    {
        var master = call.Game.Tables.Get<JobMaster>(call.Int("job_id"));
        if (
            !call.Player.Get<Jobs>().All.TryGetValue(master.job_id, out var job)
            || job.workers.Count == 0
            || call.Now.UtcTicks < job.end
        )
            throw new Refusal(Status.Ignore, $"job {master.job_id} is not done");

        var good = job.workers.FindAll(worker => master.character.Exists(one => one.character_id == worker && one.is_good == 1));
        var gains = job.workers.ToDictionary(worker => worker, worker => good.Contains(worker) ? BondPerJob * 3 / 2 : BondPerJob);
        foreach (var (worker, lp) in gains)
            Bonds.Gain(call, worker, lp);

        // Every worker earns the wages, and a fifth more if good at the job.
        var pay = new Reward { item_id = ItemId.Money, count = master.reward_money * (5 * job.workers.Count + good.Count) / 5 };
        var items = master.reward_item.Select(item => new Reward
        {
            item_id = item.item_id,
            count = ShopRules.ForVip(call, item.count, vip => vip.job_items),
        });
        var rewards = items.Prepend(pay).Where(reward => reward.count > 0).ToList();
        foreach (var reward in rewards)
            Rewards.Give(call, reward);
        job.count++;
        job.last_workers = job.workers;
        job.workers = [];
        Missions.Count(call, Deed.Job);
        return new()
        {
            ["job"] = Record(call),
            ["job_result"] = new
            {
                list = rewards.Select(reward => new { reward.item_id, get_count = reward.count }),
                character = gains.Select(gain => new { character_id = gain.Key, reward_lp = gain.Value }),
                reward_lp = gains.Values.Sum(),
                scenario_id = StoryOf(call, master.job_id),
            },
        };
    }
}
