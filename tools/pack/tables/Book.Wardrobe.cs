namespace Pack.Tables;

partial class Book
{
    sealed class WardrobeDesign
    {
        public Outfits outfits = new();
        public Dictionary<string, Words> stills = [];
        public List<Spoken> voices = [];
        public List<Hung> backdrops = [],
            music = [],
            frames = [];
    }

    /// <summary>The names of what everybody wears. People.Costumes says who has which.</summary>
    sealed class Outfits
    {
        public Words uniform = new("", "", "", ""),
            own = new("", "", "", ""),
            stage = new("", "", "", "");
    }

    /// <summary>Something to hang up, listen to or put around a picture.</summary>
    sealed class Hung
    {
        public int id;
        public string code = "",
            name = "",
            card = "";
        public Words? title;
        public bool sparkles;

        /// <summary>Of a backdrop: one of <see cref="backdropKinds"/>, one of <see cref="drifts"/> and the picture that drifts.</summary>
        public string kind = "room",
            drift = "",
            particle = "";
        public List<Motion> motions = [];
    }

    /// <summary>How a pattern, or one layer of clouds or stars, moves.</summary>
    sealed class Motion
    {
        public string layer = "";
        public int no,
            speed,
            direction;
    }

    /// <summary>In the order of the background types, and of the effect types.</summary>
    static readonly string[] backdropKinds = ["plain", "room", "still", "pattern", "spectrum", "layers"],
        drifts = ["", "falling", "rising", "floating"];

    /// <summary>A line of the home screen that can be listened to again.</summary>
    sealed class Spoken
    {
        public string moment = "";

        /// <summary>The rarity of the card whose growth tree brings it.</summary>
        public string card = "";
        public Words title = new("", "", "", "");
    }

    const int Call = 1,
        Chat = 2,
        Voice = 3,
        Costume = 4,
        Backdrop = 5,
        Music = 6,
        Icon = 7,
        CardFilm = 8,
        MovingStill = 9,
        Still = 10,
        Frame = 11;
    const int VoiceId = 30_000,
        UniformId = 40_000,
        IconId = 70_000,
        FilmId = 80_000,
        StillId = 90_000;

    WardrobeDesign? hung;
    WardrobeDesign Wardrobe => hung ??= design.Read<WardrobeDesign>("wardrobe");

    static int CostumeEntry(int person, int costume) => UniformId + person * 10 + costume;

    static int IconEntry(Card card) => IconId + card.Id;

    static int FilmEntry(Card card) => FilmId + card.Id;

    /// <summary>Moving cards have two pictures, before they bloom (0) and after (1); a still has one.</summary>
    static int StillEntry(Card card, int print) => StillId + card.Id * 2 + print;

    int FrameEntry(string code) => (Wardrobe.frames.Find(one => one.code == code) ?? throw design.Unknown("frame", code)).id;

    int VoiceEntry(int person, Spoken line) => VoiceId + person * 100 + Wardrobe.voices.IndexOf(line);

