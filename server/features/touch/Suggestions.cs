namespace GameServer;

using StepStatus = KITRA.Network.Response.PartSave.ScenarioAndTouchStatus;

/// <summary>What a visit gives, from the file touch.json.</summary>
sealed class TouchRules
{
    /// <summary>Words of the closing reaction, by the points reached.</summary>
    public List<Ending> endings = [];

    /// <summary>Words with which a present is handed over, one of them each time.</summary>
    public string[] present_word_codes = [];

    /// <summary>Presents that a character gives at once for an item.</summary>
    public List<Return> returns = [];

    public sealed class Return
    {
        public int character_id,
            item_id;
        public string word_code = "";
        public Reward reward = new();
    }

    public sealed class Ending
    {
        public int from_lp;
        public string[] word_codes = [];

        /// <summary>A present at the end: chance in percent.</summary>
        public int percent;
        public LoginBonusRule.Day reward = new();

        /// <summary>If any are listed, the reward is one of these items.</summary>
        public int[] items = [];

        /// <summary>If set, the present is the character's own card of this rarity.</summary>
        public int card_rarity;

        /// <param name="brought">What the player brought to the visit: nobody gets a present back.</param>
        public Reward For(Game game, int character, SortedSet<int> brought)
        {
            if (
                game.Tables.All<MasterCharaCard.List>().Find(card => card.chara_id == character && card.rarity == card_rarity) is
                { } own
            )
                return new()
                {
                    card_id = own.card_id,
                    card_type = (int)CardType.Character,
                    card_lv = 1,
                };
            var present = reward.For(game);
            if (items.Except(brought).ToArray() is { Length: > 0 } choice)
                present.item_id = choice[game.Random.Next(choice.Length)];
            return present;
        }
    }
}

/// <summary>Visits: a character proposes something, the player answers with touches and gifts.</summary>
sealed class Suggestions
{
    /// <summary>Openings that are kept for what the battle before was like.</summary>
    const int NarrowWin = 4,
        Boss = 5;
    const int Actions = 3,
        MostLp = 40,
        LeastLp = -20,
        UseItem = 3;

    /// <summary>As many as the whole cast's usual openings after a duel.</summary>
    const int MostRemembered = 14;

    public int Id { get; set; }
    public bool IsRunning { get; set; }
    public int Used { get; set; }
    public int Lp { get; set; }
    public string Motion { get; set; } = "";

    /// <summary>How many visits have begun at home: each opens differently from the last ones, on whatever days the player comes.</summary>
    public int AtHome { get; set; }

    /// <summary>How the last visits began, the latest first.</summary>
    public List<int> Latest { get; set; } = [];

    /// <summary>When the latest visit came to its end.</summary>
    public DateTimeOffset EndedAt { get; set; }

    /// <summary>The items that the player has brought to this visit.</summary>
    public SortedSet<int> Brought { get; set; } = [];

    /// <summary>The words of the latest goodbye: the next one has others.</summary>
    public string[] Goodbye { get; set; } = [];

    /// <summary>Visits of the opening road that have given what they have to give.</summary>
    public SortedSet<int> Lessons { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["suggestion/start"] = Start;
        routes["suggestion/touch"] = Touch;
        routes["suggestion/retire"] = Retire;
    }

    static TouchRules Rules(Call call) => call.Game.Rules.Get<TouchRules>("touch");

    static List<MasterSuggestion.List> Of(Call call, SuggestionSceneType scene) =>
        call.Game.Tables.All<MasterSuggestion.List>().FindAll(row => row.scene_type == (int)scene);

    /// <summary>After a battle one of its dancers may want to meet the player; on the opening road it is the visit of the lesson.</summary>
    public static MasterSuggestion.List? AfterBattle(Call call, List<int> cards, int stars, bool isBoss)
    {
        var all = Tutorials.IsPrologueOver(call) ? [] : Of(call, SuggestionSceneType.Tutorial);
        if (all.Count == 0)
        {
            // Some openings are kept for a narrow win or a boss. Half of the rest were heard last, and wait.
            var situation =
                isBoss ? Boss
                : stars == 1 ? NarrowWin
                : 0;
            all = Of(call, SuggestionSceneType.Battle)
                .FindAll(row =>
                    cards.Exists(card => call.Game.Tables.Find<MasterCharaCard.List>(card)?.chara_id == row.character_id)
                );
            all.RemoveAll(row => row.situation_type >= NarrowWin && row.situation_type != situation);
            var latest = call.Player.Get<Suggestions>().Latest;
            var heard = latest.Intersect(all.Select(row => row.suggestion_id)).Take(all.Count / 2).ToList();
            all.RemoveAll(row => heard.Contains(row.suggestion_id));
        }
        return all.Count == 0 ? null : all[call.Game.Random.Next(all.Count)];
    }

    /// <summary>The visit that waits on the home screen, one a day and with the character who stands there; 0 for none.</summary>
    public static int AtHomeToday(Call call)
    {
        var today = Today.Of(call);
        if (!Tutorials.IsPrologueOver(call) || today["met"] > 0)
            return 0;
        var all = Of(call, SuggestionSceneType.Home);
        var own = all.FindAll(row => row.character_id == call.Player.Get<User>().set_character_id);
        if (own.Count > 0)
            all = own;
        return all.Count == 0 ? 0 : all[call.Player.Look<Suggestions>().AtHome % all.Count].suggestion_id;
    }

    public static SuggestionSave Begin(Call call, MasterSuggestion.List row)
    {
        var mine = call.Player.Get<Suggestions>();
        mine.Id = row.suggestion_id;
        mine.Latest = [row.suggestion_id, .. mine.Latest.Where(id => id != row.suggestion_id).Take(MostRemembered - 1)];
        mine.IsRunning = true;
        mine.Used = 0;
        mine.Lp = 0;
        mine.Motion = "";
        mine.Brought.Clear();
        return mine.Record();
    }

