/*
 * Collects faults in templates, scenes, texts and clips without running the game. Run opens the
 * templates, gathers the text keys and the values used in code, then builds a plan for each
 * template or scene. The values a plan uses go to CheckValue, its elements to CheckNode and their
 * clips to ClipCheck. All of them add to one shared list, which comes back without duplicates and
 * sorted by place. Component types met on the way are kept for the check of singletons at the end.
 */
namespace Check;

using System.Globalization;
using System.Reflection;
using Engine;

/// <summary>Reads every template as the game does and looks behind its names.</summary>
sealed class Checker(string client, string texts, Assembly assembly)
{
    readonly List<Fault> faults = [];
    /// <summary>
    /// Component types seen in the plans built so far. It is complete only after the loop over the
    /// files, which is why CheckSingletons comes last.
    /// </summary>
    readonly HashSet<Type> used = [];

    public List<Fault> Run()
    {
        Templates.Register(assembly);
        Templates.Open(client);
        var index = Templates.Index;
        faults.AddRange(index.Faults);
        // Texts is handed the fault list along with its path. The keys serve twice: to find texts
        // that nobody uses, and to find uses that have no text.
        var keys = new Texts(texts, faults).Keys;
        var code = new Code(client);
        faults.AddRange(new TextUses(Path.GetDirectoryName(client)!).FindUnused(keys));
        foreach (var (type, text, place) in code.Uses)
            CheckValue(type, text, place, keys);
        var clips = new ClipCheck(code, index.Files.Where(static f => f.Kind == "clips").Select(static f => f.Shown), faults);
        foreach (var file in index.Files)
        {
            if (file.Kind is not ("template" or "scene") || file.Broken != null)
                continue;
            // Each file gets its own builder, so the elements, components and uses read below
            // belong to this file alone.
            var builder = new PlanBuilder(index, new Expansion(index, file.Key)) { Uses = [] };
            faults.AddRange(builder.Build(file).Faults);
            foreach (var (type, text, place) in builder.Uses)
                CheckValue(type, text, place, keys);
            for (var i = 0; i < builder.Elements.Count; i++)
            {
                CheckNode(builder.Elements[i], code);
                clips.Check(builder, i);
            }
            used.UnionWith(builder.Components.Select(static c => c.Type));
            // The index must lead from one of the components back to this very file. A component
            // whose type belongs to another file's singleton does not count.
            if (file.Singleton != null && !builder.Components.Exists(c => index.ForSingleton(c.Type) == file))
                faults.Add(new(new(file.Shown, 1, 1), $"it is for {file.Singleton}, but has no such component"));
        }
        code.CheckSingletons(assembly, used, faults);
        // A shared template's faults come up in each that uses it.
        return
        [
            .. faults
                .Distinct()
                .OrderBy(static f => f.Place.File, StringComparer.Ordinal)
                .ThenBy(static f => f.Place.Line)
                .ThenBy(static f => f.Place.Column),
        ];
    }

    void CheckValue(Type type, string text, Place place, Dictionary<string, Place> keys)
    {
        if (type == typeof(string) && text.StartsWith('@') && !text.StartsWith("@@") && !keys.ContainsKey(text[1..]))
            faults.Add(new(place, $"there is no text {text[1..]}"));
        if (type == typeof(string) && text.StartsWith("template:") && !Templates.Has(text[9..]))
            faults.Add(new(place, $"there is no template \"{text[9..]}\""));
        // An empty text asks for no asset, so it is not looked up as a picture, sound or texture.
        if (text.Length == 0)
            return;
        if (type == typeof(Sprite) && !Assets.Has(text, AssetKind.Sprite))
            faults.Add(new(place, $"there is no picture \"{text}\""));
        if (type == typeof(AudioClip) && !Assets.Has(text, AssetKind.Sound))
            faults.Add(new(place, $"there is no sound \"{text}\""));
        if (type == typeof(Texture) && !Assets.Has(text, AssetKind.Texture))
            faults.Add(new(place, $"there is no texture \"{text}\""));
    }

    void CheckNode(Markup element, Code code)
    {
        // An element without a tag, or with an empty one, passes. Any other tag must be one that
        // the code names.
        if (element["tag"] is { Length: > 0 } tag && !code.Names(tag))
            faults.Add(new(element.PlaceOf("tag"), $"no code asks for the tag \"{tag}\""));
        if (
            element is { Name: "canvas" }
            && element["sorting"] is { Length: > 0 } sorting
            && !Canvas.SortingLayers.Contains(sorting)
        )
            faults.Add(new(element.PlaceOf("sorting"), $"there is no sorting layer \"{sorting}\""));
        // Getting Latin back for another name is taken as a sign that the font is unknown, so
        // Latin's own name has to be let through first.
        if (element["font"] is { Length: > 0 } font && font != Fonts.Latin.Name && Fonts.Find(font) == Fonts.Latin)
            faults.Add(new(element.PlaceOf("font"), $"there is no font \"{font}\""));
        if (element is { Name: "particles" } && element["large"] == null)
        {
            // Takes the worst case, the largest size at the largest scale: sizes "100 120" with
            // scales "0.5 1.5" give 180. On a screen 750 high the limit is 150, so that would be
            // reported.
            var size = Largest(element["sizes"]) * Largest(element["scales"]);
            if (size > Screen.Height / 5)
                faults.Add(
                    new(
                        element.PlaceOf("sizes"),
                        $"pieces of {size:0} units are larger than a fifth of the screen: if they are meant to be, say large=\"true\""
                    )
                );
        }
        // Code fills a label that is bound; any other one needs a key, but for the builders' own screens.
        if (
            element is { Name: "text" }
            && element["text"] is { } text
            && element["as"] == null
            && !text.StartsWith('@')
            && text.Any(char.IsLetter)
            && !element.PlaceOf("text").File.Contains("/debug/")
        )
            faults.Add(new(element.PlaceOf("text"), $"\"{text}\" has no text key"));
    }

    /// <summary>
    /// A missing or empty list counts as 1, which leaves the product unchanged. Numbers must be
    /// parted by single spaces, since an empty piece would make float.Parse throw.
    /// </summary>
    static float Largest(string? numbers) =>
        numbers is { Length: > 0 } ? numbers.Split(' ').Max(static n => float.Parse(n, CultureInfo.InvariantCulture)) : 1;
}
