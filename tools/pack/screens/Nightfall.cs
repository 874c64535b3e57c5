/*
 * Gives an evening bitmap a bluish, less saturated look through a colour filter compiled on each
 * call, and returns a new bitmap of the same size.
 */
namespace Pack;

using SkiaSharp;

/// <summary>Turns a picture of the evening into one of the night; windows, lamps and lit stages go on shining.</summary>
static class Nightfall
{
    /// <summary>
    /// Alpha is divided out before the colour is judged and multiplied back afterwards, or
    /// half-transparent edges would be taken for darker colours. With keepsLights at 0 the lit term
    /// vanishes and warm pixels darken like the rest.
    /// </summary>
    const string Effect = """
        uniform half keepsLights;
        half4 main(half4 colour) {
            half3 seen = colour.a > 0 ? colour.rgb / colour.a : half3(0);
            half grey = dot(seen, half3(.3, .59, .11));
            half3 night = mix(half3(grey), seen, .45) * half3(.40, .43, .80) + half3(.02, .02, .10);
            half lit = keepsLights * smoothstep(.18, .42, seen.r - seen.b) * smoothstep(.62, .9, seen.r);
            return half4(mix(night, seen, lit) * colour.a, colour.a);
        }
        """;

    public static SKBitmap Draw(SKBitmap evening, bool keepsLights) => People.Draw(evening.Width, evening.Height, canvas =>
        {
            // A failed compilation returns null, and the exception carries the compiler's message.
            using var effect = SKRuntimeEffect.CreateColorFilter(Effect, out string errors)
                ?? throw new InvalidOperationException(errors);
            using var uniforms = new SKRuntimeEffectUniforms(effect) { ["keepsLights"] = keepsLights ? 1f : 0f };
            using var filter = effect.ToColorFilter(uniforms);
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.DrawBitmap(evening, 0, 0, SKSamplingOptions.Default, paint);
        });
}
