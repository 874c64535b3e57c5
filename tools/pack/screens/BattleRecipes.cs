namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The duel's pictures: its displays, the skill icons, the seven stages and their curtains.</summary>
static class BattleRecipes
{
    const int Width = 1750,
        Height = 750;

    /// <summary>Curtain colours by temper, from pride to sloth.</summary>
    static readonly string[] curtainColours = ["#D8902E", "#2E9466", "#2A8CB4", "#C8304E", "#B83A98", "#DC642C", "#6868D4"];

    static readonly string[] curtain = ["battle/curtain-half.svg", "battle/curtain-hem.svg"];

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] icons = source.Files("battle/skills", "*.svg"),
            figures = source.Files("battle", "figure-*.svg"),
            displays = [.. source.Files("battle", "*.svg").Except([.. icons, .. figures, .. curtain])];
        yield return Recipe.Package("battle", 3, [.. displays, SkillFilm.Motions], (package, from) =>
        {
            Displays(package, from, displays);
            package.Add("battle/skill-motions", from.Text(SkillFilm.Motions));
        });
        yield return Recipe.Package("battle-skills", 1, icons, (package, from) => Icons(package, from, icons));
        foreach (var temper in Enumerable.Range(1, 7))
        {
            string[] sources = [$"backgrounds/stage_{temper}.svg", "battle/stage-shade.svg", "battle/top-shade.svg", .. curtain];
            yield return Recipe.Package($"battle-stage_{temper}", 2, sources, (package, from) => Stage(package, from, temper));
        }

        yield return StandIn();
    }

    static void Displays(PackageWriter package, Source source, string[] files)
    {
        var atlas = new Atlas("battle/displays");
        foreach (var (name, svg) in files.Select(file => (Path.GetFileNameWithoutExtension(file), source.Drawing(file))))
        {
            // Lights are soft and wide pictures are dear: only the small ones are packed for large windows.
            var scale = name.StartsWith("light-") || name.StartsWith("state-") || svg.Size.Width > 500 ? 1 : 2;
            var slice = SliceOf(name);
            var drawing = svg.Draw(scale);
            if (slice.IsEmpty)
                drawing = drawing.Trim(scale) ?? drawing;
            var box = SKRect.Create(
                (float)drawing.X / scale,
                (float)drawing.Y / scale,
                (float)drawing.Pixels.Width / scale,
                (float)drawing.Pixels.Height / scale
            );
            // In a texture of its own, a large picture is drawn without its empty parts.
            if (scale == 1 && drawing.Pixels.Width * drawing.Pixels.Height >= 300 * 300)
                AddAlone(package, "battle/" + name, drawing.Pixels, svg.Size, box);
            else
                atlas.Add("battle/" + name, drawing, svg.Size, box, slice);
        }
        atlas.Save(package);
    }

    static Edges SliceOf(string name) =>
        name.StartsWith("gauge-fill") ? new(12, 0, 12, 0)
        : name.StartsWith("bubble-") || name is "passive-bar" or "ribbon" ? new(64, 0, 64, 0)
        : default;

    static void Icons(PackageWriter package, Source source, string[] files)
    {
        var atlas = new Atlas("battle/skills");
        foreach (var file in files)
        {
            var svg = source.Drawing(file);
            var drawing = svg.Draw(96 / svg.Size.Width);
            atlas.Add("Battle/" + Path.GetFileNameWithoutExtension(file), drawing, svg.Size, SKRect.Create(svg.Size));
        }
        atlas.Save(package);
    }

    /// <summary>The layers are merged into one opaque picture, as every further layer costs a whole screen of blending.</summary>
    static void Stage(PackageWriter package, Source source, int temper)
    {
        var scenery = source.Drawing($"backgrounds/stage_{temper}.svg").Draw(1, "sky", "far", "mid", "near", "light");
        AddPicture(package, $"Battle/Stage/BG/Reduction/Battle_BG_{temper:D3}", canvas =>
        {
            canvas.DrawBitmap(scenery.Pixels, 0, -125, SKSamplingOptions.Default);
            Stretch(canvas, source.Drawing("battle/stage-shade.svg"), SKRect.Create(Width, Height));
            Stretch(canvas, source.Drawing("battle/top-shade.svg"), SKRect.Create(Width, 144));
        });

        var cloth = source.Drawing(curtain[0]).Draw(1).Pixels;
        var hem = source.Drawing(curtain[1]).Draw(1).Pixels;
        AddPicture(package, $"Battle/Stage/BG/Battle_BackGround_Curtain_{temper:D3}_0", canvas =>
        {
            using var dye = new SKPaint
            {
                ColorFilter = SKColorFilter.CreateBlendMode(SKColor.Parse(curtainColours[temper - 1]), SKBlendMode.Modulate),
            };
            for (var half = 0; half < 2; half++)
            {
                canvas.DrawBitmap(cloth, Width / 2 - cloth.Width, 0, SKSamplingOptions.Default, dye);
                canvas.DrawBitmap(hem, Width / 2 - hem.Width, Height - hem.Height, SKSamplingOptions.Default);
                canvas.Scale(-1, 1, Width / 2f, 0);
            }
        });
    }

    static void Stretch(SKCanvas canvas, Svg svg, SKRect area) =>
        canvas.DrawBitmap(svg.Draw(1).Pixels, area, SKSamplingOptions.Default);

    static void AddPicture(PackageWriter package, string name, Action<SKCanvas> draw)
    {
        using var picture = new SKBitmap(Svg.Info(Width, Height));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColor.Parse("#140C28"));
        draw(canvas);
        AddAlone(package, name, picture, new(Width, Height), SKRect.Create(Width, Height));
    }

    internal static void AddAlone(PackageWriter package, string name, SKBitmap picture, SKSize size, SKRect box)
    {
        package.AddTexture(name, picture.Width, picture.Height, PackageWriter.Pack(picture));
        package.AddSprite(name, name, new(0, 0, picture.Width, picture.Height), size, box, default);
    }

    /// <summary>What stands in an empty place, and for dancers whom a rival has replaced.</summary>
    static Recipe StandIn()
    {
        const string File = "battle/figure-stand-in.svg";
        return Recipe.Bundle("battle/chara/ch0000000", 3, [File], (package, from) =>
        {
            var picture = from.Drawing(File).Draw(1).Pixels;
            package.AddTexture("ch0000000_wait", picture.Width, picture.Height, PackageWriter.Pack(picture));
        });
    }
}
