namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>
/// A memory at another hour, as its awakened card shows it: what had a warm sky lies in a blue night full of small lights, the
/// others in a golden evening with petals in the air.
/// </summary>
sealed class MemoryHour(SKCanvas canvas, SKSize size, Random random)
{
    /// <param name="Sky">What the dark, middle and bright parts of the distance become.</param>
    /// <param name="Brightness">Of the whole sky, from 0 to 1.</param>
    /// <param name="Light">How much darker (above 1) or brighter the middle tones of red, green and blue are on all that is near.</param>
    sealed record Hour(string[] Sky, float Brightness, (float Red, float Green, float Blue) Light);

    static readonly Hour night = new(["#080B2C", "#1D2A78", "#4A78D6", "#D3E6F2", "#FFF3CF"], .23f, (1.75f, 1.5f, .95f));
    static readonly Hour evening = new(["#4A1440", "#B8395A", "#F58A4C", "#FFCB66", "#FFF6DA"], .55f, (.72f, 1, 1.3f));

    static readonly string[] distance = ["sky", "far"],
        nearby = ["mid", "near", "front"];

    public void Draw(string memory)
    {
        using var far = People.Draw((int)size.Width, (int)size.Height, canvas => Draw(canvas, memory, distance));
        var pixels = far.Pixels;
        var isWarm = pixels.Average(pixel => pixel.Red - pixel.Blue) > 0;
        var hour = isWarm ? night : evening;
        far.Pixels = Repaint(pixels, hour);
        canvas.DrawBitmap(far, 0, 0, SKSamplingOptions.Default);
        using (var light = new SKPaint { ColorFilter = LightOf(hour) })
            Draw(canvas, memory, nearby, light);
        new FestiveAir(canvas, size, random).Draw(isWarm ? Air.Lights : Air.Petals);
    }

    void Draw(SKCanvas canvas, string memory, string[] layers, SKPaint? paint = null)
    {
        foreach (var layer in layers)
            if (Assets.Has($"{memory}/{layer}", AssetKind.Sprite))
                Assets.Sprite($"{memory}/{layer}")!.Draw(canvas, SKRect.Create(size), paint);
    }

    SKColor[] Repaint(SKColor[] pixels, Hour hour)
    {
        SKColor[] tones = [.. hour.Sky.Select(SKColor.Parse)];
        // Mostly the red, so that the glow of far lamps counts as bright.
        static float BrightnessOf(SKColor pixel) => (.85f * pixel.Red + .15f * pixel.Green) / 255;
        var contrast = MathF.Log(hour.Brightness) / MathF.Log(pixels.Average(BrightnessOf));
        return
        [
            .. pixels.Select(pixel =>
            {
                // A little chance hides the steps that more contrast would show in soft gradients.
                float brightness = Math.Clamp(BrightnessOf(pixel) + (random.NextSingle() - .5f) / 255, 0, 1),
                    at = MathF.Pow(brightness, contrast) * (tones.Length - 1);
                var tone = Math.Min((int)at, tones.Length - 2);
                byte Mix(byte from, byte to) => (byte)MathF.Round(float.Lerp(from, to, at - tone));
                var (from, to) = (tones[tone], tones[tone + 1]);
                return new SKColor(Mix(from.Red, to.Red), Mix(from.Green, to.Green), Mix(from.Blue, to.Blue));
            }),
        ];
    }

    /// <summary>What is bright stays so: lamps are lit at night, and paper is white in the evening.</summary>
    static SKColorFilter LightOf(Hour hour)
    {
        static byte[] Curve(float power) =>
            [.. Enumerable.Range(0, 256).Select(value => (byte)MathF.Round(255 * MathF.Pow(value / 255f, power)))];
        return SKColorFilter.CreateTable(Curve(1), Curve(hour.Light.Red), Curve(hour.Light.Green), Curve(hour.Light.Blue));
    }
}
