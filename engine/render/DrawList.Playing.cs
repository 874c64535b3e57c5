namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>Where a frame is drawn, and how the layout lies on it.</summary>
/// <param name="Again">It was drawn before: effects that remember show what they have.</param>
readonly record struct DrawTarget(SKCanvas Canvas, Matrix3x2 View, bool Snaps, bool Again = false)
{
    public static DrawTarget Of(SKCanvas canvas)
    {
        var m = canvas.TotalMatrix;
        return new(canvas, new(m.ScaleX, m.SkewY, m.SkewX, m.ScaleY, m.TransX, m.TransY), true);
    }
}

sealed partial class DrawList
{
    readonly Painter painter = new();
    readonly SKPaint pictureFade = new();

    /// <summary>Draws all cameras; may be called again for the same frame.</summary>
    public void Draw(in DrawTarget target) => DrawThrough(target, partCount - 1, 0);

    /// <summary>Draws a few pixels from the middle of a single graphic.</summary>
    public void DrawSample(in DrawTarget target, int at)
    {
        const float reach = 16;
        var canvas = target.Canvas;
        var box = commands[at].Box;
        canvas.Save();
        canvas.ClipRect(new(box.MidX - reach, box.MidY - reach, box.MidX + reach, box.MidY + reach));
        Play(target, new() { Start = at, End = at + 1 });
        canvas.Restore();
    }

    public void AskForPictures()
    {
        using var nowhere = new SKNoDrawCanvas(1, 1);
        for (var i = 0; i < partCount; i++)
            Play(new(nowhere, Matrix3x2.Identity, false), parts[i]);
    }

    /// <summary>Draws cameras up to this one; blurs no wider than a later one are left out.</summary>
    void DrawThrough(in DrawTarget target, int last, float covered)
    {
        var first = last;
        while (first >= 0 && !parts[first].Effects.Any)
            first--;
        if (first >= 0)
            DrawWithEffects(target, first, covered);
        for (var i = first + 1; i <= last; i++)
            Play(target, parts[i]);
    }

    void DrawWithEffects(in DrawTarget target, int part, float covered)
    {
        ref var effects = ref parts[part].Effects;
        if (effects.Blur > covered)
            effects.BlurPicture!.Draw(this, target, part, parts[part]);
        else
            DrawSharp(target, part, covered);
    }

    /// <summary>Draws cameras up to this one with all of its effects but the blur.</summary>
    public void DrawSharp(in DrawTarget target, int part, float covered)
    {
        ref var effects = ref parts[part].Effects;
        // Grain and trails are finer than a blur that follows.
        if (effects.Motion > 0 && covered == 0)
            effects.Trail!.Draw(this, target, part, effects.Motion);
        else
            DrawColoured(target, part, covered);
        if (effects.Noise > 0 && covered == 0)
            Grain.Draw(target, Width, Height, effects.Noise);
    }

    public void DrawColoured(in DrawTarget target, int part, float covered)
    {
        ref var effects = ref parts[part].Effects;
        if (effects.Sepia || effects.Gray)
            target.Canvas.SaveLayer(effects.Sepia ? Filters.Sepia : Filters.Gray);
        DrawThrough(target, part - 1, covered);
        Play(target, parts[part]);
        if (effects.Sepia || effects.Gray)
            target.Canvas.Restore();
    }

    void Play(in DrawTarget target, in DrawPart part, DrawLayer drawn = DrawLayer.All)
    {
        var from = part.Start;
        while (from < part.End)
        {
            if ((commands[from].Layer & drawn) == 0)
            {
                from++;
                continue;
            }
            int fadingClip = commands[from].FadingClip,
                fadingGroup = commands[from].FadingGroup,
                to = from + 1;
            while (to < part.End && commands[to].FadingClip == fadingClip && commands[to].FadingGroup == fadingGroup)
                to++;
            var depth = target.Canvas.SaveCount;
            if (fadingGroup >= 0)
                BeginPicture(target, scopes[fadingGroup].PictureAlpha, from, to);
            PlayFading(target, fadingClip, from, to, drawn);
            target.Canvas.RestoreToCount(depth);
            from = to;
        }
    }

    /// <summary>What is drawn until the canvas is restored fades as one picture.</summary>
    void BeginPicture(in DrawTarget target, float alpha, int from, int to)
    {
        var box = commands[from].Box;
        for (var i = from + 1; i < to; i++)
            box.Union(commands[i].Box);
        pictureFade.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + .5f));
        target.Canvas.SetMatrix(ToSkia(target.View));
        target.Canvas.SaveLayer(box, pictureFade);
    }

    /// <param name="area">Leaves out what lies beside it, in layout units.</param>
    void Play(in DrawTarget target, int from, int to, DrawLayer drawn, SKRect? area = null)
    {
        var canvas = target.Canvas;
        int depth = canvas.SaveCount,
            clip = -1;
        painter.Canvas = canvas;
        // Still pictures have to be whole.
        var hidesBelow = drawn.HasFlag(DrawLayer.Anew) && HidesBelow(target);
        for (var i = from; i < to; i++)
        {
            ref var command = ref commands[i];
            if ((command.Layer & drawn) == 0 || area?.IntersectsWith(command.Box) == false)
                continue;
            if (command.Clip != clip)
            {
                canvas.RestoreToCount(depth);
                clip = command.Clip;
                if (clip >= 0)
                {
                    canvas.Save();
                    Clip(target, clip);
                }
            }
            var matrix = command.Matrix * target.View;
            if (command.Rest > 0 && target.Snaps && matrix is { M12: 0, M21: 0 })
            {
                // Edges and letters are crisp on whole pixels; what moves would tremble on them.
                matrix.M31 = MathF.Round(matrix.M31);
                matrix.M32 = MathF.Round(matrix.M32);
            }
            canvas.SetMatrix(ToSkia(matrix));
            painter.Size = command.Size;
            painter.Alpha = command.Alpha;
            painter.PixelScale = MathF.Sqrt(matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12);
            if (hidesBelow && IsMuchHidden(i))
                DrawBesideCover(target, command.Graphic, command.Box);
            else
                Draw(command.Graphic);
        }
        canvas.RestoreToCount(depth);
        canvas.SetMatrix(ToSkia(target.View));
    }

    void Draw(Graphic graphic)
    {
        var depth = painter.Canvas.SaveCount;
        try
        {
            if (graphic.Material is { } material)
                material.Draw(graphic, painter);
            else
                graphic.Draw(painter);
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"{graphic} cannot be drawn", e);
        }
        painter.Canvas.RestoreToCount(depth);
    }

    void Clip(in DrawTarget target, int at)
    {
        ref var clip = ref clips[at];
        if (clip.Outer >= 0)
            Clip(target, clip.Outer);
        var matrix = clip.Matrix * target.View;
        target.Canvas.SetMatrix(ToSkia(matrix));
        if (clip.Radius > 0)
        {
            using var rounded = new SKRoundRect(SKRect.Create(clip.Size.X, clip.Size.Y), clip.Radius);
            target.Canvas.ClipRoundRect(rounded, antialias: true);
            return;
        }
        var straight = (matrix.M12 == 0 && matrix.M21 == 0) || (matrix.M11 == 0 && matrix.M22 == 0);
        target.Canvas.ClipRect(SKRect.Create(clip.Size.X, clip.Size.Y), antialias: !straight);
    }

    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
