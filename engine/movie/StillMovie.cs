namespace Engine;

using SkiaSharp;

/// <summary>One picture for the length of the movie: headless, and where no decoder is installed.</summary>
sealed class StillMovie(MovieHead? head, double length) : MovieStream
{
    bool isTaken;

    public override SKImage? Take(double time)
    {
        if (isTaken)
            return null;
        isTaken = true;
        return head?.Cover is { } cover && SKImage.FromEncodedData(cover) is { } image ? image : PlainEvening();
    }

    public override bool IsReady => true;

    public override bool HasEnded(double time) => time >= length;

    public override double LoadedTo => length;

    public override void Dispose() { }

    static SKImage PlainEvening()
    {
        using var surface = SKSurface.Create(new SKImageInfo(320, 180));
        using var paint = new SKPaint();
        using var shader = SKShader.CreateLinearGradient(
            new(0, 0),
            new(0, 180),
            [new(0xFF1B2440), new(0xFF3A2E4F)],
            SKShaderTileMode.Clamp
        );
        paint.Shader = shader;
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
