namespace Check;

using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;
using KITRA.Network;

/// <summary>Whether the tables that only the server reads name things that exist.</summary>
sealed class ServerTableCheck(string root, TableCheck masters, List<Fault> faults)
{
    // "*" stands for every table. Numbers in place of names, as in { "3": 5031 }, are left out of a path;
    // "keys" are the names and numbers themselves.
    static readonly string[] references =
    [
        "*.card_id > chara_card.card_id memory_card.card_id",
        "*.character_id > character.character_id",
        "*.collection_id > collection.collection_id",
        "*.event_id > event.id",
        "*.item_id > item.item_id",
        "*.movie_id > movie.movie_id",
        "campaign.quest_id > quest.quest_id",
        "job > scenario.scenario_id",
        "job.keys > job.job_id",
        "mission.event_tabs.events > event.id",
        "mission.event_tabs.tab > mission/tab.id",
        "phone.after > scenario.scenario_code",
        "phone.after.keys > scenario.scenario_code",
        "phone.rooms > sns_room.room_id",
        "popup.board > gacha.gacha_id",
        "popup.during_event > event.id",
        "shop.offers.id > shop.lineup.lineup_id",
        "shop.prices.product_id > shop.lineup.product_id",
        "shop.sales.id > sale.sale_id",
        "shop.vip.movies > movie.movie_id",
        "weekquest.asks > order.order_id",
        "weekquest.asks.keys > location.location_id",
        "weekquest.gates > quest.chapter.mode.part.id",
    ];

    // What each row of a master table needs in the server's own.
    static readonly string[] needs =
    [
        "event_item.event_id > home.promotions.event_id",
        "event_item.event_id > notice.notices.event_id",
        "event_item.event_id > popup.during_event",
        "shop.lineup.product_id > shop.prices.product_id",
        "sns_room.room_id > phone.rooms",
    ];

    sealed record Value(string File, string Path, string Text);

    public void Run()
    {
        var values = Directory
            .GetFiles(Path.Combine(root, "content", "tables", "server"), "*.json")
            .Order(StringComparer.Ordinal)
            .SelectMany(file =>
                Values(Read(file), Path.GetFileNameWithoutExtension(file))
                    .Select(value => new Value(file, value.Path, value.Text))
            )
            .ToList();
        foreach (var reference in references)
        {
            var sides = reference.Split(" > ");
            var known = masters.Known(sides[1]);
            foreach (
                var value in values
                    .Where(value => Fits(value.Path, sides[0]) && value.Text != "0" && !known.Contains(value.Text))
                    .Distinct()
            )
                faults.Add(new(PlaceOf(value), $"{value.Path} is {value.Text}, but no {sides[1].Replace(" ", " or ")} is"));
        }
        foreach (var need in needs)
        {
            var sides = need.Split(" > ");
            var known = values.Where(value => value.Path == sides[1]).Select(value => value.Text).ToHashSet();
            foreach (var text in masters.Known(sides[0]).Where(text => text != "" && !known.Contains(text)))
                faults.Add(
                    new(PlaceOf(values.First(value => value.Path == sides[1])), $"{sides[1]} lacks {text}, which is a {sides[0]}")
                );
        }
        CheckEventRewards();
        CheckRequests();
    }

    /// <summary>Every weekly request needs something to ask for, and no two of one day the same.</summary>
    void CheckRequests()
    {
        var file = Path.Combine(root, "content", "tables", "server", "weekquest.json");
        var asks = Read(file)!["asks"]!;
        var place = new Place(
            "content/tables/server/weekquest.json",
            Array.FindIndex(File.ReadAllLines(file), line => line.Contains("\"asks\"")) + 1,
            1
        );
        foreach (var day in masters.Values("week_quest.week_quest_id").GroupBy(quest => (int)quest.Row["week_no"]!))
        {
            var asked = new HashSet<int>();
            foreach (var (id, row) in day)
            {
                var location = (int)row["location_id"]!;
                var no = GameServer.WeekQuests.IndexOf((int)id);
                if (asks[$"{location}"]?.AsArray().ElementAtOrDefault(no) is not { } ask)
                    faults.Add(new(place, $"weekquest.asks has no request {no + 1} for place {location}"));
                else if (!asked.Add((int)ask))
                    faults.Add(new(place, $"weekquest.asks has request {ask} at two places on weekday {day.Key}"));
            }
        }
    }

