using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;
using KITRA.Data;

namespace Check;

/// <summary>Whether the rows of the tables refer to rows and files that exist, and say everything in all four languages.</summary>
sealed partial class TableCheck(string root, List<Fault> faults)
{
    // What refers to what; ids of the two kinds of cards never meet. Nothing is named by 0 and below.
    static readonly string[] references =
    [
        "active_skill.passive_skill_id > passive_skill.passive_skill_id",
        "banner.lineup_id > shop.lineup.lineup_id",
        "battle_stage.id > quest.chapter.mode.part.id",
        "battle_stage.chara_id_list.list.card_id > chara_card.card_id",
        "box_gacha.cost.item_id > item.item_id",
        "box_gacha.box.reward.item_id > item.item_id",
        "box_gacha.box.reward.card_id > chara_card.card_id memory_card.card_id",
        "card_story.card_id > chara_card.card_id memory_card.card_id",
        "card_story.story.id > scenario.scenario_id",
        "card_story.story.character.id > character.character_id",
        "card_story/recomend.card_id > card_story.card_id",
        "chara_card.chara_id > character.character_id",
        "chara_card.active_skill_id > active_skill.active_skill_id",
        "chara_card.active_skill_text_id > active_skill_text.active_skill_text_id",
        "chara_card.passive_skill_id > passive_skill.passive_skill_id",
        "chara_card.event_id > event.id",
        "memory_card.chara_id > character.character_id",
        "memory_card.passive_skill_id > passive_skill.passive_skill_id",
        "chat.collection_id > collection.collection_id",
        "chat.scenario_id > scenario.scenario_id",
        "chat.room_id > sns_room.room_id",
        "coin.item_id > item.item_id",
        "debit_card.item_id > item.item_id",
        "gacha_item.item_id > item.item_id",
        "reaction_item.item_id > item.item_id",
        "collection.card_id > chara_card.card_id memory_card.card_id",
        "collection.characters.chara_id > character.character_id",
        "costume.collection_id > collection.collection_id",
        "costume.character_id > character.character_id",
        "event.character_id > character.character_id",
        "event_item.item_id > item.item_id",
        "event_item.event_id > event.id",
        "fragment.item_id > item.item_id",
        "fragment.card_id > chara_card.card_id memory_card.card_id",
        "frame.collection_id > collection.collection_id",
        "gacha.event_id > event.id",
        "gacha.mode.cost.item_id > item.item_id",
        "gacha.lot.item_id > item.item_id",
        "gacha.lot.card_id > chara_card.card_id memory_card.card_id",
        "gacha.count_reward.item_id > item.item_id",
        "gacha.count_reward.card_id > chara_card.card_id memory_card.card_id",
        "home_bgm.collection_id > collection.collection_id",
        "home_image.collection_id > collection.collection_id",
        "icon.collection_id > collection.collection_id",
        "icon.character_id > character.character_id",
        "job.reward_item.item_id > item.item_id",
        "job.need_job.job_id > job.job_id",
        "job.need_scenaro.scenario_id > scenario.scenario_id",
        "job.character.character_id > character.character_id",
        "mission/tab.mission.character_id > character.character_id",
        "mission/tab.mission.card_id > chara_card.card_id memory_card.card_id",
        "mission/tab.mission.collection_id > collection.collection_id",
        "mission/tab.mission.order.reward_item.item_id > item.item_id",
        "movie_still.collection_id > collection.collection_id",
        "phone.character_id > character.character_id",
        "phone.collection_id > collection.collection_id",
        "phone.scenario_id > scenario.scenario_id",
        "quest.event_id > event.id",
        "quest.chapter.mode.part.prev_id_1 > quest.chapter.mode.part.id",
        "quest.chapter.mode.part.scenario.id > scenario.scenario_id",
        "quest.chapter.mode.part.unlock_item.item_id > item.item_id",
        "sale.lineup_id > shop.lineup.lineup_id",
        "sale.lineup.lineup_id > shop.lineup.lineup_id",
        "shop.lineup.cost_item_id > item.item_id",
        "shop.lineup.reward_item.item_id > item.item_id",
        "shop.lineup.card_id > chara_card.card_id memory_card.card_id",
        "shop.lineup.collection_id > collection.collection_id",
        "sns_room.character.character_id > character.character_id",
        "still.collection_id > collection.collection_id",
        "still.character_id > character.character_id",
        "suggestion.character_id > character.character_id",
        "suggestion.timing_id > suggestion/timing.timing_id",
        "support_item.item_id > item.item_id",
        "support_item.character_id > character.character_id",
        "voice.collection_id > collection.collection_id",
        "voice.character_id > character.character_id",
        "week_quest.location_id > location.location_id",
        "week_quest.reward.item_id > item.item_id",
    ];

