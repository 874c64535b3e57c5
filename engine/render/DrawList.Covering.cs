namespace Engine;

using System.Numerics;
using SkiaSharp;

// Without a graphics card every pixel takes time, so what the largest solid rectangle hides is not drawn.
sealed partial class DrawList
{
    /// <summary>In screens: how large a rectangle has to be, and how much of a graphic it has to hide, for the clipping to pay.</summary>
    const float LeastCover = .2f,
        LeastHidden = .02f;

    /// <summary>Beyond any surface.</summary>
    const int Far = 1 << 14;

    /// <summary>It covers all commands before this one.</summary>
    int coverAt;
    SKRect cover;

    void Cover(SKRect box)
    {
        float area = Area(box);
        if (area < LeastCover * Width * Height || area < Area(cover))
            return;
        coverAt = count;
        cover = box;
    }

    static float Area(SKRect box) => box.Width * box.Height;

    bool IsMuchHidden(int at)
    {
        if (at >= coverAt)
            return false;
        ref var command = ref commands[at];
        var hidden = SKRect.Intersect(command.Box, cover);
        return (Area(hidden) >= LeastHidden * Width * Height || hidden == command.Box) && command.Graphic.DrawnArea != null;
    }

    /// <summary>Draws what can be seen of a graphic above, below and beside the cover.</summary>
    void DrawBesideCover(in DrawTarget target, Graphic graphic, SKRect box)
    {
        var canvas = target.Canvas;
        var matrix = canvas.TotalMatrix;
        // Smoothed edges of the cover let through what is below.
        var hole = Place(cover, target.View, -1);
        var all = Place(box, target.View, 2);
        ReadOnlySpan<SKRectI> around =
        [
            new(-Far, -Far, Far, hole.Top),
            new(-Far, hole.Bottom, Far, Far),
            new(-Far, hole.Top, hole.Left, hole.Bottom),
            new(hole.Right, hole.Top, Far, hole.Bottom),
        ];
        foreach (var part in around)
        {
            if (!part.IntersectsWith(all))
                continue;
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(part);
            canvas.SetMatrix(matrix);
            Draw(graphic);
            canvas.Restore();
        }
    }

    /// <summary>In whole pixels, wider by some on all sides.</summary>
    static SKRectI Place(SKRect box, in Matrix3x2 view, int wider)
    {
        var from = Vector2.Transform(new(box.Left, box.Top), view);
        var to = Vector2.Transform(new(box.Right, box.Bottom), view);
        return new(
            (int)MathF.Round(from.X) - wider,
            (int)MathF.Round(from.Y) - wider,
            (int)MathF.Round(to.X) + wider,
            (int)MathF.Round(to.Y) + wider
        );
    }
}
