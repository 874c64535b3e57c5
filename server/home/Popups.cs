namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>What a popup offers that can be used up.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<PopupOffer>))]
enum PopupOffer
{
    Lasting,
    FreeLetter,
    Visit,
    Job,
    Request,
}

/// <summary>A popup of the home screen as the file popup.json describes it.</summary>
sealed class PopupRule : ProgrammeRules.Weekly
{
    public int id;
    public string code = "";
    public PopupType type;
    public int target_id,
        event_target_type,
        event_target_id;
    public string start = "",
        end = "";
    public int is_once,
        is_pop;
    public int movie_id,
        movie_start_msec,
        movie_end_msec;

    /// <summary>It is shown only in this event's own time: whoever re-runs the event knows of it.</summary>
    public int during_event;

    /// <summary>1: it is shown only while a duel costs the player no AP.</summary>
    public int free_duels;

    /// <summary>It is shown only while the player can take it.</summary>
    public PopupOffer offer;

    /// <summary>The board whose best cards it features.</summary>
    public int board;
    public string url = "";
    public Words url_button_text = new();
}

/// <summary>Popups and what was seen of them.</summary>
sealed class Popups
{
    public SortedSet<int> Seen { get; set; } = [];

    /// <summary>Those of which the player said "don't show again".</summary>
    public SortedSet<int> Closed { get; set; } = [];

    static List<PopupRule> Rules(Call call) => call.Game.Rules.Get<List<PopupRule>>("popup");

    const string Opened = "popup";

    /// <summary>One thing an evening opens by itself at home: a popup or a sale, and nothing on the player's birthday.</summary>
    public static bool HasOpenedToday(Call call) =>
        Today.Of(call)[Opened] != 0 || Sales.WasOfferedToday(call) || Birthdays.IsToday(call);

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/viewPopup"] = call => Note(call, call.Read<InfoViewPopupRequest>().popup_id, call.Player.Get<Popups>().Seen);
        routes["info/closePopup"] = call =>
            Note(call, call.Read<InfoClosePopupRequest>().popup_id, call.Player.Get<Popups>().Closed);
    }

    static Answer Note(Call call, int id, SortedSet<int> popups)
    {
        if (!Rules(call).Exists(popup => popup.id == id))
            return [];
        popups.Add(id);
        Today.Of(call)[Opened] = 1;
        return [];
    }

    public static Popup Record(Call call) =>
        new() { list = [.. Rules(call).Where(popup => IsShown(call, popup)).Select(popup => Row(call, popup))] };

    public static bool IsShown(Call call, int id) => Rules(call).Exists(popup => popup.id == id && IsShown(call, popup));

    static bool IsShown(Call call, PopupRule popup)
    {
        var mine = call.Player.Get<Popups>();
        return call.IsWithin(popup.start, popup.end)
            && popup.IsOn(Today.Of(call).Weekday)
            && (popup.during_event == 0 || Events.IsInTime(call, popup.during_event))
            && (
                popup.free_duels == 0
                || QuestMap.All(call.Game).Values.Any(part => part.Stage != null && CampaignRule.IsFree(call, part))
            )
            && (popup.type != PopupType.Sale || Sales.Runs(call, popup.target_id))
            && (LineupOf(call, popup) is not { } id || Shops.FindOrNull(call, id) is { } lineup && Shops.IsOffered(call, lineup))
            && IsLeft(call, popup)
            && !mine.Closed.Contains(popup.id);
    }

    /// <summary>What it sells; null if it sells nothing.</summary>
    static int? LineupOf(Call call, PopupRule popup) =>
        popup.type switch
        {
            PopupType.Lineup => popup.target_id,
            PopupType.Sale when call.Game.Tables.Find<MasterSale.List>(popup.target_id) is { IsShop: true } sale =>
                sale.lineup_id,
            _ => null,
        };

    static bool IsLeft(Call call, PopupRule popup) =>
        popup.offer switch
        {
            PopupOffer.FreeLetter => call.Game.Tables.Find<MasterGacha.List>(popup.event_target_id) is { } board
                && Gachas.HasFreeDraw(call, board.gacha_code),
            PopupOffer.Visit => Suggestions.AtHomeToday(call) != 0,
            PopupOffer.Job => Jobs.HasFreeSlot(call),
            PopupOffer.Request => WeekQuests.ApLeft(call) > 0,
            _ => true,
        };

    /// <summary>Most popups open by themselves only once; then their icons still open them.</summary>
    static Popup.List Row(Call call, PopupRule popup)
    {
        var isOver = popup.is_once == 1 && call.Player.Get<Popups>().Seen.Contains(popup.id);
        return new()
        {
            id = popup.id,
            code = popup.code,
            type = (int)popup.type,
            target_id = popup.target_id,
            event_target_type = popup.event_target_type,
            event_target_id = popup.event_target_id,
            start = popup.start,
            end = popup.end,
            is_once = popup.is_once,
            is_pop = isOver || !Sales.HaveBegun(call) || HasOpenedToday(call) ? 0 : popup.is_pop,
            movie_id = popup.movie_id,
            movie_start_msec = popup.movie_start_msec,
            movie_end_msec = popup.movie_end_msec,
            url = Pages.Address(call, popup.url),
            url_button_text = popup.url_button_text.For(call),
            appeal_card = Chances.Of(call.Game).TryGetValue(popup.board, out var chances)
                ? Access.Appeal(call, chances.Best)
                : new(),
        };
    }
}
