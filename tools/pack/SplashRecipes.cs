using System.Text.Json;
using Engine;
using SkiaSharp;

namespace Pack;

/// <summary>What the player sees while an app opens: its place in its colour, and its icon in a lit ring.</summary>
static class SplashRecipes
{
    static readonly (string Name, string Place, string App)[] Apps =
    [
        ("splash_app_ZEVEVIDA", "dorm", "dress-up"),
        ("splash_app_Zeredo", "market", "shop"),
        ("splash_app_JOBS", "cafe", "jobs"),
        ("splash_app_ZizarEvir", "study", "card-story"),
        ("splash_app_Gacha", "fortune", "gacha"),
        ("splash_app_Quest", "theatre", "quest"),
        ("splash_app_RevaziZivaz", "backstage", "re-run"),
        ("splash_app_zuderirir", "rooftop", "video"),
        ("splash_app_Redido", "quay", "weekly-quest"),
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var (name, place, app) in Apps)
            yield return Recipe.Bundle("splash/" + name.ToLowerInvariant(), 1, [$"backgrounds/{place}.svg", $"ui/icons/app-{app}.svg", "ui/tokens.json"], (package, from) =>
            {
                using var tokens = JsonDocument.Parse(from.Text("ui/tokens.json"));
                var colour = SKColor.Parse(tokens.RootElement.GetProperty("apps").GetProperty(app).GetProperty("colour").GetString());
                using var picture = People.Draw(1750, 1000, canvas => Draw(canvas, place, "app-" + app, colour));
                package.AddPhoto(name, picture);
            }, 1);
    }

    static void Draw(SKCanvas canvas, string place, string icon, SKColor colour)
    {
        var whole = SKRect.Create(1750, 1000);
        var centre = new SKPoint(875, 500);
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(9, 9) })
        {
            canvas.SaveLayer(soft);
            Assets.Sprite("backgrounds/" + place)!.Draw(canvas, SKRect.Inflate(whole, 40, 23));
            canvas.Restore();
        }
        using (var dusk = new SKPaint { Color = new SKColor(0xB81A0F38) }) canvas.DrawRect(whole, dusk);
        using (var wash = new SKPaint { Color = colour.WithAlpha(150), BlendMode = SKBlendMode.SoftLight }) canvas.DrawRect(whole, wash);
        using (var glow = new SKPaint { BlendMode = SKBlendMode.Screen, Shader = SKShader.CreateRadialGradient(centre, 420, [colour.WithAlpha(190), colour.WithAlpha(70), colour.WithAlpha(0)], [0, .5f, 1], SKShaderTileMode.Clamp) })
            canvas.DrawRect(whole, glow);
        using var brass = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3, Color = SKColor.Parse("#F2B65A").WithAlpha(200) };
        canvas.DrawCircle(centre, 150, brass);
        brass.StrokeWidth = 1;
        canvas.DrawCircle(centre, 164, brass);
        Assets.Sprite("icons/" + icon)!.Draw(canvas, SKRect.Create(centre.X - 90, centre.Y - 90, 180, 180));
    }
}
