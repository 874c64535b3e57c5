using Engine;

namespace Pack;

/// <summary>The cat at her desk and the icons of the options app.</summary>
static class OptionRecipes
{
    const string Backdrop = "backgrounds/backstage.svg";

    /// <summary>Drawn this small and shown large, the backdrop needs no blur.</summary>
    const float SoftScale = .04f;

    public static IEnumerable<Recipe> All(Source source) =>
        [Recipe.Package("options", 1, [.. source.Files("options"), Backdrop], Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("options/parts.json");
        UiRecipes.Pictures(package, source, "options", [.. source.Files("options", "*.svg")], 2, slices.RootElement);
        Atlas.SaveParts(package, "options/soft", SoftScale, [("backstage", source.Drawing(Backdrop))]);
    }
}
