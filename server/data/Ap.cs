namespace GameServer;

/// <summary>Stamina: one point for each interval, up to the player's maximum; gifts may go above it.</summary>
sealed class Ap
{
    /// <summary>When the running interval began, in ticks.</summary>
    public long Since { get; set; }

    static long Interval(Call call) => Interval(call.Game);

    static long Interval(Game game) =>
        TimeSpan.FromSeconds(Math.Max(1, game.Rules.Setting(ServerSettingType.ApRecoverySec))).Ticks;

    /// <summary>With those that have become due since the last call.</summary>
    public static int CountNow(Player player, Game game)
    {
        var count = player.Look<Items>().Count(ItemId.Ap);
        var missing = player.Look<User>().max_ap - count;
        var due = (game.Clock.Now.UtcTicks - player.Look<Ap>().Since) / Interval(game);
        return missing <= 0 ? count : count + (int)Math.Clamp(due, 0, missing);
    }

    /// <summary>Adds what has become due since the last call.</summary>
    public static void Recover(Call call)
    {
        var items = call.Player.Get<Items>();
        var clock = call.Player.Get<Ap>();
        var missing = call.Player.Get<User>().max_ap - items.Count(ItemId.Ap);
        var due = (call.Now.UtcTicks - clock.Since) / Interval(call);
        if (missing <= 0 || due <= 0)
            return;
        items.Add(ItemId.Ap, (int)Math.Min(missing, due));
        clock.Since += due * Interval(call);
    }

    /// <summary>A higher maximum is filled from now on, not from the last time something was missing.</summary>
    public static void RaiseMaximum(Call call, int by)
    {
        var user = call.Player.Get<User>();
        if (call.Player.Get<Items>().Count(ItemId.Ap) >= user.max_ap)
            call.Player.Get<Ap>().Since = call.Now.UtcTicks;
        user.max_ap += by;
    }

    /// <summary>Adds at most so many, and none above the maximum.</summary>
    public static void Fill(Call call, int most)
    {
        var items = call.Player.Get<Items>();
        var missing = call.Player.Get<User>().max_ap - items.Count(ItemId.Ap);
        if (missing > 0)
            items.Add(ItemId.Ap, Math.Min(missing, most));
    }

    public static void Pay(Call call, int count)
    {
        if (count == 0)
            return;
        var items = call.Player.Get<Items>();
        // At the maximum no interval runs, so the first one begins with the payment.
        if (items.Count(ItemId.Ap) >= call.Player.Get<User>().max_ap)
            call.Player.Get<Ap>().Since = call.Now.UtcTicks;
        items.Pay(ItemId.Ap, count);
    }

    public static DateTimeOffset FullAt(Call call)
    {
        var missing = call.Player.Get<User>().max_ap - call.Player.Get<Items>().Count(ItemId.Ap);
        return missing <= 0
            ? call.Now
            : new DateTimeOffset(call.Player.Get<Ap>().Since + missing * Interval(call), TimeSpan.Zero);
    }
}
