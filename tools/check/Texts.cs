namespace Check;

using Engine;

/// <summary>The interface texts: every key in all four languages.</summary>
sealed class Texts
{
    static readonly string[] columns = ["key", .. Language.All.Select(language => language.Code), "note"];

    /// <summary>The place of each key.</summary>
    public Dictionary<string, Place> Keys { get; } = [];

    public Texts(string folder, List<Fault> faults)
    {
        foreach (var file in Directory.GetFiles(folder, "*.tsv").Order(StringComparer.Ordinal))
        {
            var lines = File.ReadAllLines(file);
            var shown = $"{Path.GetFileName(folder)}/{Path.GetFileName(file)}";
            // Other lists lie here too: only those with keys are texts.
            if (lines.Length == 0 || !lines[0].StartsWith("key\t"))
                continue;
            if (!lines[0].Split('\t').SequenceEqual(columns))
                faults.Add(new(new(shown, 1, 1), $"the columns must be {string.Join(' ', columns)}"));
            for (var i = 1; i < lines.Length; i++)
                if (lines[i].Length > 0)
                    Read(lines[i].Split('\t'), new(shown, i + 1, 1), faults);
        }
    }

    void Read(string[] cells, Place place, List<Fault> faults)
    {
        if (!Keys.TryAdd(cells[0], place))
            faults.Add(new(place, $"there are two texts {cells[0]}"));
        for (var i = 1; i <= Language.All.Count; i++)
            if (cells.Length <= i || cells[i].Length == 0)
                faults.Add(new(place, $"{cells[0]} has no text in {columns[i]}"));
    }
}
