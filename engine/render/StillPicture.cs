using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The bottom of the screen (a background with all that stands still on it) as one picture in the screen's own pixels.
/// Copying it costs a third of scaling and blending a single background.
/// </summary>
sealed class StillPicture : IDisposable
{
    const int Patience = 15,
        Limit = 240;

    readonly Offscreen kept = new();
    static readonly SKPaint Copy = new() { BlendMode = SKBlendMode.Src };
    int number,
        wait = Patience;
    long made;

    /// <summary>Draws the kept commands and tells how many they are.</summary>
    public int Draw(DrawList list, in DrawTarget target)
    {
        var view = target.View;
        int width = (int)MathF.Ceiling(list.Width * view.M11),
            height = (int)MathF.Ceiling(list.Height * view.M22);
        int age = (int)(Clock.Frame - made);
        bool lost = number > 0 && (kept.Width != width || kept.Height != height || list.StillCount(age) < number);
        if (lost)
        {
            // A picture that did not last was not worth its making.
            wait = age < Patience * 4 ? Math.Min(wait * 2, Limit) : Patience;
            number = 0;
        }
        int found = list.StillCount(wait);
        if (found > number && list.Cover(found) - list.Cover(number) >= .5f && list.Cover(found) >= .9f)
            Make(list, view, found, width, height);
        if (number == 0)
            return 0;
        target.Canvas.SetMatrix(SKMatrix.CreateTranslation(view.M31, view.M32));
        target.Canvas.DrawSurface(kept.Surface!, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), Copy);
        return number;
    }

    void Make(DrawList list, in Matrix3x2 view, int found, int width, int height)
    {
        kept.Need(width, height);
        kept.Surface!.Canvas.Clear(SKColors.Black);
        list.DrawFirst(new(kept.Surface.Canvas, view with { M31 = 0, M32 = 0 }, true), found);
        (number, made) = (found, Clock.Frame);
    }

    public void Dispose()
    {
        kept.Dispose();
        (number, wait) = (0, Patience);
    }
}
