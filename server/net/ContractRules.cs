namespace GameServer;

using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

/// <summary>Records that the client knows too are written and read as it does: only their fields travel, and a null counts as absent.</summary>
static class ContractRules
{
    const int LongestList = 1000;

    public static void Apply(JsonTypeInfo info)
    {
        if (info.Type.Assembly != typeof(ResponseBase).Assembly || info.Kind != JsonTypeInfoKind.Object)
            return;
        foreach (var property in info.Properties.Where(property => property.AttributeProvider is not FieldInfo).ToList())
            info.Properties.Remove(property);
        foreach (var field in info.Properties.Where(field => !field.PropertyType.IsValueType))
            if (field.Set is { } set)
                field.Set = (record, value) =>
                {
                    if (value != null)
                        set(record, value);
                };
    }

    /// <summary>Whoever calls may send anything: no null may stand in a list, and no list may be endless.</summary>
    public static void CheckLists(JsonTypeInfo info)
    {
        foreach (var field in info.Properties.Where(field => field.PropertyType.IsArray))
            if (field.Set is { } set)
                field.Set = (record, value) =>
                {
                    if (value is Array { Length: > LongestList } || value is object?[] rows && rows.Contains(null))
                        throw new JsonException($"{field.Name} is no list of records");
                    set(record, value);
                };
    }
}
