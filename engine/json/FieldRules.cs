namespace Engine;

using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

/// <summary>What of a record travels: its fields, base class first, in written order.</summary>
static class FieldRules
{
    public static void Apply(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object)
            return;
        if (info.CreateObject is { } create)
            info.CreateObject = () => Json.Take(info.Type) ?? create();

        var fields = info
            .Properties.Where(p => p.AttributeProvider is FieldInfo f && !IsMap(f.FieldType))
            .OrderBy(p => Depth(((FieldInfo)p.AttributeProvider!).DeclaringType!))
            .ThenBy(p => ((FieldInfo)p.AttributeProvider!).MetadataToken)
            .ToList();
        info.Properties.Clear();
        foreach (var field in fields)
        {
            if (!field.PropertyType.IsValueType)
                HideNulls(field);
            info.Properties.Add(field);
        }
    }

    static bool IsMap(Type type) => typeof(IDictionary).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type);

    static int Depth(Type type) => type.BaseType is { } parent ? Depth(parent) + 1 : 0;

    // A peer that knows no null gets the empty value, and a null from it counts as an absent key or row.
    static void HideNulls(JsonPropertyInfo field)
    {
        var get = field.Get;
        var set = field.Set;
        var type = field.PropertyType;
        if (get != null)
            field.Get = record => get(record) ?? Empty(type);
        if (set != null)
            field.Set = (record, value) =>
            {
                if (value != null)
                    set(record, WithoutNulls(value));
            };
    }

    static object WithoutNulls(object value)
    {
        if (value is not object?[] rows || value is string[] || Array.IndexOf(rows, null) < 0)
            return value;
        var left = rows.Where(row => row != null).ToArray();
        var typed = Array.CreateInstance(value.GetType().GetElementType()!, left.Length);
        left.CopyTo(typed, 0);
        return typed;
    }

    static object Empty(Type type) =>
        type == typeof(string) ? ""
        : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
        : typeof(IEnumerable).IsAssignableFrom(type) ? Activator.CreateInstance(type)!
        : RuntimeHelpers.GetUninitializedObject(type);
}

/// <summary>A null inside a list of texts is written as an empty text.</summary>
sealed class TextConverter : JsonConverter<string>
{
    public override bool HandleNull => true;

    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString();

    public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value ?? "");
}

/// <summary>Dates travel as text in the form that the peer knows, which is up to the record.</summary>
sealed class DateConverter : JsonConverter<DateTime>
{
    public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => throw Refusal();

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => throw Refusal();

    static NotSupportedException Refusal() => new("A DateTime cannot be stored or sent: keep it as text.");
}