    // Numbers that name one thing only: a copied line with its old id is the commonest slip.
    static readonly string[] keys =
    [
        "character.character_id",
        "chara_card.card_id memory_card.card_id",
        "collection.collection_id",
        "event.id",
        "gacha.gacha_id",
        "gacha.mode.mode_id",
        "item.item_id",
        "item.item_code ?scrap_",
        "job.job_id",
        "mission/tab.mission.mission_id",
        "mission/tab.mission.order.order_id",
        "order.order_id",
        "quest.chapter.mode.part.id",
        "scenario.scenario_id",
        "scenario.scenario_code",
        "shop.lineup.lineup_id",
        "sns_room.room_id",
        "suggestion.suggestion_id",
        "tutorials.type",
    ];

    // Codes that name files of the content server.
    static readonly (string Column, string File)[] files =
    [
        ("banner.banner_code", "General_img/ShopBanner/Banner_Shop_{0}_English.png"),
        ("box_gacha.box_gacha_code", "General_img/BoxGacha/Banner/{0}_English.png"),
        ("chara_card.card_code ?rival_", "Android/card/{0}"),
        ("memory_card.card_code", "Android/card/{0}"),
        ("event.icon", "General_img/AppIcon/Event/{0}.png"),
        ("event.code ?anniversary ?birthday", "General_img/EventBanner/{0}/Banner_EventTop_{0}_English.png"),
        ("frame.frame_code", "Android/usericon_frame/{0}"),
        ("gacha.gacha_code", "General_img/GachaBanner/Banner_Gacha_L_{0}_English.png"),
        ("icon.icon_code", "Android/usericon/{0}"),
        ("item.item_code", "General_img/IconItem/icon_item_{0}.png"),
        ("job.job_code", "General_img/IconShop/icon_shop_{0:00}.png"),
        ("order.order_code", "General_img/WeekQuest/icon_order_{0}_S.png"),
        ("movie.movie_code", "General_img/Movie/{0}.png"),
        ("movie.file_name.en", "movie/{0}.mp4"),
        ("tutorials.code", "General_img/Tutorial/{0}_01_English.png"),
    ];

    // The same for the entries of the collection, by their kind.
    static readonly Dictionary<int, string> entries = new()
    {
        [3] = "Android/sound/voice/{0}",
        [4] = "General_img/Zevevida/Costume/ch{1:000}/icon_costume_ch{0}.png",
        [5] = "Android/collection/bg/{0}",
        [6] = "Android/sound/bgm/{0}",
        [9] = "Android/still/{0}",
        [10] = "Android/collection/bg/{0}",
    };

    /// <summary>Numbers that the client's rules must know.</summary>
    static readonly (string Column, Type Codes)[] codes =
    [
        ("passive_skill.trigger_type", typeof(CardDataManager.PassiveSkillTrigger)),
        ("passive_skill.effect_type", typeof(CardDataManager.PassiveSkillType)),
        ("passive_skill.end_type", typeof(CardDataManager.PassiveSkillEndType)),
    ];

    /// <summary>Screens with one place for each row: what has none would simply not be there.</summary>
    static readonly (string Table, string Code, string Template, string Field)[] places =
    [
        ("job", "job_code", "client/features/jobs/street/Street.xml", "shopObjs[]"),
    ];

