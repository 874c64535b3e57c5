namespace Pack.Tables;

partial class Book
{
    sealed class StoryDesign
    {
        public List<Told> quest = [],
            jobs = [],
            calls = [];

        /// <summary>Stories without a place of their own: parts of other stories, and the rehearsal.</summary>
        public List<Told> others = [];
        public List<Room> rooms = [];
        public List<Shelf> cards = [];
        public Dictionary<string, Words> tags = [];
    }

    class Told
    {
        public int id,
            keys,
            bond;
        public string play = "",
            code = "",
            person = "",
            card = "";
        public string Code => code != "" ? code : play;
    }

    sealed class Room
    {
        public int id;
        public string[] people = [];
        public string place = "";
        public Words? title;
        public List<Told> chats = [];
    }

    /// <summary>The stories of one card.</summary>
    sealed class Shelf
    {
        public string card = "";
        public int size;
        public bool recommended;
        public string[] tags = [];
        public List<Told> stories = [];
    }

    StoryDesign? told;
    StoryDesign Stories => told ??= design.Read<StoryDesign>("stories");

    int StoryId(string play) => Stories.quest.Find(story => story.play == play)?.id ?? throw design.Unknown("quest story", play);

    void AddStories()
    {
        var chats = Stories.rooms.SelectMany(room => room.chats.Select(chat => (Room: room, Chat: chat))).ToList();
        var cardStories = Stories.cards.SelectMany(shelf => shelf.stories).ToList();
        foreach (var story in Stories.quest)
            design.PlayOf(story.play);
        // One page of the table for each kind of story.
        Add(
            "scenario",
            new[]
            {
                Stories.quest,
                Stories.calls,
                [.. chats.Select(chat => chat.Chat)],
                cardStories,
                Stories.others,
                Stories.jobs,
            }.SelectMany(
                (stories, kind) =>
                    stories.Select(story => new
                    {
                        sec = kind + 1,
                        scenario_id = story.id,
                        scenario_code = story.Code,
                    })
            )
        );

        Add(
            "phone",
            Stories.calls.Select(
                (call, i) =>
                    new
                    {
                        phone_id = i + 1,
                        character_id = PersonOf(call.person),
                        collection_id = CallEntry(call),
                        scenario_id = call.id,
                        title = design.PlayOf(call.play).Title,
                    }
            )
        );
        Add(
            "sns_room",
            Stories.rooms.Select(room => new
            {
                room_id = room.id,
                title = room.title ?? NameOf(PersonOf(room.people[^1])),
                // In a room without the player somebody else holds the phone.
                character = room.people.Select(
                    (person, i) =>
                        new
                        {
                            character_id = person == "player" ? 0 : PersonOf(person),
                            sort_no = i + 1,
                            is_right = i == 0 ? 1 : 0,
                        }
                ),
            })
        );
        Add(
            "chat",
            chats.Select(entry => new
            {
                sec = 1,
                collection_id = ChatEntry(entry.Chat),
                title = design.PlayOf(entry.Chat.play).Title,
                scenario_id = entry.Chat.id,
                room_id = entry.Room.id,
                is_photo = design.PlayOf(entry.Chat.play).HasPhoto ? 1 : 0,
                is_movie = design.PlayOf(entry.Chat.play).HasVideo ? 1 : 0,
                default_message = Preview(design.PlayOf(entry.Chat.play).First),
                last_message = Preview(design.PlayOf(entry.Chat.play).Last),
            })
        );

        Add(
            "card_story",
            Stories
                .cards.Select(shelf => (shelf, Card: CardOf(shelf.card)))
                .Select(entry => new
                {
                    sec = 1,
                    card_id = entry.Card.Id,
                    card_type = entry.Card.Type,
                    title = entry.Card.Name,
                    entry.shelf.size,
                    tag = entry.shelf.tags.Select(tag => new
                    {
                        title = Stories.tags.GetValueOrDefault(tag) ?? throw design.Unknown("tag", tag),
                    }),
                    story = entry.shelf.stories.Select(
                        (story, i) =>
                            new
                            {
                                story.id,
                                no = i + 1,
                                messenger = story.person != "" ? NameOf(PersonOf(story.person))
                                : entry.Card.Person == 0 ? design.Name("terms/lamplight")
                                : NameOf(entry.Card.Person),
                                title = design.PlayOf(story.play).Title,
                                release_datetime = "2020-01-01 00:00:00 +00:00",
                                need_card = new[] { new { id = entry.Card.Id } },
                                character = story.bond == 0 ? [] : new[] { new { id = entry.Card.Person, need_ll = story.bond } },
                                cost_item_count = story.keys,
                            }
                    ),
                })
        );
        Beside(
            "card_story",
            "recomend",
            Stories
                .cards.Where(shelf => shelf.recommended)
                .Select(shelf => (object)new { card_id = CardOf(shelf.card).Id })
                .ToList()
        );
    }

    /// <summary>The answers, bond gains, photos and movies of each story, for the server.</summary>
    string StoryPoints() =>
        System.Text.Json.JsonSerializer.Serialize(
            Pack.Story.Scripts.All(new(design.Content))
                .Select(script => new { scenario_code = script.Code, points = script.CheckPoints })
        );

    static int CallEntry(Told call) => 10_000 + call.id;

    static int ChatEntry(Told chat) => 20_000 + chat.id;

    /// <summary>A message with its speaker's number, in all languages at once: chats are previewed before their script is there.</summary>
    string Preview(Play.Line? line)
    {
        const string playersName = "オナマエ";
        if (line is not var (speaker, text))
            return "";
        return $"{people.Find(person => person.name == speaker)?.id ?? 0} {string.Join('@', text.InAll())}".Replace(
            "{player}",
            playersName
        );
    }
}
