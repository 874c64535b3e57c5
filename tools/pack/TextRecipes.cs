namespace Pack;

/// <summary>Everything that is text, found by its path without extension.</summary>
static class TextRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        string[] files = [.. source.Files("texts", "*.tsv"), .. source.Files("screenplay", "*.txt"), "names.json"];
        yield return Recipe.Package("texts", 1, files, (package, from) =>
        {
            foreach (var file in files)
                package.Add(Path.ChangeExtension(file, null), from.Text(file));
        });
    }
}
