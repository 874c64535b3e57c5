using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>
/// The master tables: JSON files named by their key. A text may stand there once for all languages, as an object
/// of "ja", "en", "zh" and "ko"; each language is answered with its own.
/// </summary>
sealed class Tables
{
    static readonly string[] Languages = ["ja", "en", "zh", "ko"];

    readonly SortedDictionary<string, JsonObject> files = new(StringComparer.Ordinal);
    readonly Lazy<Edition>[] editions;
    readonly Once<(string, Type, int)> rows = new();

    /// <summary>Fingerprint of everything in the files.</summary>
    public string Hash { get; }

    /// <summary>The content version told to clients: text of fixed width that sorts.</summary>
    public string Version { get; private set; } = "";

    /// <summary>When the next event starts and the tables must be dated anew.</summary>
    public DateTimeOffset ValidUntil { get; } = DateTimeOffset.MaxValue;

    /// <summary>What the rules have worked out from these tables, by its type.</summary>
    public Once<Type> Derived { get; } = new();

    public Tables(string folder, DateTimeOffset now)
    {
        editions = [.. Languages.Select(language => new Lazy<Edition>(() => new Edition(files, language)))];
        using var all = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.EnumerateFiles(folder, "master_*.json").Order(StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(file);
            var key = Path.GetFileNameWithoutExtension(file);
            files[key] =
                JsonNode.Parse(bytes) as JsonObject
                ?? throw new InvalidDataException($"{Path.GetFileName(file)} holds no record");
            all.AppendData(Encoding.UTF8.GetBytes(key));
            all.AppendData(bytes);
        }
        Hash = Convert.ToHexStringLower(all.GetHashAndReset());
        if (files.TryGetValue("master_event", out var events) && Calendar.Turn(events, now) is { } next)
        {
            ValidUntil = next;
            Hash += $"-{next.ToUnixTimeSeconds()}";
        }
    }

    /// <summary>Keeps the version while the tables stay the same, and raises it when they changed.</summary>
    public void SetVersion(Database database, DateTimeOffset now)
    {
        var known = database.One<string>("SELECT value FROM fact WHERE name = 'content'")?.Split(' ');
        if (known?[1] == Hash)
        {
            Version = known[0];
            return;
        }
        Version = now.UtcDateTime.ToString("yyyyMMddHHmmss", System.Globalization.CultureInfo.InvariantCulture);
        if (known != null && string.CompareOrdinal(Version, known[0]) <= 0)
            Version = (long.Parse(known[0], System.Globalization.CultureInfo.InvariantCulture) + 1).ToString("D14");
        database.Run("INSERT OR REPLACE INTO fact VALUES ('content', $1)", $"{Version} {Hash}");
    }

    /// <summary>A table's rows as the rules read them; texts are in the first language unless another is named.</summary>
    public List<T> Rows<T>(string key, int language = 1) =>
        rows.Get((key, typeof(T), language), () =>
            For(language).Tables[key][MasterKeys.RowsOf(key)].Deserialize<List<T>>(Wire.Json) ?? []
        );

    public List<T> All<T>()
        where T : IMaster => Rows<T>(T.Table);

    public T? Find<T>(int id)
        where T : class, IMaster =>
        rows.Get((T.Table, typeof(Dictionary<int, T>), 1), () =>
                All<T>().GroupBy(row => row.Key).ToDictionary(group => group.Key, group => group.First())
            )
            .GetValueOrDefault(id);

    /// <summary>The row that a request names; a request that names none is refused.</summary>
    public T Get<T>(int id)
        where T : class, IMaster => Find<T>(id) ?? throw new Refusal(Status.Ignore, $"{T.Table} has no {id}");

    public CardMaster? Card(int type, int id) => type == 2 ? Find<MemoryCardMaster>(id) : Find<CharaCardMaster>(id);

