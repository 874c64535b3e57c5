namespace KITRA.Localize;

using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

/// <summary>All texts by key and language.</summary>
public sealed class LocalizeData : IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>Texts of one language, in the order of the keys.</summary>
    public sealed class LangData
    {
        public List<string> data = [];
    }

    public List<string> keys = [];
    public List<string> _dicKeys = [];
    public List<LangData> _dicValues = [];
    public List<string> _dicPluralKeys = [],
        _dicPluralValues = [];
    readonly Dictionary<string, int> places = [];
    List<(string Name, LangData Texts)> languages = [];
    (string One, string Many)[] plurals = [];

    /// <summary>Makes the table out of tab-separated files: key, ja, en, zh, ko, note.</summary>
    public static LocalizeData FromTables(IEnumerable<string> tables, string pluralTable)
    {
        var made = new LocalizeData
        {
            _dicKeys = [.. Network.Language.All.Select(language => language.Name)],
            _dicValues = [.. Network.Language.All.Select(_ => new LangData())],
        };
        foreach (var row in tables.SelectMany(Rows))
        {
            made.keys.Add(row[0]);
            for (var i = 0; i < made._dicValues.Count; i++)
                made._dicValues[i].data.Add(i + 1 < row.Length ? row[i + 1].Replace("\\n", "\n") : "");
        }
        foreach (var row in Rows(pluralTable))
        {
            made._dicPluralKeys.Add(row[0]);
            made._dicPluralValues.Add(row[1]);
        }
        made.OnDeserialized();
        return made;
    }

    static IEnumerable<string[]> Rows(string table) =>
        table
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Skip(1)
            .Select(line => line.TrimEnd('\r').Split('\t'))
            .Where(row => row.Length > 1);

    public void OnSerializing()
    {
        _dicKeys = [.. languages.Select(l => l.Name)];
        _dicValues = [.. languages.Select(l => l.Texts)];
        _dicPluralKeys = [.. plurals.Select(p => p.One)];
        _dicPluralValues = [.. plurals.Select(p => p.Many)];
    }

    public void OnDeserialized()
    {
        languages = [.. _dicKeys.Zip(_dicValues)];
        plurals = [.. _dicPluralKeys.Zip(_dicPluralValues)];
        places.Clear();
        for (var i = 0; i < keys.Count; i++)
            places.TryAdd(keys[i], i);
        _dicKeys = [];
        _dicValues = [];
        _dicPluralKeys = [];
        _dicPluralValues = [];
    }

    public bool Has(string key) => places.ContainsKey(key);

    /// <summary>Empty where the key or the language's text is missing; an empty text takes the first language that has one.</summary>
    public string Get(string key, string language)
    {
        if (!places.TryGetValue(key, out var place))
            return "";
        var texts = Texts(language) ?? Texts(Network.Language.Fallback.Name);
        if (texts == null || place >= texts.data.Count)
            return "";
        if (texts.data[place] != "")
            return texts.data[place];
        foreach (var (_, other) in languages)
            if (place < other.data.Count && other.data[place] != "")
                return other.data[place];
        return "";
    }

    LangData? Texts(string language)
    {
        foreach (var (name, texts) in languages)
            if (name == language)
                return texts;
        return null;
    }

    public List<string> GetKeys(string pattern) => [.. keys.Where(key => Regex.IsMatch(key, pattern))];

    /// <summary>The plural word for the first singular one that occurs.</summary>
    internal string Pluralise(string text)
    {
        foreach (var (one, many) in plurals)
            if (text.Contains(one, StringComparison.Ordinal))
                return text.Replace(one, many, StringComparison.Ordinal);
        return text;
    }
}
