namespace Engine;

using SkiaSharp;

/// <summary>Prepares a paint so that a picture is multiplied with a colour; the filter is kept until the colour changes.</summary>
struct Tinting
{
    SKColorFilter? filter;
    uint made;

    public void Apply(SKPaint paint, Color color, float alpha, SKBlendMode mode = SKBlendMode.Modulate)
    {
        var solid = color.WithAlpha(1).ToSkia();
        paint.Color = SKColors.White.WithAlpha(color.ToSkia(alpha).Alpha);
        if (solid == SKColors.White && mode == SKBlendMode.Modulate)
        {
            paint.ColorFilter = null;
            return;
        }
        if (filter == null || made != (uint)solid)
        {
            filter?.Dispose();
            filter = SKColorFilter.CreateBlendMode(solid, mode);
            made = (uint)solid;
        }
        paint.ColorFilter = filter;
    }

    public void Dispose()
    {
        filter?.Dispose();
        filter = null;
    }
}
