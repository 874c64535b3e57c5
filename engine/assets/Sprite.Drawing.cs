namespace Engine;

using SkiaSharp;

public sealed partial class Sprite
{
    SKLattice lattice;
    bool? hasSolidMiddle;

    /// <summary>Nothing shows through what lies between its <see cref="Slice"/> edges.</summary>
    public bool HasSolidMiddle => hasSolidMiddle ??= FindSolidMiddle();

    bool FindSolidMiddle()
    {
        if (Slice.IsEmpty)
            return false;
        var middle = new SKRectI(
            Source.Left + (int)MathF.Round((Slice.Left - Box.Left) * Resolution),
            Source.Top + (int)MathF.Round((Slice.Top - Box.Top) * Resolution),
            Source.Left + (int)MathF.Round((Size.Width - Slice.Right - Box.Left) * Resolution),
            Source.Top + (int)MathF.Round((Size.Height - Slice.Bottom - Box.Top) * Resolution)
        );
        if (middle.Width <= 0 || middle.Height <= 0 || !Source.Contains(middle))
            return false;
        using var pixels = Texture.Image.PeekPixels();
        return pixels?.RowBytes == Texture.Width * 4 && TextureNet.IsSolid(pixels, middle);
    }

    /// <summary>Draws it stretched as a whole, so that <see cref="Size"/> fills <paramref name="rect"/>.</summary>
    public void Draw(SKCanvas canvas, SKRect rect, SKPaint? paint = null)
    {
        float x = rect.Width / Size.Width,
            y = rect.Height / Size.Height;
        var to = new SKRect(
            rect.Left + Box.Left * x,
            rect.Top + Box.Top * y,
            rect.Left + Box.Right * x,
            rect.Top + Box.Bottom * y
        );
        var image = Texture.Image;
        var m = canvas.TotalMatrix;
        var scale = to.Width / Source.Width;
        // Its edges are not smoothed, which shows on turned pictures. Drawing without a window has quicker ways for whole ones.
        if (
            Texture.Net != null
            && Host.Current is { Headless: false }
            && m is { SkewX: 0, SkewY: 0 }
            && scale * m.ScaleX >= Painter.Least
            && Source.Width == Texture.Width
            && Source.Height == Texture.Height
            && paint is null or { BlendMode: SKBlendMode.SrcOver }
        )
            DrawParts(canvas, to, paint);
        else
        {
            var copy = Texture.AtScale(scale * MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY));
            canvas.DrawImage(
                Uploads.OnCard(copy),
                copy == image ? Source : Texture.PartOf(copy, Source),
                to,
                Painter.Smooth,
                paint
            );
        }
    }

    /// <summary>Draws its whole texture by the parts that <see cref="TextureNet"/> knows.</summary>
    internal void DrawParts(SKCanvas canvas, SKRect to, SKPaint? paint)
    {
        canvas.Save();
        canvas.Translate(to.Left, to.Top);
        canvas.Scale(to.Width / Source.Width, to.Height / Source.Height);
        Texture.Net!.Draw(canvas, Uploads.OnCard(Texture.Image), paint);
        canvas.Restore();
    }

    /// <summary>Draws it with corners of fixed size; the light around it lies outside <paramref name="rect"/>.</summary>
    public void DrawSliced(SKCanvas canvas, SKRect rect, SKPaint? paint = null)
    {
        if (Slice.IsEmpty)
        {
            Draw(canvas, rect, paint);
            return;
        }
        // The lattice keeps fixed cells at their size in pixels, hence the scale.
        var scale = ShrinkFor(rect.Height);
        canvas.Save();
        canvas.Translate(rect.Left + Box.Left * scale, rect.Top + Box.Top * scale);
        canvas.Scale(scale / Resolution);
        var to = new SKRect(
            0,
            0,
            (rect.Width / scale + Box.Width - Size.Width) * Resolution,
            (rect.Height / scale + Box.Height - Size.Height) * Resolution
        );
        canvas.DrawImageLattice(Uploads.OnCard(Texture.Image), Lattice, to, SKFilterMode.Linear, paint);
        canvas.Restore();
    }

    /// <summary>A button is all ends: made lower, it shrinks as a whole, or the ornaments in its thin middle would be cut.</summary>
    float ShrinkFor(float height)
    {
        const float ThinMiddle = .1f;
        var middle = Size.Height - Slice.Top - Slice.Bottom;
        return height > 0 && height < Size.Height && middle < Size.Height * ThinMiddle ? height / Size.Height : 1;
    }

    SKLattice Lattice
    {
        get
        {
            if (lattice.XDivs != null)
                return lattice;
            lattice = new()
            {
                Bounds = Source,
                XDivs = Cuts(Slice.Left - Box.Left, Size.Width - Slice.Right - Box.Left, Source.Left, Source.Right),
                YDivs = Cuts(Slice.Top - Box.Top, Size.Height - Slice.Bottom - Box.Top, Source.Top, Source.Bottom),
            };
            return lattice;
        }
    }

    int[] Cuts(float first, float second, int from, int to)
    {
        int a = from + (int)MathF.Round(first * Resolution),
            b = from + (int)MathF.Round(second * Resolution);
        // A first cut at the very start makes the first cell the one that stretches; a cut at the end is not allowed.
        return a >= b ? [from]
            : b >= to ? [a]
            : [a, b];
    }
}
