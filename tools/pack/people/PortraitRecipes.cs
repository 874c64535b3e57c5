namespace Pack;

using System.Xml.Linq;
using Engine;
using SkiaSharp;

/// <summary>People: each group of the drawing cut out, all in one texture, with the cells that hold something.</summary>
static class PortraitRecipes
{
    // Pixels per unit of the drawing: close-ups in a full HD window show it at 1.5.
    const float Scale = 1.5f;

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var folder in new[] { "portraits", "outfits" })
        {
            var pivots = folder + "/pivots.json";
            foreach (var file in source.Files(folder, "*.svg"))
            {
                var name = Path.ChangeExtension(file, null);
                yield return Recipe.Package(
                    name.Replace('/', '-'),
                    11,
                    [file, pivots, "portraits/motions.xml"],
                    (package, from) => Person(package, from, name, name)
                );
            }
        }
    }

    /// <summary>Puts the person of a drawing into a package under a name.</summary>
    public static void Person(PackageWriter package, Source source, string person, string name)
    {
        var who = Path.GetFileName(person);
        using var json = source.Json(person[..^who.Length] + "pivots.json");
        var joints = json.RootElement.GetProperty(who);
        SKPoint Joint(string id) => new(joints.GetProperty(id)[0].GetSingle(), joints.GetProperty(id)[1].GetSingle());

        // "l" is the left arm at rest, "l_open" another drawing of it.
        PuppetArm Arm(string drawing) =>
            new(
                Joint("arm_" + drawing[..1]),
                Joint("elbow_" + drawing),
                Joint("wrist_" + drawing),
                joints.TryGetProperty("pinned", out var pinned)
                    && pinned.EnumerateArray().Any(p => p.GetString() == "arm_" + drawing)
            )
            {
                Tilt = joints.TryGetProperty("tilt_" + drawing, out var tilt) ? tilt.GetSingle() : null,
            };

        var svg = source.Drawing(person + ".svg");
        var atlas = new Atlas(name) { IsOnePage = true };
        var parts = new List<PuppetPart>();
        void Add(string part, Drawing whole)
        {
            if (whole.Trim() is not { } drawing)
                return;
            var place = SKRect.Create(
                drawing.X / Scale,
                drawing.Y / Scale,
                drawing.Pixels.Width / Scale,
                drawing.Pixels.Height / Scale
            );
            atlas.Add($"{name}/{part}", drawing, svg.Size, place);
            parts.Add(
                new(
                    part,
                    place,
                    default,
                    Cells(drawing.Pixels, place, part.Contains("+Sleeve"), part.Contains("+Hand") || part.Contains("+Forearm"))
                )
            );
        }

        var arms = svg
            .Groups.Where(group => group.StartsWith("arm_l") || group.StartsWith("arm_r"))
            .ToDictionary(group => group, group => Arm(group["arm_".Length..]));
        foreach (var group in svg.Groups)
            if (!arms.ContainsKey(group))
                Add(group, svg.Draw(Scale, group));
            else
                foreach (var (i, (piece, elements)) in Pieces(svg.ElementsOf(group)).Index())
                    Add($"{group}+{piece}{i}", svg.Draw(Scale, elements));
        atlas.Save(package);
        // Each person brings its motions along, so that a downloaded one is whole.
        package.Add(name + "/motions", source.Text("portraits/motions.xml"));
        var places = package.Sprites.ToDictionary(s => s.Name, s => s.Source);
        package.Add(
            name,
            AssetKind.Character,
            new PuppetModel(
                svg.Size,
                Joint("head"),
                arms["arm_l"],
                arms["arm_r"],
                [.. parts.Select(p => p with { Source = places[$"{name}/{p.Name}"] })]
            )
            {
                Arms = arms,
            }.Write()
        );
    }

    /// <summary>An arm in pieces, from back to front; hand and sleeve may take turns. In one, a raised hand would hang on the shoulder beside it.</summary>
    static IEnumerable<(PuppetPiece Piece, List<XElement> Elements)> Pieces(IEnumerable<XElement> arm)
    {
        List<XElement> all = [.. arm];
        for (int from = 0, to; from < all.Count; from = to)
        {
            for (to = from + 1; to < all.Count && PieceOf(all[to]) == PieceOf(all[from]); )
                to++;
            yield return (PieceOf(all[from]), all[from..to]);
        }
    }

    static PuppetPiece PieceOf(XElement element) =>
        Enum.Parse<PuppetPiece>((string?)element.Attribute("class") ?? nameof(PuppetPiece.Sleeve), ignoreCase: true);

    // Clear cells are not drawn at all, which saves half the surface of hair and arms. Sleeves need a fine net, so that a raised
    // forearm does not hang together with the upper arm right beside it.
    static PuppetCells Cells(SKBitmap picture, SKRect place, bool isSleeve, bool isHand)
    {
        float cell =
            isSleeve ? 20
            : Math.Max(place.Width, place.Height) <= 220 && !isHand ? 28
            : 52;
        int columns = Math.Max(2, (int)MathF.Ceiling(place.Width / cell)),
            rows = Math.Max(2, (int)MathF.Ceiling(place.Height / cell));
        var filled = new bool[columns * rows];
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            // One pixel more on each side, as smoothing looks at neighbours.
            int left = Math.Max(0, picture.Width * column / columns - 1),
                right = Math.Min(picture.Width, picture.Width * (column + 1) / columns + 2);
            int top = Math.Max(0, picture.Height * row / rows - 1),
                bottom = Math.Min(picture.Height, picture.Height * (row + 1) / rows + 2);
            for (var y = top; y < bottom && !filled[row * columns + column]; y++)
                filled[row * columns + column] = pixels.Slice(y * picture.Width + left, right - left).ContainsAnyExcept(0u);
        }
        return new(columns, rows, filled);
    }
}
