namespace Pack;

using Engine;

/// <summary>The street of the jobs app, its shops and the cat, each cut into the parts that move.</summary>
static class JobRecipes
{
    const string Folder = "JOBS";

    static readonly string[] movingInShops =
    [
        "steam",
        "letters",
        "lantern",
        "umbrella",
        "rain",
        "washing",
        "glitter",
        "gulls",
        "fog",
    ];
    static readonly string[] movingInCat = ["sun", "leg_l", "leg_r", "arm_r", "ring"];

    public static IEnumerable<Recipe> All(Source source) => [Recipe.Package("jobs", 2, source.Files("jobs"), Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("jobs/parts.json");
        string[] small = [.. source.Files("jobs", "*.svg").Where(file => Path.GetDirectoryName(file) == "jobs")];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);
        Atlas.SaveParts(package, $"{Folder}/street", 1, Street(source));
        Atlas.SaveParts(package, $"{Folder}/shops", 1.5f, source.Files("jobs/shops").SelectMany(file => Shop(source, file)));
        Atlas.SaveParts(package, $"{Folder}/cat", 1.5f, Cat(source));
    }

    /// <summary>All that lies behind the pavement is one layer, as each costs a pass over the screen.</summary>
    static IEnumerable<(string, Svg)> Street(Source source)
    {
        var street = source.Drawing("jobs/scenery/street.svg");
        yield return ("back", street.Without("near", "front"));
        yield return ("near", street.Only("near"));
        yield return ("front", street.Only("front"));
        yield return ("glory", source.Drawing("jobs/scenery/glory.svg"));
    }

    static IEnumerable<(string, Svg)> Shop(Source source, string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        var shop = source.Drawing(file);
        if (name.EndsWith("-shut", StringComparison.Ordinal))
            return [(name, shop)];
        return
        [
            ($"{name}-roof", shop.Only("roof").Without(movingInShops)),
            ($"{name}-front", shop.Only("front")),
            .. movingInShops.Where(shop.Has).Select(part => ($"{name}-{part}", shop.Only(part))),
        ];
    }

    static IEnumerable<(string, Svg)> Cat(Source source)
    {
        var begins = source.Drawing("jobs/cat/work-begins.svg");
        var paid = source.Drawing("jobs/cat/work-paid.svg");
        return
        [
            ("begins", begins.Without(movingInCat)),
            .. movingInCat.Select(part => ($"begins-{part}", begins.Only(part))),
            ("paid", paid.Without("tokens")),
            ("paid-tokens", paid.Only("tokens")),
        ];
    }
}
