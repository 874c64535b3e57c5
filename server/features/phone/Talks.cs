namespace GameServer;

sealed class ChatMaster : IMaster
{
    public static string Table => "master_chat";
    public int Key => collection_id;
    public int collection_id;
    public int scenario_id;
    public int room_id;
}

/// <summary>How fast chats and calls come, from the file phone.json.</summary>
sealed class PhoneRules
{
    /// <summary>Codes of the chats and calls that are there from the start: the opening road needs them.</summary>
    public List<string> opening = [];

    /// <summary>Cleared parts of the main story that bring each room its next chat; every room begins one part later.</summary>
    public int parts_per_chat = 2;

    /// <summary>Bond levels that bring each further call of a character.</summary>
    public int bonds_per_call = 2;

    public bool IsOpening(Call call, int scenario) =>
        call.Game.Tables.Find<ScenarioMaster>(scenario) is { } story && opening.Contains(story.scenario_code);
}

/// <summary>The messenger: rooms whose chats arrive as the story goes on, or with opened cards.</summary>
sealed class Talks
{
    const int Unread = 0,
        Reading = 1,
        AlreadyRead = 2,
        Skipped = 3;

    /// <summary>The chat each room stands at.</summary>
    public SortedDictionary<int, int> Current { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getChat"] = call =>
            new() { ["chat"] = Record(call), ["character"] = new { list = call.Player.Get<Bonds>().All.Values } };
        routes["character/setCurrentChat"] = SetCurrent;
        routes["character/InsertChat"] = _ => [];
    }

    /// <summary>A room's chats in order, as far as they have arrived.</summary>
    static List<ChatMaster> Arrived(Call call, IEnumerable<ChatMaster> room, int place)
    {
        var rules = call.Game.Rules.Get<PhoneRules>("phone");
        var journey = call.Player.Get<Journey>();
        var cleared = QuestMap.All(call.Game).Values.Count(part => part.IsMain && journey.IsCleared(part.Id));
        var free = (cleared - place + rules.parts_per_chat - 1) / Math.Max(1, rules.parts_per_chat);
        var wardrobe = call.Player.Look<Wardrobe>();
        return
        [
            .. room.Where(chat =>
                wardrobe.Has(chat.collection_id)
                || rules.IsOpening(call, chat.scenario_id)
                || (call.Game.Tables.Find<CollectionMaster>(chat.collection_id)?.card_id ?? 0) == 0 && free-- > 0
            ),
        ];
    }

    static List<(int Id, List<ChatMaster> All, List<ChatMaster> Arrived)> Rooms(Call call) =>
        [
            .. call
                .Game.Tables.All<ChatMaster>()
                .OrderBy(chat => chat.collection_id)
                .GroupBy(chat => chat.room_id)
                .Select((room, place) => (room.Key, room.ToList(), Arrived(call, room, place))),
        ];

    public static bool IsOpen(Call call, ChatMaster chat) => Rooms(call).Exists(room => room.Arrived.Contains(chat));

    public static object Record(Call call)
    {
        var talks = call.Player.Get<Talks>();
        var stories = call.Player.Get<Stories>();
        var rooms = Rooms(call);
        return new
        {
            timeline_list = rooms
                .Where(room => room.Arrived.Count > 0)
                .Select(room =>
                {
                    var current = room.Arrived.Find(chat => chat.collection_id == talks.Current.GetValueOrDefault(room.Id))
                        ?? room.Arrived.Find(chat => !stories.IsRead(chat.scenario_id))
                        ?? room.Arrived[^1];
                    var save = stories.All.GetValueOrDefault(current.scenario_id);
                    return new
                    {
                        id = room.Id,
                        current_collection_id = current.collection_id,
                        status = save == null ? Unread
                        : save.skipped ? Skipped
                        : save.clear ? AlreadyRead
                        : save.progress > 0 ? Reading
                        : Unread,
                        last_message = save?.last ?? "",
                        chat = room.Arrived.Select(
                            (chat, i) =>
                                new
                                {
                                    id = chat.collection_id,
                                    sort_no = i + 1,
                                    is_clear = stories.IsRead(chat.scenario_id) ? 1 : 0,
                                    is_skip = stories.All.GetValueOrDefault(chat.scenario_id)?.skipped == true ? 1 : 0,
                                }
                        ),
                    };
                }),
            history_list = rooms.Select(room => new
            {
                id = room.Id,
                chat = room.All.Select(
                    (chat, i) =>
                        new
                        {
                            id = chat.collection_id,
                            sort_no = i + 1,
                            is_get = room.Arrived.Contains(chat) ? 1 : 0,
                            is_clear = stories.IsRead(chat.scenario_id) ? 1 : 0,
                            is_lock = room.Arrived.Contains(chat) ? 0 : 1,
                        }
                ),
            }),
        };
    }

    static Answer SetCurrent(Call call)
    {
        foreach (var id in call.List("colllection").Select(entry => Call.Int(entry, "id")).Append(call.Int("collection_id")))
            if (id > 0 && call.Game.Tables.Find<ChatMaster>(id) is { } chat && IsOpen(call, chat))
                call.Player.Get<Talks>().Current[chat.room_id] = id;
        return [];
    }

    /// <summary>A chat was read to its end: the room stands there until its next chat is opened.</summary>
    public static void Advance(Call call, int scenario)
    {
        if (call.Game.Tables.All<ChatMaster>().Find(chat => chat.scenario_id == scenario) is { } chat)
            call.Player.Get<Talks>().Current[chat.room_id] = chat.collection_id;
    }
}
