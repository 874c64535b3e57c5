namespace Engine;

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

/// <summary>Plain records as JSON by their fields; safe on every thread. Private fields take part when marked [JsonInclude].</summary>
public static partial class Json
{
    static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        // Texts stay readable and short; nothing here ever ends up inside a web page.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FieldRules.Apply } },
        Converters = { new TextConverter(), new DateConverter() },
    };

    [ThreadStatic]
    static object? target;

    /// <summary>The record as one compact JSON text that holds no null.</summary>
    public static string Write(object value) => JsonSerializer.Serialize(value, value.GetType(), options);

    /// <summary>A new record; keys that the text lacks keep what the constructor made. Throws on a damaged text.</summary>
    public static T Read<T>(string text) => (T)Read(text, typeof(T));

    /// <inheritdoc cref="Read{T}"/>
    public static object Read(string text, Type type) =>
        JsonSerializer.Deserialize(text, type, options) ?? throw new JsonException("The text holds no record.");

    /// <summary>Overwrites a live record; keys that the text lacks keep their values. A damaged text throws and changes nothing.</summary>
    public static void ReadInto(string text, object live)
    {
        Read(text, live.GetType());
        target = live;
        try
        {
            Read(text, live.GetType());
        }
        finally
        {
            target = null;
        }
    }

    internal static object? Take(Type type)
    {
        var target = Json.target;
        if (target?.GetType() != type)
            return null;
        Json.target = null;
        return target;
    }
}
