namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>
/// The solid and the see-through parts of a large picture, without its empty ones. Without a graphics card blending
/// costs four times as much as copying, and most of a scenery's layer is either solid or empty.
/// </summary>
sealed class TextureNet : IDisposable
{
    const int Cell = 32,
        Least = 256 * 256;

    enum Kind : byte
    {
        Empty,
        Mixed,
        Solid,
    }

    readonly SKPoint[] solid,
        mixed;
    readonly SKPaint paint = new();
    SKVertices? solidNet,
        mixedNet,
        wholeNet;
    SKShader? shader;

    TextureNet(SKPoint[] solid, SKPoint[] mixed)
    {
        this.solid = solid;
        this.mixed = mixed;
    }

    /// <summary>Null if the picture is small or gains nothing. Takes half a millisecond a million pixels; safe on workers.</summary>
    public static TextureNet? Of(SKImage picture)
    {
        int width = picture.Width,
            height = picture.Height;
        if (width * height < Least)
            return null;
        using var pixels = picture.PeekPixels();
        if (pixels == null || pixels.RowBytes != width * 4)
            return null;
        var columns = (width + Cell - 1) / Cell;
        var rows = (height + Cell - 1) / Cell;
        var cells = Sort(pixels.GetPixelSpan<uint>(), width, height, columns, rows);
        if (cells.Count(cell => cell == Kind.Mixed) > cells.Length * .8f)
            return null;
        return new(Corners(cells, Kind.Solid, columns, width, height), Corners(cells, Kind.Mixed, columns, width, height));
    }

    static Kind[] Sort(ReadOnlySpan<uint> pixels, int width, int height, int columns, int rows)
    {
        var cells = new Kind[columns * rows];
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            // Smoothing mixes the neighbours in, one pixel on each side.
            int left = Math.Max(0, column * Cell - 1),
                right = Math.Min(width, column * Cell + Cell + 1);
            int top = Math.Max(0, row * Cell - 1),
                bottom = Math.Min(height, row * Cell + Cell + 1);
            uint all = uint.MaxValue,
                any = 0;
            for (var y = top; y < bottom; y++)
                Gather(pixels.Slice(y * width + left, right - left), ref all, ref any);
            cells[row * columns + column] =
                any >> 24 == 0 ? Kind.Empty
                : all >> 24 == 255 ? Kind.Solid
                : Kind.Mixed;
        }
        return cells;
    }

    /// <summary>Whether nothing shows through this part, smoothed edges included.</summary>
    public static bool IsSolid(SKPixmap picture, SKRectI part)
    {
        part.Inflate(1, 1);
        part.Intersect(new(0, 0, picture.Width, picture.Height));
        var pixels = picture.GetPixelSpan<uint>();
        uint all = uint.MaxValue,
            any = 0;
        for (var y = part.Top; y < part.Bottom; y++)
            Gather(pixels.Slice(y * picture.Width + part.Left, part.Width), ref all, ref any);
        return all >> 24 == 255;
    }

    static void Gather(ReadOnlySpan<uint> line, ref uint all, ref uint any)
    {
        var ands = new Vector<uint>(uint.MaxValue);
        var ors = Vector<uint>.Zero;
        var vectors = MemoryMarshal.Cast<uint, Vector<uint>>(line);
        foreach (var v in vectors)
        {
            ands &= v;
            ors |= v;
        }
        for (var i = 0; i < Vector<uint>.Count; i++)
        {
            all &= ands[i];
            any |= ors[i];
        }
        foreach (var pixel in line[(vectors.Length * Vector<uint>.Count)..])
        {
            all &= pixel;
            any |= pixel;
        }
    }

    /// <summary>The cells of a kind as few rectangles, two triangles each.</summary>
    static SKPoint[] Corners(Kind[] cells, Kind kind, int columns, int width, int height)
    {
        var corners = new List<SKPoint>();
        var taken = new bool[cells.Length];
        var rows = cells.Length / columns;
        bool Free(int at) => cells[at] == kind && !taken[at];
        for (var at = 0; at < cells.Length; at++)
        {
            if (!Free(at))
                continue;
            int column = at % columns,
                row = at / columns,
                end = column,
                last = row + 1;
            while (end < columns && Free(row * columns + end))
                end++;
            while (last < rows && Enumerable.Range(last * columns + column, end - column).All(Free))
                last++;
            for (var y = row; y < last; y++)
                Array.Fill(taken, true, y * columns + column, end - column);
            SKPoint a = new(column * Cell, row * Cell),
                b = new(Math.Min(end * Cell, width), Math.Min(last * Cell, height));
            corners.AddRange([a, new(b.X, a.Y), new(a.X, b.Y), new(b.X, a.Y), b, new(a.X, b.Y)]);
        }
        return [.. corners];
    }

    /// <summary>Draws the picture in its own pixels from the top left; colours and alpha are those of <paramref name="look"/>.</summary>
    public void Draw(SKCanvas canvas, SKImage image, SKPaint? look)
    {
        paint.Shader = shader ??= image.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear)
        );
        paint.Color = look?.Color ?? SKColors.White;
        paint.ColorFilter = look?.ColorFilter;
        if (paint.Color.Alpha == 255)
        {
            Draw(canvas, ref solidNet, solid, SKBlendMode.Src);
            Draw(canvas, ref mixedNet, mixed, SKBlendMode.SrcOver);
        }
        else
            Draw(canvas, ref wholeNet, wholeNet == null ? [.. solid, .. mixed] : solid, SKBlendMode.SrcOver);
    }

    void Draw(SKCanvas canvas, ref SKVertices? net, SKPoint[] corners, SKBlendMode blend)
    {
        if (corners.Length == 0)
            return;
        net ??= SKVertices.CreateCopy(SKVertexMode.Triangles, corners, corners, null);
        paint.BlendMode = blend;
        canvas.DrawVertices(net, SKBlendMode.Modulate, paint);
    }

    public void Dispose()
    {
        solidNet?.Dispose();
        mixedNet?.Dispose();
        wholeNet?.Dispose();
        shader?.Dispose();
        paint.Dispose();
    }
}