    /// <summary>
    /// What a card's growth tree hands out, in the order of its places. The last three, and for moving cards the fourth
    /// from the end, come after it has bloomed.
    /// </summary>
    List<object> TreeRewards(Card card)
    {
        const int item = 1,
            icon = 2,
            music = 3,
            image = 4,
            costume = 5,
            voice = 6,
            chat = 7,
            call = 8,
            movingStill = 9,
            still = 10,
            frame = 11;
        (int, int) Thing(string code) => (item, ItemOf(code).id);
        List<(int Type, int Id)> rewards;
        if (card.Type == 1)
        {
            var line = Wardrobe.voices.Find(line => line.card == rarities[card.Rarity - 1])!;
            var spoken = (voice, VoiceEntry(card.Person, line));
            var face = (icon, IconEntry(card));
            var gift = (item, GiftFor(card.Person).id);
            rewards = card.Rarity switch
            {
                1 => [spoken, gift, Thing("key_dressing"), Thing("ticket_letter")],
                2 => [face, spoken, gift, Thing("key_dressing"), Thing("ticket_letter")],
                3 => [face, spoken, (still, StillEntry(card, 0)), gift, Thing("key_dressing"), Thing("ticket_letter")],
                4 =>
                [
                    face,
                    (movingStill, StillEntry(card, 0)),
                    spoken,
                    (costume, CostumeEntry(card.Person, 2)),
                    (movingStill, StillEntry(card, 1)),
                    gift,
                    Thing("ticket_letter"),
                ],
                _ =>
                [
                    face,
                    (movingStill, StillEntry(card, 0)),
                    spoken,
                    gift,
                    Thing("key_dressing"),
                    (movingStill, StillEntry(card, 1)),
                    Thing("ticket_letter"),
                    Thing("ticket_seal"),
                ],
            };
            // The bloom's own branch.
            if (card.Rarity is 2 or 3)
                rewards.Add(gift);
            else if (card.Rarity == 5)
                rewards.Add((movingStill, FilmEntry(card)));
            // A card's own chat or call takes the place of its gift. All others come with time and bonds, in their order.
            if (Stories.rooms.SelectMany(room => room.chats).FirstOrDefault(story => story.card == card.Code) is { } written)
                rewards[rewards.IndexOf(gift)] = (chat, ChatEntry(written));
            else if (Stories.calls.Find(story => story.card == card.Code) is { } spokenCall)
                rewards[rewards.IndexOf(gift)] = (call, CallEntry(spokenCall));
        }
        else
            rewards =
            [
                .. Wardrobe.backdrops.Where(one => one.card == card.Code).Select(one => (image, one.id)),
                .. Wardrobe.music.Where(one => one.card == card.Code).Select(one => (music, one.id)),
                .. Wardrobe.frames.Where(one => one.card == card.Code).Select(one => (frame, one.id)),
                Thing("key_dressing"),
                Thing("notes_long"),
                Thing("ticket_letter"),
            ];
        return
        [
            .. rewards.Select(reward =>
                (object)
                    new
                    {
                        type = reward.Type,
                        id = reward.Id,
                        skill_lv = 0,
                    }
            ),
        ];
    }

