namespace Pack;

/// <summary>The posters of content/posters.tsv; whatever is not there gets a place and people of its own by its name.</summary>
sealed class Posters(Source source)
{
    readonly Dictionary<string, Poster> chosen = source.Table("posters.tsv").ToDictionary(row => row["id"], Poster.Of);
    readonly string[] places = Poster.Places(source);
    readonly HashSet<string> asked = [];

    public Poster Of(string id)
    {
        asked.Add(id);
        return chosen.GetValueOrDefault(id)
            ?? new(places[CardRecipes.Seed(id) % places.Length], [CardRecipes.Seed(id + "!") % People.Students + 1]);
    }

    /// <summary>Lines that no recipe has asked for: most likely their names are misspelt.</summary>
    public IEnumerable<string> Unused => chosen.Keys.Except(asked);
}
