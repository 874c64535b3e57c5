namespace Pack.Story;

using System.Text.Json;
using Engine;
using SkiaSharp;
using Source = Pack.Source;

/// <summary>The pictures of the story player, the planes of its places, and the stills of memory cards.</summary>
static class StoryRecipes
{
    const string PictureList = "story/pictures.json";
    const int Width = 1750,
        Height = 1000;

    /// <summary>The glow over a place. It is painted onto both planes, so that the near one stays mostly empty and cheap to draw.</summary>
    const string LightLayer = "light";

    /// <summary>Layers of a place that lie on its near plane; all others lie on the far one.</summary>
    static readonly string[] nearLayers = ["near", "front"];

    public static IEnumerable<Recipe> All(Source source)
    {
        yield return Recipe.Package("story", 1, source.Files("story"), Pictures);
        foreach (var card in Scripts.All(source).SelectMany(script => script.Stills).Distinct())
            if (File.Exists(Path.Combine(source.Root, "memory", card + ".svg")))
                yield return Recipe.Bundle(
                    $"still/{card}_0",
                    4,
                    [$"memory/{card}.svg"],
                    (package, _) => MemoryStill(package, card),
                    1
                );
    }

    /// <summary>A texture each, as a story uses few of them. Drawings whose groups move become "story/NAME/GROUP" and "story/NAME/base".</summary>
    static void Pictures(PackageWriter package, Source source)
    {
        using var list = source.Json(PictureList);
        foreach (var file in source.Files("story", "*.svg"))
        {
            var name = Path.ChangeExtension(file, null);
            if (!list.RootElement.TryGetProperty(Path.GetFileName(name), out var facts))
                throw new InvalidDataException($"content/{PictureList}: {file} is not listed");
            var svg = source.Drawing(file);
            // Small parts stay sharp in large windows; what fills the screen would cost too much memory.
            var scale = svg.Size.Width * svg.Size.Height < 400_000 && svg.Size.Height < 512 ? 2 : 1;
            if (!facts.TryGetProperty("groups", out _))
                Add(package, name, svg, svg.Draw(scale), scale, facts);
            else
                foreach (
                    var (part, drawing) in svg
                        .Groups.Select(group => (group, svg.Draw(scale, group)))
                        .Append(("base", svg.DrawUngrouped(scale)))
                )
                    if (drawing.Trim(scale) is { } trimmed)
                        Add(
                            package,
                            $"{name}/{part}",
                            svg,
                            facts.TryGetProperty("slice", out _) && part == "base" ? drawing : trimmed,
                            scale,
                            part == "base" ? facts : null
                        );
        }
    }

    static void Add(PackageWriter package, string name, Svg svg, Drawing drawing, float scale, JsonElement? facts)
    {
        var pad = facts?.GetProperty("pad").GetSingle() ?? 0;
        Edges slice =
            facts is { } known && known.TryGetProperty("slice", out var edges)
                ? new(edges[0].GetSingle(), edges[1].GetSingle(), edges[2].GetSingle(), edges[3].GetSingle())
                : default;
        using var pixels = drawing.Pixels;
        package.AddTexture(name, pixels.Width, pixels.Height, PackageWriter.Pack(pixels));
        package.AddSprite(
            name,
            name,
            new(0, 0, pixels.Width, pixels.Height),
            new(svg.Size.Width - 2 * pad, svg.Size.Height - 2 * pad),
            SKRect.Create(drawing.X / scale - pad, drawing.Y / scale - pad, pixels.Width / scale, pixels.Height / scale),
            slice
        );
    }

    /// <summary>Adds "PLACE/far" and "PLACE/near". Two planes give depth; each further one would cost a pass over the screen.</summary>
    public static void AddPlanes(PackageWriter package, string place, Svg svg)
    {
        SKBitmap Flatten(IEnumerable<string> layers, SKPaint? lightPaint) => People.DrawEmpty(Width, Height, canvas =>
            {
                foreach (var layer in layers)
                {
                    var name = $"backgrounds/{place}/{layer}";
                    if (Assets.Has(name, AssetKind.Sprite))
                        Assets.Sprite(name)!.Draw(canvas, SKRect.Create(Width, Height), layer == LightLayer ? lightPaint : null);
                }
            });
        using var onDrawnParts = new SKPaint { BlendMode = SKBlendMode.SrcATop };
        using var near = Flatten(svg.Groups.Intersect([.. nearLayers, LightLayer]), onDrawnParts);
        if (new Drawing(near, 0, 0).Trim() is not { } trimmed)
            return;
        Add(package, place + "/near", svg, trimmed, 1, null);
        using var far = Flatten(svg.Groups.Except(nearLayers), null);
        package.AddPhoto(place + "/far", far);
        package.AddSprite(
            place + "/far",
            place + "/far",
            new(0, 0, Width, Height),
            new(Width, Height),
            SKRect.Create(Width, Height),
            default
        );
    }

    /// <summary>A memory is an upright picture: it lies as a print on a soft enlargement of itself, and the two drift apart.</summary>
    static void MemoryStill(PackageWriter package, string card)
    {
        var memory = Assets.Sprite("memory/" + card)!;
        var head = $"still_{card}_0";
        using var backdrop = People.Draw(Width / 4, Height / 4, canvas =>
        {
            using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(5, 5, SKShaderTileMode.Clamp) };
            canvas.SaveLayer(blur);
            memory.Draw(canvas, SKRect.Create(-16, -190, 470, 627));
            canvas.Restore();
            canvas.DrawColor(new(0x70171327), SKBlendMode.SrcOver);
        });
        var print = SKRect.Create(555, 0, 640, 830);
        using var sheet = People.Draw((int)print.Width, (int)print.Height, canvas =>
        {
            // The whole print fits into a wide window, and in a story it ends above the narration.
            var picture = SKRect.Create(92, 76, 456, 608);
            canvas.RotateDegrees(-2, picture.MidX, picture.MidY);
            using var paper = new SKPaint
            {
                Color = new(0xFFFBF5EA),
                IsAntialias = true,
                ImageFilter = SKImageFilter.CreateDropShadow(0, 8, 10, 10, new(0xA00E0B18)),
            };
            canvas.DrawRoundRect(SKRect.Inflate(picture, 14, 14), 6, 6, paper);
            memory.Draw(canvas, picture);
            // The slanting picture itself would end in steps.
            using var edge = new SKPaint
            {
                Color = paper.Color,
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = 4,
            };
            canvas.DrawRect(picture, edge);
        });
        // Enlarged so much, even the little that a photo loses would show as blocks.
        package.AddTexture(head + "_BGL_image", backdrop.Width, backdrop.Height, PackageWriter.Pack(backdrop));
        package.AddTexture(head + "_chara_image", sheet.Width, sheet.Height, PackageWriter.Pack(sheet));
        Layer("BGL", backdrop, SKRect.Create(-30, -17, Width + 60, Height + 34), 12);
        Layer("chara", sheet, print, -4);

        void Layer(string name, SKBitmap pixels, SKRect box, int drift)
        {
            package.AddSprite(
                $"{head}_{name}",
                $"{head}_{name}_image",
                new(0, 0, pixels.Width, pixels.Height),
                new(Width, Height),
                box,
                default
            );
            StillRecipes.Skeleton(
                package,
                $"{head}_{name}_SkeletonData",
                new
                {
                    size = new[] { Width, Height },
                    layers = new[]
                    {
                        new
                        {
                            sprite = $"{head}_{name}",
                            drift = new[] { drift, 4 },
                            seconds = 16,
                        },
                    },
                    clips = new { wait01 = new { length = 16 } },
                }
            );
        }
    }
}
