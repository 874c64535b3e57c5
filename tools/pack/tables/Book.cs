namespace Pack.Tables;

using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

/// <summary>All tables, made from the design. A row stands on one line, so that a change shows as one.</summary>
sealed partial class Book(Design design)
{
    static readonly JsonSerializerOptions json = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    readonly SortedDictionary<string, SortedDictionary<string, object>> tables = new(StringComparer.Ordinal);

    void Add<T>(string table, IEnumerable<T> rows, string list = "list")
    {
        List<object> all = [.. rows.Cast<object>()];
        Columns.Check("master_" + table, list, JsonSerializer.SerializeToElement(all, json));
        Beside(table, list, all);
    }

    /// <summary>A field of a table: a list of rows, or a single value that stands beside them.</summary>
    void Beside(string table, string field, object value)
    {
        if (!tables.TryGetValue("master_" + table, out var fields))
        {
            fields = new(StringComparer.Ordinal);
            tables["master_" + table] = fields;
        }
        fields[field] = value;
    }

    public SortedDictionary<string, string> Texts()
    {
        AddLevels();
        AddPeople();
        AddSkills();
        AddCards();
        AddItems();
        AddMaps();
        AddStories();
        AddWardrobe();
        AddDraws();
        AddShops();
        AddMissions();
        AddTown();
        var texts = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var (name, fields) in tables)
            texts[name + ".json"] = Text(fields);
        texts["server/story_points.json"] = StoryPoints();
        return texts;
    }

    /// <summary>Writes what has changed; gives how many files that were.</summary>
    public int WriteTo(string folder)
    {
        Directory.CreateDirectory(folder);
        var written = 0;
        foreach (var (name, text) in Texts())
        {
            var file = Path.Combine(folder, name);
            if (File.Exists(file) && File.ReadAllText(file) == text)
                continue;
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
            written++;
        }
        return written;
    }

    static string Text(SortedDictionary<string, object> fields)
    {
        var text = new StringBuilder("{\n");
        foreach (var (field, value) in fields)
        {
            if (text.Length > 2)
                text.Append(",\n");
            text.Append($"  \"{field}\": ");
            if (value is List<object> rows)
                text.Append(
                    rows.Count == 0
                        ? "[]"
                        : "[\n    " + string.Join(",\n    ", rows.Select(row => JsonSerializer.Serialize(row, json))) + "\n  ]"
                );
            else
                text.Append(JsonSerializer.Serialize(value, json));
        }
        return text.Append("\n}\n").ToString();
    }
}
