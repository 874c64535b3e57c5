namespace GameServer;

using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>
/// The master tables: JSON files named by their key. A text may stand there once for all languages, as an object
/// with a field for each; each language is answered with its own.
/// </summary>
sealed class Tables
{
    readonly SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);
    readonly Dictionary<LanguageId, Lazy<Edition>> editions;
    readonly Once<(string, Type, LanguageId)> rows = new();

    /// <summary>Fingerprint of everything in the tables: a client that holds another one fetches them.</summary>
    public string Version { get; }

    /// <summary>When the next event starts and the tables must be dated anew.</summary>
    public DateTimeOffset ValidUntil { get; } = DateTimeOffset.MaxValue;

    /// <summary>What the rules have worked out from these tables, by its type.</summary>
    public Once<Type> Derived { get; } = new();

    public Tables(string folder, DateTimeOffset now)
    {
        editions = Language.All.ToDictionary(
            language => language.Id,
            language => new Lazy<Edition>(() => new(files, language.Code))
        );
        foreach (var file in Directory.EnumerateFiles(folder, "master_*.json"))
        {
            var bytes = File.ReadAllBytes(file);
            using (var table = JsonDocument.Parse(bytes))
                if (table.RootElement.ValueKind != JsonValueKind.Object)
                    throw new InvalidDataException($"{Path.GetFileName(file)} holds no record");
            files[Path.GetFileNameWithoutExtension(file)] = bytes;
        }
        if (files.TryGetValue("master_event", out var text))
        {
            var events = JsonNode.Parse(text)!.AsObject();
            if (Calendar.Turn(events, now) is { } next)
                ValidUntil = next;
            files["master_event"] = JsonSerializer.SerializeToUtf8Bytes(events, Wire.Json);
        }
        Version = Fingerprint();
    }

    string Fingerprint()
    {
        const int length = 16;
        using var all = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (key, bytes) in files)
        {
            all.AppendData(Encoding.UTF8.GetBytes(key));
            all.AppendData(bytes);
        }
        return Convert.ToHexStringLower(all.GetHashAndReset())[..length];
    }

    /// <summary>For rules that read no texts.</summary>
    static Language AnyLanguage => Language.All[0];

    public List<T> Rows<T>(string key, Language? language = null)
    {
        language ??= AnyLanguage;
        return rows.Get((key, typeof(T), language.Id), () => For(language).Rows<T>(key));
    }

    public List<T> All<T>(Language? language = null)
        where T : IMaster => Rows<T>(T.Table, language);

    public T? Find<T>(int id)
        where T : class, IMaster =>
        rows.Get((T.Table, typeof(Dictionary<int, T>), AnyLanguage.Id), () =>
                All<T>().GroupBy(row => row.Key).ToDictionary(group => group.Key, group => group.First())
            )
            .GetValueOrDefault(id);

    /// <summary>The row that a request names; a request that names none is refused.</summary>
    public T Get<T>(int id)
        where T : class, IMaster => Find<T>(id) ?? throw new Refusal(AppStatus.Ignore, $"{T.Table} has no {id}");

    public CardRow? Card(int type, int id) => type == 2 ? Find<MasterMemoryCard.List>(id) : Find<MasterCharaCard.List>(id);

    /// <summary>A table with what stands beside its rows.</summary>
    public T Whole<T>()
        where T : MasterTable
    {
        var key = Wire.KeyOf(typeof(T));
        return rows.Get((key, typeof(T), AnyLanguage.Id), () => For(AnyLanguage).Read<T>(key));
    }

    public Edition For(Language language) => editions[language.Id].Value;

    /// <summary>The tables in one language, with the hash of every page. They are kept as text, which takes a tenth of the memory of parsed JSON.</summary>
    public sealed class Edition
    {
        /// <summary>The page index: every table with its sections.</summary>
        public readonly List<Meta.List> Index = [];

        readonly Dictionary<string, byte[]> tables = [];
        readonly Dictionary<(string Key, int Section), byte[]> pages = [];
        readonly Lazy<byte[]> whole;

        public Edition(SortedDictionary<string, byte[]> files, string language)
        {
            foreach (var key in MasterKeys.All)
            {
                using var file = JsonDocument.Parse(
                    files.GetValueOrDefault(key) ?? Encoding.UTF8.GetBytes($"{{\"{MasterKeys.RowsOf(key)}\":[]}}")
                );
                var text = Write(writer => Localize(writer, file.RootElement, language));
                using var table = JsonDocument.Parse(text);
                var hashes = Split(key, text, table.RootElement);
                tables[key] = WithHashes(text, hashes);
                Index.Add(new() { key = key, page = hashes });
            }
            whole = new(() =>
                Write(writer =>
                {
                    writer.WriteStartObject();
                    foreach (var (key, table) in tables)
                    {
                        writer.WritePropertyName(key);
                        writer.WriteRawValue(table, skipInputValidation: true);
                    }
                    writer.WriteEndObject();
                })
            );
        }

        /// <summary>All tables as the inside of one JSON object.</summary>
        public ReadOnlySpan<byte> Whole => whole.Value.AsSpan(1..^1);

        /// <summary>One section of a table in the same form.</summary>
        public byte[]? Page(string key, int section) =>
            pages.TryGetValue((key, section), out var page) ? [.. Encoding.UTF8.GetBytes($"\"{key}\":"), .. page] : null;

        public T Read<T>(string key) => JsonSerializer.Deserialize<T>(tables[key], Wire.Json)!;

        public List<T> Rows<T>(string key)
        {
            using var table = JsonDocument.Parse(tables[key]);
            return table.RootElement.TryGetProperty(MasterKeys.RowsOf(key), out var rows)
                ? rows.Deserialize<List<T>>(Wire.Json)!
                : [];
        }

        MetaHash.Hash[] Split(string key, byte[] text, JsonElement table)
        {
            var list = MasterKeys.RowsOf(key);
            var groups =
                MasterKeys.IsPaged(key) && table.TryGetProperty(list, out var rows)
                    ? rows.EnumerateArray().GroupBy(SectionOf).OrderBy(group => group.Key).ToList()
                    : [];
            if (groups.Count == 0 || groups[0].Key == 0)
                return [Add(key, 0, text, text)];

            var hashes = new List<MetaHash.Hash>();
            // What stands beside the rows has no section of its own: clients take it from section 0, with all rows.
            var beside = table.EnumerateObject().Where(field => !field.NameEquals(list)).ToList();
            if (beside.Count > 0)
                hashes.Add(Add(key, 0, text, Write(writer => WriteFields(writer, beside))));
            foreach (var group in groups)
            {
                var page = Write(writer =>
                {
                    writer.WriteStartObject();
                    writer.WriteStartArray(list);
                    foreach (var row in group)
                        row.WriteTo(writer);
                    writer.WriteEndArray();
                    writer.WriteEndObject();
                });
                hashes.Add(Add(key, group.Key, page, page));
            }
            return [.. hashes];
        }

        static int SectionOf(JsonElement row) => row.TryGetProperty("sec", out var section) ? section.GetInt32() : 0;

        MetaHash.Hash Add(string key, int section, byte[] page, byte[] hashed)
        {
            var result = new MetaHash.Hash { sec = section, hash = Convert.ToHexStringLower(MD5.HashData(hashed)) };
            pages[(key, section)] = WithHashes(page, [result]);
            return result;
        }

        /// <summary>The same record with its hashes as the last field.</summary>
        static byte[] WithHashes(byte[] record, MetaHash.Hash[] hashes)
        {
            var field = JsonSerializer.SerializeToUtf8Bytes(
                new Dictionary<string, MetaHash> { [nameof(MasterTable.meta_hash)] = new() { hash = hashes } },
                Wire.Json
            );
            return record.Length == 2 ? field : [.. record.AsSpan(..^1), (byte)',', .. field.AsSpan(1..)];
        }

        static byte[] Write(Action<Utf8JsonWriter> write)
        {
            // Not the thread's lasting buffer, which would keep the size of the largest table.
            var text = new ArrayBufferWriter<byte>();
            using (var writer = new Utf8JsonWriter(text, new() { Encoder = Wire.Json.Encoder, SkipValidation = true }))
                write(writer);
            return text.WrittenSpan.ToArray();
        }

        static void WriteFields(Utf8JsonWriter writer, IEnumerable<JsonProperty> fields)
        {
            writer.WriteStartObject();
            foreach (var field in fields)
                field.WriteTo(writer);
            writer.WriteEndObject();
        }

        static void Localize(Utf8JsonWriter writer, JsonElement value, string language)
        {
            switch (value.ValueKind)
            {
                case JsonValueKind.Object when IsForAllLanguages(value):
                    value.GetProperty(language).WriteTo(writer);
                    break;
                case JsonValueKind.Object:
                    writer.WriteStartObject();
                    foreach (var field in value.EnumerateObject())
                    {
                        writer.WritePropertyName(field.Name);
                        Localize(writer, field.Value, language);
                    }
                    writer.WriteEndObject();
                    break;
                case JsonValueKind.Array:
                    writer.WriteStartArray();
                    foreach (var item in value.EnumerateArray())
                        Localize(writer, item, language);
                    writer.WriteEndArray();
                    break;
                default:
                    value.WriteTo(writer);
                    break;
            }
        }

        static bool IsForAllLanguages(JsonElement value) =>
            value.GetPropertyCount() == Language.All.Count
            && Language.All.All(language => value.TryGetProperty(language.Code, out _));
    }
}
