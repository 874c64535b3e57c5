namespace Pack;

using Engine;

/// <summary>The fortune boards: their case, the table of letters, the stages on which cards arrive, and the drawers.</summary>
static class GachaRecipes
{
    const string Folder = "Gacha";
    const float Sharp = 1.5f;

    static readonly Dictionary<string, string[]> movingParts = new()
    {
        ["open"] = ["back", "sheet", "front"],
        ["pouch"] = ["back", "front"],
    };

    public static IEnumerable<Recipe> All(Source source) => [Recipe.Package("gacha", 3, source.Files("gacha"), Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("gacha/parts.json");
        string[] small = [.. source.Files("gacha", "*.svg").Where(file => Path.GetDirectoryName(file) == "gacha")];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);
        // Behind the results.
        Atlas.SaveSoft(package, $"{Folder}/soft", "room", source.Drawing("gacha/table/table-gems.svg").Without("letters"));
        foreach (var group in new[] { "case", "table", "get", "drawers" })
        {
            var drawings = source
                .Files("gacha/" + group, "*.svg")
                .Select(file => (Name: Path.GetFileNameWithoutExtension(file), Svg: source.Drawing(file)))
                .ToLookup(one => one.Svg.Size.Width > 1000 && group != "case");
            Atlas.SaveParts(package, $"{Folder}/{group}", Sharp, drawings[false].SelectMany(one => Parts(one.Name, one.Svg)));
            // What fills the screen is drawn at the size of the layout.
            foreach (var (name, svg) in drawings[true])
                Atlas.SaveParts(package, $"{Folder}/{name}", 1, Layers(svg));
        }
    }

    static IEnumerable<(string, Svg)> Parts(string name, Svg svg) =>
        movingParts.TryGetValue(name.Split('-')[0], out var parts)
            ? parts.Select(part => ($"{name}-{part}", svg.Only(part)))
            : [(name, svg)];

    /// <summary>As few layers as the motion allows, as each costs a pass over the screen.</summary>
    static IEnumerable<(string, Svg)> Layers(Svg svg)
    {
        if (svg.Has("table"))
            return [("room", svg.Without("letters")), ("letters", svg.Only("letters"))];
        if (!svg.Has("ground"))
            return [("whole", svg)];
        (string, Svg)[] layers = [("ground", svg.Only("ground")), ("front", svg.Without("ground", "fireworks"))];
        return svg.Has("fireworks") ? [.. layers, ("fireworks", svg.Only("fireworks"))] : layers;
    }
}
