namespace Pack;

/// <summary>The posters of content/posters.tsv.</summary>
sealed class Posters(Source source)
{
    readonly Dictionary<string, Poster> chosen = source.Table("posters.tsv").ToDictionary(row => row["id"], Poster.Of);
    readonly HashSet<string> asked = [];

    /// <summary>For a name without a line any will do, as nothing is packed then.</summary>
    public Poster Of(string id)
    {
        asked.Add(id);
        return chosen.GetValueOrDefault(id) ?? chosen.Values.First();
    }

    /// <summary>Names that have no line yet.</summary>
    public IEnumerable<string> Missing => asked.Except(chosen.Keys).Order(StringComparer.Ordinal);

    /// <summary>Lines that no recipe has asked for: most likely their names are misspelt.</summary>
    public IEnumerable<string> Unused => chosen.Keys.Except(asked);
}
