using SkiaSharp;

namespace Pack;

/// <summary>Pictures of the pages that explain an app when it is first opened: what the page is about, and who tells it.</summary>
static class HelpRecipes
{
    const int Width = 960,
        Height = 540;
    const float Scale = .75f;

    public static IEnumerable<Recipe> All(Source source)
    {
        var guide = source.Node("tables/design/help.json");
        foreach (var help in guide["help"]!.AsArray())
        {
            int number = 0;
            foreach (var page in help!["pages"]!.AsArray())
            {
                string shows = (string)page!["shows"]!,
                    who = (string?)page["who"] ?? "";
                string[] needs =
                [
                    Picture.FileOf(shows),
                    .. who == "" ? [] : new[] { $"portraits/{who}.svg", "portraits/motions.xml" },
                ];
                number++;
                foreach (var picture in Picture.Alike($"Tutorial/{help["for"]}_{number:00}", 1, needs, () => Draw(shows, who)))
                    yield return picture;
            }
        }
    }

    static SKBitmap Draw(string shows, string who) => People.Draw((int)(Width * Scale), (int)(Height * Scale), canvas =>
        {
            canvas.Scale(Scale);
            int person = who == "" ? 0 : People.NumberOf(who);
            var colour = person > 0 ? People.Colour(person) : SKColor.Parse("#7C86E0");
            using var back = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(
                    new(0, 0),
                    new(Width, Height),
                    [SKColor.Parse("#2A1A45"), SKColor.Parse("#4A2C6B"), colour],
                    [0, .55f, 1.4f],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawRect(0, 0, Width, Height, back);
            // The lamp of the stage stands on what matters.
            var middle = new SKPoint(person > 0 ? Width * .34f : Width / 2f, Height * .47f);
            using var lamp = new SKPaint
            {
                Shader = SKShader.CreateRadialGradient(
                    middle,
                    330,
                    [new SKColor(0xB0FFE3A0), new SKColor(0x00FFE3A0)],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawRect(0, 0, Width, Height, lamp);
            using var floor = new SKPaint { IsAntialias = true, Color = new SKColor(0x50120A24) };
            canvas.DrawOval(middle.X, Height * .82f, 170, 22, floor);
            Picture.Put(canvas, shows, middle.X, middle.Y, 250);
            if (person > 0)
                People.Draw(canvas, "portraits/" + who, "smile", new(Width * .74f, Height * .62f), .88f);
        });
}
