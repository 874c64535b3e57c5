using Engine;

namespace Pack;

/// <summary>How one package is made. The version counts up when <paramref name="Build"/> makes something else of the same files.</summary>
sealed record Recipe(string Name, int Version, IReadOnlyList<string> Sources, Action<PackageWriter, Source> Build);

/// <summary>The content folder as recipes see it.</summary>
sealed class Source(string root)
{
    public string Root => root;
    public string Text(string path) => File.ReadAllText(Path.Combine(root, path));
    public byte[] Bytes(string path) => File.ReadAllBytes(Path.Combine(root, path));

    /// <summary>Paths of a folder's files, with forward slashes, in a fixed order.</summary>
    public string[] Files(string folder, string pattern = "*")
    {
        string full = Path.Combine(root, folder);
        if (!Directory.Exists(full)) return [];
        string[] files = [.. Directory.GetFiles(full, pattern, SearchOption.AllDirectories).Select(f => Path.GetRelativePath(root, f).Replace('\\', '/'))];
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }
}
