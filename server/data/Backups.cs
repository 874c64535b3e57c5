namespace GameServer;

using System.Globalization;
using System.Text.Json;
using Microsoft.Data.Sqlite;

/// <summary>A copy of the accounts, and the server's time at which it was made.</summary>
public sealed record Backup(string File, DateTimeOffset Time);

/// <summary>Daily copies of the accounts file, and the way back to one of them.</summary>
public sealed class Backups(string folder)
{
    const int Kept = 5;

    string Accounts => Path.Combine(folder, Database.FileName);

    /// <summary>There is an accounts file, be it sound or not.</summary>
    public bool HasAccounts => File.Exists(Accounts);

    string Copies => Path.Combine(folder, "backups");

    IEnumerable<string> NewestFirst =>
        Directory.Exists(Copies) ? Directory.GetFiles(Copies, "server-*.db").OrderDescending(StringComparer.Ordinal) : [];

    string[] FoldersAside(string name) => Directory.Exists(folder) ? Directory.GetDirectories(folder, name + "-*") : [];

    /// <summary>The accounts that made room for others, the latest first.</summary>
    IEnumerable<string> Replaced =>
        FoldersAside("replaced")
            .Select(aside => Path.Combine(aside, Database.FileName))
            .Where(File.Exists)
            .OrderByDescending(File.GetLastWriteTimeUtc);

    /// <summary>
    /// The newest copy that is sound and has a player, or null. Replaced accounts belong to another game, so they count only while
    /// nothing has come in their place.
    /// </summary>
    public Backup? FindLatest() =>
        (HasAccounts || NewestFirst.Any() ? NewestFirst : Replaced)
            .Where(copy => PlayerIn(copy) != null)
            .Select(ReadIfSound)
            .FirstOrDefault(copy => copy != null);

    /// <summary>
    /// Each account that the player gave up, for a new game or for one from elsewhere, as it was last; the latest first. An earlier
    /// state of it comes along if it had got further: an old transfer file may have been taken twice.
    /// </summary>
    public IReadOnlyList<Backup> FindGivenUp()
    {
        var found = new List<Backup>();
        // By the points that make a player's level: they only grow.
        var furthest = new Dictionary<string, int>();
        var files = FoldersAside("damaged")
            .Concat(FoldersAside("replaced"))
            .SelectMany(aside => Directory.GetFiles(aside, "server*.db", SearchOption.AllDirectories))
            .OrderByDescending(File.GetLastWriteTimeUtc);
        foreach (var file in files)
            // Where a game never began, nobody has a name.
            if (
                TryRead(file, OwnerOf) is { name: not "" } owner
                && owner.rp > furthest.GetValueOrDefault(owner.friend_code, -1)
                && ReadIfSound(file) is { } copy
            )
            {
                found.Add(copy);
                furthest[owner.friend_code] = owner.rp;
            }
        return found;
    }

    /// <summary>Of several players, whoever got furthest; null if nobody plays there.</summary>
    static User? OwnerOf(Database accounts) =>
        GameServer.Accounts.RealPlayers(accounts).Select(id => new Player(accounts, id).Look<User>()).MaxBy(user => user.rp);

    /// <summary>The friend code of whoever plays there; null if nobody does.</summary>
    static string? PlayerIn(Database accounts) =>
        accounts.One<string>($"SELECT friend_code FROM player WHERE {GameServer.Accounts.IsReal}");

    /// <summary>Null also if the file cannot be read.</summary>
    static string? PlayerIn(string file) => TryRead(file, PlayerIn);

    static T? TryRead<T>(string file, Func<Database, T?> read)
    {
        try
        {
            using var accounts = Database.OpenFile(file);
            return read(accounts);
        }
        catch (Exception failure) when (failure is SqliteException or StorageException)
        {
            return default;
        }
    }

    static Backup? ReadIfSound(string file) => TryRead(file, copy => Read(copy, file));

    /// <summary>Fails if the copy is not sound.</summary>
    static Backup Read(Database copy, string file)
    {
        Verify(copy);
        return new(file, TimeOf(copy));
    }

    static DateTimeOffset TimeOf(Database accounts) =>
        new(accounts.One<long>("SELECT value FROM fact WHERE name = 'time'"), TimeSpan.Zero);

    /// <summary>Puts the damaged accounts aside and the copy in their place. No server may run on the folder.</summary>
    public void Restore(Backup backup)
    {
        var restored = Unpack(backup);
        var aside = SetAside("damaged");
        // They are of a time that has now never been, and would be offered before all copies to come.
        foreach (var later in NewestFirst.TakeWhile(file => file != backup.File).ToArray())
            File.Move(later, Path.Combine(aside, Path.GetFileName(later)));
        File.Move(restored, Accounts);
    }

    string Unpack(Backup backup)
    {
        var restored = Accounts + ".restored";
        try
        {
            File.Delete(restored);
            using var copy = Database.OpenFile(backup.File);
            copy.CopyTo(restored);
            return restored;
        }
        catch (Exception failure) when (StorageException.From(failure, folder) is { } trouble)
        {
            // A part of it would take what room is left.
            File.Delete(restored);
            throw trouble;
        }
    }

