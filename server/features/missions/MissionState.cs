namespace GameServer;

using Order = KITRA.Network.Response.MasterMission.Tab.Mission.Order;

/// <summary>One mission as it stands for the player of a call.</summary>
sealed class MissionState(Call call, MasterMission.Tab tab, MasterMission.Tab.Mission mission, MissionSeason? season)
{
    readonly Missions mine = call.Player.Get<Missions>();

    public MasterMission.Tab.Mission Master => mission;
    public MissionSeason? Season => season;
    public bool IsExpired => Season?.RewardClose <= call.Now;

    /// <summary>After its event, or where no gems are sold for it, only those who took part see it, until its rewards expire.</summary>
    public bool IsShown => !IsExpired && (HasTakenPart || ((Season == null || Season.IsOpen(call)) && CanBeDone));
    public bool IsComplete => mission.order.All(IsReceived);

    /// <summary>A page opens when all of the page before it is received.</summary>
    public bool IsLocked =>
        IsOfType(MissionType.Panel)
        && tab.mission.TakeWhile(other => other != mission).LastOrDefault() is { } before
        && !new MissionState(call, tab, before, season).IsComplete;

    public bool IsOfType(MissionType type) => mission.mission_type == (int)type;

    bool IsDaily => IsOfType(MissionType.Daily);
    bool IsCoop => IsOfType(MissionType.Cooperation);
    bool HasTakenPart => mission.order.Any(order => Counted(order) > 0);
    bool HasJoined => !IsCoop || HasTakenPart;
    bool CanBeDone => Purchases.IsSelling(call) || !mission.order.Any(order => (Deed)order.order_type == Deed.PremiumBought);
    MissionRun? Run => Season == null ? null : mine.RunOf(tab, Season);

    public static IEnumerable<MissionState> All(Call call) =>
        call.Game.Tables.All<MasterMission.Tab>().SelectMany(tab => Of(call, tab, MissionSeason.Of(call, tab)));

    /// <summary>The missions of a tab in one of its runs.</summary>
    public static IEnumerable<MissionState> Of(Call call, MasterMission.Tab tab, MissionSeason? season) =>
        tab.mission.Select(mission => new MissionState(call, tab, mission, season));

    public bool IsReceived(Order order) =>
        IsDaily ? Today.Of(call)[$"order{order.order_id}"] > 0 : (Run?.Received ?? mine.Received).Contains(order.order_id);

    public bool IsReached(Order order) => HasJoined && Progress(order) >= order.need_value;

    public bool HasReward => !IsExpired && Unclaimed.Any();

    /// <summary>The orders whose rewards are reached and not fetched.</summary>
    public IEnumerable<Order> Unclaimed => IsLocked ? [] : mission.order.Where(order => !IsReceived(order) && IsReached(order));

    public void Receive(Order order)
    {
        if (IsDaily)
            Today.Of(call)[$"order{order.order_id}"] = 1;
        else
            (Season == null ? mine.Received : mine.KeepRun(tab, Season).Received).Add(order.order_id);
    }

    public long Progress(Order order)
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
            // In a run that had begun before all were counted, only one's own deeds are known.
            _ when IsCoop && Season != null => Math.Max(Counted(order), Season.DoneByAll(call, tab, order.order_type))
                + Season.TownShare(call, tab),
            _ => Counted(order),
        };
    }

    public Mission.List Record()
    {
        const int ended = 2;
        var close = Wire.Date(IsDaily ? Today.Of(call).End : Season?.Close);
        var orders = Array.ConvertAll(mission.order, order => new Mission.List.Order
        {
            close = close,
            order_id = order.order_id,
            progress_value = (int)Math.Min(int.MaxValue, Progress(order)),
            mission_status = StatusOf(order),
            lock_status = (int)(IsBehindSecretMaps(order) ? MissionLockStatus.HardQuestlock : MissionLockStatus.None),
            is_access_able = CanPlay(order) ? 1 : 0,
        });
        return new()
        {
            mission_id = mission.mission_id,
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

    int StatusOf(Order order) =>
        IsReceived(order) ? MissionStatus.Received
        : IsReached(order) ? MissionStatus.Receivable
        : MissionStatus.InProgress;

    long Counted(Order order) =>
        IsDaily ? Today.Of(call)[$"deed{order.order_type}"] : (Run?.Done ?? mine.Done).GetValueOrDefault(order.order_type);

    /// <summary>A part of the story can be gone to once the part of the order before it is cleared.</summary>
    bool CanPlay(Order order) =>
        PartOf(order) == null
        || mission.order.TakeWhile(other => other != order).LastOrDefault() is not { } before
        || PartOf(before) is not { } part
        || call.Player.Get<Journey>().IsCleared(part);

    /// <summary>It leads to the secret maps, and none is open yet.</summary>
    bool IsBehindSecretMaps(Order order) =>
        order.access.Any(target => target.access_type == (int)MissionTargetType.HardQuest) && !QuestMap.HasSecretMap(call);

    static int? PartOf(Order order) =>
        order.access.FirstOrDefault(target => target.access_type == (int)MissionTargetType.Part && target.id > 0)?.id;
}
