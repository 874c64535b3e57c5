namespace Pack;

/// <summary>Pages to read inside the game, as they are.</summary>
static class PageRecipes
{
    public static IEnumerable<Recipe> All(Source source) =>
        source.Files("pages", "*.html").Select(file => new Recipe("page/" + file["pages/".Length..], 1, [file], from => from.Bytes(file)));
}
