namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>A way of drawing: its shader's name, a main texture and numbers by name.</summary>
/// <remarks>
/// "UI/Grayscale" draws in shades of grey. "UI/Light" adds its colours to those below, as light does: what is dark and unlit stays dark.
/// "UI/Blinds" opens like blinds: `_Range` 0 covers all, 1 nothing, and
/// `_Cutoff` is the share of each slat that takes part. "Hidden/UI/AlphaMask" shows what the mask's sprite covers. Any other name draws as if there were no material.
/// </remarks>
public sealed class Material(string shader)
{
    const int Slats = 16;
    readonly Dictionary<string, float> numbers = [];
    int version;
    (Sprite Sprite, Rect Rect, Matrix3x2 Place)? mask;
    public SKImage? MainTexture { get; set; }

    public float this[string name]
    {
        get => numbers.GetValueOrDefault(name);
        set
        {
            numbers[name] = value;
            version++;
        }
    }

    /// <summary>Its colours are added to those below.</summary>
    internal bool AddsLight => shader == "UI/Light";

    /// <summary>A sprite filling a rectangle, whose own space lies so in that of the graphic.</summary>
    public void SetMask(Sprite sprite, Rect rect, Matrix3x2 place)
    {
        if (mask == (sprite, rect, place))
            return;
        mask = (sprite, rect, place);
        version++;
    }

    /// <summary>Changes with the shader, the texture and the numbers.</summary>
    internal int Look => HashCode.Combine(shader, MainTexture, version);

    internal void Draw(Graphic graphic, Painter painter)
    {
        switch (shader)
        {
            case "UI/Grayscale":
                painter.Canvas.SaveLayer(Filters.Gray);
                graphic.Draw(painter);
                painter.Canvas.Restore();
                break;
            case "UI/Light":
                painter.Canvas.SaveLayer(Filters.Light);
                graphic.Draw(painter);
                painter.Canvas.Restore();
                break;
            case "UI/Blinds":
                DrawBlinds(graphic, painter);
                break;
            case "Hidden/UI/AlphaMask":
                DrawMasked(graphic, painter);
                break;
            default:
                graphic.Draw(painter);
                break;
        }
    }

    void DrawMasked(Graphic graphic, Painter painter)
    {
        var canvas = painter.Canvas;
        canvas.SaveLayer(null);
        graphic.Draw(painter);
        if (mask is var (sprite, rect, m))
        {
            canvas.SaveLayer(Filters.Inside);
            // From y up around the pivot to y down from the corner, and back for the mask's own rectangle.
            var corner = graphic.Node.Rect;
            canvas.Translate(-corner.X, corner.Top);
            canvas.Scale(1, -1);
            canvas.Concat(DrawList.ToSkia(m));
            canvas.Scale(1, -1);
            sprite.Draw(canvas, SKRect.Create(rect.X, -rect.Top, rect.Width, rect.Height), painter.Paint);
            canvas.Restore();
        }
        canvas.Restore();
    }

    void DrawBlinds(Graphic graphic, Painter painter)
    {
        var covered = numbers.GetValueOrDefault("_Cutoff", 1) - this["_Range"];
        if (covered >= 1)
        {
            graphic.Draw(painter);
            return;
        }
        if (covered <= 0)
            return;
        var canvas = painter.Canvas;
        var width = painter.Size.X / Slats;
        for (var i = 0; i < Slats; i++)
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(i * width, 0, width * covered, painter.Size.Y), antialias: true);
            graphic.Draw(painter);
            canvas.Restore();
        }
    }
}
