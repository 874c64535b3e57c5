namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Single pictures as the content server gives them out, and what many of them are made of.</summary>
static class Picture
{
    /// <summary>A picture; <paramref name="facts"/> names whatever it shows besides its sources.</summary>
    public static Recipe Recipe(string path, int version, string[] sources, Func<SKBitmap> draw, string facts = "") =>
        new(
            $"General_img/{path}.png",
            version + 10,
            sources,
            _ =>
            {
                using var picture = draw();
                using var pixels = picture.PeekPixels();
                // Whole scenes are a fifth of the size as photographs; the game looks at the contents, not at the ending.
                using var file = IsOpaque(picture)
                    ? pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 92))!
                    : pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6))!;
                return file.ToArray();
            },
            1
        )
        {
            Facts = facts,
        };

    static bool IsOpaque(SKBitmap picture)
    {
        foreach (var pixel in System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan()))
            if (pixel >> 24 != 255)
                return false;
        return true;
    }

    /// <summary>A picture without words: drawn for one language, the same file for the others.</summary>
    public static IEnumerable<Recipe> Alike(string path, int version, string[] sources, Func<SKBitmap> draw, string facts = "")
    {
        var first = Recipe($"{path}_{Language.All[0].Name}", version, sources, draw, facts);
        return Language.All.Select(
            (language, i) =>
                i == 0
                    ? first
                    : first with
                    {
                        File = $"General_img/{path}_{language.Name}.png",
                        Make = from => from.Made(first.File),
                        Stage = 2,
                    }
        );
    }

    /// <summary>The drawing that an item's or an icon's sprite is made of.</summary>
    public static string FileOf(string sprite) =>
        sprite.StartsWith("items/") ? $"items/icons/{sprite[6..]}.svg"
        : sprite.StartsWith("widgets/") || sprite.StartsWith("quest/") ? $"{sprite}.svg"
        : $"ui/{sprite}.svg";

    /// <summary>A sprite in the middle of a square; several copies lie behind each other, the front one lowest.</summary>
    public static SKBitmap Icon(string sprite, int size, int copies = 1) => People.Draw(size, size, canvas =>
        {
            for (var i = copies - 1; i >= 0; i--)
            {
                var shift = copies > 1 ? size * (.14f - .14f * i) : 0;
                Put(canvas, sprite, size / 2f - shift, size / 2f + shift, size * (copies > 1 ? .72f : .94f));
            }
        });

    /// <summary>Draws a sprite round a point, its longer side as given.</summary>
    public static void Put(SKCanvas canvas, string sprite, float x, float y, float size, SKPaint? paint = null)
    {
        var icon = Assets.Sprite(sprite)!;
        float fit = size / Math.Max(icon.Size.Width, icon.Size.Height),
            w = icon.Size.Width * fit,
            h = icon.Size.Height * fit;
        icon.Draw(canvas, SKRect.Create(x - w / 2, y - h / 2, w, h), paint);
    }

    /// <summary>Fills a picture with a place, of which more is seen above than below.</summary>
    public static void Place(SKCanvas canvas, string name, int width, int height)
    {
        var place = Assets.Sprite("backgrounds/" + name)!;
        var zoom = Math.Max(width / 1334f, height / 750f);
        place.Draw(
            canvas,
            SKRect.Create(
                (width - place.Size.Width * zoom) / 2,
                (height - place.Size.Height * zoom) * .6f,
                place.Size.Width * zoom,
                place.Size.Height * zoom
            )
        );
    }

    /// <summary>A tile like those of the apps, with a place and somebody in it.</summary>
    public static SKBitmap Tile(int size, Poster poster, string? item = null) => People.Draw(size, size, canvas =>
        {
            float edge = size * .05f,
                round = size * .2f;
            var box = new SKRoundRect(new SKRect(edge, edge, size - edge, size - edge), round);
            using (
                var shade = new SKPaint
                {
                    IsAntialias = true,
                    Color = SKColor.Parse("#2A1E46"),
                    ImageFilter = SKImageFilter.CreateDropShadow(0, edge * .6f, edge * .4f, edge * .4f, new SKColor(0x60120A24)),
                }
            )
                canvas.DrawRoundRect(box, shade);
            canvas.Save();
            canvas.ClipRoundRect(box, antialias: true);
            poster.Ground(canvas, size, size);
            if (item == null)
                People.DrawWithoutArms(canvas, People.Outfit(poster.Cast[0]), "smile", new(size / 2f, size * .84f), size / 450f);
            else
                Put(canvas, item, size / 2f, size / 2f, size * .62f);
            using (
                var light = new SKPaint
                {
                    Shader = SKShader.CreateLinearGradient(
                        new(0, 0),
                        new(0, size * .4f),
                        [new SKColor(0x50FFF1CF), new SKColor(0x00FFF1CF)],
                        SKShaderTileMode.Clamp
                    ),
                }
            )
                canvas.DrawRect(0, 0, size, size * .4f, light);
            canvas.Restore();
            using var rim = new SKPaint
            {
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = size * .016f,
                Shader = SKShader.CreateLinearGradient(
                    new(0, 0),
                    new(0, size),
                    [SKColor.Parse("#FFE9B8"), SKColor.Parse("#C98F45")],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawRoundRect(box, rim);
        });

    /// <summary>A square that can be laid side by side: diamonds with a star in each.</summary>
    public static SKBitmap Pattern(int size, SKColor colour) => People.Draw(size, size, canvas =>
        {
            canvas.Clear(SKColor.Parse("#3A2860"));
            using var wash = new SKPaint { Color = colour.WithAlpha(46) };
            canvas.DrawRect(0, 0, size, size, wash);
            using var line = new SKPaint
            {
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = 2,
                Color = colour.WithAlpha(90),
            };
            for (var shift = -size; shift <= size; shift += size)
            {
                canvas.DrawLine(shift, 0, shift + size, size, line);
                canvas.DrawLine(shift + size, 0, shift, size, line);
            }
            using var faint = new SKPaint { Color = SKColors.White.WithAlpha(60) };
            foreach (var (x, y) in new[] { (.5f, 0f), (.5f, 1), (0, .5f), (1, .5f) })
                Put(canvas, "icons/star-on", x * size, y * size, size * .2f, faint);
        });
}
