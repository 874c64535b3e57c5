namespace KITRA.SceneTitle;

using SkiaSharp;

/// <summary>The light of a lighthouse that turns: a long beam across the view, and a flash when it looks at the player.</summary>
public sealed class Beam : Graphic
{
    /// <summary>For one turn.</summary>
    public float seconds = 12;

    /// <summary>How far it reaches to the side, in units.</summary>
    public float length = 1100;
    SKPath? cone;
    SKShader? fade,
        flash;

    protected override void Draw(Painter painter)
    {
        var turn = (float)(Clock.Time / seconds % 1) * MathF.Tau;
        var side = MathF.Cos(turn);
        var towards = MathF.Sin(turn);
        var canvas = painter.Canvas;
        var paint = painter.Paint;
        cone ??= Cone();
        fade ??= SKShader.CreateLinearGradient(
            new(0, 0),
            new(1, 0),
            [Light(.42f), Light(.16f), Light(0)],
            [0, .45f, 1],
            SKShaderTileMode.Clamp
        );
        flash ??= SKShader.CreateRadialGradient(
            new(0, 0),
            1,
            [Light(.9f), Light(.28f), Light(0)],
            [0, .3f, 1],
            SKShaderTileMode.Clamp
        );
        canvas.Translate(painter.Size.X / 2, painter.Size.Y / 2);
        paint.Color = SKColors.White.WithAlpha((byte)(255 * painter.Alpha * Alpha * (.62f + .38f * towards)));

        // Nearer to the player the beam looks shorter and wider.
        canvas.Save();
        canvas.RotateDegrees(-6 * MathF.Sign(side));
        canvas.Scale(length * side, 34 + 60 * MathF.Max(0, towards));
        paint.Shader = fade;
        canvas.DrawPath(cone, paint);
        canvas.Restore();

        var size = 30 + 150 * MathF.Pow(MathF.Max(0, towards), 12);
        canvas.Scale(size);
        paint.Color = SKColors.White.WithAlpha((byte)(255 * painter.Alpha * Alpha));
        paint.Shader = flash;
        canvas.DrawCircle(0, 0, 1, paint);
        paint.Shader = null;
    }

    static SKColor Light(float alpha) => new Color(1, .945f, .81f, alpha).ToSkia();

    static SKPath Cone()
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, -.06f);
        builder.LineTo(1, -1);
        builder.LineTo(1, 1);
        builder.LineTo(0, .06f);
        builder.Close();
        return builder.Detach();
    }

    protected override void OnDestroy()
    {
        cone?.Dispose();
        fade?.Dispose();
        flash?.Dispose();
        cone = null;
        fade = null;
        flash = null;
    }
}
