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

    readonly SKRectI[] around = new SKRectI[4];

    /// <summary>It covers all commands before this one.</summary>
    int coverAt;
    SKRect cover;

    /// <summary>Large enough to clip others around it.</summary>
    bool HidesMuch(SKRect box) => Area(box) >= LeastCover * Width * Height;

    void Cover(SKRect box)
    {
        if (!HidesMuch(box) || Area(box) < Area(cover))
            return;
        coverAt = count;
        cover = box;
    }

    /// <summary>Pictures of other sizes have to be whole, and effects change what is below them; a blur has a picture of its own.</summary>
    bool HidesBelow(in DrawTarget target)
    {
        if (!target.Snaps)
            return false;
        for (var i = 0; i < partCount; i++)
            if ((parts[i].Effects with { Blur = 0 }).Any)
                return false;
        return true;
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
        var matrix = target.Canvas.TotalMatrix;
        var all = Place(box, target.View, 2);
        foreach (var part in AroundCover(target))
        {
            if (!part.IntersectsWith(all))
                continue;
            ClipTo(target, part);
            target.Canvas.SetMatrix(matrix);
            Draw(graphic);
            target.Canvas.Restore();
        }
    }

    /// <summary>Lays the blurred picture of a part over the screen, but for what the cover hides.</summary>
    public void ShowBlurred(in DrawTarget target, int part, Offscreen picture)
    {
        if (!HidesBelow(target) || coverAt < parts[part].End)
        {
            picture.Show(target, Width, Height);
            return;
        }
        foreach (var around in AroundCover(target))
        {
            ClipTo(target, around);
            picture.Show(target, Width, Height);
            target.Canvas.Restore();
        }
    }

    /// <summary>All but the cover, in pixels. Its smoothed edges let through what is below.</summary>
    SKRectI[] AroundCover(in DrawTarget target)
    {
        var hole = Place(cover, target.View, -1);
        around[0] = new(-Far, -Far, Far, hole.Top);
        around[1] = new(-Far, hole.Bottom, Far, Far);
        around[2] = new(-Far, hole.Top, hole.Left, hole.Bottom);
        around[3] = new(hole.Right, hole.Top, Far, hole.Bottom);
        return around;
    }

    static void ClipTo(in DrawTarget target, SKRectI part)
    {
        target.Canvas.Save();
        target.Canvas.ResetMatrix();
        target.Canvas.ClipRect(part);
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