    /// <summary>Claims are kept by event and number: with one number for two rewards, the second would count as claimed with the first.</summary>
    void CheckEventRewards()
    {
        const int added = 900;
        var file = Path.Combine(root, "content", "tables", "server", "event.json");
        var lines = File.ReadAllLines(file);
        var rules = Read(file)!;
        var encore = (Event: (int)rules["encore"]!["event_id"]!, First: (int)rules["encore"]!["no"]!);
        var rewards = rules["hunt"]!
            .AsArray()
            .Select(row => (Event: (int?)row!["event_id"] ?? 0, No: (int?)row["no"] ?? -1))
            .ToList();
        var haveDrawers = masters
            .Values("event.id")
            .Where(one => (EventType)(int)one.Row["type"]! == EventType.BoxGacha)
            .Select(one => (int)one.Value)
            .ToHashSet();
        Fault At(string[] texts, string problem) =>
            new(
                new("content/tables/server/event.json", Array.FindLastIndex(lines, line => texts.All(line.Contains)) + 1, 1),
                problem
            );
        if (haveDrawers.Contains(encore.Event))
            faults.Add(At(["\"encore\""], $"event {encore.Event} has drawers: nobody gets its encore"));
        foreach (var (i, (of, no)) in rewards.Index())
        {
            if (haveDrawers.Contains(of))
                faults.Add(At([$"\"event_id\": {of},", "\"point\""], $"event {of} has drawers: nobody gets its point rewards"));
            var isTaken = rewards.Take(i).Any(other => other.No == no && (other.Event == of || other.Event == 0 || of == 0));
            var isRepeated = (of == 0 || of == encore.Event) && encore.First <= no && no < added;
            if (no is < 0 or > 999 || isTaken || isRepeated)
                faults.Add(
                    At(
                        [$"\"no\": {no},"],
                        $"the number {no} belongs to another reward of the event: a new one takes the next free number from {added} on"
                    )
                );
        }
    }

    static bool Fits(string path, string pattern) =>
        pattern.StartsWith('*') ? path.EndsWith(pattern[1..], StringComparison.Ordinal) : path == pattern;

    static JsonNode? Read(string file) =>
        JsonNode.Parse(
            File.ReadAllText(file),
            documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true }
        );

    static IEnumerable<(string Path, string Text)> Values(JsonNode? node, string path) =>
        node switch
        {
            JsonObject record =>
            [
                .. record.Select(field => ($"{path}.keys", field.Key)),
                .. record.SelectMany(field => Values(field.Value, char.IsDigit(field.Key[0]) ? path : $"{path}.{field.Key}")),
            ],
            JsonArray list => list.SelectMany(one => Values(one, path)),
            null => [],
            _ => [(path, node.ToString())],
        };

    /// <summary>The first line with the value behind the name of its field.</summary>
    static Place PlaceOf(Value value)
    {
        var field =
            value.Path.Contains('.') && !value.Path.EndsWith(".keys")
                ? $"\"{value.Path[(value.Path.LastIndexOf('.') + 1)..]}\""
                : "";
        var text = new Regex($@"{field}.*?(?<![\w.]){Regex.Escape(value.Text)}(?![\w.])");
        var lines = File.ReadAllLines(value.File);
        var at = Math.Max(0, Array.FindIndex(lines, text.IsMatch));
        return new($"content/tables/server/{Path.GetFileName(value.File)}", at + 1, text.Match(lines[at]).Index + 1);
    }
}