    /// <summary>Whom the player visited last, and until when; 0 for nobody.</summary>
    public static (int Person, DateTimeOffset Until) LastVisit(Call call)
    {
        var mine = call.Player.Look<Suggestions>();
        return (call.Game.Tables.Find<MasterSuggestion.List>(mine.Id)?.character_id ?? 0, mine.EndedAt);
    }

    public SuggestionSave Record() =>
        new()
        {
            id = Id,
            reaction_count = Used,
            lp = Lp,
            motion = Motion,
            suggestion_status = IsRunning ? 1 : 0,
        };

    /// <summary>Opens a visit, or goes on with the one that was broken off.</summary>
    static Answer Start(Call call)
    {
        var row = call.Game.Tables.Get<MasterSuggestion.List>(call.Read<SuggestionStartRequest>().suggestion_id);
        var mine = call.Player.Get<Suggestions>();
        if (!mine.IsRunning || mine.Id != row.suggestion_id)
        {
            // Somebody else may have moved into the room since the visit was announced.
            var isHome = row.scene_type == (int)SuggestionSceneType.Home && AtHomeToday(call) != 0;
            if (!isHome && !(row.scene_type == (int)SuggestionSceneType.Tutorial && !Tutorials.IsPrologueOver(call)))
                throw new Refusal(AppStatus.Ignore, "nobody has asked");
            if (isHome)
            {
                Today.Of(call)["met"] = 1;
                mine.AtHome++;
            }
            Begin(call, row);
        }
        return new()
        {
            mine.Record(),
            new Suggestion { word = [] },
            IsOfferDue(call, row)
                ? Sales.Trigger(call, SaleType.Suggestion)
                : new GuerillaSale { list = [] },
        };
    }

    /// <summary>Only a player who has nothing to bring is offered something, and never during the lesson.</summary>
    static bool IsOfferDue(Call call, MasterSuggestion.List row) =>
        row.scene_type != (int)SuggestionSceneType.Tutorial
        && call.Game.Tables.All<MasterReactionItem.List>().TrueForAll(item => call.Player.Get<Items>().Count(item.item_id) == 0);

    static Answer Touch(Call call)
    {
        var mine = call.Player.Get<Suggestions>();
        var request = call.Read<SuggestionTouchRequest>();
        var row = call.Game.Tables.Get<MasterSuggestion.List>(request.suggestion_id);
        if (!mine.IsRunning || mine.Id != row.suggestion_id)
            throw new Refusal(AppStatus.Ignore, "no visit is running");
        var result = new SuggestionResult();
        if (request.input_type == UseItem)
        {
            result.reward_item = HandOver(call, row, request.item_id);
            mine.Brought.Add(request.item_id);
        }
        mine.Used++;
        mine.Lp += Math.Clamp(request.ll, LeastLp, MostLp);
        mine.Motion = request.motion.Length < 200 ? request.motion : "";
        Missions.Count(call, Deed.Touch);
        if (mine.Used >= Actions)
            End(call, mine, row, result);
        return new() { mine.Record(), result };
    }

    /// <summary>Uses the player's item up, and gives what the character has for it in return.</summary>
    static SuggestionResult.RewardItem HandOver(Call call, MasterSuggestion.List row, int item)
    {
        call.Player.Get<Items>().Pay(call.Game.Tables.Get<MasterReactionItem.List>(item).item_id, 1);
        if (Rules(call).returns.Find(rule => rule.character_id == row.character_id && rule.item_id == item) is not { } present)
            return new();
        Rewards.Give(call, present.reward);
        return new()
        {
            reward_item_id = present.reward.item_id,
            reward_count = present.reward.count,
            word_code = present.word_code,
        };
    }

    static void End(Call call, Suggestions mine, MasterSuggestion.List row, SuggestionResult result)
    {
        mine.IsRunning = false;
        mine.EndedAt = call.Now;
        mine.Lp = Math.Max(0, mine.Lp);
        var gives = row.scene_type != (int)SuggestionSceneType.Tutorial || mine.Lessons.Add(row.suggestion_id);
        if (gives)
            Bonds.Gain(call, row.character_id, mine.Lp);
        var save = call.Player.Get<Journey>().Current;
        if (save.touch == StepStatus.IN_PROGRESS)
            save.touch = StepStatus.END;
        var ending = Rules(call).endings.FindAll(ending => ending.from_lp <= mine.Lp).MaxBy(ending => ending.from_lp);
        if (ending == null)
            return;
        string Any(string[] codes)
        {
            var fresh = codes.Except(mine.Goodbye).DefaultIfEmpty(codes[0]).ToArray();
            return fresh[call.Game.Random.Next(fresh.Length)];
        }
        var reward =
            gives && call.Game.Random.Next(100) < ending.percent
                ? ending.For(call.Game, row.character_id, mine.Brought)
                : new Reward();
        result.finish_result = new() { word_code = Any(ending.word_codes) };
        result.last_present = new()
        {
            rewaid_item_id = reward.item_id,
            reward_count = reward.count,
            card_result = Rewards.Give(call, reward),
            word_code = Any(Rules(call).present_word_codes),
        };
        mine.Goodbye = [result.finish_result.word_code, result.last_present.word_code];
    }

    static Answer Retire(Call call)
    {
        var mine = call.Player.Get<Suggestions>();
        if (mine.Id == call.Read<SuggestionRetireRequest>().suggestion_id)
            mine.IsRunning = false;
        var save = call.Player.Get<Journey>().Current;
        if (save.touch == StepStatus.IN_PROGRESS)
            save.touch = StepStatus.END;
        return new() { mine.Record() };
    }
}
