namespace Engine;

using SkiaSharp;

// Rows that a list cuts fade out at its edge. Only these few lines of the screen are drawn on a layer of their own.
sealed partial class DrawList
{
    /// <summary>By how much a fade outgrows the part that is cut off: what lacks a hair's breadth is not veiled for it.</summary>
    const float FadeForHidden = 4;

    /// <summary>What is smaller than this fades sooner: a line of text soon lacks the feet of its letters.</summary>
    const float Line = 40;

    /// <summary>What shows less than this of itself at an edge grows fainter as a whole.</summary>
    const float Sliver = 40;

    static readonly SKPaint fadeOut = new() { BlendMode = SKBlendMode.DstIn };

    /// <summary>From solid to clear. As a picture it needs no shader of its own.</summary>
    static readonly SKImage ramp = DrawRamp();

    static SKImage DrawRamp()
    {
        const int steps = 64;
        using var bitmap = new SKBitmap(1, steps);
        for (var y = 0; y < steps; y++)
        {
            var way = (y + .5f) / steps;
            bitmap.SetPixel(0, y, SKColors.Black.WithAlpha((byte)MathF.Round(255 * (1 - way * way * (3 - 2 * way)))));
        }
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// Something lies in a mask and perhaps across its edges. A fade is no longer than the part that still shows, so that it
    /// never veils the whole row beside it, and comes and goes with the part that is hidden.
    /// </summary>
    /// <returns>How much of it to draw: a sliver, such as the bright edge of the next row, would look torn off.</returns>
    float AskForFades(int clip, SKRect box)
    {
        float alpha = 1;
        for (var at = clip; at >= 0; at = clips[at].Outer)
        {
            var view = clips[at].Box;
            var most = DrawOrder.Scopes[clips[at].Scope].Mask!.MostFades;
            if (most.Any && clips[at].Matrix is { M12: 0, M21: 0 })
            {
                ref var fades = ref scopes[clips[at].Scope].Fades;
                fades.Above = FadeFor(fades.Above, most.Above, view.Top - box.Top, box.Bottom - view.Top, ref alpha);
                fades.Below = FadeFor(fades.Below, most.Below, box.Bottom - view.Bottom, view.Bottom - box.Top, ref alpha);
                fades.Left = FadeFor(fades.Left, most.Left, view.Left - box.Left, box.Right - view.Left, ref alpha);
                fades.Right = FadeFor(fades.Right, most.Right, box.Right - view.Right, view.Right - box.Left, ref alpha);
            }
            box = SKRect.Intersect(box, view);
        }
        return alpha;
    }

    /// <summary>The longer of the fade that others ask for at this edge and its own.</summary>
    static float FadeFor(float others, float most, float hidden, float shown, ref float alpha)
    {
        if (most <= 0 || hidden <= 0 || shown <= 0)
            return others;
        float size = hidden + shown,
            fade = FadeForHidden * hidden * Math.Max(1, Line / size),
            seen = Math.Min(1, shown / Math.Min(Sliver, size));
        alpha *= seen * seen;
        return Math.Max(others, MathF.Floor(Math.Min(Math.Min(fade, shown), most)));
    }

    /// <summary>The next frame fades what this one cut: only now all of it is known.</summary>
    void KeepFades()
    {
        foreach (ref var clip in clips.AsSpan(0, clipCount))
            DrawOrder.Scopes[clip.Scope].Mask!.Fades = scopes[clip.Scope].Fades;
    }

    /// <summary>The part of a mask in which nothing fades.</summary>
    SKRect Unfaded(int clip)
    {
        var box = clips[clip].Box;
        var fades = clips[clip].Fades;
        return new(box.Left + fades.Left, box.Top + fades.Above, box.Right - fades.Right, box.Bottom - fades.Below);
    }

    int FadingClipAround(int clip) => clips[clip].Outer < 0 ? -1 : clips[clips[clip].Outer].FadingClip;

    /// <param name="clip">The innermost mask that fades, or -1; those around it follow.</param>
    void PlayFading(in DrawTarget target, int clip, int from, int to, DrawLayer drawn, SKRect? area = null)
    {
        if (clip < 0)
        {
            Play(target, from, to, drawn, area);
            return;
        }
        var canvas = target.Canvas;
        var box = clips[clip].Box;
        var outer = FadingClipAround(clip);
        var whole = Unfaded(clip);
        Span<(SKRect Piece, int Turn)> pieces =
        [
            (whole, 0),
            (box with { Top = whole.Bottom }, 0),
            (whole with { Left = box.Left, Right = whole.Left }, 90),
            (box with { Bottom = whole.Top }, 180),
            (whole with { Left = whole.Right, Right = box.Right }, 270),
        ];
        for (var i = 0; i < pieces.Length; i++)
        {
            var (piece, turn) = pieces[i];
            if (piece.Width <= 0 || piece.Height <= 0 || area?.IntersectsWith(piece) == false)
                continue;
            var depth = canvas.Save();
            canvas.SetMatrix(ToSkia(target.View));
            canvas.ClipRect(piece);
            var shown = area is { } rest ? SKRect.Intersect(piece, rest) : piece;
            if (i == 0)
                PlayFading(target, outer, from, to, drawn, shown);
            else
            {
                canvas.SaveLayer(piece, null);
                PlayFading(target, outer, from, to, drawn, shown);
                DrawRamp(canvas, piece, turn);
            }
            canvas.RestoreToCount(depth);
        }
    }

    /// <param name="turn">Where it ends clear: 0 is below, 90 at the left.</param>
    static void DrawRamp(SKCanvas canvas, SKRect band, int turn)
    {
        canvas.Translate(band.MidX, band.MidY);
        canvas.RotateDegrees(turn);
        var size = turn % 180 == 0 ? band.Size : new(band.Height, band.Width);
        canvas.DrawImage(
            ramp,
            SKRect.Create(-size.Width / 2, -size.Height / 2, size.Width, size.Height),
            Painter.Smooth,
            fadeOut
        );
    }
}
