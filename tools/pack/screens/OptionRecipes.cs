/*
 * Describes the options package, which Fill builds from three things: the icons as shared sprites,
 * the cat cut into layers by CatLayers, and a soft backstage picture behind them.
 */
namespace Pack;

using Engine;

/// <summary>The cat at her desk and the icons of the options app.</summary>
static class OptionRecipes
{
    const string Backdrop = "backgrounds/backstage.svg",
        Cat = "options/cat/cat-at-the-desk.svg";

    public static IEnumerable<Recipe> All(Source source) =>
        [Recipe.Package("options", 4, [.. source.Files("options"), Backdrop], Fill)];

    /// <summary>Each part that moves is a sprite of its own.</summary>
    static IEnumerable<(string, Svg)> CatLayers(Svg cat) =>
        [
            .. cat.Groups.Select(group => (group, cat.Without("eyes").Only(group))),
            ("eyes", cat.Only("eyes")),
            ("eyes_blink", cat.Shown("eyes_blink").Only("eyes_blink")),
        ];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("options/parts.json");
        // The cat is taken out of the icons because it is saved in parts below.
        UiRecipes.Pictures(
            package,
            source,
            "options",
            [.. source.Files("options", "*.svg").Where(file => file != Cat)],
            2,
            slices.RootElement
        );
        // The body groups are cut with the open eyes removed, so a blink can replace the eyes
        // without the open ones showing beneath. The shut eyes have to be made visible before they
        // are singled out.
        Atlas.SaveParts(package, "options/cat", 1.5f, CatLayers(source.Drawing(Cat)));
        Atlas.SaveSoft(package, "options/soft", "backstage", source.Drawing(Backdrop));
    }
}
