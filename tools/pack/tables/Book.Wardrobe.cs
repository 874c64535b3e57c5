namespace Pack.Tables;

partial class Book
{
    sealed class WardrobeDesign
    {
        public Dictionary<string, Words> outfits = [];
        public List<Hung> backdrops = [], music = [], frames = [];
    }

    /// <summary>Something to hang up, listen to or put around a picture.</summary>
    sealed class Hung
    {
        public int id;
        public string code = "", name = "", card = "";
        public Words? title;
        /// <summary>A mission gives it, so nobody has it from the start.</summary>
        public bool mission;
    }

    const int Call = 1, Chat = 2, Costume = 4, Backdrop = 5, Music = 6, Icon = 7, Frame = 11;
    const int UniformId = 40_000, IconId = 70_000;

    WardrobeDesign? hung;
    WardrobeDesign Wardrobe => hung ??= design.Read<WardrobeDesign>("wardrobe");

    static int CostumeEntry(int person, int costume) => UniformId + person * 10 + costume;
    static int IconEntry(Card card) => IconId + card.Id;

    /// <summary>
    /// What a card's growth tree hands out, in the order of its places: the person's face for the profile, notes on the
    /// way, and from SSR on the costume of the picture. Memories bring their place or their tune.
    /// </summary>
    List<object> TreeRewards(Card card)
    {
        const int item = 1, icon = 2, music = 3, image = 4, costume = 5, frame = 11;
        int longNotes = ItemOf("notes_long").id, key = ItemOf("key_dressing").id, letter = ItemOf("ticket_letter").id;
        var rewards = new List<(int Type, int Id)>();
        if (card.Type == 1)
        {
            if (card.Rarity > 1) rewards.Add((icon, IconEntry(card)));
            if (card.Rarity == 4) rewards.Add((costume, CostumeEntry(card.Person, 2)));
            rewards.AddRange([(item, GiftFor(card.Person).id), (item, key), (item, letter), (item, longNotes)]);
        }
        else
        {
            rewards.AddRange(Wardrobe.backdrops.Where(one => one.card == card.Code).Select(one => (image, one.id)));
            rewards.AddRange(Wardrobe.music.Where(one => one.card == card.Code).Select(one => (music, one.id)));
            rewards.AddRange(Wardrobe.frames.Where(one => one.card == card.Code).Select(one => (frame, one.id)));
            rewards.AddRange([(item, key), (item, longNotes), (item, letter)]);
        }
        return [.. rewards.Select(reward => (object)new { type = reward.Type, id = reward.Id, skill_lv = 0 })];
    }

    void AddWardrobe()
    {
        var rows = new List<object>();
        void Entry(int id, int type, string code, Words title, Card? card, params int[] shown) => rows.Add(new
        {
            sec = type, collection_id = id, collection_type = type, collection_code = code, title,
            card_id = card?.Id ?? 0, card_type = card?.Type ?? 0, release_datetime = "", close_datetime = "",
            characters = shown.Select(chara_id => new { chara_id }),
        });
        Card? CardFor(Hung one) => one.card == "" ? null : CardOf(one.card);
        Words TitleFor(Hung one) => one.title ?? design.Name(one.name);

        foreach (var call in Stories.calls) Entry(CallEntry(call), Call, call.Code, design.PlayOf(call.play).Title, null, PersonOf(call.person));
        foreach (var room in Stories.rooms)
            foreach (var chat in room.chats)
                Entry(ChatEntry(chat), Chat, chat.Code, design.PlayOf(chat.play).Title, null, [.. room.people.Where(person => person != "player").Select(PersonOf)]);

        var costumes = people.SelectMany(person => new[] { 1, 2 }.Where(no => no == 1 || person.id <= Students)
            .Select(no => (Person: person.id, No: no))).ToList();
        foreach (var (person, no) in costumes)
            Entry(CostumeEntry(person, no), Costume, FormattableString.Invariant($"{person:000}{no:0000}"),
                Wardrobe.outfits[no == 2 ? "stage" : person <= Students ? "uniform" : "own"],
                no == 2 ? cards.Find(card => card is { Type: 1, Rarity: 4 } && card.Person == person) : null, person);
        Add("costume", costumes.Select(one => new { collection_id = CostumeEntry(one.Person, one.No), character_id = one.Person, touch_type = 1 }));

        foreach (var one in Wardrobe.backdrops) Entry(one.id, Backdrop, one.code, TitleFor(one), CardFor(one));
        Add("home_image", Wardrobe.backdrops.Select(one => new { collection_id = one.id, background_type = 1, effect_type = 0, texture_image = "", animation_list = Array.Empty<object>() }));
        foreach (var one in Wardrobe.music) Entry(one.id, Music, one.code, TitleFor(one), CardFor(one));
        Add("home_bgm", Wardrobe.music.Select(one => new { collection_id = one.id }));

        // The plainest picture of everybody is there from the start, the others come with their cards.
        var icons = cards.FindAll(card => card.Type == 1);
        foreach (var card in icons) Entry(IconEntry(card), Icon, card.Code, card.Name, card.Rarity == 1 ? null : card, card.Person);
        Add("icon", icons.Select(card => new { id = card.Id, collection_id = IconEntry(card), icon_code = card.Code, character_id = card.Person }));
        foreach (var one in Wardrobe.frames) Entry(one.id, Frame, one.code, TitleFor(one), CardFor(one));
        Add("frame", Wardrobe.frames.Select((one, i) => new { id = i + 1, collection_id = one.id, frame_code = one.code, is_effect = 0 }));

        Add("collection", rows);
        Add("still", Array.Empty<object>());
        Add("movie_still", Array.Empty<object>());
        Add("voice", Array.Empty<object>());
    }
}
