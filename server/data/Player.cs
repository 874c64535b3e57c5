using System.Text.Json;

namespace GameServer;

/// <summary>
/// One player's state during one call. Each kind of thing is a document read at first use; what differs afterwards
/// is written back by Save, so a handler simply changes what it got, and a refused call leaves no trace.
/// </summary>
sealed class Player(Database database, int id)
{
    public int Id => id;

    readonly Dictionary<Type, (object Part, byte[]? Stored)> parts = [];

    /// <summary>True once Save has written something.</summary>
    public bool Changed { get; private set; }

    public T Get<T>() where T : class, new()
    {
        if (parts.TryGetValue(typeof(T), out var known)) return (T)known.Part;
        var stored = database.One<byte[]>(
            "SELECT json FROM part WHERE player = $1 AND name = $2", id, typeof(T).Name);
        var part = stored == null ? new T() : JsonSerializer.Deserialize<T>(stored, Wire.Json)!;
        parts[typeof(T)] = (part, stored);
        return part;
    }

    /// <summary>A document this call has read, or null: what was not read has not changed.</summary>
    public T? Peek<T>() where T : class => parts.TryGetValue(typeof(T), out var known) ? (T)known.Part : null;

    /// <summary>Drops everything that was read: the account has gone.</summary>
    public void Forget() => parts.Clear();

    /// <summary>Whether a document differs from what was read.</summary>
    public bool HasChanged => parts.Any(part => Write(part.Key, part.Value) != null);

    public void Save()
    {
        foreach (var (type, part) in parts)
        {
            if (Write(type, part) is not { } now) continue;
            database.Run("INSERT OR REPLACE INTO part VALUES ($1, $2, $3)", id, type.Name, now);
            Changed = true;
        }
    }

    /// <summary>The document's new text, or null when it is the old one.</summary>
    static byte[]? Write(Type type, (object Part, byte[]? Stored) part)
    {
        var now = JsonSerializer.SerializeToUtf8Bytes(part.Part, type, Wire.Json);
        return part.Stored != null && now.AsSpan().SequenceEqual(part.Stored) ? null : now;
    }
}
