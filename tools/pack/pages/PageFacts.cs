namespace Pack;

using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using KITRA.Network;
using KITRA.Network.Response;
using Pack.Tables;

/// <summary>What pages say about the game is read from its tables, so that both always agree.</summary>
sealed class PageFacts(Source source)
{
    static readonly string[] rarities = ["", "N", "R", "SR", "SSR", "UR", "UR+"];

    readonly Design design = new(source.Root);
    readonly Dictionary<string, JsonNode> read = [];
    readonly Dictionary<string, Row> words = source.Table("page/words.tsv").ToDictionary(row => row["key"]);

    public string Read(string fact, Language language) =>
        fact.Split(' ') switch
        {
            ["odds"] => string.Join(
                '\n',
                Table("gacha").DistinctBy(board => (string)board!["gacha_code"]!).Select(board => Odds(board!, language))
            ),
            ["drawers"] => string.Join('\n', Table("box_gacha").Select(drawer => Drawer(drawer!, language))),
            ["events"] => string.Join('\n', EventRound["events"]!.AsArray().Select(id => Event(EventWith((int)id!), language))),
            ["event_days"] => EventRound["days"]!.ToString(),
            ["software"] => string.Join(
                '\n',
                source
                    .Table("page/software.tsv")
                    .Select(row =>
                        $"| **{row["name"]}** | {row["licence"]} |"
                        + (row["copyright"] == "" ? "" : $"\n| {row["copyright"]} | |")
                    )
            ),
            ["file", var file] => source.Text("page/" + file),
            ["setting", var about] => Setting(about).ToString("N0", CultureInfo.InvariantCulture),
            ["setting", var about, var part] => (Setting(about) / int.Parse(part, CultureInfo.InvariantCulture)).ToString(
                "N0",
                CultureInfo.InvariantCulture
            ),
            ["rule", var file, var field] => Server(file)[field]!.ToString(),
            _ => throw new InvalidDataException($"no page fact is called \"{fact}\""),
        };

    /// <summary>The finished tables: the packer makes them before all else.</summary>
    JsonNode TableFile(string name) =>
        read.TryGetValue(name, out var table)
            ? table
            : read[name] = JsonNode.Parse(
                File.ReadAllText(Path.Combine(source.Root, "..", ".build", "tables", $"master_{name}.json"))
            )!;

    JsonArray Table(string name) => TableFile(name)["list"]!.AsArray();

    /// <summary>How events follow one another from now on.</summary>
    JsonNode EventRound => TableFile("event")["rounds"]!.AsArray()[^1]!;

    JsonNode EventWith(int id) => Table("event").First(one => (int)one!["id"]! == id)!;

    JsonNode Server(string file) => source.Node($"tables/server/{file}.json");

    int Setting(string about) =>
        (int)
            (
                Server("setting").AsArray().FirstOrDefault(row => (string?)row!["about"] == about)
                ?? throw new InvalidDataException($"there is no setting {about}")
            )["value"]!;

    string Say(string key, Language language, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, words[key].In(language), values);

    static string Name(JsonNode? words, Language language) => words.Deserialize<Words>(Design.Json)!.In(language);

    string Odds(JsonNode board, Language language)
    {
        var cards = Table("chara_card").Concat(Table("memory_card")).ToDictionary(card => (int)card!["card_id"]!, card => card!);
        var lots = board["lot"]!
            .AsArray()
            .Where(lot => (int)lot!["card_id"]! > 0)
            .Select(lot =>
                (Card: cards[(int)lot!["card_id"]!], IsMemory: (int)lot["card_type"]! == 2, Weight: (double)lot["weight"]!)
            )
            .ToList();
        var all = board["lot"]!.AsArray().Sum(lot => (double)lot!["weight"]!);
        var tickets = (
            from mode in board["mode"]!.AsArray()
            let least = LeastRarity((GachaModeFilterType)(int)mode["gacha_mode_filter_type"]!)
            where least > 0
            let item = Table("item").First(item => (int)item!["item_id"]! == (int)mode["cost"]![0]!["item_id"]!)
            select (
                Name: Name(item["title"], language),
                Least: least,
                Weight: lots.Where(lot => RarityOf(lot.Card) >= least).Sum(lot => lot.Weight)
            )
        ).ToList();

        var text = new List<string> { "## " + Name(board["gacha_name"], language), Name(board["message"], language), "" };
        text.Add(
            $"| !{Say("rarity", language)} | !{Say("people", language)} | !{Say("memories", language)} | !{Say("together", language)} |"
                + string.Concat(tickets.Select(ticket => $" !{ticket.Name} |"))
        );
        foreach (var group in lots.GroupBy(lot => RarityOf(lot.Card)).OrderByDescending(group => group.Key))
        {
            string Share(Func<(JsonNode Card, bool IsMemory, double Weight), bool> which, double of) =>
                Percent(group.Where(which).Sum(lot => lot.Weight) / of);
            text.Add(
                $"| **{rarities[group.Key]}** | {Share(lot => !lot.IsMemory, all)} | {Share(lot => lot.IsMemory, all)} | **{Share(_ => true, all)}** |"
                    + string.Concat(tickets.Select(ticket => $" {Share(_ => group.Key >= ticket.Least, ticket.Weight)} |"))
            );
        }
        text.Add("");
        if (1 - lots.Sum(lot => lot.Weight) / all is > 0 and var things)
            text.Add("- " + Say("things", language, Percent(things)));
        // A featured card is likelier than others of its rarity and kind.
        var featured = lots.Where(lot =>
                lots.Exists(other =>
                    other.IsMemory == lot.IsMemory && RarityOf(other.Card) == RarityOf(lot.Card) && other.Weight < lot.Weight * .9
                )
            )
            .ToList();
        foreach (var (card, _, weight) in featured.OrderByDescending(lot => RarityOf(lot.Card)))
            text.Add(
                "- "
                    + Say(
                        "featured",
                        language,
                        rarities[RarityOf(card)],
                        Name(card["card_name"], language),
                        Percent(weight / all)
                    )
            );
        var promised = (MultipulFilterType)(int)board["multipul_filter_type"]! switch
        {
            MultipulFilterType.SR => "SR",
            MultipulFilterType.SSR or MultipulFilterType.Specify => "SSR",
            MultipulFilterType.UR => "UR",
            _ => "",
        };
        if (promised != "")
            text.Add("- " + Say("promise", language, promised));
        foreach (var every in board["specify"]!.AsArray())
            text.Add("- " + Say("every", language, (int)every!["count"]!, rarities[lots.Max(lot => RarityOf(lot.Card))]));
        return string.Join('\n', text) + "\n";
    }

