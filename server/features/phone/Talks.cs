namespace GameServer;

/// <summary>The messenger: rooms whose chats arrive evening by evening, or with opened cards.</summary>
sealed class Talks
{
    const int Unread = 0,
        Reading = 1,
        AlreadyRead = 2,
        Skipped = 3;

    /// <summary>The chat at which each room was last opened.</summary>
    public SortedDictionary<int, int> Current { get; set; } = [];

    /// <summary>Calls and chats that were there when the account was made: they wait without ringing or a notice.</summary>
    public SortedSet<int> Quiet { get; set; } = [];

    /// <summary>How many chats a room had when it last grew, and when that was.</summary>
    public sealed record Growth(int Chats, DateTimeOffset Time);

    public SortedDictionary<int, Growth> Grown { get; set; } = [];

    /// <summary>The stories of calls, in the order in which they were first heard to the end.</summary>
    public List<int> Heard { get; set; } = [];

    /// <summary>When the phone last rang, and how often it has.</summary>
    public DateTimeOffset LastRing { get; set; }
    public int Rings { get; set; }

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getChat"] = call => new() { Record(call), call.Player.Get<Bonds>().Record() };
        routes["character/setCurrentChat"] = SetCurrent;
        routes["character/InsertChat"] = _ => [];
    }

    /// <summary>The chats that evenings bring, in the order in which they come.</summary>
    sealed record Course(List<int> Collections);

    /// <summary>Each room's chats are spread over the whole season, so that everybody goes on writing.</summary>
    static Course CourseOf(Game game) =>
        game.Remember(() =>
            new Course([
                .. game
                    .Tables.All<MasterChat.List>()
                    .Where(chat => !PhoneRules.IsFromCard(game, chat.collection_id))
                    .OrderBy(chat => chat.collection_id)
                    .GroupBy(chat => chat.room_id)
                    .SelectMany(room => room.Select((chat, i) => (Chat: chat, Time: (i + .5) / room.Count())))
                    .Where(one => game.Rules.Get<PhoneRules>("phone").StoryBefore(game, one.Chat.scenario_id) == null)
                    .OrderBy(one => one.Time)
                    .ThenBy(one => game.Rules.Get<PhoneRules>("phone").PlaceOf(one.Chat.room_id))
                    .Select(one => one.Chat.collection_id),
            ])
        );

    /// <summary>A room's chats in order, as far as they have arrived.</summary>
    static List<MasterChat.List> Arrived(Call call, IEnumerable<MasterChat.List> room)
    {
        var rules = call.Game.Rules.Get<PhoneRules>("phone");
        var sent = CourseOf(call.Game).Collections.Take(rules.ChatsBy(Days.Played(call))).ToHashSet();
        var wardrobe = call.Player.Look<Wardrobe>();
        var stories = call.Player.Look<Stories>();
        // An account of an earlier version began with more of them.
        var quiet = call.Player.Look<Talks>().Quiet;
        var isHeldUp = false;
        bool HasCome(MasterChat.List chat)
        {
            if (
                quiet.Contains(chat.collection_id)
                || wardrobe.Has(chat.collection_id)
                || rules.IsOpening(call, chat.scenario_id)
                || stories.IsBegun(chat.scenario_id)
            )
                return true;
            var story = rules.StoryBefore(call.Game, chat.scenario_id);
            isHeldUp |= story != null && !IsTold(call, story.scenario_id);
            return !isHeldUp && (story != null || sent.Contains(chat.collection_id));
        }
        return [.. room.Where(HasCome)];
    }

    /// <summary>A won duel has cleared its part before the story behind it is told.</summary>
    static bool IsTold(Call call, int scenario) =>
        call.Player.Look<Stories>().IsRead(scenario)
        || QuestMap.IsPassed(call, scenario)
            && !call.Player.Look<Journey>().Current.stories.Exists(story => story.id == scenario);

    static List<(int Id, List<MasterChat.List> All, List<MasterChat.List> Arrived)> Rooms(Call call) =>
        [
            .. call
                .Game.Tables.All<MasterChat.List>()
                .OrderBy(chat => chat.collection_id)
                .GroupBy(chat => chat.room_id)
                .OrderBy(room => call.Game.Rules.Get<PhoneRules>("phone").PlaceOf(room.Key))
                .Select(room => (room.Key, room.ToList(), Arrived(call, room))),
        ];

    /// <summary>The calls and chats that have come, by collection and scenario.</summary>
    static IEnumerable<(int Collection, int Scenario)> Everything(Call call) =>
        Calls
            .Arrived(call)
            .Select(phone => (phone.collection_id, phone.scenario_id))
            .Concat(Open(call).Select(chat => (chat.collection_id, chat.scenario_id)));

    /// <summary>
    /// Grows with each call or chat that comes, rings, is begun or is read, so that the client knows when its lists are old.
    /// 0 if this call can have changed nothing about it.
    /// </summary>
    public static int Version(Call call)
    {
        var player = call.Player;
        var isUntouched =
            player.Peek<Stories>() == null
            && player.Peek<Journey>() == null
            && player.Peek<Bonds>() == null
            && player.Peek<Missions>() == null
            && player.Peek<Wardrobe>() == null;
        if (isUntouched)
            return 0;
        var stories = player.Look<Stories>();
        return player.Look<Talks>().Rings
            + Everything(call)
                .Sum(talk => 1 + (stories.IsBegun(talk.Scenario) ? 1 : 0) + (stories.IsRead(talk.Scenario) ? 1 : 0));
    }

    public static void Ring(Call call)
    {
        var talks = call.Player.Get<Talks>();
        talks.LastRing = call.Now;
        talks.Rings++;
    }

    public static void KeepQuiet(Call call) =>
        call.Player.Get<Talks>().Quiet = [.. Everything(call).Select(entry => entry.Collection)];

    /// <summary>The collections of the calls and chats that have come since the player last looked.</summary>
    public static List<int> Waiting(Call call)
    {
        // The opening's own call is answered in the phone app; announced here, it would ring again afterwards.
        if (!Tutorials.IsPrologueOver(call))
            return [];
        var stories = call.Player.Look<Stories>();
        var seen = call.Player.Look<Wardrobe>().Seen;
        var quiet = call.Player.Look<Talks>().Quiet;
        return
        [
            .. Everything(call)
                .Where(entry =>
                    !seen.Contains(entry.Collection) && !quiet.Contains(entry.Collection) && !stories.IsBegun(entry.Scenario)
                )
                .Select(entry => entry.Collection),
        ];
    }

    /// <summary>What is new, for the header: the home screen lets calls ring and gives notice of chats.</summary>
    public static ApiResponseBase.CallCollection Incoming(Call call)
    {
        var nextRing = NextRing(call);
        var held = HeldBackBy(call);
        bool IsHeldBack(int id) =>
            nextRing < held.Until && call.Game.Tables.Find<MasterPhone.List>(id)?.character_id == held.Person;
        var list = new List<ApiResponseBase.CallCollection.List>();
        // Whoever has only just said goodbye rings later than the others.
        foreach (var id in Waiting(call).OrderBy(IsHeldBack))
        {
            var release = call.Now;
            if (Calls.IsCall(call, id))
            {
                release = IsHeldBack(id) ? held.Until : nextRing;
                nextRing = release + PauseOf(call);
            }
            list.Add(new() { collection_id = id, release_datetime = Wire.Date(release) });
        }
        return new() { list = [.. list] };
    }

    /// <summary>Whoever has just had a visit rings later, and nobody can have missed the call before.</summary>
    public static bool IsHeldBack(Call call, MasterPhone.List phone)
    {
        var (person, until) = HeldBackBy(call);
        return phone.character_id == person && call.Now < until && Waiting(call).Contains(phone.collection_id);
    }

    /// <summary>Who was visited last, and until when they do not ring: for a while after the goodbye, unless the clock was put back since.</summary>
    static (int Person, DateTimeOffset Until) HeldBackBy(Call call)
    {
        var (person, left) = Suggestions.LastVisit(call);
        return (person, left <= call.Now ? left + PauseOf(call) : call.Now);
    }

    static TimeSpan PauseOf(Call call) => TimeSpan.FromMinutes(call.Game.Rules.Get<PhoneRules>("phone").minutes_between_calls);

    /// <summary>Several people may want to call at once, and who declines one must not have to decline them all.</summary>
    static DateTimeOffset NextRing(Call call)
    {
        var last = call.Player.Look<Talks>().LastRing;
        var next = last + PauseOf(call);
        // The clock may have been put back since.
        return last <= call.Now && call.Now < next ? next : call.Now;
    }

    /// <summary>The chats that have come. Each look works out all rooms, so for several of them one look has to do.</summary>
    public static IEnumerable<MasterChat.List> Open(Call call) => Rooms(call).SelectMany(room => room.Arrived);

    /// <summary>Notes which rooms have new chats. What is there at the first count has come at no known time.</summary>
    void Count(List<(int Id, List<MasterChat.List> All, List<MasterChat.List> Arrived)> rooms, DateTimeOffset now)
    {
        var time = Grown.Count == 0 ? DateTimeOffset.MinValue : now;
        foreach (var (id, _, arrived) in rooms)
            if (arrived.Count > (Grown.GetValueOrDefault(id)?.Chats ?? 0))
                Grown[id] = new(arrived.Count, time);
    }

    /// <summary>The rooms as the list shows them: first a chat left in the middle, then the others with something unread, the newest first.</summary>
    public static Chat Record(Call call)
    {
        var rooms = Rooms(call);
        var talks = call.Player.Get<Talks>();
        talks.Count(rooms, call.Now);
        return new()
        {
            timeline_list =
            [
                .. rooms
                    .Where(room => room.Arrived.Count > 0)
                    .Select(room => Timeline(call, room.Id, room.Arrived))
                    .OrderBy(room => room.GetUnreadNum() == 0)
                    .ThenByDescending(room => room.status == Reading)
                    .ThenByDescending(room => talks.Grown[room.id].Time),
            ],
            history_list =
            [
                .. rooms.Select(room => new Chat.HistoryList
                {
                    id = room.Id,
                    chat = [.. room.All.Select((chat, i) => History(call, chat, i, room.Arrived.Contains(chat)))],
                }),
            ],
        };
    }

    /// <summary>
    /// A room as it stands: at the chat that the player was last in, or else at the first unread one, even if it has come after
    /// later ones were read. Once all are read, the room stands at its end.
    /// </summary>
    static Chat.TimelineList Timeline(Call call, int room, List<MasterChat.List> arrived)
    {
        var stories = call.Player.Get<Stories>();
        var unread = arrived.FindAll(chat => !stories.IsRead(chat.scenario_id));
        var current = unread.Find(chat => chat.collection_id == call.Player.Get<Talks>().Current.GetValueOrDefault(room))
            ?? unread.FirstOrDefault()
            ?? arrived[^1];
        var save = stories.All.GetValueOrDefault(current.scenario_id);
        return new()
        {
            id = room,
            current_collection_id = current.collection_id,
            status =
                save == null ? Unread
                : save.skipped ? Skipped
                : save.clear ? AlreadyRead
                : save.progress > 0 ? Reading
                : Unread,
            last_message = LastMessage(current, save),
            chat =
            [
                .. arrived.Select(
                    (chat, i) =>
                        new Chat.TimelineList.Chat
                        {
                            id = chat.collection_id,
                            sort_no = i + 1,
                            is_clear = stories.IsRead(chat.scenario_id) ? 1 : 0,
                            is_skip = stories.All.GetValueOrDefault(chat.scenario_id)?.skipped == true ? 1 : 0,
                        }
                ),
            ],
        };
    }

    /// <summary>The last entry; for a chat that was read, but whose entry an earlier version has cut short, the last thing said in it.</summary>
    static string LastMessage(MasterChat.List chat, Stories.Save? save) =>
        save is { clear: true, last: not [.., '}'] } ? chat.last_message : save?.last ?? "";

    static Chat.HistoryList.Chat History(Call call, MasterChat.List chat, int place, bool hasCome) =>
        new()
        {
            id = chat.collection_id,
            sort_no = place + 1,
            is_get = hasCome ? 1 : 0,
            is_clear = call.Player.Get<Stories>().IsRead(chat.scenario_id) ? 1 : 0,
            is_lock = hasCome || PhoneRules.IsFromCard(call.Game, chat.collection_id) ? 0 : 1,
        };

    static Answer SetCurrent(Call call)
    {
        var request = call.Read<CharacterSetCurrentChatRequest>();
        var open = Open(call).ToDictionary(chat => chat.collection_id);
        foreach (var id in request.colllection.Select(entry => entry.id).Append(request.collection_id))
            if (open.TryGetValue(id, out var chat))
                call.Player.Get<Talks>().Current[chat.room_id] = id;
        return [];
    }
}
