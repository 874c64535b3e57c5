namespace Pack;

using Engine;

/// <summary>The card app's pictures: nodes and vines, and the glasshouse, the bloom and the present cut into their moving parts.</summary>
static class ContactsRecipes
{
    const string Folder = "Contacts";

    public static IEnumerable<Recipe> All(Source source) => [Recipe.Package("contacts", 3, source.Files("contacts"), Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("contacts/parts.json");
        string[] small = [.. source.Files("contacts", "*.svg").Where(file => Path.GetDirectoryName(file) == "contacts")];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);

        Svg Scenery(string name) => source.Drawing($"contacts/scenery/{name}.svg");
        var house = Scenery("glasshouse");
        Atlas.SaveSoft(package, $"{Folder}/soft", "glasshouse", house);
        Atlas.SaveParts(
            package,
            $"{Folder}/glasshouse",
            1,
            [("far", house.Only("far")), ("mid", house.Without("far", "near", "fireflies")), ("near", house.Only("near"))]
        );
        var bloom = Scenery("bloom-burst");
        Atlas.SaveParts(
            package,
            $"{Folder}/bloom",
            1,
            [
                .. bloom.Groups.Select(part => (part, bloom.Only(part))),
                ("flash", Scenery("flash")),
                ("flash-awakening", Scenery("flash-awakening")),
            ]
        );
        var open = Scenery("present-open");
        var closed = Scenery("present-closed");
        Atlas.SaveParts(
            package,
            $"{Folder}/present",
            1.5f,
            [
                ("light", open.Only("light")),
                ("open", open.Only("box")),
                ("closed", closed.Only("box")),
                ("lid", closed.Only("lid")),
            ]
        );
    }
}
