namespace Pack;

using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

/// <summary>Jointed dancers: each group drawn round its joint, cut where drawings of a feature take turns.</summary>
static partial class DancerRecipes
{
    const float Scale = 1;

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var file in source.Files("dancers", "*.svg"))
        {
            var name = Path.ChangeExtension(file, null);
            yield return Recipe.Package(name.Replace('/', '-'), 2, [file, .. Data, Figures], (package, from) =>
                Dancer(package, from, name)
            );
        }
        foreach (var student in People.Names.Take(People.Students))
        foreach (var costume in costumes)
            yield return Recipe.Package(
                $"dancers-{student}_{costume}",
                1,
                [$"dancers/{student}.svg", Colours(costume), .. Data, Figures],
                (package, from) => Dancer(package, from, $"dancers/{student}_{costume}")
            );
        foreach (var battle in Battle())
            yield return battle;
    }

    /// <summary>
    /// Behind a student's name: the same dancer in the stage costume, or in that of the rarest card. Both are the uniform in
    /// other colours. Their pictures are numbered from 2.
    /// </summary>
    static readonly string[] costumes = ["stage", "premiere"];

    static string Colours(string costume) => $"dancers/{costume}.json";

    /// <summary>Null in the uniform.</summary>
    static string? CostumeOf(string name) => Array.Find(costumes, costume => name.EndsWith("_" + costume));

    /// <summary>Every pose of a dancer as a picture of its own, under the dancer's id.</summary>
    public static Recipe Poses(string id, string drawing, string? costume = null)
    {
        string[] sources = [$"dancers/{drawing}.svg", .. costume == null ? (string[])[] : [Colours(costume)], .. Data];
        var dancer = costume == null ? drawing : $"{drawing}_{costume}";
        return Recipe.Bundle(
            "battle/chara/" + id,
            2,
            sources,
            (package, from) =>
            {
                foreach (var pose in Of(from, PosesFile, drawing))
                    Pose(package, $"{id}_{pose.Key}", dancer, pose.Key);
            },
            1
        );
    }

    const string Rig = "dancers/rig.json",
        PosesFile = "dancers/poses.json";

    /// <summary>What is danced on the tempers' stages, by everybody alike; no pictures are made of it.</summary>
    internal const string Figures = "dancers/figures.json";

    internal static readonly string[] Data = [Rig, PosesFile];

    /// <summary>A dancer's part of such a file; a rival without joints of its own has those of the troupe.</summary>
    static JsonObject Of(Source source, string file, string who)
    {
        var hasJoints = source.Json(Rig).RootElement.TryGetProperty(who, out _);
        return JsonObject.Create(source.Json(file).RootElement.GetProperty(hasJoints ? who : "rival"))!;
    }

    /// <summary>The seven in all they wear.</summary>
    static IEnumerable<Recipe> Battle()
    {
        for (var i = 0; i < People.Students; i++)
        {
            yield return Poses($"ch{i + 1:000}0001", People.Names[i]);
            for (var k = 0; k < costumes.Length; k++)
                yield return Poses($"ch{i + 1:000}{k + 2:0000}", People.Names[i], costumes[k]);
        }
    }

    static void Pose(PackageWriter package, string name, string drawing, string pose)
    {
        var dancer = new Dancer(DancerModel.Load("dancers/" + drawing)!, pose) { Groove = 0 };
        using var picture = People.Draw(720, 870, canvas =>
        {
            canvas.Scale(.6f);
            canvas.Translate(150, 250);
            dancer.Draw(canvas, Color.White);
        });
        package.AddTexture(name, picture.Width, picture.Height, PackageWriter.Pack(picture));
    }

    [GeneratedRegex(@"^(eyes|brows|mouth|hand_l|hand_r|foot_l|foot_r)_(\w+)$")]
    private static partial Regex Switched();

    static void Dancer(PackageWriter package, Source source, string name)
    {
        var costume = CostumeOf(name);
        var who = costume == null ? Path.GetFileName(name) : Path.GetFileName(name)[..^(costume.Length + 1)];
        var rig = Of(source, Rig, who);
        var root = source.Xml($"dancers/{who}.svg");
        if (costume != null)
            Recolour(root, source.Json(Colours(costume)).RootElement.GetProperty(who));
        var atlas = new Atlas(name);
        var pieces = new JsonArray();
        foreach (var group in root.Elements().Where(e => rig.ContainsKey((string?)e.Attribute("id") ?? "")))
        {
            var joint = (string)group.Attribute("id")!;
            foreach (var (feature, shown, part) in Cut(group))
            {
                var id = $"{name}/{pieces.Count}";
                if (Draw(root, part) is not { } drawing)
                    continue;
                var place = SKRect.Create(
                    drawing.X / Scale - Middle,
                    drawing.Y / Scale - Middle,
                    drawing.Pixels.Width / Scale,
                    drawing.Pixels.Height / Scale
                );
                atlas.Add(id, drawing, place.Size, SKRect.Create(place.Size));
                pieces.Add(
                    new JsonObject
                    {
                        ["joint"] = joint,
                        ["feature"] = feature,
                        ["shown"] = shown,
                        ["sprite"] = id,
                        ["place"] = new JsonArray(place.Left, place.Top, place.Right, place.Bottom),
                    }
                );
            }
        }
        atlas.Save(package);
        var places = package.Sprites.ToDictionary(s => s.Name, s => s.Source);
        foreach (var piece in pieces.OfType<JsonObject>())
        {
            var at = places[(string)piece["sprite"]!];
            piece["source"] = new JsonArray(at.Left, at.Top, at.Right, at.Bottom);
            piece.Remove("sprite");
        }
        var all = new JsonObject
        {
            ["joints"] = rig.DeepClone(),
            ["pieces"] = pieces,
            ["poses"] = new JsonObject(
                Of(source, PosesFile, who)
                    .Concat(Of(source, Figures, who))
                    .Select(pose => KeyValuePair.Create(pose.Key, pose.Value?.DeepClone()))
            ),
        };
        package.Add(name, AssetKind.Skeleton, Encoding.UTF8.GetBytes(all.ToJsonString()));
    }

    static void Recolour(XElement root, JsonElement colours)
    {
        foreach (var attribute in root.Descendants().Attributes().Where(a => a.Value.StartsWith('#')))
            if (colours.TryGetProperty(attribute.Value.ToUpperInvariant(), out var other))
                attribute.Value = other.GetString()!;
    }

    // Joints stand in the middle of a canvas that holds the largest group.
    const float Middle = 500;

    static Drawing? Draw(XElement root, XElement part)
    {
        part.SetAttributeValue("transform", $"translate({Middle} {Middle})");
        part.SetAttributeValue("id", "part");
        var ns = root.Name.Namespace;
        var svg = new XElement(
            ns + "svg",
            new XAttribute("viewBox", $"0 0 {2 * Middle} {2 * Middle}"),
            root.Elements(ns + "defs"),
            part
        );
        return new Svg(svg).Draw(Scale).Trim();
    }

    /// <summary>What lies below the switched drawings, each of them, and what lies above.</summary>
    static IEnumerable<(string? Feature, string? Shown, XElement Part)> Cut(XElement group)
    {
        bool IsSwitched(XElement e) => Switched().IsMatch((string?)e.Attribute("id") ?? "");
        var count = group.Descendants().Count(IsSwitched);
        if (count == 0)
        {
            yield return (null, null, new(group));
            yield break;
        }

        XElement Keep(Func<int, XElement, bool> keeps)
        {
            var copy = new XElement(group);
            var parent = copy.Descendants().First(IsSwitched).Parent!;
            var at = 0;
            // 0 stands for all before the first switched drawing, count + 1 for all behind the last.
            foreach (var e in parent.Elements().ToArray())
            {
                if (IsSwitched(e))
                    at++;
                if (
                    !keeps(
                        IsSwitched(e) ? at
                            : at == 0 ? 0
                            : at == count ? count + 1
                            : -1,
                        e
                    )
                )
                    e.Remove();
                else
                    e.Attribute("display")?.Remove();
            }
            // What is drawn around their group, as a hat is, lies below or above them all.
            for (; parent != copy; parent = parent.Parent!)
            {
                parent.ElementsBeforeSelf().Where(e => !keeps(0, e)).Remove();
                parent.ElementsAfterSelf().Where(e => !keeps(count + 1, e)).Remove();
            }
            return copy;
        }
        yield return (null, null, Keep((at, _) => at == 0));
        foreach (var e in group.Descendants().Where(IsSwitched).ToArray())
        {
            var id = Switched().Match((string)e.Attribute("id")!);
            yield return (id.Groups[1].Value, id.Groups[2].Value, Keep((_, other) => (string?)other.Attribute("id") == id.Value));
        }
        yield return (null, null, Keep((at, _) => at == count + 1));
    }
}
