using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>A popup of the home screen as the file popup.json describes it; its fields travel as they stand.</summary>
sealed class PopupRule
{
    public int id;
    public string start = "",
        end = "";
    public int is_once;

    /// <summary>They stand in its picture, so they need not travel.</summary>
    [JsonIgnore]
    public Words title = new(),
        text = new();

    [JsonExtensionData]
    public Dictionary<string, JsonElement> Rest { get; set; } = [];
}

/// <summary>Popups and what was seen of them.</summary>
sealed class Popups
{
    public SortedSet<int> Seen { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/viewPopup"] = See;
        routes["info/closePopup"] = See;
    }

    static Answer See(Call call)
    {
        if (call.Game.Rules.Get<List<PopupRule>>("popup").Exists(popup => popup.id == call.Int("popup_id")))
            call.Player.Get<Popups>().Seen.Add(call.Int("popup_id"));
        return [];
    }

    public static object Record(Call call) =>
        new
        {
            list = call
                .Game.Rules.Get<List<PopupRule>>("popup")
                .FindAll(popup =>
                    call.IsWithin(popup.start, popup.end)
                    && !(popup.is_once == 1 && call.Player.Get<Popups>().Seen.Contains(popup.id))
                ),
        };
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

    public static object Record(Call call) => new { list = call.Player.Get<Toasts>().All };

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

    static Answer View(Call call)
    {
        call.Player.Get<Toasts>()
            .All.RemoveAll(toast => toast.type == call.Int("toast_type") && toast.id == call.Int("toast_id"));
        return [];
    }
}
