namespace Engine;

using SkiaSharp;

/// <summary>One shader for every strength of blur. Skia's own filter compiles another for each, which stops a dialog as it fades in.</summary>
static class Gaussian
{
    // Each outer sample lies between two pixels, so that smoothing reads both: nine samples cover 17 pixels.
    const string Source = """
        uniform shader picture;
        uniform float2 direction;
        uniform float4 offsets;
        uniform float4 weights;

        half4 pair(float2 at, float offset) {
            return picture.eval(at - offset * direction) + picture.eval(at + offset * direction);
        }

        half4 main(float2 at) {
            return (1 - 2 * dot(weights, float4(1))) * picture.eval(at)
                + weights.x * pair(at, offsets.x) + weights.y * pair(at, offsets.y)
                + weights.z * pair(at, offsets.z) + weights.w * pair(at, offsets.w);
        }
        """;

    /// <summary>The widest bell curve that fits the samples; a wider one takes several rounds.</summary>
    const float Widest = 3.5f;

    static readonly float[] offsets = new float[4],
        weights = new float[4];
    static readonly SKRuntimeEffect effect = SKRuntimeEffect.CreateShader(Source, out var errors)
        ?? throw new InvalidOperationException(errors);
    static readonly SKPaint paint = new() { BlendMode = SKBlendMode.Src };

    /// <summary>Blurs a picture by so many pixels; <paramref name="spare"/> has the same size and is drawn over.</summary>
    public static void Blur(SKSurface picture, SKSurface spare, float pixels)
    {
        var rounds = (int)MathF.Ceiling(pixels * pixels / (Widest * Widest));
        SetCurve(pixels / MathF.Sqrt(rounds));
        for (var i = 0; i < rounds; i++)
        {
            Pass(picture, spare, new(1, 0));
            Pass(spare, picture, new(0, 1));
        }
    }

    static void SetCurve(float deviation)
    {
        float Height(int pixel) => MathF.Exp(-pixel * pixel / (2 * deviation * deviation));
        float sum = 1;
        for (var i = 0; i < weights.Length; i++)
        {
            var inner = 2 * i + 1;
            weights[i] = Height(inner) + Height(inner + 1);
            offsets[i] = weights[i] > 0 ? inner + Height(inner + 1) / weights[i] : inner;
            sum += 2 * weights[i];
        }
        for (var i = 0; i < weights.Length; i++)
            weights[i] /= sum;
    }

    static void Pass(SKSurface from, SKSurface to, SKPoint direction)
    {
        using var image = from.Snapshot();
        using var source = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Painter.Smooth);
        using var uniforms = new SKRuntimeEffectUniforms(effect)
        {
            ["direction"] = direction,
            ["offsets"] = offsets,
            ["weights"] = weights,
        };
        using var children = new SKRuntimeEffectChildren(effect) { ["picture"] = source };
        using var shader = effect.ToShader(uniforms, children);
        paint.Shader = shader;
        to.Canvas.ResetMatrix();
        to.Canvas.DrawPaint(paint);
        paint.Shader = null;
    }
}
