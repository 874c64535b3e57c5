using Engine;
using SkiaSharp;

namespace Pack;

/// <summary>The other troupe: one rival for each temper, shown as they dance.</summary>
static class RivalRecipes
{
    /// <summary>The game counts rivals on from here by their temper.</summary>
    const int Id = 907;

    // One costume in seven colours: on cards they at least stand in ways of their own.
    static readonly string[] Poses = ["wait", "dance011_1", "critical1", "critical2", "dance011_2", "win", "critical3"];

    public static IEnumerable<Recipe> All(Source source)
    {
        for (int i = 1; i <= 7; i++)
        {
            int temper = i,
                id = Id + i;
            string[] needs = [$"dancers/rival_{i}.svg", .. DancerRecipes.Data],
                stage = [.. needs, $"backgrounds/stage_{i}.svg"];
            yield return DancerRecipes.Poses($"ch{id}0001", "rival_" + i);
            yield return Picture.Recipe($"LittleCharaIcon/icon_chara_little_ch{id}", 1, needs, () => Face(temper, 96));
            yield return Recipe.Bundle(
                $"battle/cutin/chara/{id}",
                1,
                stage,
                (package, _) =>
                {
                    using var strip = People.Draw(1334, 420, canvas =>
                    {
                        Ground(canvas, temper, 1334, 420);
                        Head(canvas, temper, "critical1", 667, 210, 1.5f);
                    });
                    package.AddPhoto("Cutin_Ch" + id, strip);
                },
                1
            );
            yield return Recipe.Bundle(
                "card/rival_" + i,
                2,
                stage,
                (package, _) => CardRecipes.Print(package, "rival_" + temper, print => Card(temper, print)),
                1
            );
        }
    }

    static SKSurface Card(int temper, int print)
    {
        var surface = SKSurface.Create(Svg.Info(CardRecipes.Width, CardRecipes.Height));
        Ground(surface.Canvas, temper, CardRecipes.Width, CardRecipes.Height);
        Head(surface.Canvas, temper, print == 0 ? Poses[temper - 1] : "win", 450, 330, 1.35f);
        return surface;
    }

    static SKBitmap Face(int temper, int size) => People.Draw(size, size, canvas =>
        {
            using var circle = new SKPathBuilder();
            circle.AddCircle(size / 2f, size / 2f, size / 2f);
            using var path = circle.Detach();
            canvas.ClipPath(path, antialias: true);
            using var back = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(
                    new(0, 0),
                    new(0, size),
                    [SKColor.Parse("#3FA7A3"), SKColor.Parse("#1A0F38")],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawRect(0, 0, size, size, back);
            Head(canvas, temper, "wait", size / 2f, size * .5f, size / 270f);
        });

    /// <summary>The rival's stage in fog: theirs is a ship.</summary>
    static void Ground(SKCanvas canvas, int temper, int width, int height)
    {
        Picture.Place(canvas, "stage_" + temper, width, height);
        using var fog = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(0, height),
                [new SKColor(0x402F9490), new SKColor(0xB01A0F38)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, width, height, fog);
    }

    /// <summary>Draws a rival with the middle of the head at a point.</summary>
    static void Head(SKCanvas canvas, int temper, string pose, float x, float y, float scale)
    {
        var dancer = new Dancer(DancerModel.Load("dancers/rival_" + temper)!, pose) { Groove = 0 };
        var neck = dancer.Joint("head");
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Translate(-neck.X, -neck.Y + 95);
        dancer.Draw(canvas, Color.White);
        canvas.Restore();
    }
}
