namespace GameServer;

/// <summary>The kinds of notice that the server knows by name.</summary>
enum NoticeType
{
    Collection = 11,
    Mission,
    Announcement,
    WeekQuest = 19,
}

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
        Wire.List(call.Player.Get<Toasts>().All.Where(toast => Wire.Date(toast.limit_time) > call.Now));

    static Answer Set(Call call)
    {
        if (call.Int("toast_type") is not (> 0 and <= 19 and var type))
            throw new Refusal(Status.Ignore, "unknown kind of toast");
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
        if (call.Int("toast_type") != (int)NoticeType.Announcement)
            return [];
        Set(call);
        all[^1].is_valid = 0;
        return [];
    }
}
