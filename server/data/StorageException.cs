namespace GameServer;

using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

/// <summary>What is wrong with a data folder.</summary>
public enum StorageTrouble
{
    Damaged,
    InUse,
    DiskFull,
    NotWritable,
    FromNewerGame,
}

/// <summary>The accounts cannot be read or written, for a reason that the owner of the machine can mend.</summary>
public sealed class StorageException(StorageTrouble trouble, string message, Exception? cause = null)
    : IOException(message, cause)
{
    const int NoSpaceOnUnix = 28,
        QuotaOnLinux = 122,
        DiskFullOnWindows = 0x70;

    public StorageTrouble Trouble => trouble;

    /// <summary>The trouble behind a failure of the file system or the database; null for any other failure.</summary>
    public static StorageException? From(Exception failure, string folder)
    {
        // Copying a database tells extended codes, whose lowest byte is the plain one.
        var code = (failure as SqliteException)?.SqliteErrorCode & 0xFF;
        return failure switch
        {
            StorageException known => known,
            SqliteException when code is SQLITE_CORRUPT or SQLITE_NOTADB => Damaged(
                folder,
                $"the accounts in {folder} are damaged",
                failure
            ),
            SqliteException when code is SQLITE_BUSY or SQLITE_LOCKED => new(
                StorageTrouble.InUse,
                $"another program uses the accounts in {folder}",
                failure
            ),
            SqliteException when code is SQLITE_FULL => Full(folder, failure),
            IOException when (failure.HResult & 0xFFFF) is NoSpaceOnUnix or QuotaOnLinux or DiskFullOnWindows => Full(
                folder,
                failure
            ),
            SqliteException when code is not (SQLITE_READONLY or SQLITE_CANTOPEN or SQLITE_IOERR or SQLITE_PERM) => null,
            SqliteException or IOException or UnauthorizedAccessException => HasRoom(folder)
                ? new(StorageTrouble.NotWritable, $"{folder} cannot be written", failure)
                : Full(folder, failure),
            _ => null,
        };
    }

    /// <summary>The accounts are damaged or gone. A full disk is named first: no copy can be read there, and none put in their place.</summary>
    internal static StorageException Damaged(string folder, string message, Exception? cause = null) =>
        HasRoom(folder) ? new(StorageTrouble.Damaged, message, cause) : Full(folder, cause);

    static StorageException Full(string folder, Exception? cause) =>
        new(StorageTrouble.DiskFull, $"the disk of {folder} is full", cause);

    /// <summary>SQLite reports a full disk as a plain I/O error in some places.</summary>
    static bool HasRoom(string folder) =>
        !Directory.Exists(folder) || new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace > 1 << 16;
}
