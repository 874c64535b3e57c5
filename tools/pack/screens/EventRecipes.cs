namespace Pack;

using Engine;

/// <summary>The small pictures of the event screens; the marquee and the sleeping cat are cut into the parts that move.</summary>
static class EventRecipes
{
    const string Folder = "events";

    public static IEnumerable<Recipe> All(Source source) => [Recipe.Package(Folder, 2, source.Files(Folder), Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("events/parts.json");
        string[] still = [.. source.Files(Folder, "*.svg").Where(file => Path.GetDirectoryName(file) == Folder)];
        UiRecipes.Pictures(package, source, Folder, still, 2, slices.RootElement);
        var marquee = source.Drawing("events/moving/marquee.svg");
        var cat = source.Drawing("events/moving/cat-closed.svg");
        Atlas.SaveParts(
            package,
            $"{Folder}/moving",
            1.5f,
            [
                ("marquee", marquee.Without("bulbs_a", "bulbs_b")),
                ("bulbs-a", marquee.Only("bulbs_a")),
                ("bulbs-b", marquee.Only("bulbs_b")),
                ("cat", cat.Without("snore")),
                ("snore", cat.Only("snore")),
            ]
        );
    }
}