    void AddWardrobe()
    {
        var rows = new List<object>();
        void Entry(int id, int type, string code, Words title, Card? card, params int[] shown) =>
            rows.Add(
                new
                {
                    sec = type,
                    collection_id = id,
                    collection_type = type,
                    collection_code = code,
                    title,
                    card_id = card?.Id ?? 0,
                    card_type = card?.Type ?? 0,
                    release_datetime = "",
                    close_datetime = "",
                    characters = shown.Select(chara_id => new { chara_id }),
                }
            );
        Card? CardFor(Hung one) => one.card == "" ? null : CardOf(one.card);
        Words TitleFor(Hung one) => one.title ?? design.Name(one.name);

        foreach (var call in Stories.calls)
            Entry(
                CallEntry(call),
                Call,
                call.Code,
                design.PlayOf(call.play).Title,
                call.card == "" ? null : CardOf(call.card),
                PersonOf(call.person)
            );
        foreach (var room in Stories.rooms)
        foreach (var chat in room.chats)
            Entry(
                ChatEntry(chat),
                Chat,
                chat.Code,
                design.PlayOf(chat.play).Title,
                chat.card == "" ? null : CardOf(chat.card),
                [.. room.people.Where(person => person != "player").Select(PersonOf)]
            );

        var costumes = people
            .SelectMany(person =>
                new[] { 1, 2 }.Where(no => no == 1 || person.id <= Students).Select(no => (Person: person.id, No: no))
            )
            .ToList();
        foreach (var (person, no) in costumes)
            Entry(
                CostumeEntry(person, no),
                Costume,
                FormattableString.Invariant($"{person:000}{no:0000}"),
                no == 2 ? Wardrobe.outfits.stage
                    : person <= Students ? Wardrobe.outfits.uniform
                    : Wardrobe.outfits.own,
                no == 2 ? cards.Find(card => card is { Type: 1, Rarity: 4 } && card.Person == person) : null,
                person
            );
        Add(
            "costume",
            costumes.Select(one => new
            {
                collection_id = CostumeEntry(one.Person, one.No),
                character_id = one.Person,
                touch_type = one.No,
            })
        );

        foreach (var one in Wardrobe.backdrops)
            Entry(one.id, Backdrop, one.code, TitleFor(one), CardFor(one));
        Add(
            "home_image",
            Wardrobe.backdrops.Select(one => new
            {
                collection_id = one.id,
                background_type = Array.IndexOf(backdropKinds, one.kind),
                effect_type = Array.IndexOf(drifts, one.drift),
                texture_image = one.particle,
                animation_list = one.motions.Select(motion => new
                {
                    layer_type = motion.layer == "cloud" ? 1 : 2,
                    layer_no = motion.no,
                    speed_type = motion.speed,
                    direction_type = motion.direction,
                    position_type = 0,
                }),
            })
        );
        foreach (var one in Wardrobe.music)
            Entry(one.id, Music, one.code, TitleFor(one), CardFor(one));
        Add("home_bgm", Wardrobe.music.Select(one => new { collection_id = one.id }));

        // The plainest picture of everybody is there from the start, the others come with their cards.
        var icons = cards.FindAll(card => card.Type == 1);
        foreach (var card in icons)
            Entry(IconEntry(card), Icon, card.Code, card.Name, card.Rarity == 1 ? null : card, card.Person);
        Add(
            "icon",
            icons.Select(card => new
            {
                id = card.Id,
                collection_id = IconEntry(card),
                icon_code = card.Code,
                character_id = card.Person,
            })
        );
        foreach (var one in Wardrobe.frames)
            Entry(one.id, Frame, one.code, TitleFor(one), CardFor(one));
        Add(
            "frame",
            Wardrobe.frames.Select(
                (one, i) =>
                    new
                    {
                        id = i + 1,
                        collection_id = one.id,
                        frame_code = one.code,
                        is_effect = one.sparkles ? 1 : 0,
                    }
            )
        );

        var lines = people
            .Take(Students)
            .SelectMany(person => Wardrobe.voices.Select(line => (Person: person.id, Line: line)))
            .ToList();
        foreach (var (person, line) in lines)
            Entry(
                VoiceEntry(person, line),
                Voice,
                FormattableString.Invariant($"home{person:000}_{line.moment}"),
                line.title,
                line.card == ""
                    ? null
                    : cards.Find(card => card.Type == 1 && card.Person == person && rarities[card.Rarity - 1] == line.card),
                person
            );
        Add("voice", lines.Select(one => new { collection_id = VoiceEntry(one.Person, one.Line), character_id = one.Person }));

        var stills = icons.FindAll(card => card.Rarity == 3);
        foreach (var card in stills)
            Entry(StillEntry(card, 0), Still, "still_" + card.Code, card.Name, card, card.Person);
        Add("still", stills.Select(card => new { collection_id = StillEntry(card, 0), character_id = card.Person }));
        foreach (var card in icons.Where(card => card.Rarity == 5))
            Entry(FilmEntry(card), CardFilm, card.Code, card.Name, card, card.Person);

        const int before = 4,
            after = 8;
        var moving = icons
            .FindAll(card => card.Rarity > 3)
            .SelectMany(card => new[] { 0, 1 }.Select(print => (Card: card, Print: print)))
            .ToList();
        foreach (var (card, print) in moving)
            Entry(
                StillEntry(card, print),
                MovingStill,
                FormattableString.Invariant($"{card.Code}_{print}"),
                Wardrobe.stills[print == 0 ? "before" : "after"].Put("{card}", card.Name),
                card,
                card.Person
            );
        Add(
            "movie_still",
            moving.Select(one => new
            {
                collection_id = StillEntry(one.Card, one.Print),
                movie_still_type = one.Print == 0 ? before : after,
            })
        );

        Add("collection", rows);
    }
}
