namespace GameServer;

using System.Buffers;
using System.Collections;
using System.Collections.Concurrent;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

/// <summary>How records look on the way to the client.</summary>
static class Wire
{
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ContractRules.Apply } },
    };

    [ThreadStatic]
    static ArrayBufferWriter<byte>? text;

    /// <summary>Writes JSON into the thread's own buffer: the text stands there until the thread writes the next.</summary>
    public static ReadOnlySpan<byte> Write(Action<Utf8JsonWriter> write)
    {
        text ??= new(32 * 1024);
        text.ResetWrittenCount();
        using (var writer = new Utf8JsonWriter(text, new() { Encoder = Json.Encoder, SkipValidation = true }))
            write(writer);
        return text.WrittenSpan;
    }

    /// <summary>"2026-01-31 09:00:00 +00:00"; empty for no time.</summary>
    public static string Date(DateTimeOffset? time) =>
        time?.ToUniversalTime().ToString("yyyy-MM-dd HH:mm:ss zzz", System.Globalization.CultureInfo.InvariantCulture) ?? "";

    /// <summary>The same for a time kept in ticks, 0 being none.</summary>
    public static string Date(long ticks) => ticks == 0 ? "" : Date(new DateTimeOffset(ticks, TimeSpan.Zero));

    public static DateTimeOffset? Date(string? text) =>
        DateTimeOffset.TryParse(
            text,
            System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AssumeUniversal,
            out var time
        )
            ? time.ToUniversalTime()
            : null;

    static readonly ConcurrentDictionary<Type, string> keys = new();

    /// <summary>A record's key is the name of its type: a JobResult travels as "job_result".</summary>
    public static string KeyOf(Type record) =>
        keys.GetOrAdd(record, type => JsonNamingPolicy.SnakeCaseLower.ConvertName(type.Name));
}

/// <summary>An answer's own records, one of each type; the header is added when it is written.</summary>
sealed class Answer : IEnumerable<ResponseBase>
{
    readonly OrderedDictionary<Type, ResponseBase> records = [];

    public void Add(ResponseBase record) => records[record.GetType()] = record;

    public bool Has<T>()
        where T : ResponseBase => records.ContainsKey(typeof(T));

    /// <summary>The whole master data, which is too big to be built anew for each answer.</summary>
    public Tables.Edition? Tables { get; init; }

    public IEnumerator<ResponseBase> GetEnumerator() => records.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
