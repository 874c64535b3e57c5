namespace Pack;

using System.Text.Json;

/// <summary>Tables the game reads as text: all interface words, spoken lines, sets of motions.</summary>
static class TableRecipes
{
    const string TreeTable = "tables/server/tree.json";

    // What the column of a character is called in the table of motion sets.
    static readonly (string Suffix, string Column)[] layers =
    [
        ("仕草モーション", "action"),
        ("表情モーション", "face"),
        ("姿勢モーション", "posture"),
        ("腕", "arm"),
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        var texts = source.Files("texts", "*.tsv");
        // The paths by which the game asks for built-in things.
        yield return Recipe.Package("aliases", 1, ["aliases.tsv"], (package, from) =>
            package.Add("aliases", from.Text("aliases.tsv"))
        );
        yield return Recipe.Bundle("localize/localize", 1, texts, (package, from) => package.Add("localize", Words(from)));
        yield return Recipe.Bundle("csv/voice_path2", 3, ["screenplay/30_home_lines.txt"], (package, from) =>
            package.Add("voice_path2", SpokenLines(from))
        );
        yield return Recipe.Bundle("csv/adv/call_name", 1, ["screenplay/call_names.tsv"], (package, from) =>
            package.Add("call_name", CallNames(from))
        );
        yield return Recipe.Bundle("csv/motion_path", 1, ["portraits/sets.tsv", "names.json"], (package, from) =>
        {
            string[] people = [.. from.Node("names.json")["cast"]!.AsArray().Select(p => (string)p!["name"]!["ja"]!)];
            var sets = from.Table("portraits/sets.tsv").ToArray();
            package.Add(
                "feical_paths",
                Lines([
                    ["", .. people],
                    .. sets.Select(s => s["face"]).Distinct().Select(face => (string[])[face, .. people.Select(_ => face)]),
                ])
            );
            package.Add(
                "motionset_paths",
                Lines([
                    ["id", .. people.SelectMany(p => layers.Select(l => p + l.Suffix))],
                    .. sets.Select(s => (string[])[s["id"], .. people.SelectMany(_ => layers.Select(l => s[l.Column]))]),
                ])
            );
            package.Add(
                "servertype_paths",
                Lines([
                    ["type", "id"],
                    .. sets.Where(s => s["types"] != "").Select(s => new[] { s["types"], s["id"] }),
                ])
            );
        });
    }

    /// <summary>Where the steps of a card's growth lie: one table for each rarity, and built-in copies for when the download fails.</summary>
    public static IEnumerable<Recipe> Trees()
    {
        string[] codes = ["tree_n", "tree_r", "tree_sr", "tree_ssr", "tree_ur"];
        foreach (var (i, code) in codes.Index())
            yield return Recipe.Bundle("csv/enhance_tree/" + code, 1, [TreeTable], (package, from) =>
                package.Add(code, TreeLayout(from, i + 1))
            );
        yield return Recipe.Package("tree-layouts", 1, [TreeTable], (package, from) =>
        {
            foreach (var (i, code) in codes.Index())
                package.Add("test/CSV/SceneContacts/" + code, TreeLayout(from, i + 1));
        });
    }

    static string TreeLayout(Source from, int rarity)
    {
        const int awakening = 5;
        var nodes = from.Node(TreeTable).AsArray().First(tree => (int)tree!["rarity"]! == rarity)!["nodes"]!.AsArray();
        return Lines([
            ["no", "name", "x", "y", "before", "name", "before", "name", "before", "name", "icon", "hides"],
            .. nodes.Select(node =>
            {
                int[] before = [.. node!["pre"]?.AsArray().Select(no => (int)no!) ?? [], -1, -1, -1];
                return (string[])
                    [
                        $"{node["no"]}",
                        "step",
                        $"{node["x"]}",
                        $"{node["y"]}",
                        .. before.Take(3).SelectMany(no => new[] { no.ToString(), "step" }),
                        "",
                        (int)node["type"]! == awakening ? "True" : "",
                    ];
            }),
        ]);
    }

    static string Lines(IEnumerable<string[]> rows) => string.Join('\n', rows.Select(r => string.Join('\t', r))) + "\n";

    static string SpokenLines(Source from) =>
        Lines([
            ["id", "character", .. Language.All.Select(language => language.Code), "motion"],
            .. Voices.Read(from).Select(l => (string[])[l.Id, l.Character.ToString(), .. l.Texts, l.Motion]),
        ]);

    /// <summary>A line for each person: the number, then bond points and what the player is called from there on, in all languages.</summary>
    static string CallNames(Source from) =>
        Lines(
            from.Table("screenplay/call_names.tsv")
                .GroupBy(row => row["who"])
                .Select(names =>
                    (string[])
                        [
                            People.NumberOf(names.Key).ToString(),
                            .. names.SelectMany(row =>
                                (string[])
                                    [
                                        row["bond"],
                                        string.Join('@', Language.All.Select(l => row.In(l))).Replace("{player}", "オナマエ"),
                                    ]
                            ),
                        ]
                )
        );

    /// <summary>All words in the form the game keeps them in: keys, and a list beside them for each language.</summary>
    static string Words(Source from)
    {
        var rows = new List<Row>();
        var plurals = new List<Row>();
        foreach (var file in from.Files("texts", "*.tsv"))
            (Path.GetFileName(file) == "plurals.tsv" ? plurals : rows).AddRange(from.Table(file));
        return JsonSerializer.Serialize(
            new
            {
                keys = rows.Select(r => r["key"]),
                _dicKeys = Language.All.Select(l => l.Name),
                _dicValues = Language.All.Select(l => new { data = rows.Select(r => r.In(l).Replace("\\n", "\n")) }),
                _dicPluralKeys = plurals.Select(r => r["singular"]),
                _dicPluralValues = plurals.Select(r => r["plural"]),
            },
            new JsonSerializerOptions { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping }
        );
    }
}
