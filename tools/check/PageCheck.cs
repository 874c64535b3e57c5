namespace Check;

using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;

/// <summary>Whether the pages, pictures and voices exist that the server's own tables and other pages name, in all four languages.</summary>
sealed partial class PageCheck(string root, List<Fault> faults)
{
    // {0} is the value, {1} the name of a language, {2} its short form.
    static readonly (string Table, string Field, string File)[] files =
    [
        ("home", "icon", "General_img/AppIcon/Event/{0}.png"),
        ("login_bonus", "background_image", "General_img/LoginBonus/BG/{0}_{1}.png"),
        ("login_bonus", "title_image", "General_img/LoginBonus/Logo/{0}_{1}.png"),
        ("login_bonus", "background_pattern_image", "General_img/LoginBonus/PatternBG/{0}_{1}.png"),
        ("login_bonus", "icon_outline_image", "General_img/LoginBonus/IconBG/{0}.png"),
        ("login_bonus", "rich_icon_outline_image", "General_img/LoginBonus/IconBG_Rich/{0}.png"),
        ("login_bonus", "texture", "General_img/Effect/{0}.png"),
        ("login_bonus", "voice", "Android/sound/voice/{0}"),
        ("notice", "picture", "General_img/News/{0}.png"),
        ("notice", "image", "General_img/LinkBanner/{0}.png"),
        ("popup", "code", "General_img/Popup/Banner_Modal_{0}_{1}_1.png"),
        ("popup", "explain_image", "General_img/Popup/{0}.png"),
    ];

    [GeneratedRegex("""page/([^"/?]+\.html)""")]
    private static partial Regex PageName();

    [GeneratedRegex("""(?:src|href)="([^":?#]+)["?#]""")]
    private static partial Regex Named();

    string Packed(string file) => Path.Combine(root, ".build", "content", file);

    public void Run()
    {
        foreach (
            var file in Directory
                .GetFiles(Path.Combine(root, "content", "tables", "server"), "*.json")
                .Order(StringComparer.Ordinal)
        )
        {
            var table = Path.GetFileNameWithoutExtension(file);
            var lines = File.ReadAllLines(file);
            foreach (
                var (field, value) in Texts(
                    JsonNode.Parse(
                        File.ReadAllText(file),
                        documentOptions: new()
                        {
                            CommentHandling = System.Text.Json.JsonCommentHandling.Skip,
                            AllowTrailingCommas = true,
                        }
                    ),
                    ""
                )
            )
            {
                void Expect(string wanted)
                {
                    if (File.Exists(Packed(wanted)))
                        return;
                    var line = Array.FindIndex(lines, line => line.Contains($"\"{field}\"") && line.Contains(value));
                    faults.Add(
                        new(new($"content/tables/server/{table}.json", Math.Max(0, line) + 1, 1), $"there is no file {wanted}")
                    );
                }
                foreach (Match page in PageName().Matches(value))
                foreach (var column in Language.All.Select(language => language.Code))
                    Expect($"page/{column}/{page.Groups[1]}");
                foreach (
                    var wanted in files
                        .Where(file => file.Table == table && file.Field == field && value != "")
                        .SelectMany(named =>
                            Language.All.Select(language =>
                                string.Format(named.File, value.Replace("{lang}", language.Code), language.Name)
                            )
                        )
                        .Distinct()
                )
                    Expect(wanted);
            }
        }
        foreach (var column in Language.All.Select(language => language.Code))
            CheckLinks(column);
    }

    /// <summary>A page's address has no folder for its language, so what it names lies beside it or one folder up.</summary>
    void CheckLinks(string column)
    {
        if (!Directory.Exists(Packed("page/" + column)))
            return;
        foreach (var page in Directory.GetFiles(Packed("page/" + column), "*.html").Order(StringComparer.Ordinal))
        foreach (var named in Named().Matches(File.ReadAllText(page)).Select(match => match.Groups[1].Value).Distinct())
            if (!File.Exists(Packed($"page/{column}/{named}")) && !File.Exists(Packed("page/" + named)))
                faults.Add(
                    new(
                        new($"content/page/{column}/{Path.GetFileNameWithoutExtension(page)}.md", 1, 1),
                        $"it names {named}, which does not exist"
                    )
                );
    }

    static IEnumerable<(string Field, string Value)> Texts(JsonNode? node, string field) =>
        node switch
        {
            JsonObject record => record.SelectMany(one => Texts(one.Value, one.Key)),
            JsonArray list => list.SelectMany(one => Texts(one, field)),
            JsonValue value when value.TryGetValue<string>(out var text) => [(field, text)],
            _ => [],
        };
}
