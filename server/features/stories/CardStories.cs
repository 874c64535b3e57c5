namespace GameServer;

/// <summary>The library of card stories.</summary>
sealed class CardStories
{
    /// <summary>The cards with a heart, owned or not.</summary>
    public SortedSet<int> Liked { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getCardStory"] = call => new() { Record(call), call.Player.Get<Bonds>().Record() };
        routes["card/onStoryFavorite"] = call => Like(call, call.Read<CardOnStoryFavoriteRequest>().card_id, true);
        routes["card/offStoryFavorite"] = call => Like(call, call.Read<CardOffStoryFavoriteRequest>().card_id, false);
    }

    static Answer Like(Call call, int id, bool isLiked)
    {
        var card = call.Game.Tables.Get<MasterCardStory.List>(id).card_id;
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

    static bool WasOpened(Call call, MasterCardStory.List.Story story) =>
        call.Player.Get<Stories>().All.GetValueOrDefault(story.id)?.opened == true;

    static bool IsReady(Call call, MasterCardStory.List.Story story) =>
        !(Wire.Date(story.release_datetime) > call.Now)
        && story.need_card.All(need => Owns(call, need.id))
        && story.character.All(need => call.Player.Get<Bonds>()[need.id].ll >= need.need_ll);

    static bool Owns(Call call, int card) => call.Player.Look<Cards>().All.Exists(one => one.row.card_id == card);

    /// <summary>The first story of a card comes with the card; the others are opened with story items.</summary>
    public static bool IsOpen(Call call, MasterCardStory.List.Story story) =>
        WasOpened(call, story) || story.cost_item_count == 0 && IsReady(call, story);

    public static bool HasUnread(Call call) => call.Game.Tables.All<MasterCardStory.List>().Exists(card => HasUnread(call, card));

    static bool HasUnread(Call call, MasterCardStory.List card) =>
        card.story.Any(story => IsOpen(call, story) && !call.Player.Look<Stories>().IsRead(story.id));

    static CardStory Record(Call call)
    {
        var liked = call.Player.Get<CardStories>().Liked;
        var likes = LikesOfOthers(call);
        var townsfolk = Townsfolk.Count(call.Database);
        var rows = call
            .Game.Tables.All<MasterCardStory.List>()
            .Select(row => (row, Card: call.Game.Tables.Card(row.card_type, row.card_id)))
            .Where(row => row.Card != null)
            .ToList();
        return new()
        {
            list =
            [
                .. rows.Select(
                    (entry, i) =>
                    {
                        var (row, card) = entry;
                        var isLiked = liked.Contains(row.card_id);
                        return new CardStory.List
                        {
                            card_id = row.card_id,
                            card_type = row.card_type,
                            character_id = card!.chara_id,
                            sort_no = i + 1,
                            is_like = isLiked ? 1 : 0,
                            good_count =
                                likes.GetValueOrDefault(row.card_id)
                                + Townsfolk.LikesOf(row.card_id, townsfolk)
                                + (isLiked ? 1 : 0),
                            is_new = HasUnread(call, row) ? 1 : 0,
                            story = [.. row.story.OrderBy(story => story.no).Select(story => Row(call, story))],
                        };
                    }
                ),
            ],
            tab =
            [
                .. rows.Select(row =>
                        (chara_id: row.row.card_type == (int)CardType.Memory ? 0 : row.Card!.chara_id, row.row.card_type)
                    )
                    .Distinct()
                    .OrderBy(tab => tab.card_type)
                    .ThenBy(tab => tab.chara_id)
                    .Select(
                        (tab, i) =>
                            new CardStory.Tab
                            {
                                character_id = tab.chara_id,
                                card_type = tab.card_type,
                                sort_no = i + 1,
                            }
                    ),
            ],
        };
    }

    static CardStory.List.Story Row(Call call, MasterCardStory.List.Story story) =>
        new()
        {
            id = story.id,
            scenario_id = story.id,
            no = story.no,
            is_get = WasOpened(call, story) ? 1 : 0,
            is_read = call.Player.Get<Stories>().IsRead(story.id) ? 1 : 0,
            need_card =
            [
                .. story.need_card.Select(need => new CardStory.List.Story.NeedCard
                {
                    id = need.id,
                    is_get = Owns(call, need.id) ? 1 : 0,
                }),
            ],
            update = story.release_datetime,
        };

    public static Answer Open(Call call)
    {
        var id = call.Read<ScenarioOpenRequest>().scenario_id;
        var card = call.Game.Tables.All<MasterCardStory.List>().Find(row => row.story.Any(story => story.id == id));
        var story = card?.story.FirstOrDefault(story => story.id == id);
        if (
            story == null
            || !IsReady(call, story)
            || card!.story.Any(earlier => earlier.no < story.no && !WasOpened(call, earlier))
        )
            throw new Refusal(AppStatus.Ignore, $"story {id} cannot be opened yet");
        var save = call.Player.Get<Stories>().Touch(id);
        if (save.opened)
            return [];
        save.opened = true;
        if (story.cost_item_count > 0)
            call.Player.Get<Items>()
                .Pay(
                    call.Game.Tables.All<MasterItem.List>().Find(item => item.Type == ItemType.CardStory)?.item_id ?? 0,
                    story.cost_item_count
                );
        return [];
    }
}
