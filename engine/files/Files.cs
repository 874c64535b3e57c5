namespace Engine;

/// <summary>The folder for everything that the program keeps, and writing that never leaves half a file.</summary>
public static class Files
{
    /// <summary>Ending of files that are still being written.</summary>
    public const string Unfinished = ".tmp";

    static string? persistent;

    /// <summary>Folder for everything that is kept between starts.</summary>
    public static string Persistent => persistent ?? throw new InvalidOperationException("Call Files.Start first.");

    /// <summary>Sets the folder. Without one it lies in the system's data folder, named after the program.</summary>
    public static void Start(string programName, string? persistentFolder = null)
    {
        persistentFolder ??= Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            programName
        );
        persistent = Path.GetFullPath(persistentFolder);
        Directory.CreateDirectory(persistent);
        Preferences.Forget();
        broken.Clear();
    }

    /// <summary>The nearest folder that fits: the program's own or one above it.</summary>
    public static string? FolderAbove(Func<string, bool> fits)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (fits(folder.FullName))
                return folder.FullName;
        return null;
    }

    /// <summary>Joins a folder with a name that comes from data. A name that would leave the folder is an IOException.</summary>
    public static string Inside(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        // A backslash separates on one system and is a plain letter on others: treat it alike everywhere.
        var path = name.Contains('\0') ? "" : Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        if (!path.StartsWith(root, StringComparison.Ordinal) || path.Length == root.Length)
            throw new IOException($"\"{name}\" does not name a file inside its folder.");
        return path;
    }

    /// <summary>Writes the whole file or leaves the old one: aside first, onto the disk, then renamed.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content) => Write(path, content, null);

    /// <summary>Like <see cref="Write(string, ReadOnlySpan{byte})"/>, and no other user of the machine can read the file.</summary>
    public static void WritePrivate(string path, ReadOnlySpan<byte> content) =>
        Write(path, content, OperatingSystem.IsWindows() ? null : UnixFileMode.UserRead | UnixFileMode.UserWrite);

    static void Write(string path, ReadOnlySpan<byte> content, UnixFileMode? mode)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var aside = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        // Windows refuses even a null here.
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = mode;
        try
        {
            using (var file = new FileStream(aside, options))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            Replace(path, aside);
        }
        catch
        {
            Delete(aside);
            throw;
        }
    }

    /// <summary>
    /// Puts a finished file in the place of another. Windows lets nobody do so while a virus scanner or a cloud folder has one of
    /// them open, which takes a moment.
    /// </summary>
    public static void Replace(string path, string finished)
    {
        const int mostTries = 20,
            millisecondsBetweenTries = 50;
        for (var tries = 1; ; tries++)
            try
            {
                File.Move(finished, path, overwrite: true);
                return;
            }
            catch (Exception e) when (tries < mostTries && e is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(millisecondsBetweenTries);
            }
    }

    /// <summary>Takes away what writers left aside when they were killed. A young file may still be at work.</summary>
    public static void RemoveUnfinished()
    {
        foreach (
            var file in new DirectoryInfo(Persistent).EnumerateFiles(
                "*" + Unfinished,
                new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }
            )
        )
            if (file.LastWriteTimeUtc < TimeProvider.System.GetUtcNow().AddMinutes(-10))
                Delete(file.FullName);
    }

    public static void WriteText(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Files that could not be read in this run: the player ought to be told.</summary>
    public static IReadOnlyCollection<string> Broken => broken.Keys.ToArray();
    static readonly System.Collections.Concurrent.ConcurrentDictionary<string, bool> broken = new();

    /// <summary>Nothing was lost with this file.</summary>
    public static void ForgetBroken(string path) => broken.TryRemove(path, out _);

    /// <summary>
    /// Reads a file through <paramref name="parse"/>. If it is missing the answer is the default value; if it cannot be
    /// parsed too, and the file is kept beside itself as ".broken" instead of being overwritten by the next save.
    /// </summary>
    public static T? Read<T>(string path, Func<byte[], T> parse)
    {
        if (!File.Exists(path))
            return default;
        var content = File.ReadAllBytes(path);
        try
        {
            return parse(content);
        }
        catch (Exception e)
        {
            File.Move(path, path + ".broken", overwrite: true);
            broken[path] = true;
            Log.Warn($"{path} cannot be read and was kept as .broken: {e.Message}");
            return default;
        }
    }

    /// <summary>Deletes a file if it is there and the system allows it.</summary>
    public static bool Delete(string path)
    {
        try
        {
            File.Delete(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