    readonly Dictionary<string, (JsonNode Table, string[] Lines)> tables = [];

    string Tables => Path.Combine(root, ".build", "tables");

    public void Run()
    {
        const int pages = 1,
            extra = 2;
        foreach (var file in Directory.GetFiles(Tables, "master_*.json").Order(StringComparer.Ordinal))
            tables[Path.GetFileNameWithoutExtension(file)["master_".Length..]] = (
                JsonNode.Parse(File.ReadAllText(file))!,
                File.ReadAllLines(file)
            );
        foreach (var reference in references)
        {
            var sides = reference.Split(" > ");
            var known = sides[1].Split(' ').SelectMany(Values).Select(value => value.Value.ToString()).ToHashSet();
            foreach (var (value, row) in Values(sides[0]))
                if (value.GetValue<int>() > 0 && !known.Contains(value.ToString()))
                    faults.Add(
                        new(
                            PlaceOf(sides[0], row),
                            $"{sides[0]} is {value}, but there is no such {sides[1].Split('.', ' ', '/')[0]}"
                        )
                    );
        }
        foreach (var key in keys)
        foreach (var twice in Values(key).GroupBy(value => value.Value.ToString()).Where(group => group.Count() > 1))
            faults.Add(new(PlaceOf(key, twice.Last().Row), $"{key.Split(' ')[0]} {twice.Key} is used {twice.Count()} times"));
        foreach (var (column, known) in codes)
        foreach (var (code, row) in Values(column))
            if (!Enum.IsDefined(known, (int)code))
                faults.Add(
                    new(PlaceOf(column, row, (string?)row["name"]?["en"]), $"{column} is {code}, which is no {known.Name}")
                );
        foreach (var (column, file) in files)
        foreach (var (code, row) in Values(column))
            Expect(
                string.Format(file, int.TryParse(code.ToString(), out var number) ? (object)number : code),
                column,
                row,
                code.ToString()
            );
        foreach (var row in Rows("collection"))
            if (entries.TryGetValue((int)row!["collection_type"]!, out var file))
                Expect(string.Format(file, PictureCode(row), WearerOf(row)), "collection", row, (string)row["collection_code"]!);
        foreach (var (table, code, template, field) in places)
        {
            var count = File.ReadAllText(Path.Combine(root, template)).Split($"\"{field}\"").Length - 1;
            foreach (var row in Rows(table).Skip(count))
                faults.Add(
                    new(PlaceOf(table, row!), $"{table} {row![code]} has no place in {template}: that has {count} {field}")
                );
        }
        foreach (var tab in Rows("mission/tab"))
            if ((int)tab!["tab_type"]! is pages or extra)
                foreach (var mission in tab["mission"]!.AsArray())
                foreach (var picture in new[] { "Banner", "Logo" })
                {
                    var code = (string)mission!["mission_code"]!;
                    Expect($"General_img/Mission/{picture}/{code}_English.png", "mission", mission, code);
                }
        foreach (var (name, (table, _)) in tables)
            CheckWords(table, name, null);
        CheckRules();
    }

    /// <summary>The package of a pattern background has a suffix.</summary>
    string PictureCode(JsonNode entry)
    {
        const int pattern = 3;
        var isPattern = Rows("home_image")
            .Any(image =>
                (int)image!["collection_id"]! == (int)entry["collection_id"]! && (int)image["background_type"]! == pattern
            );
        return entry["collection_code"] + (isPattern ? "_pattern" : "");
    }

    /// <summary>Who may put a costume on; 0 for anything else.</summary>
    int WearerOf(JsonNode entry) =>
        (int?)Rows("costume").FirstOrDefault(row => (int)row!["collection_id"]! == (int)entry["collection_id"]!)?["character_id"]
        ?? 0;

    void Expect(string file, string column, JsonNode row, string code)
    {
        if (!File.Exists(Path.Combine(root, ".build", "content", file)))
            faults.Add(new(PlaceOf(column, row, code), $"there is no file {file}"));
    }

