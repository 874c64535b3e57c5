namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>When a graphic is drawn: what stands still may be kept in a picture below or above all that is drawn anew.</summary>
[Flags]
enum DrawLayer : byte
{
    Below = 1,
    Anew = 2,
    Above = 4,
    All = Below | Anew | Above,
}

/// <summary>
/// All that stands still on the screen below what moves, or above it, as one picture in the screen's own pixels.
/// Copying it costs a third of scaling and blending a single background.
/// </summary>
sealed class StillPicture(DrawLayer layer) : IDisposable
{
    const int Patience = 15,
        Limit = 60;

    // Both in screens full of drawing.
    const float LeastWorth = .9f,
        LeastGain = .3f;

    readonly Offscreen kept = new();
    static readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    int number,
        wait = Patience;
    float cost;
    long made;
    bool isClear;

    /// <summary>Draws it anew where something in it has changed or more could be kept, if that is worth it.</summary>
    public void Renew(DrawList list, in DrawTarget target)
    {
        var view = target.View;
        int width = (int)MathF.Ceiling(list.Width * view.M11),
            height = (int)MathF.Ceiling(list.Height * view.M22);
        bool isUsable = kept.Width == width && kept.Height == height && isClear == list.IsOverOthers(layer);
        if (number > 0 && (!isUsable || list.CountSoundlyKept(layer) < number))
            Lose(list);
        var found = list.FindStill(layer, wait, keep: false).Cost;
        if (found >= LeastWorth && found - cost >= LeastGain)
            Make(list, view, width, height);
    }

    public void Show(in DrawTarget target)
    {
        if (number == 0)
            return;
        target.Canvas.SetMatrix(SKMatrix.CreateTranslation(target.View.M31, target.View.M32));
        target.Canvas.DrawSurface(kept.Surface!, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), isClear ? null : copy);
    }

    void Lose(DrawList list)
    {
        // A picture that did not last was not worth its making.
        wait = Clock.Frame - made < Patience * 4 ? Math.Min(wait * 2, Limit) : Patience;
        number = 0;
        cost = 0;
        list.KeepNothing(layer);
    }

    void Make(DrawList list, in Matrix3x2 view, int width, int height)
    {
        (number, cost) = list.FindStill(layer, wait, keep: true);
        made = Clock.Frame;
        kept.Need(width, height);
        isClear = list.IsOverOthers(layer);
        kept.Surface!.Canvas.Clear(isClear ? SKColors.Transparent : SKColors.Black);
        list.DrawKept(new(kept.Surface.Canvas, view with { M31 = 0, M32 = 0 }, true), layer);
    }

    public void Dispose()
    {
        kept.Dispose();
        number = 0;
        cost = 0;
        wait = Patience;
    }
}
