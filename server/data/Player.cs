namespace GameServer;

using System.Text.Json;

/// <summary>
/// One player's state during one call. Each kind of thing is a document read at first use; what differs afterwards
/// is written back by Save, so a handler simply changes what it got, and a refused call leaves no trace.
/// </summary>
sealed class Player(Database database, int id)
{
    public int Id => id;

    public DateTimeOffset Created => new(database.One<long>("SELECT created FROM player WHERE id = $1", id), TimeSpan.Zero);

    readonly Dictionary<Type, (object Part, byte[]? Stored)> parts = [],
        looked = [];

    /// <summary>Save has found changes and stored them.</summary>
    public bool HasStored { get; private set; }

    public T Get<T>()
        where T : class, new()
    {
        if (!parts.TryGetValue(typeof(T), out var known))
        {
            known = looked.Remove(typeof(T), out var seen) ? seen : Read<T>();
            parts[typeof(T)] = known;
        }
        return (T)known.Part;
    }

    /// <summary>A document for those who change nothing in it: it is not held against the stored one afterwards.</summary>
    public T Look<T>()
        where T : class, new()
    {
        if (!parts.TryGetValue(typeof(T), out var known) && !looked.TryGetValue(typeof(T), out known))
        {
            known = Read<T>();
            looked[typeof(T)] = known;
        }
        return (T)known.Part;
    }

    (object Part, byte[]? Stored) Read<T>()
        where T : class, new()
    {
        var stored = database.One<byte[]>(
            "SELECT CAST(json AS BLOB) FROM part WHERE player = $1 AND name = $2",
            id,
            typeof(T).Name
        );
        return (stored == null ? new T() : Parse(stored, typeof(T)), stored);
    }

    /// <summary>Reads a stored document; one that cannot be read means that the accounts are damaged.</summary>
    public static object Parse(byte[] json, Type type)
    {
        try
        {
            return JsonSerializer.Deserialize(json, type, Wire.Json) ?? throw new JsonException("it is null");
        }
        catch (JsonException failure)
        {
            throw new StorageException(StorageTrouble.Damaged, $"a stored {type.Name} cannot be read", failure);
        }
    }

    /// <summary>A document this call has read, or null: what was not read has not changed.</summary>
    public T? Peek<T>()
        where T : class => parts.TryGetValue(typeof(T), out var known) ? (T)known.Part : null;

    /// <summary>A document that this call has changed, or null.</summary>
    public T? Changed<T>()
        where T : class => parts.TryGetValue(typeof(T), out var known) && Differs(typeof(T), known, out _) ? (T)known.Part : null;

    /// <summary>Drops everything that was read: the account has gone.</summary>
    public void Forget() => parts.Clear();

    /// <summary>A document differs from what was read, and Save would store it.</summary>
    public bool HasChanged
    {
        get
        {
            foreach (var (type, part) in parts)
                if (Differs(type, part, out _))
                    return true;
            return false;
        }
    }

    public void Save()
    {
        foreach (var (type, part) in parts)
        {
            if (Differs(type, part, out var now))
            {
                database.Run("INSERT OR REPLACE INTO part VALUES ($1, $2, $3)", id, type.Name, now.ToArray());
                HasStored = true;
            }
        }
    }

    /// <summary>Writes the document down as it is now; true when it was another before.</summary>
    static bool Differs(Type type, (object Part, byte[]? Stored) part, out ReadOnlySpan<byte> now)
    {
        now = Wire.Write(writer => JsonSerializer.Serialize(writer, part.Part, type, Wire.Json));
        return part.Stored == null || !now.SequenceEqual(part.Stored);
    }
}
