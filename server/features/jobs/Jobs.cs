namespace GameServer;

/// <summary>Part-time jobs: characters work for a while and bring home pay, items and stories to tell.</summary>
sealed class Jobs
{
    /// <summary>Bond points of each worker; those who are good at the job gain half as much again.</summary>
    const int BondPerJob = 10;

    public SortedDictionary<int, Shift> All { get; set; } = [];

    /// <summary>How often the player did a job, and who is at it.</summary>
    public sealed class Shift
    {
        public int count;
        public List<int> workers = [];
        public long end;

        /// <summary>The workers of the last time, whom the client suggests again.</summary>
        public List<int> last_workers = [];
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getJobList"] = call => new() { Record(call) };
        routes["info/setJob"] = Begin;
        routes["info/receiveJob"] = Receive;
    }

    static bool IsOpen(Call call, MasterJob.List job)
    {
        var mine = call.Player.Get<Jobs>();
        return job.need_job.All(need => mine.All.GetValueOrDefault(need.job_id)?.count >= need.need_count)
            && job.need_scenaro.All(need => QuestMap.IsPassed(call, need.scenario_id));
    }

    /// <summary>The story of each job that has one, from the file job.json.</summary>
    public static Dictionary<int, int> StoriesByJob(Game game) => game.Rules.Get<Dictionary<int, int>>("job");

    public static bool WasDone(Call call, int job) => call.Player.Get<Jobs>().All.GetValueOrDefault(job)?.count > 0;

    /// <summary>A job tells its story when its wages are collected, until that has been read to its end.</summary>
    static int StoryOf(Call call, int job) =>
        StoriesByJob(call.Game).TryGetValue(job, out var story)
        && call.Game.Tables.Find<MasterScenario.List>(story) != null
        && !call.Player.Get<Stories>().IsRead(story)
            ? story
            : 0;

    /// <summary>Lets a job's story begin with those who were sent there.</summary>
    static void TellStoryOf(Call call, List<int> workers)
    {
        var ids = StoryRules.Parameters(call.Game);
        foreach (var student in call.Game.Tables.All<MasterCharacter.List>())
            if (ids.TryGetValue($"sent_{student.english_title.ToLowerInvariant()}", out var id))
                call.Player.Get<Stories>().Parameters[id] = workers.Contains(student.character_id) ? 1 : 0;
    }

    static MasterJob.Columns[] Columns(Call call) => call.Game.Tables.Whole<MasterJob>().columns ?? [];

    static bool IsOpen(Call call, MasterJob.Columns column)
    {
        var user = call.Player.Get<User>();
        return column.need_lv <= user.level
            && column.need_count <= call.Player.Get<Jobs>().All.Values.Sum(job => job.count)
            && (column.is_vip == 0 || user.is_vip == 1);
    }

    /// <summary>Somebody more can be sent to work.</summary>
    public static bool HasFreeSlot(Call call) =>
        call.Player.Get<Jobs>().All.Values.Sum(job => job.workers.Count) < Columns(call).Count(column => IsOpen(call, column));

    /// <summary>Does what may open a slot, and gives notice if it has.</summary>
    public static void WatchSlots(Call call, Action change)
    {
        int Open() => Columns(call).Count(column => column.is_vip == 0 && IsOpen(call, column));
        var before = Open();
        change();
        if (Open() > before)
            call.Notices.Add(ToastType.JobColumns);
    }

    static Job Record(Call call)
    {
        var mine = call.Player.Get<Jobs>().All;
        var busy = new Queue<int>(mine.Values.SelectMany(shift => shift.workers));
        return new()
        {
            count = mine.Values.Sum(shift => shift.count),
            list =
            [
                .. call
                    .Game.Tables.All<MasterJob.List>()
                    .Select(master => Row(call, master, mine.GetValueOrDefault(master.job_id) ?? new())),
            ],
            columns =
            [
                .. Columns(call)
                    .Select(column => (column.no, IsOpen: IsOpen(call, column)))
                    .Select(column => new Job.Columns
                    {
                        no = column.no,
                        character_id = column.IsOpen && busy.TryDequeue(out var worker) ? worker : 0,
                        is_open = column.IsOpen ? 1 : 0,
                    }),
            ],
        };
    }

    static Job.List Row(Call call, MasterJob.List master, Shift shift) =>
        new()
        {
            job_id = master.job_id,
            count = shift.count,
            character =
            [
                .. (shift.workers.Count > 0 ? shift.workers : shift.last_workers).Select(worker => new Job.List.Character
                {
                    character_id = worker,
                }),
            ],
            end = shift.workers.Count == 0 ? "" : Wire.Date(shift.end),
            is_open = IsOpen(call, master) ? 1 : 0,
            access =
            [
                .. master
                    .need_scenaro.SelectMany(need => QuestMap.PartsOf(call, need.scenario_id))
                    .Select(part => new Job.List.Access
                    {
                        access_type = (int)AccessType.Part,
                        id = part.Id,
                        is_able = QuestMap.IsOpen(call, part) ? 1 : 0,
                    }),
            ],
            is_end =
                shift.workers.Count == 0 ? 0
                : call.Now.UtcTicks < shift.end ? 1
                : 2,
        };

    static Answer Begin(Call call)
    {
        var request = call.Read<InfoSetJobRequest>();
        var master = call.Game.Tables.Get<MasterJob.List>(request.job_id);
        var mine = call.Player.Get<Jobs>();
        var workers = request.character.Select(worker => worker.character_id).Distinct().ToList();
        var busy = mine.All.Values.SelectMany(job => job.workers).ToList();
        if (!mine.All.TryGetValue(master.job_id, out var job))
        {
            job = new Shift();
            mine.All[master.job_id] = job;
        }
        if (
            !IsOpen(call, master)
            || job.workers.Count > 0
            || workers.Count == 0
            || workers.Count > master.max_character_count
            || workers.Exists(worker => busy.Contains(worker) || !master.character.Any(one => one.character_id == worker))
            || busy.Count + workers.Count > Columns(call).Count(column => IsOpen(call, column))
        )
            throw new Refusal(AppStatus.Ignore, $"job {master.job_id} cannot be taken up");
        job.workers = workers;
        job.end = call.Now.AddSeconds(master.need_sec).UtcTicks;
        return new() { Record(call) };
    }

    static Answer Receive(Call call)
    {
        var master = call.Game.Tables.Get<MasterJob.List>(call.Read<InfoReceiveJobRequest>().job_id);
        if (
            !call.Player.Get<Jobs>().All.TryGetValue(master.job_id, out var job)
            || job.workers.Count == 0
            || call.Now.UtcTicks < job.end
        )
            throw new Refusal(AppStatus.Ignore, $"job {master.job_id} is not done");

        var good = job.workers.FindAll(worker => master.character.Any(one => one.character_id == worker && one.is_good == 1));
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
        WatchSlots(call, () => job.count++);
        TellStoryOf(call, job.workers);
        job.last_workers = job.workers;
        job.workers = [];
        Missions.Count(call, Deed.Job);
        return new()
        {
            Record(call),
            new JobResult
            {
                list = [.. rewards.Select(reward => new JobResult.List { item_id = reward.item_id, get_count = reward.count })],
                character =
                [
                    .. gains.Select(gain => new JobResult.Character { character_id = gain.Key, reward_lp = gain.Value }),
                ],
                reward_lp = gains.Values.Sum(),
                scenario_id = StoryOf(call, master.job_id),
            },
        };
    }
}
