namespace Pack;

using Pack.Tables;

/// <summary>Turns a student's visits into the reaction tables that the game reads. A line that is missing stops it.</summary>
static class VisitTables
{
    public static readonly string[] Sources =
    [
        .. Enumerable.Range(1, Visit.Students).Select(Visit.FileOf),
        "portraits/sets.tsv",
        "tables/design/items.json",
        "tables/server/touch.json",
        "names.json",
    ];

    /// <summary>Every table with its asset name.</summary>
    public static IEnumerable<(string Name, string Text)> All(Source source) =>
        Visit
            .All(source)
            .SelectMany(visit => Of(source, visit))
            .Prepend(
                (
                    "m_enumsuggestion",
                    Table(
                        ["code", "name"],
                        Enumerable.Range(1, Visit.Students).SelectMany(Occasions).Select(one => new[] { $"{one.Code}", one.Name })
                    )
                )
            );

    /// <summary>The suggestion codes of a student; the first of them also gives the lesson.</summary>
    static (int Code, string Name)[] Occasions(int number) =>
        [.. Visit.Openings.Select(one => (number * 10 + one.Id, one.Name)), .. number == 1 ? new[] { (1, "tutorial") } : []];

    public static IEnumerable<(string Name, string Text)> Of(Source source, Visit visit)
    {
        var head = "m_" + new Design(source.Root).Name("cast/" + visit.Who).en.ToLowerInvariant();
        var items = (
            from item in source.Node("tables/design/items.json")["items"]!.AsArray()
            where (string?)item["type"] == "gift"
            let code = (string)item["code"]!
            let kind = (string?)item["kind"] ?? "gift"
            let block = visit.NeedForItem(code, kind)
            select (
                Code: code,
                Kind: kind,
                Liking: Visit.TableName(block.When[1]),
                Result: visit.ResultOf(block),
                block.Id,
                Present: PresentFor(source, visit, (int)item["id"]!)
            )
        ).ToArray();
        var openings = Occasions(visit.Number)
            .Select(one => (one.Code, one.Name, Block: visit.Need("open " + one.Name)))
            .ToArray();

        yield return ($"{head}_words_and_motions", Words(source, visit));
        yield return (
            $"{head}_eventitem_reaction",
            Table(
                ["type", "preference", "result", "words", "present", "present words"],
                from item in items
                where item.Kind.StartsWith("event_", StringComparison.Ordinal)
                let words = visit.OtherThan(visit.NeedId(item.Id)).Id
                select (string[])[$"{Visit.ItemTypes[item.Kind]}", item.Liking, item.Result, words, .. item.Present]
            )
        );
        yield return (
            $"{head}_item_preference",
            Table(["item", "preference"], items.Select(item => new[] { item.Code, item.Liking }))
        );
        yield return (
            $"{head}_suggestion",
            Table(
                ["code", "high five", "right", "left", "words"],
                from one in openings
                let hand = one.Block.Hand
                select new[] { $"{one.Code}", $"{hand != ""}", $"{hand == "right"}", $"{hand == "left"}", one.Block.Id }
            )
        );

        string ItemTable(Func<Visit.Block, Visit.Block> take) =>
            Table(
                ["type", "preference", "result", "words"],
                items
                    .Where(item => item.Kind is "food" or "remedy" or "gift")
                    .DistinctBy(item => item.Id)
                    .Select(item =>
                        new[] { $"{Visit.ItemTypes[item.Kind]}", item.Liking, item.Result, take(visit.NeedId(item.Id)).Id }
                    )
            );
        var specialTable = Table(
            ["item", "result", "words", "present", "present words"],
            items
                .Where(item => item.Kind == "special")
                .Select(item => (string[])[item.Code, item.Result, item.Id, .. item.Present])
        );
        foreach (var (code, name, opening) in openings)
        {
            Func<Visit.Block, Visit.Block> take = code % 2 == 0 ? visit.OtherThan : block => block;
            yield return ($"{head}_{name}_input_reaction", Inputs(visit, take));
            yield return ($"{head}_{name}_item_reaction", ItemTable(take));
            yield return ($"{head}_{name}_specialitem_reaction", specialTable);
            yield return ($"{head}_{name}_hightouch_reaction", HighFive(visit, opening, take));
            yield return ($"{head}_{name}_end_reaction", Closings(source, visit));
        }
    }

    /// <summary>The item that the server gives back for this one and the words for it; both empty if there is none.</summary>
    static string[] PresentFor(Source source, Visit visit, int itemId) =>
        source.Node("tables/server/touch.json")["returns"]!
            .AsArray()
            .FirstOrDefault(rule => (int)rule!["character_id"]! == visit.Number && (int)rule["item_id"]! == itemId)
            is { } present
            ? [$"{present["reward"]!["item_id"]}", visit.Need((string)present["word_code"]!).Id]
            : ["", ""];

    static string Inputs(Visit visit, Func<Visit.Block, Visit.Block> take) =>
        Table(
            ["mood", "part", "input", "result", "words"],
            from mood in Visit.Moods
            from input in Visit.Inputs
            let block = visit.Need(input.When, mood)
            select new[] { Visit.TableName(mood), input.Part, input.Input, visit.ResultOf(block), take(block).Id }
        );

    static string HighFive(Visit visit, Visit.Block opening, Func<Visit.Block, Visit.Block> take) =>
        Table(
            ["part", "input", "result", "words"],
            opening.Hand == ""
                ? []
                :
                [
                    ["HIGHTOUCH", "TAP", visit.ResultOf(visit.Need("high_five")), take(visit.Need("high_five")).Id],
                ]
        );

    /// <summary>The words that the server may name at the end of a visit.</summary>
    static string Closings(Source source, Visit visit)
    {
        var rules = source.Node("tables/server/touch.json");
        var codes = rules["endings"]!
            .AsArray()
            .SelectMany(ending => ending!["word_codes"]!.AsArray())
            .Concat(rules["present_word_codes"]!.AsArray())
            .Select(code => (string)code!);
        return Table(["words"], codes.Distinct().Select(code => new[] { visit.NeedId(code).Id }));
    }

    static string Words(Source source, Visit visit)
    {
        var sets = source.Table("portraits/sets.tsv").ToArray();
        return Table(
            [
                "セリフID",
                "モーションセットID",
                "ボイス1",
                "ボイス2",
                .. Language.All.SelectMany(language =>
                    new[] { "セリフテキスト1_" + language.Name, "セリフテキスト2_" + language.Name }
                ),
            ],
            visit.Blocks.Select(block =>
            {
                var fitting = sets.Where(set => set["face"] == block.Face && set["action"] == block.Gesture);
                // Whoever asks for a high five holds the arms where the hand can be touched.
                var set = fitting.OrderBy(set => block.Hand != "" && set["arm"] != "A").FirstOrDefault()
                    ?? throw visit.Fault(block, $"portraits/sets.tsv has no row with {block.Face} and {block.Gesture}");
                var voices = block.Lines.Select(line => Voices.IdOf(line.VoiceFile)).Append("").Take(2);
                var first = block.Lines[0].Text;
                var second = block.Lines.Count > 1 ? block.Lines[1].Text : new("", "", "", "");
                return (string[])
                    [
                        block.Id,
                        set["id"],
                        .. voices,
                        .. Language.All.SelectMany(language => new[] { first.In(language), second.In(language) }),
                    ];
            })
        );
    }

    static string Table(string[] header, IEnumerable<string[]> rows) =>
        string.Concat(rows.Prepend(header).Select(row => string.Join('\t', row) + "\n"));
}
