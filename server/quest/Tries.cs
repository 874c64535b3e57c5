namespace GameServer;

/// <summary>Daily tries of limited maps, and the videos that give tries or AP. Both turn at midnight in Japan, as in the client.</summary>
static class Tries
{
    const int JapanUtcOffsetHours = 9;

    /// <summary>A ticket gives as many on every map; gems buy a whole day's tries.</summary>
    const int TriesPerTicket = 3;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["quest/resetBattleCount"] = ResetCount;
        routes["quest/recoveryApByAd"] = RecoverByAd;
    }

    public static void RefillAll(Call call)
    {
        foreach (var progress in call.Player.Get<Journey>().Parts.Values)
            Refill(call, progress);
    }

    /// <summary>The day's own tries first, then those that were bought, which keep until they are played.</summary>
    public static int Left(Journey.Progress progress, int limit) =>
        limit > 0 ? Math.Max(0, limit - progress.play_count) + progress.add_play_count : 0;

    public static DateTimeOffset EndOfDay(Call call) =>
        DateTimeOffset.UnixEpoch.AddDays(Day(call) + 1).AddHours(-JapanUtcOffsetHours);

    /// <summary>What a call that used or gave tries tells of the part.</summary>
    public static PartResult Record(Call call, Part part) =>
        new() { part = ProgressOf(call, part.Id).Record(call, part.Id, part.Mode.limit_count) };

    /// <summary>Counts plays; those above the day's limit use up bought ones.</summary>
    public static void Use(Call call, Part part, int count)
    {
        var progress = ProgressOf(call, part.Id);
        var limit = part.Mode.limit_count;
        if (limit > 0 && count > Left(progress, limit))
            throw new Refusal(AppStatus.Ignore, "no challenge left today");
        progress.day = Day(call);
        var ofToday = limit > 0 ? Math.Clamp(limit - progress.play_count, 0, count) : count;
        progress.play_count += ofToday;
        progress.add_play_count -= count - ofToday;
    }

    static int Day(Call call) => (int)(call.Now.AddHours(JapanUtcOffsetHours) - DateTimeOffset.UnixEpoch).TotalDays;

    static Journey.Progress ProgressOf(Call call, int partId)
    {
        var progress = call.Player.Get<Journey>().Touch(partId);
        Refill(call, progress);
        return progress;
    }

    static void Refill(Call call, Journey.Progress progress)
    {
        if (progress.day < Day(call))
            progress.play_count = 0;
    }

    /// <summary>Buys back challenges of a limited map: with premium currency, an ad or recovery items.</summary>
    static Answer ResetCount(Call call)
    {
        const int premium = 1,
            ad = 2,
            recovery = 3;
        var request = call.Read<QuestResetBattleCountRequest>();
        var part = QuestMap.Get(call, request.part_id);
        var count = request.quantity;
        if (part.Mode.limit_count < 1 || count is < 1 or > 100)
            throw new Refusal(AppStatus.Ignore, "nothing to reset");
        var progress = ProgressOf(call, part.Id);
        var items = call.Player.Get<Items>();
        switch (request.reset_cost_type)
        {
            case premium:
                items.Pay(ItemId.Premium, (long)count * call.Game.Rules.Setting(ServerSettingType.BattleResetHc));
                progress.add_play_count += count * part.Mode.limit_count;
                break;
            case recovery:
                items.Pay(
                    call.Game.Tables.All<MasterItem.List>().Find(item => item.Type == ItemType.BattleRecovery)?.item_id ?? 0,
                    count
                );
                progress.add_play_count += count * TriesPerTicket;
                break;
            case ad:
                WatchAd(call, "battle_ad", ServerSettingType.BattleDairyCount);
                progress.add_play_count += call.Game.Rules.Setting(ServerSettingType.PlayCountByAd) is > 0 and var tries
                    ? tries
                    : part.Mode.limit_count;
                break;
            default:
                throw new Refusal(AppStatus.Ignore, "unknown price");
        }
        return new() { Record(call, part) };
    }

    static Answer RecoverByAd(Call call)
    {
        if (call.Player.Get<Items>().Count(ItemId.Ap) >= call.Game.Rules.Setting(ServerSettingType.AdThresholdAd))
            throw new Refusal(AppStatus.Ignore, "enough AP");
        WatchAd(call, "ap_ad", ServerSettingType.AdDailyCount);
        call.Player.Get<Items>().Add(ItemId.Ap, call.Game.Rules.Setting(ServerSettingType.ApCountByAd));
        return [];
    }

    static void WatchAd(Call call, string kind, ServerSettingType limit)
    {
        var watched = AdsWatched(call);
        if (watched.GetValueOrDefault(kind) >= call.Game.Rules.Setting(limit))
            throw new Refusal(AppStatus.Ignore, "no ad left today");
        watched[kind] = watched.GetValueOrDefault(kind) + 1;
    }

    public static Ad AdRecord(Call call)
    {
        var watched = AdsWatched(call);
        return new()
        {
            count = Math.Max(0, call.Game.Rules.Setting(ServerSettingType.AdDailyCount) - watched.GetValueOrDefault("ap_ad")),
            battle_count = Math.Max(
                0,
                call.Game.Rules.Setting(ServerSettingType.BattleDairyCount) - watched.GetValueOrDefault("battle_ad")
            ),
        };
    }

    static SortedDictionary<string, int> AdsWatched(Call call)
    {
        var journey = call.Player.Get<Journey>();
        if (journey.AdDay < Day(call))
        {
            journey.AdDay = Day(call);
            journey.AdsWatched.Clear();
        }
        return journey.AdsWatched;
    }
}
