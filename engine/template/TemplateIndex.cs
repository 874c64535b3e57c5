namespace Engine;

/// <summary>All template files by what they call themselves.</summary>
sealed class TemplateIndex
{
    readonly Dictionary<string, TemplateFile> byPlace = [];
    readonly Dictionary<(string Kind, string Key), TemplateFile> byKey = [];
    readonly Dictionary<string, TemplateFile> singletons = [];

    public List<TemplateFile> Styles { get; } = [];
    public List<Fault> Faults { get; } = [];
    public IEnumerable<TemplateFile> Files => byPlace.Values;

    /// <summary>Reads the heads of all files; those that an older index knows unchanged are taken over.</summary>
    public static TemplateIndex Scan(IEnumerable<string> folders, TemplateIndex? older = null)
    {
        var index = new TemplateIndex();
        var files = new List<TemplateFile>();
        foreach (var folder in folders)
        {
            var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
            if (!Directory.Exists(root))
                continue;
            foreach (var info in Find(new(root)))
            {
                var shown = $"{Path.GetFileName(root)}/{Path.GetRelativePath(root, info.FullName).Replace('\\', '/')}";
                files.Add(
                    older?.byPlace.GetValueOrDefault(info.FullName) is { } known && known.Saved == info.LastWriteTimeUtc
                        ? known
                        : new(info.FullName, shown, info.LastWriteTimeUtc)
                );
            }
        }
        Parallel.ForEach(files.Where(f => f.Kind.Length == 0 && f.Broken == null), static f => f.ReadHead());
        files.Sort(static (a, b) => string.CompareOrdinal(a.Shown, b.Shown));
        foreach (var file in files)
            index.Add(file);
        return index;
    }

    static IEnumerable<FileInfo> Find(DirectoryInfo folder)
    {
        foreach (var file in folder.EnumerateFiles("*.xml"))
            yield return file;
        foreach (var below in folder.EnumerateDirectories())
            if (below.Name is not ("bin" or "obj"))
                foreach (var file in Find(below))
                    yield return file;
    }

    void Add(TemplateFile file)
    {
        byPlace[file.Full] = file;
        if (file.Broken is { } fault)
            Faults.Add(fault);
        if (file.Kind == "styles")
            Styles.Add(file);
        else if (file.Key.Length > 0 && !byKey.TryAdd((file.Kind, file.Key), file))
            Faults.Add(new(new(file.Shown, 1, 1), $"\"{file.Key}\" is in {byKey[(file.Kind, file.Key)].Shown} already"));
        if (file.Singleton is { } type)
            singletons.TryAdd(type[(type.LastIndexOf('.') + 1)..], file);
    }

    public bool Knows(TemplateFile file) => byPlace.GetValueOrDefault(file.Full) == file;

    public TemplateFile? Get(string kind, string key) => byKey.GetValueOrDefault((kind, key));

    public TemplateFile? ForSingleton(Type type) =>
        singletons.TryGetValue(type.Name, out var file) && ComponentTypes.IsCalled(type.FullName!, file.Singleton) ? file : null;
}