    /// <summary>A field that stands beside the rows of a table.</summary>
    public T? Beside<T>(string key, string field) => For(1).Tables[key][field].Deserialize<T>(Wire.Json);

    public Edition For(int language) => editions[language is >= 1 and <= 4 ? language - 1 : 1].Value;

    /// <summary>The tables in one language, with the hash of every page.</summary>
    public sealed class Edition
    {
        public readonly Dictionary<string, JsonNode> Tables = [];

        /// <summary>The page index: every table with its sections.</summary>
        public readonly List<object> Index = [];

        readonly Dictionary<(string Key, int Section), JsonNode> pages = [];
        readonly Lazy<byte[]> whole;

        public Edition(SortedDictionary<string, JsonObject> files, string language)
        {
            foreach (var key in MasterKeys.All)
            {
                var table = files.TryGetValue(key, out var file)
                    ? Localize(file, language)!.AsObject()
                    : new JsonObject { [MasterKeys.RowsOf(key)] = new JsonArray() };
                var hashes = Split(key, table);
                table["meta_hash"] = new JsonObject { ["hash"] = JsonSerializer.SerializeToNode(hashes, Wire.Json) };
                Tables[key] = table;
                Index.Add(new { key, page = hashes });
            }
            whole = new(() => JsonSerializer.SerializeToUtf8Bytes(Tables, Wire.Json));
        }

        /// <summary>All tables as the inside of one JSON object.</summary>
        public ReadOnlySpan<byte> Whole => whole.Value.AsSpan(1..^1);

        public JsonNode? Page(string key, int section) => pages.GetValueOrDefault((key, section));

        List<PageHash> Split(string key, JsonObject table)
        {
            var rows = table[MasterKeys.RowsOf(key)]?.AsArray() ?? [];
            if (!MasterKeys.Paged.Contains(key))
                return [Add(key, 0, table)];

            var groups = rows.GroupBy(row => row!["sec"]?.GetValue<int>() ?? 0).OrderBy(group => group.Key).ToList();
            if (groups.Count == 0 || groups[0].Key == 0)
                return [Add(key, 0, table)];

            var hashes = groups
                .Select(group =>
                    Add(
                        key,
                        group.Key,
                        new JsonObject { [MasterKeys.RowsOf(key)] = new JsonArray([.. group.Select(row => row!.DeepClone())]) }
                    )
                )
                .ToList();
            // What stands beside the rows has no section of its own: clients take it from section 0, with all rows.
            var beside = new JsonObject(
                table
                    .Where(field => field.Key != MasterKeys.RowsOf(key))
                    .Select(field => KeyValuePair.Create(field.Key, field.Value?.DeepClone()))
            );
            if (beside.Count > 0)
                hashes.Insert(0, Add(key, 0, table, beside));
            return hashes;
        }

        PageHash Add(string key, int section, JsonObject page, JsonObject? hashed = null)
        {
            var hash = Convert.ToHexStringLower(MD5.HashData(JsonSerializer.SerializeToUtf8Bytes(hashed ?? page, Wire.Json)));
            var result = new PageHash { sec = section, hash = hash };
            var copy = page.DeepClone();
            copy["meta_hash"] = new JsonObject { ["hash"] = JsonSerializer.SerializeToNode(new[] { result }, Wire.Json) };
            pages[(key, section)] = copy;
            return result;
        }

        static JsonNode? Localize(JsonNode? node, string language) =>
            node switch
            {
                JsonObject record when Languages.All(record.ContainsKey) && record.Count == Languages.Length => record[language]
                    ?.DeepClone(),
                JsonObject record => new JsonObject(
                    record.Select(field => new KeyValuePair<string, JsonNode?>(field.Key, Localize(field.Value, language)))
                ),
                JsonArray list => new JsonArray([.. list.Select(item => Localize(item, language))]),
                _ => node?.DeepClone(),
            };
    }

    public sealed class PageHash
    {
        public int sec;
        public string hash = "";
    }
}
