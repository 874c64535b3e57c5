using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;

namespace Check;

/// <summary>Finds fields that the server writes and no record of the client has: the client would read 0 without a word.</summary>
sealed partial class WireCheck(string root, List<Fault> faults)
{
    public void Run()
    {
        var known = new[] { typeof(KITRA.Network.Api.Base), typeof(KITRA.Network.Response.ResponseBase) }
            .SelectMany(type => type.Assembly.GetTypes())
            .Where(type => type.Namespace?.StartsWith("KITRA.Network", StringComparison.Ordinal) == true)
            .SelectMany(type => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            .Select(field => field.Name)
            .ToHashSet();
        var sources = Directory
            .EnumerateFiles(Path.Combine(root, "server"), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .Where(file => !file.StartsWith("server/obj/", StringComparison.Ordinal))
            .SelectMany(file =>
                File.ReadLines(Path.Combine(root, file)).Select((text, index) => (File: file, Line: index + 1, Text: text))
            )
            .ToList();
        known.UnionWith(Language.All.Select(language => language.Code));
        // The compiler also makes anonymous objects of the variables of a query.
        known.UnionWith(sources.SelectMany(line => QueryVariable().Matches(line.Text)).Select(match => match.Groups[1].Value));
        var recordKeys = sources.SelectMany(line => RecordKey().Matches(line.Text)).Select(match => match.Groups[1].Value);
        foreach (var name in AnonymousFields().Concat(recordKeys).Distinct().Where(name => !known.Contains(name)))
        {
            var (file, line, _) = sources.Find(line =>
                !line.Text.TrimStart().StartsWith("//", StringComparison.Ordinal) && Regex.IsMatch(line.Text, $@"\b{name}\b")
            );
            faults.Add(new(new(file, line, 1), $"the server sends \"{name}\", which no record of the client has"));
        }
    }

    /// <summary>Answers are written as anonymous objects.</summary>
    static IEnumerable<string> AnonymousFields() =>
        typeof(GameServer.Host)
            .Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(CompilerGeneratedAttribute)) && type.Name.Contains("AnonymousType"))
            .Select(type => type.GetProperties().Select(property => property.Name).ToList())
            .Where(names => names.TrueForAll(name => char.IsAsciiLetterLower(name[0])))
            .SelectMany(names => names);

    [GeneratedRegex(@"(?:^\s*|[{,] |answer|header)\[""([a-z_]+)""\] =(?!=)")]
    private static partial Regex RecordKey();

    [GeneratedRegex(@"\b(?:from|let|into) (\w+)(?: in | =|$)")]
    private static partial Regex QueryVariable();
}