    JsonArray Rows(string table) =>
        tables[table.Split('/')[0]].Table[table.Contains('/') ? table.Split('/')[1] : "list"]!.AsArray();

    /// <summary>All values of a column such as "quest.chapter.mode.part.id", each with its row; "?rival_" leaves out those that begin so.</summary>
    IEnumerable<(JsonNode Value, JsonNode Row)> Values(string column)
    {
        if (column.Contains(' ') && !column.Contains('?'))
            return column.Split(' ').SelectMany(Values);
        var without = column.Split(" ?").Skip(1).ToArray();
        var path = column.Split(" ?")[0].Split('.');
        return Rows(path[0])
            .SelectMany(row => Below(row!, path[1..]).Select(value => (value, row!)))
            .Where(found => !without.Any(start => found.value.ToString().StartsWith(start, StringComparison.Ordinal)));
    }

    static IEnumerable<JsonNode> Below(JsonNode node, string[] path) =>
        node switch
        {
            JsonArray list => list.SelectMany(one => Below(one!, path)),
            _ when path.Length == 0 => [node],
            _ => node[path[0]] is { } next ? Below(next, path[1..]) : [],
        };

    void CheckWords(JsonNode? node, string table, JsonNode? row)
    {
        if (node is JsonArray list)
            foreach (var one in list)
                CheckWords(one, table, row ?? one);
        else if (node is JsonObject words && words.ContainsKey("ja") && words.ContainsKey("ko"))
        {
            foreach (var (language, text) in words)
                if (
                    text is null
                    || text.ToString().Length == 0
                    || text.ToString().Contains('{') && !text.ToString().Contains("{player}")
                )
                    faults.Add(
                        new(
                            PlaceOf(table, row!, words["en"]?.ToString()),
                            $"a text of {table} is not whole in {language}: \"{text}\""
                        )
                    );
        }
        else if (node is JsonObject record)
            foreach (var (_, value) in record)
                CheckWords(value, table, row);
    }

    /// <summary>The line of the design that names it, else the row in the table that was made from it.</summary>
    Place PlaceOf(string column, JsonNode row, string? word = null)
    {
        var words = new[] { word }.Concat(
            row is JsonObject record
                ? record.Where(field => field.Key.EndsWith("code")).Select(field => (string?)field.Value?.ToString())
                : []
        );
        foreach (var text in words.Where(text => !string.IsNullOrEmpty(text)))
        foreach (
            var file in Directory
                .GetFiles(Path.Combine(root, "content", "tables", "design"), "*.json")
                .Order(StringComparer.Ordinal)
        )
            if (Array.FindIndex(File.ReadAllLines(file), line => line.Contains($"\"{text}\"")) is >= 0 and var at)
                return new("content/tables/design/" + Path.GetFileName(file), at + 1, 1);
        var table = column.Split('.', '/', ' ')[0];
        var start = row.ToJsonString(new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        return new(
            $".build/tables/master_{table}.json",
            Math.Max(0, Array.FindIndex(tables[table].Lines, line => line.Contains(start))) + 1,
            1
        );
    }

    [GeneratedRegex(
        """
            "item_id"\s*:\s*(\d+)
            """
    )]
    private static partial Regex ItemId();

    /// <summary>What only the server reads names items by their numbers.</summary>
    void CheckRules()
    {
        var items = Values("item.item_id").Select(item => item.Value.ToString()).ToHashSet();
        foreach (
            var file in Directory
                .GetFiles(Path.Combine(root, "content", "tables", "server"), "*.json")
                .Order(StringComparer.Ordinal)
        )
        {
            var lines = File.ReadAllLines(file);
            for (var i = 0; i < lines.Length; i++)
                foreach (Match match in ItemId().Matches(lines[i]))
                    if (!items.Contains(match.Groups[1].Value))
                        faults.Add(
                            new(
                                new("content/tables/server/" + Path.GetFileName(file), i + 1, match.Index + 1),
                                $"there is no item {match.Groups[1].Value}"
                            )
                        );
        }
    }
}
