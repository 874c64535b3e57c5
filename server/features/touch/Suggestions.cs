namespace GameServer;

sealed class SuggestionMaster : IMaster
{
    public static string Table => "master_suggestion";
    public int Key => suggestion_id;
    public int suggestion_id, character_id, scene_type;
}

sealed class ReactionItemMaster : IMaster
{
    public static string Table => "master_reaction_item";
    public int Key => item_id;
    public int item_id;
}

/// <summary>What a meeting gives, from the file touch.json.</summary>
sealed class TouchRules
{
    /// <summary>Actions in one visit.</summary>
    public int actions = 3;
    /// <summary>Words of the closing reaction, by the points reached.</summary>
    public List<Ending> endings = [];

    public sealed class Ending
    {
        public int from_lp;
        public string word_code = "";
        /// <summary>A present at the end: chance in percent.</summary>
        public int percent;
        public LoginBonusRule.Day reward = new();
    }
}

/// <summary>Meetings: a character proposes something, the player answers with touches and gifts.</summary>
sealed class Suggestions
{
    public const int InBattle = 1;
    const int MostLp = 40, LeastLp = -20, UseItem = 3;

    public int Id { get; set; }
    public int Left { get; set; }
    public int Lp { get; set; }
    public string Motion { get; set; } = "";

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["suggestion/start"] = Start;
        routes["suggestion/touch"] = Touch;
        routes["suggestion/retire"] = Retire;
    }

    /// <summary>Any meeting of a scene, with a character the player knows.</summary>
    public static SuggestionMaster? Choose(Call call, int scene)
    {
        var all = call.Game.Tables.All<SuggestionMaster>().FindAll(row => row.scene_type == scene);
        return all.Count == 0 ? null : all[call.Game.Random.Next(all.Count)];
    }

    public static object Begin(Call call, SuggestionMaster row)
    {
        var mine = call.Player.Get<Suggestions>();
        (mine.Id, mine.Left, mine.Lp, mine.Motion) = (row.suggestion_id, Rules(call).actions, 0, "");
        return mine.Record();
    }

    static TouchRules Rules(Call call) => call.Game.Rules.Get<TouchRules>("touch");

    public object Record() => new
    {
        id = Id, reaction_count = Left, lp = Lp, motion = Motion, suggestion_status = Id > 0 && Left > 0 ? 1 : 0,
    };

    static Answer Start(Call call)
    {
        var row = call.Game.Tables.Get<SuggestionMaster>(call.Int("suggestion_id"));
        var mine = call.Player.Get<Suggestions>();
        // A visit that was broken off goes on; a new one needs an invitation, which the tutorial and home give freely.
        if (mine.Id != row.suggestion_id || mine.Left == 0)
        {
            if (row.scene_type == InBattle) throw new Refusal(Status.Ignore, "nobody has asked");
            if (Today.Of(call)[$"meet{row.suggestion_id}"]++ > 0) throw new Refusal(Status.Ignore, "one meeting a day");
            Begin(call, row);
        }
        return new()
        {
            ["suggestion_save"] = mine.Record(),
            ["suggestion"] = new { word = Array.Empty<object>() },
            ["guerilla_sale"] = Sales.Trigger(call, SaleType.None),
        };
    }

    static Answer Touch(Call call)
    {
        var mine = call.Player.Get<Suggestions>();
        var row = call.Game.Tables.Get<SuggestionMaster>(call.Int("suggestion_id"));
        if (mine.Id != row.suggestion_id || mine.Left < 1) throw new Refusal(Status.Ignore, "no meeting is running");
        if (call.Int("input_type") == UseItem)
            call.Player.Get<Items>().Pay(call.Game.Tables.Get<ReactionItemMaster>(call.Int("item_id")).item_id, 1);
        mine.Left--;
        mine.Lp = Math.Max(0, mine.Lp + Math.Clamp(call.Int("ll"), LeastLp, MostLp));
        mine.Motion = call.Text("motion") is { Length: < 200 } motion ? motion : "";
        Missions.Count(call, Deed.Touch);
        var result = mine.Left > 0 ? new { } : End(call, mine, row);
        return new() { ["suggestion_save"] = mine.Record(), ["suggestion_result"] = result };
    }

    static object End(Call call, Suggestions mine, SuggestionMaster row)
    {
        Bonds.Gain(call, row.character_id, mine.Lp);
        var save = call.Player.Get<Journey>().Current;
        if (save.touch == Journey.Step.Running) save.touch = Journey.Step.Read;
        var ending = Rules(call).endings.FindAll(ending => ending.from_lp <= mine.Lp).MaxBy(ending => ending.from_lp);
        if (ending == null) return new { };
        var reward = call.Game.Random.Next(100) < ending.percent ? ending.reward.For(call.Game) : new Reward();
        return new
        {
            finish_result = new { ending.word_code },
            last_present = new
            {
                rewaid_item_id = reward.item_id, reward_count = reward.count, card_result = Rewards.Give(call, reward), ending.word_code,
            },
        };
    }

    static Answer Retire(Call call)
    {
        var mine = call.Player.Get<Suggestions>();
        if (mine.Id == call.Int("suggestion_id")) mine.Left = 0;
        var save = call.Player.Get<Journey>().Current;
        if (save.touch == Journey.Step.Running) save.touch = Journey.Step.Read;
        return new() { ["suggestion_save"] = mine.Record() };
    }
}