    /// <summary>Puts the damaged accounts aside, and all copies too, which would be overwritten or offered again.</summary>
    public void BeginAnew()
    {
        var aside = SetAside("damaged");
        MoveCopies(aside);
        foreach (var replaced in FoldersAside("replaced"))
            Directory.Move(replaced, Path.Combine(aside, Path.GetFileName(replaced)));
    }

    /// <summary>Goes back to what was given up; the present account is kept and returned, as by <see cref="Replace(ArrivedAccount)"/>.</summary>
    public Backup Return(Backup givenUp) => Replace(Unpack(givenUp));

    /// <summary>
    /// Puts an account that has come by a transfer file in the place of the present one, which is kept aside with its copies
    /// and returned, should the new one not open. At every moment one of the two is in place.
    /// </summary>
    public Backup Replace(ArrivedAccount account) => Replace(account.File);

    Backup Replace(string accounts)
    {
        // A journal that stayed behind would be taken for that of the new file.
        Database.OpenCopy(Accounts).Dispose();
        var aside = MakeFolder("replaced");
        var kept = Path.Combine(aside, Database.FileName);
        File.Copy(Accounts, kept);
        using var old = Database.OpenFile(kept);
        var backup = Read(old, kept);
        MoveCopies(aside);
        File.Move(accounts, Accounts, overwrite: true);
        return backup;
    }

    void MoveCopies(string aside)
    {
        if (Directory.Exists(Copies))
            Directory.Move(Copies, Path.Combine(aside, "backups"));
    }

    /// <summary>An accounts file that has vanished must not be taken for a first start.</summary>
    /// <param name="isExpected">Somebody has played here, although there is no copy.</param>
    internal void ThrowIfAccountsAreGone(bool isExpected)
    {
        if ((isExpected || NewestFirst.Concat(Replaced).Any()) && new FileInfo(Accounts) is not { Exists: true, Length: > 0 })
            throw StorageException.Damaged(folder, $"{Accounts} is empty or gone");
    }

    /// <summary>
    /// A copy is never ahead of its accounts, unless these have lost their journal, as in a crash or a copy by hand, or a cloud folder
    /// has brought an older file back. The next copy of the day would then take the place of the only one that has the rest.
    /// </summary>
    internal void ThrowIfCopyIsAhead(Database accounts)
    {
        var player = PlayerIn(accounts);
        if (FindLatest() is { } copy && (player == null || player == PlayerIn(copy.File) && copy.Time > TimeOf(accounts)))
            throw StorageException.Damaged(folder, $"{Accounts} is older than its copy");
    }

    /// <summary>Replaces the copy of the day, unless the accounts are damaged, and removes the oldest ones.</summary>
    internal void Save(Database reader, DateTimeOffset now)
    {
        Verify(reader);
        Copy(reader, $"server-{now.UtcDateTime.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)}.db");
        foreach (var old in NewestFirst.Skip(Kept))
            File.Delete(old);
    }

    /// <summary>Keeps the accounts as an older version left them, should a step of <see cref="Schema"/> turn out wrong. Nothing removes it.</summary>
    internal void SaveBeforeUpdate(Database database, int stepsDone) => Copy(database, $"before-step-{stepsDone + 1}.db");

    void Copy(Database database, string name)
    {
        Directory.CreateDirectory(Copies);
        var unfinished = Path.Combine(Copies, "unfinished");
        File.Delete(unfinished);
        database.CopyTo(unfinished);
        File.Move(unfinished, Path.Combine(Copies, name), overwrite: true);
    }

    /// <summary>Reads every page and every document of every player.</summary>
    internal static void Verify(Database database)
    {
        if (database.One<string>("PRAGMA integrity_check(1)") is var finding and not "ok")
            throw new StorageException(StorageTrouble.Damaged, $"the accounts are damaged: {finding?.Split('\n')[^1]}");
        // Each is let go before the next: together they would take as much memory as the file has.
        database.All("SELECT name, CAST(json AS BLOB) FROM part", row =>
        {
            Verify(row.GetString(0), row.GetFieldValue<byte[]>(1));
            return true;
        });
    }

    static void Verify(string name, byte[] json)
    {
        Player.Parse(json, typeof(Player).Assembly.GetType($"{nameof(GameServer)}.{name}") ?? typeof(JsonElement));
        if (HasNullInList(json))
            throw new StorageException(StorageTrouble.Damaged, $"a stored {name} has a gap in a list");
    }

    /// <summary>The parser takes it, and whoever goes through the list would fail.</summary>
    static bool HasNullInList(byte[] json)
    {
        var reader = new Utf8JsonReader(json);
        for (var last = JsonTokenType.None; reader.Read(); last = reader.TokenType)
            if (reader.TokenType == JsonTokenType.Null && last != JsonTokenType.PropertyName)
                return true;
        return false;
    }

    /// <summary>Moves the accounts file with its journal into a new folder, and returns that.</summary>
    string SetAside(string name)
    {
        var aside = MakeFolder(name);
        foreach (var file in new[] { Accounts, Accounts + "-wal", Accounts + "-shm" }.Where(File.Exists))
            File.Move(file, Path.Combine(aside, Path.GetFileName(file)));
        return aside;
    }

    string MakeFolder(string name)
    {
        var made = Enumerable
            .Range(1, int.MaxValue)
            .Select(no => Path.Combine(folder, $"{name}-{no}"))
            .First(path => !Path.Exists(path));
        Directory.CreateDirectory(made);
        return made;
    }
}
