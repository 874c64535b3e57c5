using SkiaSharp;

namespace Engine;

/// <summary>A way of drawing: its shader's name, a main texture and numbers by name.</summary>
/// <remarks>
/// "UI/Grayscale" draws in shades of grey. "UI/Blinds" opens like blinds: `_Range` 0 covers all, 1 nothing, and
/// `_Cutoff` is the share of each slat that takes part. Any other name draws as if there were no material.
/// </remarks>
public sealed class Material(string shader)
{
    const int Slats = 16;
    readonly Dictionary<string, float> numbers = [];
    int version;

    public string Shader => shader;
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
            case "UI/Blinds": DrawBlinds(graphic, painter); break;
            default: graphic.Draw(painter); break;
        }
    }

    void DrawBlinds(Graphic graphic, Painter painter)
    {
        float covered = numbers.GetValueOrDefault("_Cutoff", 1) - this["_Range"];
        if (covered >= 1) { graphic.Draw(painter); return; }
        if (covered <= 0) return;
        var canvas = painter.Canvas;
        float width = painter.Size.X / Slats;
        for (int i = 0; i < Slats; i++)
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(i * width, 0, width * covered, painter.Size.Y), antialias: true);
            graphic.Draw(painter);
            canvas.Restore();
        }
    }
}
