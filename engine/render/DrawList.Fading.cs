namespace Engine;

using System.Numerics;
using SkiaSharp;

// Rows that a list cuts fade out at its edge. Only these few lines of the screen are drawn on a layer of their own.
sealed partial class DrawList
{
    /// <summary>By how much a fade outgrows the part that is cut off: what lacks a hair's breadth is not veiled for it.</summary>
    const float FadeForHidden = 2;

    static readonly SKPaint fadeOut = new() { BlendMode = SKBlendMode.DstIn };

    /// <summary>From solid to clear. As a picture it needs no shader of its own.</summary>
    static readonly SKImage ramp = DrawRamp();

    static SKImage DrawRamp()
    {
        const int steps = 64;
        using var bitmap = new SKBitmap(1, steps);
        for (int y = 0; y < steps; y++)
        {
            float way = (y + .5f) / steps;
            bitmap.SetPixel(0, y, SKColors.Black.WithAlpha((byte)MathF.Round(255 * (1 - way * way * (3 - 2 * way)))));
        }
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// Something lies in a mask and perhaps across its edge. The fade is no longer than the part that still shows, so that it
    /// never veils the whole row beside it, and comes and goes with the part that is hidden.
    /// </summary>
    void AskForFade(int at, SKRect box)
    {
        ref var clip = ref clips[at];
        var most = DrawOrder.Scopes[clip.Scope].Mask!.MostFades;
        if (!most.Any || clip.Matrix is not { M12: 0, M21: 0 })
            return;
        ref var fades = ref scopes[clip.Scope].Fades;
        float above = Math.Min(FadeForHidden * (clip.Box.Top - box.Top), box.Bottom - clip.Box.Top);
        float below = Math.Min(FadeForHidden * (box.Bottom - clip.Box.Bottom), clip.Box.Bottom - box.Top);
        fades.Above = Math.Max(fades.Above, MathF.Floor(Math.Min(above, most.Above)));
        fades.Below = Math.Max(fades.Below, MathF.Floor(Math.Min(below, most.Below)));
    }

    /// <summary>The next frame fades what this one cut: only now all of it is known.</summary>
    void KeepFades()
    {
        foreach (ref var clip in clips.AsSpan(0, clipCount))
            DrawOrder.Scopes[clip.Scope].Mask!.Fades = scopes[clip.Scope].Fades;
    }

    void PlayFading(in DrawTarget target, in ClipCommand clip, int from, int to, bool? kept)
    {
        var canvas = target.Canvas;
        var whole = clip.Box;
        whole.Top += clip.Fades.Above;
        whole.Bottom -= clip.Fades.Below;
        canvas.Save();
        canvas.SetMatrix(ToSkia(target.View));
        canvas.ClipRect(whole);
        Play(target, from, to, kept);
        canvas.Restore();
        if (clip.Fades.Above > 0)
            PlayFading(target, clip.Box with { Bottom = whole.Top }, isUpwards: true, from, to, kept);
        if (clip.Fades.Below > 0)
            PlayFading(target, clip.Box with { Top = whole.Bottom }, isUpwards: false, from, to, kept);
    }

    void PlayFading(in DrawTarget target, SKRect band, bool isUpwards, int from, int to, bool? kept)
    {
        var canvas = target.Canvas;
        int depth = canvas.Save();
        canvas.SetMatrix(ToSkia(target.View));
        canvas.ClipRect(band);
        canvas.SaveLayer(band, null);
        Play(target, from, to, kept, band);
        if (isUpwards)
            canvas.Scale(1, -1, 0, band.MidY);
        canvas.DrawImage(ramp, band, Painter.Smooth, fadeOut);
        canvas.RestoreToCount(depth);
    }
}
