namespace Pack;

/// <summary>All packages the game reads.</summary>
static class Recipes
{
    public static List<Recipe> All(Source source)
    {
        // Scripts come last: they are checked against all the files they may name.
        var recipes = AllButScripts(source);
        return [.. recipes, .. Story.Scripts.Recipes(source, recipes)];
    }

    static List<Recipe> AllButScripts(Source source) =>
        [
            .. UiRecipes.All(source),
            .. TextRecipes.All(source),
            .. Story.StoryRecipes.All(source),
            .. PortraitRecipes.All(source),
            .. DancerRecipes.All(source),
            .. SceneryRecipes.All(source),
            .. QuestRecipes.All(source),
            .. ShopRecipes.All(source),
            .. WeekQuestRecipes.All(source),
            .. JobRecipes.All(source),
            .. EventRecipes.All(source),
            .. OptionRecipes.All(source),
            .. MissionRecipes.All(source),
            .. RewardRecipes.All(source),
            .. DressupRecipes.All(source),
            .. TouchRecipes.All(source),
            .. PhoneRecipes.All(source),
            .. LibraryRecipes.All(source),
            .. GachaRecipes.All(source),
            .. ContactsRecipes.All(source),
            .. PrologueRecipes.All(source),
            .. SoundRecipes.All(source),
            .. CardRecipes.All(source),
            .. RivalRecipes.All(source),
            .. DisguiseRecipes.All(source),
            .. BattleRecipes.All(source),
            .. BundleRecipes.All(source),
            .. StillRecipes.All(source),
            .. TableRecipes.All(source),
            .. TableRecipes.Trees(),
            .. HomeRecipes.All(source),
            .. PictureRecipes.All(source),
            .. VideoRecipes.With(source, [.. FilmRecipes.All(source)]),
            .. HelpRecipes.All(source),
            .. Keepsakes.All(source),
            .. PageRecipes.All(source),
            .. NewsPictures.All(source),
            .. FestivePictures.All(source),
        ];

    /// <summary>Files that several recipes would make, each writing over the others at every run, with what each makes them of.</summary>
    public static IEnumerable<string> Doubled(IEnumerable<Recipe> recipes) =>
        from same in recipes.GroupBy(recipe => recipe.File)
        where same.Count() > 1
        let origins = same.Select(recipe => recipe.Sources.FirstOrDefault() ?? "nothing in content/")
        select $"{same.Key} is made {same.Count()} times: of {string.Join(", of ", origins)}";

    /// <summary>Sources that do not exist, each with the line that names it.</summary>
    public static IEnumerable<string> Missing(IEnumerable<Recipe> recipes, Source source) =>
        from file in recipes.SelectMany(recipe => recipe.Sources).Distinct()
        where !File.Exists(Path.Combine(source.Root, file))
        select $"{source.PlaceOf(Path.GetFileNameWithoutExtension(file))}there is no file content/{file}";
}
