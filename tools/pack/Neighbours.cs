namespace Pack;

/// <summary>
/// Other checkouts of this repository on the same machine: what they have made of the same sources is copied, as packing
/// all of it takes minutes.
/// </summary>
sealed class Neighbours
{
    readonly Dictionary<string, string> files = [];

    public Neighbours(string root)
    {
        foreach (var content in Checkouts(root).Select(folder => Path.Combine(folder, ".build", "content")))
        {
            var list = new FileInfo(Path.Combine(content, "keys"));
            if (!list.Exists)
                continue;
            foreach (var line in File.ReadLines(list.FullName).Where(line => line.Length > 33))
            {
                // A file that is newer than the list may already have been made of something else.
                var file = new FileInfo(Path.Combine(content, line[33..]));
                if (file.Exists && file.LastWriteTimeUtc <= list.LastWriteTimeUtc)
                    files.TryAdd(line, file.FullName);
            }
        }
    }

    /// <summary>The path of a file that was made with this key, or null.</summary>
    public string? Find(string key, string file) => files.GetValueOrDefault($"{key} {file}");

    static IEnumerable<string> Checkouts(string root)
    {
        var git = Path.Combine(root, ".git");
        // Beside the main checkout this is a file that names its own folder in there.
        if (File.Exists(git))
            git = Path.GetFullPath(Path.Combine(root, File.ReadAllText(git)["gitdir:".Length..].Trim(), "..", ".."));
        if (!Directory.Exists(git))
            return [];
        var others = Path.Combine(git, "worktrees");
        return
        [
            Path.GetDirectoryName(git)!,
            .. (Directory.Exists(others) ? Directory.GetDirectories(others) : [])
                .Select(folder => Path.Combine(folder, "gitdir"))
                .Where(File.Exists)
                .Select(file => Path.GetDirectoryName(File.ReadAllText(file).Trim())!),
        ];
    }
}
