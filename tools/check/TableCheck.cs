namespace Check;

using System.Text.Json.Nodes;
using Engine;
using KITRA.Network;

/// <summary>Whether the rows of the tables refer to rows and files that exist, and say everything in all four languages.</summary>
sealed partial class TableCheck(string root, List<Fault> faults)
{
    readonly Dictionary<string, (JsonNode Table, string[] Lines)> tables = [];

    string Tables => Path.Combine(root, ".build", "tables");

    public void Run()
    {
        foreach (var file in Directory.GetFiles(Tables, "master_*.json").Order(StringComparer.Ordinal))
            tables[Path.GetFileNameWithoutExtension(file)["master_".Length..]] = (
                JsonNode.Parse(File.ReadAllText(file))!,
                File.ReadAllLines(file)
            );
        foreach (var reference in references)
        {
            var sides = reference.Split(" > ");
            var known = Known(sides[1]);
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
        foreach (var (code, row) in Values(column).Where(value => value.Value.ToString() != ""))
            Expect(
                string.Format(file, int.TryParse(code.ToString(), out var number) ? (object)number : code),
                column,
                row,
                code.ToString(),
                string.Format(drawings.GetValueOrDefault(column, ""), code)
            );
        foreach (var row in Rows("collection"))
            if (entries.TryGetValue((CollectionType)(int)row!["collection_type"]!, out var file))
                Expect(string.Format(file, PictureCode(row), WearerOf(row)), "collection", row, (string)row["collection_code"]!);
        foreach (var (table, id, template, field) in places)
        {
            var count = File.ReadAllText(Path.Combine(root, template)).Split($"\"{field}\"").Length - 1;
            foreach (var row in Rows(table).Skip(count))
                faults.Add(new(PlaceOf(table, row!), $"{table} {row![id]} has no place in {template}: that has {count} {field}"));
        }
        foreach (var (column, template, text) in named)
        foreach (var (code, row) in Values(column))
            if (!File.ReadAllText(Path.Combine(root, template)).Contains(string.Format(text, code)))
                faults.Add(new(PlaceOf(column, row), $"{template} has no {string.Format(text, code)}"));
        foreach (var tab in Rows("mission/tab"))
            if ((MissionTabType)(int)tab!["tab_type"]! is MissionTabType.Beginner or MissionTabType.Event)
                foreach (var mission in tab["mission"]!.AsArray())
                foreach (var picture in new[] { "Banner", "Logo" })
                {
                    var code = (string)mission!["mission_code"]!;
                    Expect($"General_img/Mission/{picture}/{code}_English.png", "mission", mission, code);
                }
        foreach (var (name, (table, _)) in tables)
            CheckWords(table, name, null);
        CheckScreens();
    }

    /// <summary>The values of columns such as "chara_card.card_id memory_card.card_id", as text.</summary>
    public HashSet<string> Known(string columns) =>
        columns.Split(' ').SelectMany(Values).Select(value => value.Value.ToString()).ToHashSet();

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

    /// <param name="drawing">The file that the packed one is made of, if it is simply missing.</param>
    void Expect(string file, string column, JsonNode row, string code, string drawing = "")
    {
        if (!File.Exists(Path.Combine(root, ".build", "content", file)))
            faults.Add(new(PlaceOf(column, row, code), $"there is no file {(drawing == "" ? file : drawing)}"));
    }

    JsonArray Rows(string table) =>
        tables[table.Split('/')[0]].Table[table.Contains('/') ? table.Split('/')[1] : "list"]!.AsArray();

    /// <summary>All values of a column such as "quest.chapter.mode.part.id", each with its row; "?rival_" leaves out those that begin so.</summary>
    public IEnumerable<(JsonNode Value, JsonNode Row)> Values(string column)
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
        else if (node is JsonObject words && Language.All.Count(language => words.ContainsKey(language.Code)) > 1)
        {
            foreach (var language in Language.All.Select(language => language.Code))
                if (words[language]?.ToString() is not { Length: > 0 } text || text.Contains('{') && !text.Contains("{player}"))
                    faults.Add(
                        new(
                            PlaceOf(table, row!, words["en"]?.ToString()),
                            $"a text of {table} is not whole in {language}: \"{words[language]}\""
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
                ? record
                    .Where(field => field.Key.EndsWith("code"))
                    .Select(field => (string?)field.Value?.ToString())
                    .Append((record["name"] as JsonObject)?["en"]?.ToString())
                : []
        );
        var content = Path.Combine(root, "content");
        var files = Directory
            .GetFiles(Path.Combine(content, "tables", "design"), "*.json")
            .Order(StringComparer.Ordinal)
            .Append(Path.Combine(content, "names.json"));
        // Others may name it before the line that makes it.
        foreach (var text in words.Where(text => !string.IsNullOrEmpty(text)))
        foreach (var mark in new[] { $"\"code\": \"{text}\"", $"\"name\": \"{text}\"", $"\"{text}\"" })
        foreach (var file in files)
            if (Array.FindIndex(File.ReadAllLines(file), line => line.Contains(mark)) is >= 0 and var at)
                return new(Path.GetRelativePath(root, file).Replace('\\', '/'), at + 1, 1);
        var table = column.Split('.', '/', ' ')[0];
        if (designs.TryGetValue(table, out var design) && row[design.Column] is { } id)
        {
            var file = $"content/tables/design/{design.File}.json";
            var lines = File.ReadAllLines(Path.Combine(root, file));
            if (Array.FindIndex(lines, line => line.Contains($"\"id\": {id},")) is >= 0 and var at)
                return new(file, at + 1, 1);
        }
        var start = row.ToJsonString(new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        return new(
            $".build/tables/master_{table}.json",
            Math.Max(0, Array.FindIndex(tables[table].Lines, line => line.Contains(start))) + 1,
            1
        );
    }
}
