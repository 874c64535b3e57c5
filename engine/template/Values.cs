namespace Engine;

using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

/// <summary>Reads attribute texts as the types of fields.</summary>
static class Values
{
    static readonly char[] blanks = [' ', '\t', '\n', '\r'];
    static readonly ConcurrentDictionary<Type, Func<string, object?>> assets = new();

    /// <summary>Fields of this type are looked up by path, anew for each copy.</summary>
    public static void Assets(Type type, Func<string, object?> find) => assets[type] = find;

    public static bool IsAsset(Type type) => assets.ContainsKey(type);

    public static string[] Split(string text) => text.Split(blanks, StringSplitOptions.RemoveEmptyEntries);

    public static bool Number(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    /// <summary>Reads one number for each place; a single one counts for all.</summary>
    public static bool Numbers(string text, Span<float> into)
    {
        var parts = Split(text);
        if (parts.Length != into.Length && parts.Length != 1)
            return false;
        for (var i = 0; i < into.Length; i++)
            if (!Number(parts[parts.Length == 1 ? 0 : i], out into[i]))
                return false;
        return true;
    }

    /// <summary>The value, or null if the text does not fit the type.</summary>
    public static Source? Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (assets.TryGetValue(type, out var find))
            return text.Length == 0 ? new Constant(null) : new Asset(find, text);
        if (type == typeof(string))
        {
            if (text.StartsWith("template:", StringComparison.Ordinal))
                return new Constant(text[9..]);
            return text.StartsWith('@') ? new TextKey(text) : new Constant(text);
        }
        if (FieldNames.EntryOf(type) is { } entry)
        {
            var list = new ListSource(type, entry);
            foreach (var part in Split(text))
            {
                if (Parse(entry, part) is not { } item)
                    return null;
                list.Items.Add(item);
            }
            return list;
        }
        return Plain(type, text) is { } value ? new Constant(value) : null;
    }

    static object? Plain(Type type, string text)
    {
        if (type.IsEnum)
            return
                Enum.TryParse(type, string.Join(',', Split(text)).Replace("-", ""), true, out var member)
                && !char.IsDigit(text[0])
                ? member
                : null;
        if (type == typeof(Color))
            return Color.TryParse(text, out var color) ? color : null;
        if (type == typeof(Type))
            return ComponentTypes.Find(text, out _);
        switch (Type.GetTypeCode(type))
        {
            case TypeCode.Boolean:
                return text switch
                {
                    "true" or "1" => true,
                    "false" or "0" => false,
                    _ => null,
                };
            case TypeCode.Single:
                return Number(text, out var single) ? single : null;
            case TypeCode.Double:
                return Number(text, out var both) ? (double)both : null;
            case TypeCode.Char:
                return text.Length == 1 ? text[0] : null;
            case not TypeCode.Object:
                try
                {
                    return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
                }
                catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
                {
                    return null;
                }
        }
        return type.IsValueType ? Measures(type, text) : null;
    }

    /// <summary>Vectors, rectangles, margins: whatever a constructor makes from numbers.</summary>
    static object? Measures(Type type, string text)
    {
        var parts = Split(text);
        ConstructorInfo? fitting = null;
        foreach (var maker in type.GetConstructors())
        {
            var parameters = maker.GetParameters();
            if (
                parameters.Length == 0
                || !parameters.All(static p => p.ParameterType == typeof(float) || p.ParameterType == typeof(int))
            )
                continue;
            if (parameters.Length == parts.Length)
            {
                fitting = maker;
                break;
            }
            if (parts.Length == 1 && parameters.Length > (fitting?.GetParameters().Length ?? 0))
                fitting = maker;
        }
        if (fitting == null)
            return null;
        var wanted = fitting.GetParameters();
        var values = new object[wanted.Length];
        for (var i = 0; i < values.Length; i++)
        {
            if (!Number(parts[parts.Length == 1 ? 0 : i], out var number))
                return null;
            values[i] = wanted[i].ParameterType == typeof(int) ? (int)number : number;
        }
        return fitting.Invoke(values);
    }

    public static bool Pair(string text, out Vector2 pair)
    {
        Span<float> two = stackalloc float[2];
        var ok = Numbers(text, two);
        pair = new(two[0], two[1]);
        return ok;
    }
}
