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

    // In screens full of drawing: what a picture has to spare, and what it costs to copy a full screen, or to lay a clear one over others.
    const float LeastGain = .3f,
        Copying = .3f,
        Blending = 1;

    readonly Offscreen kept = new();
    static readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    int number,
        wait = Patience;
    float spared;

    /// <summary>Where something is kept on it: only these parts are copied to the screen.</summary>
    readonly List<SKRect> pieces = [];
    SKImage? shown;
    long made;
    bool isClear;

    /// <summary>Draws it anew where something in it has changed or more could be kept, if that is worth it.</summary>
    public void Renew(DrawList list, in DrawTarget target)
    {
        var view = target.View;
        int width = (int)MathF.Ceiling(list.Width * view.M11),
            height = (int)MathF.Ceiling(list.Height * view.M22);
        var isUsable = kept.Width == width && kept.Height == height && isClear == list.IsOverOthers(layer);
        if (number > 0 && (!isUsable || list.CountSoundlyKept(layer) < number))
            Lose(list);
        if (Spares(list, list.FindStill(layer, wait, keep: false)) - spared >= LeastGain)
            Make(list, view, width, height);
    }

    /// <summary>What is spared in each frame if these are kept.</summary>
    float Spares(DrawList list, in StillGraphics found) =>
        found.Cost - (list.IsOverOthers(layer) ? Blending * found.Area : Copying);

    public void Show(in DrawTarget target)
    {
        if (number == 0)
            return;
        var canvas = target.Canvas;
        canvas.SetMatrix(SKMatrix.CreateTranslation(target.View.M31, target.View.M32));
        foreach (var piece in pieces)
            canvas.DrawImage(shown, piece, piece, new SKSamplingOptions(SKFilterMode.Nearest), isClear ? null : copy);
    }

    void Lose(DrawList list)
    {
        // A picture that did not last was not worth its making.
        wait = Clock.Frame - made < Patience * 4 ? Math.Min(wait * 2, Limit) : Patience;
        number = 0;
        spared = 0;
        list.KeepNothing(layer);
    }

    void Make(DrawList list, in Matrix3x2 view, int width, int height)
    {
        var found = list.FindStill(layer, wait, keep: true);
        number = found.Count;
        spared = Spares(list, found);
        made = Clock.Frame;
        isClear = list.IsOverOthers(layer);
        pieces.Clear();
        if (isClear)
            foreach (var piece in list.TakeStillPieces())
                pieces.Add(SKRectI.Round(SKMatrix.CreateScale(view.M11, view.M22).MapRect(piece)));
        else
            pieces.Add(new(0, 0, width, height));
        // Drawn on while it lives, the surface would first be copied.
        shown?.Dispose();
        kept.Need(width, height);
        kept.Surface!.Canvas.Clear(isClear ? SKColors.Transparent : SKColors.Black);
        list.DrawKept(new(kept.Surface.Canvas, view with { M31 = 0, M32 = 0 }, true), layer);
        shown = kept.Surface.Snapshot();
    }

    public void Dispose()
    {
        shown?.Dispose();
        shown = null;
        kept.Dispose();
        number = 0;
        spared = 0;
        wait = Patience;
    }
}
