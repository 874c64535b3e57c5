namespace GameServer;

/// <summary>One mission as it stands for the player of a call.</summary>
sealed class MissionState(Call call, MissionTab tab, MissionTab.Mission mission)
{
    const int InProgress = 0,
        Receivable = 1,
        Received = 2;

    readonly Missions mine = call.Player.Get<Missions>();

    public MissionTab.Mission Master => mission;
    public MissionSeason? Season { get; } = MissionSeason.Of(call, tab);
    public bool IsExpired => Season?.RewardClose <= call.Now;
    public bool IsComplete => mission.order.TrueForAll(IsReceived);

    /// <summary>A page opens when all of the page before it is received.</summary>
    public bool IsLocked =>
        mission.mission_type == MissionTab.Mission.Panel
        && tab.mission.TakeWhile(other => other != mission).LastOrDefault() is { } before
        && !new MissionState(call, tab, before).IsComplete;

    bool IsDaily => mission.mission_type == MissionTab.Mission.Daily;
    bool IsCoop => mission.mission_type == MissionTab.Mission.Cooperation;
    bool HasJoined => !IsCoop || mission.order.Exists(order => Counted(order) > 0);
    MissionRun? Run => Season == null ? null : mine.RunOf(tab, Season);

    public static IEnumerable<MissionState> All(Call call) =>
        call.Game.Tables.All<MissionTab>().SelectMany(tab => tab.mission.Select(mission => new MissionState(call, tab, mission)));

    public bool IsReceived(MissionTab.Order order) =>
        IsDaily ? Today.Of(call)[$"order{order.order_id}"] > 0 : (Run?.Received ?? mine.Received).Contains(order.order_id);

    public bool IsReached(MissionTab.Order order) => HasJoined && Progress(order) >= order.need_value;

    public bool HasReward => !IsExpired && mission.order.Exists(order => !IsReceived(order) && IsReached(order));

    public void Receive(MissionTab.Order order)
    {
        if (IsDaily)
            Today.Of(call)[$"order{order.order_id}"] = 1;
        else
            (Season == null ? mine.Received : mine.KeepRun(tab, Season).Received).Add(order.order_id);
    }

    public long Progress(MissionTab.Order order)
    {
        var player = call.Player;
        return (Deed)order.order_type switch
        {
            Deed.DailyOrders => mission.order.Count(other => (Deed)other.order_type != Deed.DailyOrders && IsReceived(other)),
            Deed.PartClear when PartOf(order) is { } part => player.Get<Journey>().IsCleared(part) ? order.need_value : 0,
            Deed.Star when !IsDaily && Season == null => player.Get<Journey>().Parts.Values.Sum(part => part.star),
            Deed.PlayerLevel => player.Get<User>().level,
            Deed.BondLevel when mission.character_id > 0 => player.Get<Bonds>()[mission.character_id].ll,
            Deed.BondLevel => player.Get<Bonds>().All.Values.Select(bond => bond.ll).DefaultIfEmpty(1).Max(),
            Deed.Cards => player.Look<Cards>().All.Count,
            _ when IsCoop => Counted(order) + (Season?.TownShare(call, tab) ?? 0),
            _ => Counted(order),
        };
    }

    public object Record()
    {
        const int ended = 2;
        var close = Wire.Date(IsDaily ? Today.Of(call).End : Season?.Close);
        var orders = mission.order.ConvertAll(order => new
        {
            close,
            order.order_id,
            progress_value = (int)Math.Min(int.MaxValue, Progress(order)),
            mission_status = IsReceived(order) ? Received
            : IsReached(order) ? Receivable
            : InProgress,
            lock_status = IsBehindSecretMaps(order) ? 1 : 0,
            is_access_able = CanPlay(order) ? 1 : 0,
        });
        return new
        {
            mission.mission_id,
            release = Wire.Date(Season?.Start),
            close = Wire.Date(Season?.Close),
            reward_close = Wire.Date(Season?.RewardClose),
            status = Season?.Close <= call.Now ? ended : 0,
            is_access_able = 1,
            progress_value = orders.Select(order => order.progress_value).DefaultIfEmpty(0).Max(),
            is_join = HasJoined ? 1 : 0,
            order = orders,
        };
    }

    long Counted(MissionTab.Order order) =>
        IsDaily ? Today.Of(call)[$"deed{order.order_type}"] : (Run?.Done ?? mine.Done).GetValueOrDefault(order.order_type);

    /// <summary>A part of the story can be gone to once the part of the order before it is cleared.</summary>
    bool CanPlay(MissionTab.Order order) =>
        PartOf(order) == null
        || mission.order.TakeWhile(other => other != order).LastOrDefault() is not { } before
        || PartOf(before) is not { } part
        || call.Player.Get<Journey>().IsCleared(part);

    /// <summary>It leads to the secret maps, and none is open yet.</summary>
    bool IsBehindSecretMaps(MissionTab.Order order) =>
        order.access.Exists(target => target.access_type == MissionTab.Target.SecretMaps) && !QuestMap.HasSecretMap(call);

    static int? PartOf(MissionTab.Order order) =>
        order.access.Find(target => target.access_type == MissionTab.Target.Part && target.id > 0)?.id;
}
