namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Finds the field that an attribute means: font-size is fontSize, and a private one may begin with an underscore.</summary>
static class FieldNames
{
    static readonly ConcurrentDictionary<Type, Dictionary<string, FieldInfo>> all = new();

    public static FieldInfo? Find(Type type, string attribute) => Of(type).GetValueOrDefault(attribute);

    static Dictionary<string, FieldInfo> Of(Type type) => all.GetOrAdd(type, static t =>
        {
            var map = new Dictionary<string, FieldInfo>();
            var fields = Fields.Of(t);
            // The class's own fields come first: they win over those of its base.
            foreach (var field in fields)
                map.TryAdd(field.Name, field);
            foreach (var field in fields)
            {
                var plain = field.Name.TrimStart('_');
                if (plain.Length == 0)
                    continue;
                plain = char.ToLowerInvariant(plain[0]) + plain[1..];
                map.TryAdd(plain, field);
                map.TryAdd(Kebab(plain), field);
            }
            return map;
        });

    public static string Kebab(string name)
    {
        var text = new System.Text.StringBuilder(name.Length + 4);
        foreach (var letter in name)
        {
            if (char.IsUpper(letter))
                text.Append('-');
            text.Append(char.ToLowerInvariant(letter));
        }
        return text.ToString();
    }

    /// <summary>The type of a list's or array's entries; null for anything else.</summary>
    public static Type? EntryOf(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
    }
}
