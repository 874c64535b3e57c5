namespace GameServer;

/// <summary>Lets only one game or server at a time use a data folder: two would mix two truths.</summary>
public static class FolderClaim
{
    const int LockedOnLinux = 11,
        LockedOnMac = 35,
        LockedOnWindows = 32;

    /// <summary>Holds until it is disposed, or until the program ends in whatever way.</summary>
    /// <exception cref="StorageException">Another one has the folder, or it cannot be written.</exception>
    public static IDisposable Take(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            CloseToStrangers(folder);
            return new FileStream(
                Path.Combine(folder, "server.lock"),
                FileMode.OpenOrCreate,
                FileAccess.ReadWrite,
                FileShare.None
            );
        }
        catch (IOException taken) when ((taken.HResult & 0xFFFF) is LockedOnLinux or LockedOnMac or LockedOnWindows)
        {
            throw new StorageException(StorageTrouble.InUse, $"another game or server uses the folder {folder}", taken);
        }
        catch (Exception failure) when (StorageException.From(failure, folder) is { } trouble)
        {
            throw trouble;
        }
    }

    /// <summary>Whoever can read the accounts can take them over.</summary>
    static void CloseToStrangers(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode Strangers = UnixFileMode.OtherRead | UnixFileMode.OtherWrite | UnixFileMode.OtherExecute;
        try
        {
            File.SetUnixFileMode(folder, File.GetUnixFileMode(folder) & ~Strangers);
        }
        // Some drives know no rights, and a folder may be somebody else's.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