    /// <summary>As cards are marked: UR+ counts one above UR.</summary>
    static int RarityOf(JsonNode card)
    {
        var marks = new MasterCharaCard.List
        {
            rarity = (int)card["rarity"]!,
            is_anime = (int?)card["is_anime"] ?? 0,
            is_movie_still = (int?)card["is_movie_still"] ?? 0,
        };
        return marks.rarity + marks.RarityPlusValue;
    }

    /// <summary>What a special ticket draws at the least, counted in the same way; 0 for other ways to draw.</summary>
    static int LeastRarity(GachaModeFilterType ticket) =>
        ticket switch
        {
            GachaModeFilterType.SSR => (int)Rarity.SSR,
            GachaModeFilterType.UR => (int)Rarity.UR,
            GachaModeFilterType.URPlus => (int)Rarity.UR + 1,
            _ => 0,
        };

    static string Percent(double share) => share == 0 ? "–" : (share * 100).ToString("0.00", CultureInfo.InvariantCulture) + "%";

    string Drawer(JsonNode drawer, Language language)
    {
        var items = Table("item").ToDictionary(item => (int)item!["item_id"]!, item => item!);
        var cards = Table("chara_card").Concat(Table("memory_card")).ToDictionary(card => (int)card!["card_id"]!, card => card!);
        var text = new List<string> { "### " + DrawerTitle(drawer, language), "" };
        foreach (var box in drawer["box"]!.AsArray())
        {
            text.Add(
                $"| !{Say("drawer", language, (int)box!["box_no"]!, box["reward"]!.AsArray().Sum(reward => (int)reward!["max_count"]!))} | !{Say("letters", language)} |"
            );
            foreach (var reward in box["reward"]!.AsArray())
            {
                var item = (int)reward!["item_id"]!;
                var card = (int)reward["card_id"]!;
                var count = (int)reward["get_count"]!;
                text.Add(
                    $"| {(card > 0 ? Name(cards[card]["card_name"], language) : Name(items[item]["title"], language))}{(count > 1 ? $" ×{count:N0}" : "")} | {(int)reward["max_count"]!} |"
                );
            }
            text.Add("");
        }
        return string.Join('\n', text);
    }

    /// <summary>The event that its letters are paid in, and the cabinet's name if that event has several.</summary>
    string DrawerTitle(JsonNode drawer, Language language)
    {
        var currencies = Table("event_item").ToDictionary(item => (int)item!["item_id"]!, item => (int)item!["event_id"]!);
        int EventOf(JsonNode one) => currencies[(int)one["cost"]![0]!["item_id"]!];
        var title = Name(EventWith(EventOf(drawer))["title"], language);
        var cabinets = Table("box_gacha").Where(other => EventOf(other!) == EventOf(drawer)).ToList();
        if (cabinets.Count == 1)
            return title;
        var cabinet = source.Table("texts/gacha.tsv").First(row => row["key"] == $"BOXGACHA_TYPE_{cabinets.IndexOf(drawer)}");
        return Say("cabinet", language, title, cabinet.In(language));
    }

    string Event(JsonNode one, Language language)
    {
        var code = (string)one["code"]!;
        return $"### {design.Name("events/" + code).In(language)}\n{design.Text("events/" + code).In(language)}\n";
    }
}
