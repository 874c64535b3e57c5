namespace GameServer;

/// <summary>Notices that the client raised in its notification shade; kept so that they come back on another day.</summary>
sealed class Toasts
{
    const int Kept = 50;

    public List<Toast> All { get; set; } = [];

    public sealed class Toast
    {
        public int type,
            id,
            is_valid = 1;
        public string send_time = "",
            limit_time = "";
    }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/setToast"] = Set;
        routes["info/viewToast"] = View;
        routes["info/setLocalNotification"] = _ => [];
        routes["info/viewLocalNotification"] = _ => [];
    }

    public static object Record(Call call) =>
        Wire.List(
            call.Player.Get<Toasts>()
                .All.Where(toast => Wire.Date(toast.limit_time) > call.Now && !IsSettled(call, (ToastType)toast.type))
        );

    /// <summary>What it tells of is over, or the player has seen to it.</summary>
    static bool IsSettled(Call call, ToastType type) =>
        type switch
        {
            ToastType.Phone => !Calls.HasUnheard(call),
            ToastType.CardFragment => !call
                .Player.Look<Fragments>()
                .All.Exists(scrap => scrap.have_num >= call.Game.Tables.Find<MasterFragment.List>(scrap.item_id)?.need_num),
            ToastType.FreeGacha or ToastType.CountGacha => !Gachas.HasFreeDraw(call),
            ToastType.EventLast => !call
                .Game.Tables.All<MasterEvent.List>()
                .Exists(row => Events.HasTop(row) && Events.IsInTime(call, row) && Wire.Date(row.end) < call.Now.AddDays(1)),
            ToastType.Job => !call
                .Player.Look<Jobs>()
                .All.Values.Any(job => job.workers.Count > 0 && job.end <= call.Now.UtcTicks),
            ToastType.Mission => !MissionState.All(call).Any(state => state.HasReward),
            _ => false,
        };

    static Answer Set(Call call)
    {
        if (call.Int("toast_type") is not (> 0 and <= 19 and var type))
            throw new Refusal(AppStatus.Ignore, "unknown kind of toast");
        var all = call.Player.Get<Toasts>().All;
        all.RemoveAll(toast => toast.type == type && toast.id == call.Int("toast_id"));
        all.Add(
            new Toast
            {
                type = type,
                id = call.Int("toast_id"),
                send_time = Wire.Date(Wire.Date(call.Text("toast_datetime")) ?? call.Now),
                limit_time = Wire.Date(call.Now.AddDays(7)),
            }
        );
        if (all.Count > Kept)
            all.RemoveAt(0);
        return [];
    }

    /// <summary>A read announcement is kept as read, or its plan would raise it again.</summary>
    static Answer View(Call call)
    {
        var all = call.Player.Get<Toasts>().All;
        all.RemoveAll(toast => toast.type == call.Int("toast_type") && toast.id == call.Int("toast_id"));
        if (call.Int("toast_type") != (int)ToastType.Cms)
            return [];
        Set(call);
        all[^1].is_valid = 0;
        return [];
    }
}
