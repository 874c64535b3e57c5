namespace GameServer;

sealed class CardStoryMaster : IMaster
{
    public static string Table => "master_card_story";
    public int Key => card_id;
    public int card_id,
        card_type;
    public List<Story> story = [];

    /// <summary>A story's id is also the id of its scenario.</summary>
    public sealed class Story
    {
        public int id,
            no,
            cost_item_count;
        public string release_datetime = "";
        public List<Need> need_card = [];
        public List<Need> character = [];
    }

    public sealed class Need
    {
        public int id,
            need_ll;
    }
}

/// <summary>The library of card stories.</summary>
sealed class CardStories
{
    /// <summary>The cards with a heart, owned or not.</summary>
    public SortedSet<int> Liked { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getCardStory"] = call =>
            new() { ["card_story"] = Record(call), ["character"] = new { list = call.Player.Get<Bonds>().All.Values } };
        routes["card/onStoryFavorite"] = call => Like(call, true);
        routes["card/offStoryFavorite"] = call => Like(call, false);
    }

    static Answer Like(Call call, bool isLiked)
    {
        var card = call.Game.Tables.Get<CardStoryMaster>(call.Int("card_id")).card_id;
        var liked = call.Player.Get<CardStories>().Liked;
        if (isLiked)
            liked.Add(card);
        else
            liked.Remove(card);
        call.Database.Run(
            isLiked ? "INSERT OR IGNORE INTO card_like VALUES ($1, $2)" : "DELETE FROM card_like WHERE card = $1 AND player = $2",
            card,
            call.Player.Id
        );
        return [];
    }

    /// <summary>How many others on this server like each card.</summary>
    static Dictionary<int, int> LikesOfOthers(Call call) =>
        call
            .Database.All(
                "SELECT card, count(*) FROM card_like WHERE player <> $1 GROUP BY card",
                row => (Card: row.GetInt32(0), Count: row.GetInt32(1)),
                call.Player.Id
            )
            .ToDictionary(row => row.Card, row => row.Count);

    static bool WasOpened(Call call, CardStoryMaster.Story story) =>
        call.Player.Get<Stories>().All.GetValueOrDefault(story.id)?.opened == true;

    static bool IsReady(Call call, CardStoryMaster.Story story) =>
        !(Wire.Date(story.release_datetime) > call.Now)
        && story.need_card.TrueForAll(need => Owns(call, need.id))
        && story.character.TrueForAll(need => call.Player.Get<Bonds>()[need.id].ll >= need.need_ll);

    static bool Owns(Call call, int card) => call.Player.Look<Cards>().All.Exists(one => one.row.card_id == card);

    /// <summary>The first story of a card comes with the card; the others are opened with story items.</summary>
    public static bool IsOpen(Call call, CardStoryMaster.Story story) =>
        WasOpened(call, story) || story.cost_item_count == 0 && IsReady(call, story);

    static object Record(Call call)
    {
        var liked = call.Player.Get<CardStories>().Liked;
        var stories = call.Player.Get<Stories>();
        var likes = LikesOfOthers(call);
        var townsfolk = Townsfolk.Count(call.Database);
        var rows = call
            .Game.Tables.All<CardStoryMaster>()
            .Select(row => (row, Card: call.Game.Tables.Card(row.card_type, row.card_id)))
            .Where(row => row.Card != null)
            .ToList();
        return new
        {
            list = rows.Select(
                (entry, i) =>
                {
                    var (row, card) = entry;
                    var isLiked = liked.Contains(row.card_id);
                    return new
                    {
                        row.card_id,
                        row.card_type,
                        character_id = card!.chara_id,
                        sort_no = i + 1,
                        is_like = isLiked ? 1 : 0,
                        good_count = likes.GetValueOrDefault(row.card_id)
                            + Townsfolk.LikesOf(row.card_id, townsfolk)
                            + (isLiked ? 1 : 0),
                        is_new = row.story.Exists(story => IsOpen(call, story) && !stories.IsRead(story.id)) ? 1 : 0,
                        story = row
                            .story.OrderBy(story => story.no)
                            .Select(story => new
                            {
                                story.id,
                                scenario_id = story.id,
                                story.no,
                                is_get = WasOpened(call, story) ? 1 : 0,
                                is_read = stories.IsRead(story.id) ? 1 : 0,
                                need_card = story.need_card.Select(need => new { need.id, is_get = Owns(call, need.id) ? 1 : 0 }),
                                update = story.release_datetime,
                            }),
                    };
                }
            ),
            tab = rows.Select(row => (chara_id: row.row.card_type == CardType.Memory ? 0 : row.Card!.chara_id, row.row.card_type))
                .Distinct()
                .OrderBy(tab => tab.card_type)
                .ThenBy(tab => tab.chara_id)
                .Select(
                    (tab, i) =>
                        new
                        {
                            character_id = tab.chara_id,
                            tab.card_type,
                            sort_no = i + 1,
                        }
                ),
        };
    }

    public static Answer Open(Call call)
    {
        var id = call.Int("scenario_id");
        var card = call.Game.Tables.All<CardStoryMaster>().Find(row => row.story.Exists(story => story.id == id));
        var story = card?.story.Find(story => story.id == id);
        if (
            story == null
            || !IsReady(call, story)
            || card!.story.Exists(earlier => earlier.no < story.no && !WasOpened(call, earlier))
        )
            throw new Refusal(AppStatus.Ignore, $"story {id} cannot be opened yet");
        var save = call.Player.Get<Stories>().Touch(id);
        if (save.opened)
            return [];
        save.opened = true;
        if (story.cost_item_count > 0)
            call.Player.Get<Items>()
                .Pay(
                    call.Game.Tables.All<MasterItem.List>().Find(item => item.item_type == ItemType.CardStory)?.item_id ?? 0,
                    story.cost_item_count
                );
        return [];
    }
}
