namespace GameServer;

/// <summary>How the master tables travel, as their records say.</summary>
static class MasterKeys
{
    static readonly Dictionary<string, Type> types = MasterTables.Types.ToDictionary(table => table.Key, table => table.Table);

    public static IEnumerable<string> All => types.Keys;

    /// <summary>Cut into sections by the rows' "sec", so that a client fetches only what changed.</summary>
    public static bool IsPaged(string key) => types[key].BaseType!.GetGenericTypeDefinition() == typeof(PagedTable<>);

    /// <summary>The field that holds the table's rows.</summary>
    public static string RowsOf(string key) =>
        types[key]
            .GetFields()
            .First(field => field.FieldType.GetElementType() == types[key].BaseType!.GenericTypeArguments[0])
            .Name;
}
