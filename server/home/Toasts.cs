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

    public static Response.Toast Record(Call call) =>
        new()
        {
            list =
            [
                .. call
                    .Player.Get<Toasts>()
                    .All.Where(toast => Wire.Date(toast.limit_time) > call.Now && !IsSettled(call, (ToastType)toast.type))
                    .Select(toast => new Response.Toast.List
                    {
                        type = toast.type,
                        id = toast.id,
                        is_valid = toast.is_valid,
                        send_time = toast.send_time,
                        limit_time = toast.limit_time,
                    }),
            ],
        };

    /// <summary>What it tells of is over, or the player has seen to it.</summary>
    static bool IsSettled(Call call, ToastType type) =>
        type switch
        {
            ToastType.Phone => !Calls.HasUnheard(call),
            ToastType.CardFragment => !call
                .Player.Look<Fragments>()
                .All.Exists(scrap =>
                    call.Game.Tables.Find<MasterFragment.List>(scrap.item_id) is { } row
                    && scrap.have_num >= row.need_num
                    && call.Player.Look<Cards>().Find(row.card_type, row.card_id)?.row.skill_level
                        is not >= CardCurve.TopSkillLevel
                ),
            ToastType.FreeGacha or ToastType.CountGacha => !Gachas.HasFreeDraw(call),
            ToastType.EventLast => !call
                .Game.Tables.All<MasterEvent.List>()
                .Exists(row => Events.HasTop(row) && Events.IsInTime(call, row) && Wire.Date(row.end) < call.Now.AddDays(1)),
            ToastType.Job => !call
                .Player.Look<Jobs>()
                .All.Values.Any(job => job.workers.Count > 0 && job.end <= call.Now.UtcTicks),
            ToastType.AddCardStory => !CardStories.HasUnread(call),
            ToastType.Zuderirir => !Movies.HasNews(call),
            ToastType.WeekQuest => !WeekQuests.HasNews(call),
            ToastType.Mission => !MissionState.All(call).Any(state => state.HasReward),
            _ => false,
        };

    static Answer Set(Call call)
    {
        var request = call.Read<InfoSetToastRequest>();
        if (!Enum.IsDefined((ToastType)request.toast_type))
            throw new Refusal(AppStatus.Ignore, "unknown kind of toast");
        Keep(call, request.toast_type, request.toast_id, Wire.Date(request.toast_datetime) ?? call.Now);
        return [];
    }

    static Toast Keep(Call call, int type, int id, DateTimeOffset sent)
    {
        var all = call.Player.Get<Toasts>().All;
        all.RemoveAll(toast => toast.type == type && toast.id == id);
        var toast = new Toast
        {
            type = type,
            id = id,
            send_time = Wire.Date(sent),
            limit_time = Wire.Date(call.Now.AddDays(7)),
        };
        all.Add(toast);
        if (all.Count > Kept)
            all.RemoveAt(0);
        return toast;
    }

    /// <summary>A read announcement is kept as read, or its plan would raise it again.</summary>
    static Answer View(Call call)
    {
        var request = call.Read<InfoViewToastRequest>();
        if (request.toast_type == (int)ToastType.Cms)
            Keep(call, request.toast_type, request.toast_id, call.Now).is_valid = 0;
        else
            call.Player.Get<Toasts>().All.RemoveAll(toast => toast.type == request.toast_type && toast.id == request.toast_id);
        return [];
    }
}
