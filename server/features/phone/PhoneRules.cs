namespace GameServer;

/// <summary>How fast chats and calls come, from the file phone.json.</summary>
sealed class PhoneRules
{
    /// <summary>Codes of the chats and calls that are there from the start: the opening road needs them.</summary>
    public List<string> opening = [];

    /// <summary>Rooms in the order in which they begin, which also decides between rooms that are equally new; others follow.</summary>
    public List<int> rooms = [];

    /// <summary>So many chats are there on the first evening. Each later one on which the player comes brings another.</summary>
    public int first_chats = 4;

    /// <summary>This evening and every second one after it bring two chats, as the story has fewer new scenes then.</summary>
    public int two_chats_from = 11;

    /// <summary>Bond levels that bring each further call of a character.</summary>
    public int bonds_per_call = 2;

    /// <summary>So long the phone is quiet at home after it has rung.</summary>
    public int minutes_between_calls = 20;

    /// <summary>Chats that speak of a story, and that story's code: they come with it, and what follows in their rooms waits for them.</summary>
    public Dictionary<string, string> after = [];

    /// <summary>What the device says of a call that waits; {0} is what the call is about.</summary>
    public Words ringing = new();

    /// <summary>How many chats so many evenings have brought.</summary>
    public int ChatsBy(int evenings) => first_chats + Math.Max(0, evenings - 1) + Math.Max(0, evenings - two_chats_from + 2) / 2;

    public int PlaceOf(int room) => rooms.IndexOf(room) is >= 0 and var place ? place : rooms.Count;

    /// <summary>It comes from a card's growth tree, not with time or a bond.</summary>
    public static bool IsFromCard(Game game, int collection) =>
        game.Tables.Find<MasterCollection.List>(collection) is { card_id: not 0 };

    public bool IsOpening(Call call, int scenario) =>
        call.Game.Tables.Find<MasterScenario.List>(scenario) is { } story && opening.Contains(story.scenario_code);

    /// <summary>The story with which a chat comes; null for one that an evening brings.</summary>
    public MasterScenario.List? StoryBefore(Game game, int scenario) =>
        game.Tables.Find<MasterScenario.List>(scenario) is { } chat && after.TryGetValue(chat.scenario_code, out var code)
            ? game.Tables.All<MasterScenario.List>().Find(story => story.scenario_code == code)
            : null;
}
