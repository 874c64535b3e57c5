namespace Pack.Tables;

using System.Text.Json;
using KITRA.Network.Api;

/// <summary>Rows are written as loose records, so a slip in a column's name would compile, and the game would read nothing there.</summary>
static class Columns
{
    static readonly Dictionary<string, Type> tables = MasterTables.Types.ToDictionary(entry => entry.Key, entry => entry.Table);

    /// <summary>How the server dates events; it sends none of that on.</summary>
    static readonly string[] ofServer = ["yearly", "birthday"];

    /// <summary>Refuses a column, in the rows or in records within them, that the game's own class for them does not have.</summary>
    public static void Check(string table, string list, JsonElement rows) =>
        Compare(TypeOf(tables[table], list, table), rows, $"{table}.{list}");

    static void Compare(Type type, JsonElement value, string place)
    {
        // A text is written in all languages and read in one.
        if (type == typeof(string))
            return;
        if (value.ValueKind == JsonValueKind.Array)
            foreach (var item in value.EnumerateArray())
                Compare(type.GetElementType() ?? type.GenericTypeArguments[0], item, place);
        else if (value.ValueKind == JsonValueKind.Object)
            foreach (var column in value.EnumerateObject().Where(column => !ofServer.Contains(column.Name)))
                Compare(TypeOf(type, column.Name, place), column.Value, $"{place}.{column.Name}");
    }

    static Type TypeOf(Type type, string column, string place) =>
        type.GetField(column)?.FieldType
        ?? throw new InvalidDataException($"tools/pack/tables writes \"{column}\" into {place}, which has no such column");
}
