namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>What a rival's skill can put on a dancer: whoever it is still shows.</summary>
static class DisguiseRecipes
{
    const string Frog = "battle/figure-frog-suit.svg",
        Sheet = "battle/figure-dust-sheet.svg";

    public static IEnumerable<Recipe> All(Source source)
    {
        string[] everyone = [.. source.Files("dancers", "*.svg"), .. DancerRecipes.Data, DancerRecipes.Figures];
        yield return Recipe.Bundle(
            "battle/abnormal/frog",
            4,
            [Frog, .. everyone],
            (package, from) => Add(package, "frog", InFrog(from)),
            1
        );
        yield return Recipe.Bundle(
            "battle/abnormal/zombie",
            5,
            [Sheet, .. everyone],
            (package, from) => Add(package, "zombie", UnderSheet(from)),
            1
        );
    }

    static void Add(PackageWriter package, string disguise, Action<SKCanvas, string> draw)
    {
        var everyone = Enumerable
            .Range(1, People.Students)
            .Append(People.NumberOf("tuvrik"))
            .Select(number => (Id: number, Dancer: People.Names[number - 1]))
            .Concat(Enumerable.Range(1, 7).Select(temper => (Id: RivalRecipes.Id + temper, Dancer: "rival_" + temper)));
        foreach (var (id, dancer) in everyone)
        {
            using var picture = People.Draw(720, 870, canvas => draw(canvas, dancer));
            package.AddTexture($"ch{id:D3}_{disguise}", picture.Width, picture.Height, PackageWriter.Pack(picture));
        }
    }

    /// <summary>The face looks out of the frog's mouth.</summary>
    static Action<SKCanvas, string> InFrog(Source from)
    {
        var drawing = from.Drawing(Frog);
        var (suit, mouth, lips) = (drawing.Draw(2, "suit"), drawing.Draw(2, "mouth"), drawing.Draw(2, "lips"));
        return (canvas, dancer) =>
        {
            Put(canvas, suit);
            canvas.SaveLayer();
            Put(canvas, mouth);
            using var within = new SKPaint { BlendMode = SKBlendMode.SrcATop };
            canvas.SaveLayer(within);
            RivalRecipes.Head(canvas, dancer, "wait", 360, 372, .8f);
            canvas.Restore();
            canvas.Restore();
            Put(canvas, lips);
        };
    }

    /// <summary>It is too short: hair and shoes are out.</summary>
    static Action<SKCanvas, string> UnderSheet(Source from)
    {
        // Where the sheet is drawn, and how far down it is to hang.
        const float Middle = 360,
            Top = 180,
            Hem = 845,
            Ankles = 802;
        var drawing = from.Drawing(Sheet);
        var (shadow, sheet) = (drawing.Draw(2, "shadow"), drawing.Draw(2, "sheet"));
        return (canvas, name) =>
        {
            // With the arms at the chest.
            var dancer = new Dancer(DancerModel.Load("dancers/" + name)!, "greed_2") { Groove = 0 };
            var neck = dancer.Joint("head");
            var figure = SKMatrix.CreateScaleTranslation(.6f, .6f, Middle - neck.X * .6f, 150);
            var brow = figure.MapPoint(neck.X, neck.Y - 165).Y;
            Put(canvas, shadow);
            canvas.Save();
            canvas.Concat(figure);
            dancer.Draw(canvas, Color.White);
            canvas.Restore();
            canvas.Translate(0, brow);
            canvas.Scale(1, (Ankles - brow) / (Hem - Top));
            canvas.Translate(0, -Top);
            Put(canvas, sheet);
        };
    }

    static void Put(SKCanvas canvas, Drawing drawing) =>
        canvas.DrawBitmap(
            drawing.Pixels,
            SKRect.Create(drawing.X / 2f, drawing.Y / 2f, drawing.Pixels.Width / 2f, drawing.Pixels.Height / 2f),
            new SKSamplingOptions(SKFilterMode.Linear)
        );
}
