namespace Tests.Content;

using System.Text.Json.Nodes;

sealed partial class Evening
{
    const int StoryKey = 45;
    const int Students = 7;

    /// <summary>Calls that bonds have yet to bring; those of cards come from growth trees.</summary>
    public int AwaitedCalls { get; private set; }

    /// <summary>The stories that cost keys: those opened so far, and all there are.</summary>
    public int OpenedStories { get; private set; }
    public int LockedStories => cardStories.Values.Count(story => PriceOf(story) > 0);

    readonly Dictionary<int, int> bonds = [];
    readonly Dictionary<int, int> scenarios = Table(tables, "phone")
        .AsArray()
        .Concat(Table(tables, "chat").AsArray())
        .ToDictionary(row => (int)row!["collection_id"]!, row => (int)row!["scenario_id"]!);
    readonly Dictionary<int, JsonNode> cardStories = Table(tables, "card_story")
        .AsArray()
        .SelectMany(card => card!["story"]!.AsArray())
        .ToDictionary(story => (int)story!["id"]!, story => story!);

    static int PriceOf(JsonNode story) => (int)story["cost_item_count"]!;

    /// <summary>Answers every call and chat, and reads the stories of cards as far as the keys go.</summary>
    async Task Read()
    {
        var people = (await Ask("character/getPhone"))["phone"]!["list"]!.AsArray();
        foreach (var person in people)
            await ReadNew(person!["phone"]!, (int)person["id"]!);
        var rooms = (await Ask("character/getChat"))["chat"]!["history_list"]!.AsArray();
        foreach (var room in rooms)
            await ReadNew(room!["chat"]!, (int)room["id"]!);
        AwaitedCalls = people.Sum(person => person!["phone"]!.AsArray().Count(call => (int)call!["is_lock"]! == 1));
        await ReadCardStories();
        // Tomorrow's visit is with whoever stands in the room: the one who has had the least so far.
        await Do(
            "character/setCharacter",
            new { character_id = bonds.Where(bond => bond.Key <= Students).MinBy(bond => bond.Value).Key }
        );
    }

    async Task ReadNew(JsonNode list, int person)
    {
        foreach (var entry in list.AsArray())
            if ((int)entry!["is_get"]! == 1 && (int)entry["is_clear"]! == 0)
            {
                await ReadStory(scenarios[(int)entry["id"]!], person);
                News++;
            }
    }

    async Task ReadCardStories()
    {
        var answer = await Ask("character/getCardStory");
        foreach (var person in answer["character"]!["list"]!.AsArray())
            bonds[(int)person!["id"]!] = (int)person["ll"]!;
        foreach (var card in answer["card_story"]!["list"]!.AsArray())
        foreach (var row in card!["story"]!.AsArray().Where(row => (int)row!["is_read"]! == 0))
        {
            var story = cardStories[(int)row!["id"]!];
            if (!IsReady(story) || PriceOf(story) > Count(StoryKey))
                break;
            await Do("scenario/open", new { scenario_id = (int)story["id"]! });
            await ReadStory((int)story["id"]!, (int)card["character_id"]!);
            News++;
            if (PriceOf(story) > 0)
                OpenedStories++;
        }
    }

    bool IsReady(JsonNode story) =>
        story["need_card"]!.AsArray().All(need => Cards.ContainsKey((int)need!["id"]!))
        && story["character"]!.AsArray().All(need => bonds.GetValueOrDefault((int)need!["id"]!) >= (int)need["need_ll"]!);

    /// <summary>Each question has two answers, and each answer brings a bond: in a group with somebody else every day.</summary>
    async Task ReadStory(int scenario_id, int person)
    {
        var character_id = person is > 0 and <= Students ? person : clock.Now.DayOfYear % Students + 1;
        var story = (await Ask("scenario/start", new { scenario_id }))["scenario"]!;
        foreach (var point in story["lp_point"]!.AsArray().Where((_, i) => i % 2 == 0))
            await Do(
                "scenario/lpPoint",
                new
                {
                    scenario_id,
                    lp_point_id = (int)point!["id"]!,
                    character_id,
                }
            );
        await Do("scenario/end", new { scenario_id });
    }
}
