namespace GameServer;

using Microsoft.Data.Sqlite;

/// <summary>A connection to the accounts file, with each statement prepared once.</summary>
sealed class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> statements = [];

    public const string FileName = "server.db";

    /// <summary>For so long another program, such as a backup, may hold the file.</summary>
    const int SecondsForOthers = 5;

    /// <summary>Opens the connection that writes, and makes the file when it is missing.</summary>
    public static Database Open(string folder) =>
        Open(
            Path.Combine(folder, FileName),
            "PRAGMA journal_mode = WAL",
            "PRAGMA synchronous = FULL",
            // Else the file and all later copies go on holding what a deleted player had told.
            "PRAGMA secure_delete = ON"
        );

    /// <summary>Opens one of the connections that only read.</summary>
    public static Database OpenReader(string folder) => OpenFile(Path.Combine(folder, FileName));

    /// <summary>Opens any accounts file for reading.</summary>
    public static Database OpenFile(string file) => Open(file, "PRAGMA query_only = ON");

    /// <summary>Opens a copy to change it. It becomes a single file, without a journal beside it.</summary>
    public static Database OpenCopy(string file) => Open(file, "PRAGMA journal_mode = DELETE");

    static Database Open(string file, params string[] firstStatements)
    {
        var database = new Database(file);
        try
        {
            database.connection.Open();
            // Else a full folder for temporary files would pass for a full disk, and nobody could sign in.
            database.Run("PRAGMA temp_store = MEMORY");
            foreach (var statement in firstStatements)
                database.Run(statement);
            return database;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    Database(string file) =>
        connection = new(
            new SqliteConnectionStringBuilder
            {
                DataSource = file,
                Pooling = false,
                DefaultTimeout = SecondsForOthers,
            }.ToString()
        );

    /// <summary>Writes all that this connection sees into a new file.</summary>
    public void CopyTo(string file)
    {
        using var copy = Open(file, firstStatements: []);
        connection.BackupDatabase(copy.connection);
    }

    /// <summary>Runs a statement; values stand in it as $1, $2…</summary>
    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    public T? One<T>(string sql, params ReadOnlySpan<object?> values)
    {
        var value = Prepare(sql, values).ExecuteScalar();
        if (value is null or DBNull)
            return default;
        return value is T same ? same : (T)Convert.ChangeType(value, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T));
    }

    public List<T> All<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object?> values)
    {
        var rows = new List<T>();
        using var reader = Prepare(sql, values).ExecuteReader();
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!statements.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            statements[sql] = command;
            command.CommandText = sql;
        }
        command.Parameters.Clear();
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue("$" + (i + 1), values[i] ?? DBNull.Value);
        return command;
    }

    public void Dispose()
    {
        foreach (var command in statements.Values)
            command.Dispose();
        connection.Dispose();
    }
}
