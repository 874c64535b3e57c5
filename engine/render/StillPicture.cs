namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>
/// All that stands still on the screen with nothing moving below it, as one picture in the screen's own pixels.
/// Copying it costs a third of scaling and blending a single background.
/// </summary>
sealed class StillPicture : IDisposable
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

    /// <summary>Draws the kept commands; false if there are none.</summary>
    public bool Draw(DrawList list, in DrawTarget target)
    {
        var view = target.View;
        int width = (int)MathF.Ceiling(list.Width * view.M11),
            height = (int)MathF.Ceiling(list.Height * view.M22);
        bool hasEffects = list.HasEffects;
        if (number > 0 && (hasEffects || kept.Width != width || kept.Height != height || list.CountSoundlyKept() < number))
            Lose(list);
        if (hasEffects)
            return false;
        var found = list.FindStill(wait, keep: false).Cost;
        if (found >= LeastWorth && found - cost >= LeastGain)
            Make(list, view, width, height);
        if (number == 0)
            return false;
        target.Canvas.SetMatrix(SKMatrix.CreateTranslation(view.M31, view.M32));
        target.Canvas.DrawSurface(kept.Surface!, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), copy);
        return true;
    }

    void Lose(DrawList list)
    {
        // A picture that did not last was not worth its making.
        wait = Clock.Frame - made < Patience * 4 ? Math.Min(wait * 2, Limit) : Patience;
        number = 0;
        cost = 0;
        list.KeepNothing();
    }

    void Make(DrawList list, in Matrix3x2 view, int width, int height)
    {
        (number, cost) = list.FindStill(wait, keep: true);
        made = Clock.Frame;
        kept.Need(width, height);
        kept.Surface!.Canvas.Clear(SKColors.Black);
        list.DrawKept(new(kept.Surface.Canvas, view with { M31 = 0, M32 = 0 }, true));
    }

    public void Dispose()
    {
        kept.Dispose();
        number = 0;
        cost = 0;
        wait = Patience;
    }
}
