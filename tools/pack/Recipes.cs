namespace Pack;

/// <summary>All packages the game reads.</summary>
static class Recipes
{
    public static List<Recipe> All(Source source) =>
    [
        .. UiRecipes.All(source),
        .. TextRecipes.All(source),
        .. PortraitRecipes.All(source),
        .. DancerRecipes.All(source),
        .. SceneryRecipes.All(source),
        .. SoundRecipes.All(source),
        .. CardRecipes.All(source),
        .. RivalRecipes.All(source),
        .. BundleRecipes.All(source),
        .. TableRecipes.All(source),
        .. TableRecipes.Trees(),
        .. HomeRecipes.All(source),
        .. PictureRecipes.All(source),
        .. FilmRecipes.All(source),
        .. HelpRecipes.All(source),
        .. Keepsakes.All(source),
        .. PageRecipes.All(source),
        .. NewsPictures.All(source),
    ];
}
