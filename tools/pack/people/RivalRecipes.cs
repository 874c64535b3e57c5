namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The other troupe: one rival for each temper, shown as they dance.</summary>
static class RivalRecipes
{
    /// <summary>The game counts rivals on from here by their temper.</summary>
    public const int Id = 907;

    // Each stands on its card in a way of its own.
    static readonly string[] poses = ["wait", "dance011_1", "critical1", "critical2", "dance011_2", "win", "critical3"];

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] everyone = [.. source.Files("dancers", "rival_*.svg"), .. DancerRecipes.Data];
        yield return Recipe.Package("battle-rivals", 3, everyone, (package, _) => SmallCards(package)) with
        {
            Stage = 1,
        };
        foreach (var leader in LeaderRecipes())
            yield return leader;
        for (var i = 1; i <= 7; i++)
        {
            int temper = i,
                id = Id + i;
            string[] needs = [$"dancers/rival_{i}.svg", .. DancerRecipes.Data],
                stage = [.. needs, $"backgrounds/stage_{i}.svg"];
            yield return DancerRecipes.Poses($"ch{id}0001", "rival_" + i);
            yield return Picture.Recipe($"LittleCharaIcon/icon_chara_little_ch{id}", 3, needs, () => Face(temper, 96));
            yield return Recipe.Bundle(
                $"battle/cutin/chara/{id}",
                4,
                needs,
                (package, _) =>
                {
                    using var strip = People.Draw(1334, 420, canvas => CutIn(canvas, temper));
                    package.AddPhoto("Cutin_Ch" + id, strip);
                    // In a duel the rival dances before it.
                    using var place = People.Draw(1334, 420, canvas => CutInPlace(canvas, temper));
                    package.AddPhoto($"Cutin_Ch{id}_place", place);
                },
                1
            );
            yield return Recipe.Bundle(
                "card/rival_" + i,
                3,
                stage,
                (package, _) => CardRecipes.Print(package, "rival_" + temper, print => Card(temper, print)),
                1
            );
        }
    }

    /// <summary>Tuvrik, who leads them: his card, and the place before which he acts his skill himself.</summary>
    static IEnumerable<Recipe> LeaderRecipes()
    {
        const string Code = "rival_tuvrik",
            Ship = "fogbell";
        const int Crimson = 4;
        // On the strip he stands where the students do; in the duel he acts on the other side of the middle.
        const float OnStrip = 827,
            InDuel = 562;
        var person = People.NumberOf("tuvrik");
        string[] needs = ["dancers/tuvrik.svg", .. DancerRecipes.Data, $"backgrounds/{Ship}.svg"],
            portrait = ["portraits/tuvrik.svg", "portraits/motions.xml"];
        yield return DancerRecipes.Poses($"ch{person:000}0001", "tuvrik");
        yield return Recipe.Bundle(
            "battle/cutin/card/" + Code,
            3,
            portrait,
            (package, _) =>
            {
                using var strip = People.Draw(1334, 420, canvas =>
                {
                    Rays(canvas, Crimson, new(OnStrip, 190), 760);
                    People.Draw(canvas, "portraits/tuvrik", "proud", new(OnStrip, 196), .5f);
                });
                using var place = People.Draw(1334, 420, canvas => Rays(canvas, Crimson, new(InDuel, 190), 760));
                BundleRecipes.AddCutIn(package, Code, 0, strip, place, $"ch{person:000}0001");
            },
            1
        );
        yield return Recipe.Bundle("card/" + Code, 1, needs, (package, _) => CardRecipes.Print(package, Code, print =>
                {
                    var surface = SKSurface.Create(Svg.Info(CardRecipes.Width, CardRecipes.Height));
                    Ground(surface.Canvas, Ship, CardRecipes.Width, CardRecipes.Height);
                    Head(surface.Canvas, "tuvrik", print == 0 ? "wait" : "win", 470, 370, 1.7f);
                    return surface;
                }), 1);
    }

    /// <summary>A rival from the waist up before rays of the temper's colour.</summary>
    static void CutIn(SKCanvas canvas, int temper)
    {
        CutInPlace(canvas, temper);
        Head(canvas, temper, poses[temper % poses.Length], 667, 178, .64f);
    }

    static void CutInPlace(SKCanvas canvas, int temper) => Rays(canvas, temper, new(667, 190), 760);

    static void Rays(SKCanvas canvas, int temper, SKPoint centre, float reach)
    {
        const int Count = 18;
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                centre,
                reach,
                [SKColor.Parse("#E8FFFA"), SKColor.Parse("#4FD0C4"), SKColor.Parse("#1B5C86"), SKColor.Parse("#170C30")],
                [0, .24f, .56f, .9f],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawPaint(light);
        var colour = People.Colour(temper);
        using var ray = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(
                centre,
                reach,
                [colour.WithAlpha(40), colour.WithAlpha(220), colour.WithAlpha(0)],
                [0, .35f, .88f],
                SKShaderTileMode.Clamp
            ),
        };
        var circle = new SKRect(centre.X - reach, centre.Y - reach, centre.X + reach, centre.Y + reach);
        for (var i = 0; i < Count; i++)
            canvas.DrawArc(circle, 360f * i / Count, 130f / Count, true, ray);
    }

    /// <summary>What stands for a rival's card, and for a rival's memory, where the card has no picture.</summary>
    static void SmallCards(PackageWriter package)
    {
        const int Size = 128,
            Memory = 100000;
        for (var temper = 1; temper <= 7; temper++)
            foreach (var (number, pose) in new[] { (temper, "wait"), (Memory + temper, "win") })
            {
                using var picture = People.Draw(Size, Size, canvas =>
                {
                    Rays(canvas, temper, new(Size / 2f, Size / 2f), Size * 1.2f);
                    Head(canvas, temper, pose, Size / 2f, Size * .6f, Size / 340f);
                });
                package.AddTexture($"Battle/02_Enemy_S/Enemy_S_{number:D6}", Size, Size, PackageWriter.Pack(picture));
            }
    }

    static SKSurface Card(int temper, int print)
    {
        var surface = SKSurface.Create(Svg.Info(CardRecipes.Width, CardRecipes.Height));
        Ground(surface.Canvas, "stage_" + temper, CardRecipes.Width, CardRecipes.Height);
        Head(surface.Canvas, temper, print == 0 ? poses[temper - 1] : "win", 450, 330, 1.35f);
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
            Head(canvas, temper, "wait", size / 2f, size * .56f, size / 300f);
        });

    /// <summary>The rival's stage in fog: theirs is a ship.</summary>
    static void Ground(SKCanvas canvas, string place, int width, int height)
    {
        Picture.Place(canvas, place, width, height);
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
    static void Head(SKCanvas canvas, int temper, string pose, float x, float y, float scale) =>
        Head(canvas, "rival_" + temper, pose, x, y, scale);

    public static void Head(SKCanvas canvas, string name, string pose, float x, float y, float scale)
    {
        var dancer = new Dancer(DancerModel.Load("dancers/" + name)!, pose) { Groove = 0 };
        var neck = dancer.Joint("head");
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Translate(-neck.X, -neck.Y + 95);
        dancer.Draw(canvas, Color.White);
        canvas.Restore();
    }
}
