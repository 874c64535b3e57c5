/*
 * Recolours an evening bitmap pixel by pixel with a runtime colour filter and returns the result
 * as a new bitmap, leaving the given one to its caller. OfSky and OfTown choose a relight function
 * and how far warm lights are spared; Draw joins that function to the shared Effect, compiles both
 * and paints. Coloured lights pass through Tint, which parses the three tones and sets them as
 * uniforms. A foggy town gets haze and banks painted over it at the end.
 */
namespace Pack;

using SkiaSharp;

/// <summary>
/// Puts a map's evening into another light, so that maps with the same drawing are told apart; windows, lamps and lit stages
/// go on shining. The light is "night", or three colours for what is dark, half-lit and bright; "fog" after them veils the town.
/// </summary>
static class MapLight
{
    public const string Night = "night";

    /// <summary>
    /// Colours arrive multiplied by their alpha, so they are divided first, with zero alpha caught,
    /// and multiplied again at the end. A pixel counts as lit when red is strong and well above
    /// blue: (1, .8, .4) keeps its colour if keepsLights is 1, while white has no excess of red and
    /// is relit.
    /// </summary>
    const string Effect = """
        uniform half keepsLights;
        half4 main(half4 colour) {
            half3 seen = colour.a > 0 ? colour.rgb / colour.a : half3(0);
            half lit = keepsLights * smoothstep(.18, .42, seen.r - seen.b) * smoothstep(.62, .9, seen.r);
            return half4(mix(relight(seen, dot(seen, half3(.3, .59, .11))), seen, lit) * colour.a, colour.a);
        }
        """;

    /// <summary>
    /// Saturation drops to 45 percent before the blue cast, and the added term keeps black from
    /// staying black: white turns into (.42, .45, .90), black into (.02, .02, .10).
    /// </summary>
    const string ByNight = """
        half3 relight(half3 seen, half grey) {
            return mix(half3(grey), seen, .45) * half3(.40, .43, .80) + half3(.02, .02, .10);
        }
        """;

    /// <summary>
    /// Grey 0 gives the dark tone, grey near .45 the middle one, and from .85 upwards the bright
    /// one alone. Strength then blends the tone with the colour seen, so below 1 some of the
    /// drawing's own hues remain.
    /// </summary>
    const string ByColours = """
        uniform half4 dark;
        uniform half4 middle;
        uniform half4 bright;
        uniform half strength;
        half3 relight(half3 seen, half grey) {
            half4 tone = mix(mix(dark, middle, min(grey / .45, 1)), bright, smoothstep(.4, .85, grey));
            return mix(seen, tone.rgb, strength);
        }
        """;

    /// <summary>
    /// The night sky spares nothing, so warm clouds darken with the rest; under fog no glow is kept
    /// either.
    /// </summary>
    public static SKBitmap OfSky(SKBitmap evening, string light) =>
        light == Night ? Draw(evening, ByNight, 0) : Tint(light, evening, .9f, IsFoggy(light) ? 0 : .7f);

    public static SKBitmap OfTown(SKBitmap evening, string light)
    {
        if (light == Night)
            return Draw(evening, ByNight, 1);
        if (!IsFoggy(light))
            return Tint(light, evening, .5f, .8f);
        var town = Tint(light, evening, .8f, 1);
        using var canvas = new SKCanvas(town);
        // The fog becomes part of the town's bitmap, even where the town is transparent, so it
        // also veils a sky drawn behind it.
        DrawFog(canvas, town.Width, town.Height);
        return town;
    }

    static bool IsFoggy(string light) => light.EndsWith("fog", StringComparison.Ordinal);

    static SKBitmap Tint(string light, SKBitmap evening, float strength, float keepsLights)
    {
        // Take(3) drops a trailing "fog". Fewer than three colours fail at the indexing below, and
        // a word that is no colour fails in Parse.
        SKColor[] tones = [.. light.Split(' ').Take(3).Select(SKColor.Parse)];
        return Draw(evening, ByColours, keepsLights, uniforms =>
        {
            uniforms["dark"] = tones[0];
            uniforms["middle"] = tones[1];
            uniforms["bright"] = tones[2];
            uniforms["strength"] = strength;
        });
    }

    static SKBitmap Draw(SKBitmap evening, string relight, float keepsLights, Action<SKRuntimeEffectUniforms>? set = null) =>
        People.Draw(evening.Width, evening.Height, canvas =>
        {
            // The relight function goes before Effect because main calls it. A shader that does
            // not compile gives null, which becomes an exception with the compiler's message.
            using var effect = SKRuntimeEffect.CreateColorFilter($"{relight}\n{Effect}", out var errors)
                ?? throw new InvalidOperationException(errors);
            using var uniforms = new SKRuntimeEffectUniforms(effect) { ["keepsLights"] = keepsLights };
            // Further uniforms have to be set before the filter is made from them.
            set?.Invoke(uniforms);
            using var filter = effect.ToColorFilter(uniforms);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.DrawBitmap(evening, 0, 0, SKSamplingOptions.Default, paint);
        });

    /// <summary>A haze that thickens towards the water, and banks in the flat shape of the clouds.</summary>
    static void DrawFog(SKCanvas canvas, float width, float height)
    {
        var white = new SKColor(0xFFE9EDF2);
        using var haze = new SKPaint();
        // The gradient starts at 35 percent of the height, so its peak at .55 of the rest lies
        // about 71 percent down; below that the haze thins a little.
        haze.Shader = SKShader.CreateLinearGradient(
            new(0, height * .35f),
            new(0, height),
            [white.WithAlpha(0), white.WithAlpha(120), white.WithAlpha(70)],
            [0, .55f, 1],
            SKShaderTileMode.Clamp
        );
        canvas.DrawRect(0, 0, width, height, haze);
        using var bank = new SKPaint { Color = white.WithAlpha(46), IsAntialias = true };
        // The fixed seed gives the same banks on every run. Changing the order or number of the
        // draws below moves all of them.
        var chance = new Random(4);
        for (var i = 0; i < 60; i++)
        {
            float length = width * (.08f + chance.NextSingle() * .16f),
                thick = height * (.02f + chance.NextSingle() * .03f),
                x = chance.NextSingle() * (width + length) - length,
                y = height * (.58f + chance.NextSingle() * .36f);
            canvas.DrawRoundRect(x, y, length, thick, thick / 2, thick / 2, bank);
        }
    }
}
