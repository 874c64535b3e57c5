using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>A popup of the home screen as the file popup.json describes it; fields that are not named here travel as they stand.</summary>
sealed class PopupRule
{
    public const int Sale = 2;

    public int id,
        type,
        target_id;
    public string start = "",
        end = "";
    public int is_once,
        is_pop;

    /// <summary>The player's days of the week on which it is shown, 0 for Sunday; every day if there are none.</summary>
    public List<int> weekdays = [];

    /// <summary>It is shown only while this event runs.</summary>
    public int during_event;

    /// <summary>The board whose best cards it features.</summary>
    public int board;
    public string url = "";
    public Words url_button_text = new();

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

    /// <summary>Those of which the player said "don't show again".</summary>
    public SortedSet<int> Closed { get; set; } = [];

    static List<PopupRule> Rules(Call call) => call.Game.Rules.Get<List<PopupRule>>("popup");

    static string SeenToday(int id) => $"popup {id}";

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/viewPopup"] = call => Note(call, call.Player.Get<Popups>().Seen);
        routes["info/closePopup"] = call => Note(call, call.Player.Get<Popups>().Closed);
    }

    static Answer Note(Call call, SortedSet<int> popups)
    {
        var id = call.Int("popup_id");
        if (!Rules(call).Exists(popup => popup.id == id))
            return [];
        popups.Add(id);
        Today.Of(call)[SeenToday(id)] = 1;
        return [];
    }

    public static object Record(Call call) =>
        Wire.List(Rules(call).Where(popup => IsShown(call, popup)).Select(popup => Row(call, popup)));

    public static bool IsShown(Call call, int id) => Rules(call).Exists(popup => popup.id == id && IsShown(call, popup));

    static bool IsShown(Call call, PopupRule popup)
    {
        var mine = call.Player.Get<Popups>();
        return call.IsWithin(popup.start, popup.end)
            && (popup.weekdays.Count == 0 || popup.weekdays.Contains(Today.Of(call).Weekday))
            && (popup.during_event == 0 || Events.IsRunning(call, popup.during_event))
            && (popup.type != PopupRule.Sale || Sales.Runs(call, popup.target_id))
            && !mine.Closed.Contains(popup.id);
    }

    /// <summary>A popup opens by itself once a day, or once for good; then its icon still opens it.</summary>
    static Dictionary<string, object> Row(Call call, PopupRule popup)
    {
        var row = popup.Rest.ToDictionary(field => field.Key, field => (object)field.Value);
        row["id"] = popup.id;
        row["type"] = popup.type;
        row["target_id"] = popup.target_id;
        row["start"] = popup.start;
        row["end"] = popup.end;
        row["is_once"] = popup.is_once;
        var isOver = popup.is_once == 1 && call.Player.Get<Popups>().Seen.Contains(popup.id);
        row["is_pop"] = isOver || Today.Of(call)[SeenToday(popup.id)] != 0 ? 0 : popup.is_pop;
        row["url"] = Pages.Address(call, popup.url);
        row["url_button_text"] = popup.url_button_text.For(call);
        if (Chances.Of(call.Game).TryGetValue(popup.board, out var chances))
            row["appeal_card"] = Access.Appeal(call, chances.Best);
        return row;
    }
}
