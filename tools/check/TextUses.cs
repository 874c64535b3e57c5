namespace Check;

using System.Text.RegularExpressions;
using Engine;

/// <summary>Tells which texts are asked for, by their whole key or by one that code puts together of a beginning and a rest.</summary>
sealed partial class TextUses
{
    static readonly string[] folders = ["client", "engine", "server", "contract", "tools/pack", "content/tables"];

    readonly List<string> sources = [];
    readonly HashSet<string> names = [],
        beginnings = [],
        endings = [];

    public TextUses(string root)
    {
        foreach (var folder in folders)
        foreach (var file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.*", SearchOption.AllDirectories))
            if (Path.GetExtension(file) is ".cs" or ".xml" or ".json" && !Built().IsMatch(file))
                Read(File.ReadAllText(file));
    }

    public IEnumerable<Fault> FindUnused(Dictionary<string, Place> keys) =>
        from key in keys
        where !IsAskedFor(key.Key)
        select new Fault(key.Value, $"nobody asks for the text {key.Key}");

    void Read(string source)
    {
        sources.Add(source);
        names.UnionWith(Name().Matches(source).Select(static match => match.Value));
        beginnings.UnionWith(Beginning().Matches(source).Select(static match => match.Value));
        endings.UnionWith(Ending().Matches(source).Select(static match => match.Value));
    }

    bool IsAskedFor(string key) =>
        names.Contains(key)
        || beginnings.Any(key.StartsWith)
        || endings.Any(ending => key.EndsWith(ending) && names.Contains(key[..^ending.Length]))
        // Keys may also be whole sentences.
        || sources.Exists(source => source.Contains($"\"{key}\""));

    [GeneratedRegex("""(?<=["@])[A-Z][A-Za-z0-9_]+(?=")""")]
    private static partial Regex Name();

    /// <summary>"SHOP_AGE_" + …, $"BIRTHDAY{month}"</summary>
    [GeneratedRegex("""(?<=["@])[A-Z][A-Z0-9_]{2,}(?:_(?=")|(?=\{))""")]
    private static partial Regex Beginning();

    /// <summary>… + "_TITLE", $"{key}_TEXT"</summary>
    [GeneratedRegex("""(?<=["}])_[A-Z0-9_]+(?=")""")]
    private static partial Regex Ending();

    [GeneratedRegex(@"[\\/](bin|obj)[\\/]")]
    private static partial Regex Built();
}
