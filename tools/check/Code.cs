namespace Check;

using System.Reflection;
using System.Text.RegularExpressions;
using Engine;

/// <summary>What the client's sources say about tags, awaited clips and singletons.</summary>
sealed partial class Code
{
    readonly List<(string File, string Text)> sources = [];

    public Code(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var path = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (!path.StartsWith("bin/") && !path.StartsWith("obj/"))
                sources.Add(($"{Path.GetFileName(folder)}/{path}", File.ReadAllText(file)));
        }
        foreach (var (file, text) in sources)
        foreach (Match match in AwaitedPlay().Matches(text))
            Awaited.TryAdd(match.Groups[1].Value, PlaceOf(file, text, match.Index));
    }

    /// <summary>Clips that a routine waits for, with the place of one that does.</summary>
    public Dictionary<string, Place> Awaited { get; } = [];

    [GeneratedRegex("""yield\s+return\s+[^;]*\.Play\(\s*"([^"]+)"\s*\)\s*;""")]
    private static partial Regex AwaitedPlay();

    [GeneratedRegex(
        """\b(LocalizeManager\.(?:Get|Format|FormatPlural)|Assets\.Sprite|AudioClip\.Find|Templates\.(?:Make|MakeLoose|Load<[^>]+>|Prepare))\(\s*"([^"]+)"\s*[,)]"""
    )]
    private static partial Regex Asked();

    /// <summary>Texts, pictures, sounds and templates that code names, written as a template would.</summary>
    public IEnumerable<(Type Type, string Text, Place Place)> Uses =>
        from source in sources
        from Match match in Asked().Matches(source.Text)
        let name = match.Groups[2].Value
        let place = PlaceOf(source.File, source.Text, match.Groups[2].Index)
        select match.Groups[1].Value[0] switch
        {
            'L' => (typeof(string), "@" + name, place),
            'T' => (typeof(string), "template:" + name, place),
            _ => (match.Groups[1].Value == "Assets.Sprite" ? typeof(Sprite) : typeof(AudioClip), name, place),
        };

    public bool Declares(string method) => sources.Exists(s => Regex.IsMatch(s.Text, $@"\bvoid\s+{Regex.Escape(method)}\("));

    public bool Names(string tag) => sources.Exists(s => s.Text.Contains($"\"{tag}\"", StringComparison.Ordinal));

    public Place PlaceOf(Type type)
    {
        var pattern = new Regex($@"\bclass\s+{Regex.Escape(type.Name)}\b");
        foreach (var (file, text) in sources)
            if (pattern.Match(text) is { Success: true } match)
                return PlaceOf(file, text, match.Index);
        return new(type.FullName!, 1, 1);
    }

    static Place PlaceOf(string file, string text, int index)
    {
        var before = text.AsSpan(0, index);
        return new(file, before.Count('\n') + 1, index - before.LastIndexOf('\n'));
    }

    /// <summary>Singletons with fields that only a template fills, but no template.</summary>
    public void CheckSingletons(Assembly assembly, HashSet<Type> inTemplates, List<Fault> faults)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (
                type.IsAbstract
                || !typeof(ISingleton).IsAssignableFrom(type)
                || !typeof(Component).IsAssignableFrom(type)
                || inTemplates.Contains(type)
            )
                continue;
            var bound = Fields
                .Of(type)
                .FirstOrDefault(static f =>
                    f.DeclaringType != typeof(Component)
                    && (typeof(Component).IsAssignableFrom(f.FieldType) || f.FieldType == typeof(Node))
                );
            if (bound != null)
                faults.Add(
                    new(PlaceOf(type), $"the singleton {type.Name} needs {bound.Name} from a template, but none is for it")
                );
        }
    }
}
