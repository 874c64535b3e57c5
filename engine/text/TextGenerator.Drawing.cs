namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Colours of a text; changing them lays nothing out anew.</summary>
public readonly record struct TextLook(Color Color)
{
    /// <summary>Opacity of the whole text, outline and coloured letters included.</summary>
    public float Alpha { get; init; } = 1;
    public Color Outline { get; init; } = Color.Clear;
    public float OutlineWidth { get; init; } = 2;

    /// <summary>Unless clear, letters without a colour tag go from <see cref="Color"/> at the left to this at the right.</summary>
    public Color RightColor { get; init; } = Color.Clear;
}

public sealed partial class TextGenerator : IDisposable
{
    /// <summary>Letters that share colour, alpha and offset, and so one drawing call.</summary>
    record struct Piece(SKTextBlob Blob, int Cell, Color? Color, bool Emoji);

    static readonly SKTextBlobBuilder builder = new();
    static readonly SKPaint fill = new() { IsAntialias = true };
    static readonly SKPaint stroke = new()
    {
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeJoin = SKStrokeJoin.Round,
    };

    readonly List<Piece> pieces = [];
    bool piecesReady;
    float[]? alphas;
    Vector2[]? moves;

    /// <summary>Cells at which a piece must begin, as their alpha or offset was set apart.</summary>
    bool[]? edges;
    SKShader? gradient;
    (Color, Color) gradientColors;

    /// <summary>Rises with each alpha or offset that is set.</summary>
    internal int MarkCount { get; private set; }

    /// <summary>Top left and bottom right of all that is drawn, without outline; null while letters are moved.</summary>
    internal (Vector2 From, Vector2 To)? DrawnArea => moves == null ? area : null;

    /// <summary>As <see cref="DrawnArea"/>, but without the room for what may reach out of the lines.</summary>
    internal (Vector2 From, Vector2 To)? LineArea => moves == null ? lineArea : null;

    /// <summary>Opacity of the letters from one index of the text up to another; lasts until the text changes.</summary>
    public void SetAlpha(int start, int end, float alpha)
    {
        if (CellsIn(start, end) is not (var first, var last))
            return;
        if (alphas == null)
        {
            alphas = new float[cells.Count];
            Array.Fill(alphas, 1);
        }
        alphas.AsSpan(first, last - first).Fill(alpha);
        MarkCount++;
    }

    /// <summary>Moves the letters from one index of the text up to another, x right, y down; lasts until the text changes.</summary>
    public void SetOffset(int start, int end, Vector2 offset)
    {
        if (CellsIn(start, end) is not (var first, var last))
            return;
        (moves ??= new Vector2[cells.Count]).AsSpan(first, last - first).Fill(offset);
        MarkCount++;
    }

    (int First, int End)? CellsIn(int start, int end)
    {
        int from = text.Sources.BinarySearch(start),
            to = text.Sources.BinarySearch(end);
        if (from < 0)
            from = ~from;
        if (to < 0)
            to = ~to;
        if (from >= to)
            return null;
        int first = CellAt(text.Sources[from]),
            last = CellAt(text.Sources[to - 1]) + 1;
        edges ??= new bool[cells.Count + 1];
        if (!edges[first] || !edges[last])
            ForgetPieces();
        edges[first] = true;
        edges[last] = true;
        return (first, last);
    }

    void ForgetMarks()
    {
        alphas = null;
        moves = null;
        edges = null;
    }

    void ForgetPieces()
    {
        foreach (var piece in pieces)
            piece.Blob.Dispose();
        pieces.Clear();
        piecesReady = false;
        gradient?.Dispose();
        gradient = null;
    }

    public void Dispose() => ForgetPieces();

    /// <summary>Draws the text with its rectangle's top left at the canvas origin.</summary>
    public void Draw(SKCanvas canvas, in TextLook look)
    {
        if (!piecesReady)
            MakePieces();
        // Coloured letters and the outline fade with the text's own colour.
        var faded = look.Alpha * look.Color.A;
        var pieces = CollectionsMarshal.AsSpan(this.pieces);
        if (look.Outline.A > 0 && look.OutlineWidth > 0)
        {
            stroke.StrokeWidth = look.OutlineWidth * 2;
            foreach (ref var piece in pieces)
                if (!piece.Emoji)
                    DrawPiece(canvas, piece, look.Outline, (piece.Color?.A ?? 1) * faded, stroke);
        }
        var gradient = look.RightColor.A > 0 ? Gradient(look.Color, look.RightColor) : null;
        foreach (ref var piece in pieces)
        {
            fill.Shader = piece.Color == null && !piece.Emoji ? gradient : null;
            DrawPiece(canvas, piece, piece.Color ?? look.Color, piece.Color == null ? look.Alpha : faded, fill);
        }
        if (gradient != null)
            fill.Shader = null;
    }

    void DrawPiece(SKCanvas canvas, in Piece piece, Color color, float alpha, SKPaint paint)
    {
        var paintColor = color.ToSkia(alpha * (alphas?[piece.Cell] ?? 1));
        if (paintColor.Alpha == 0)
            return;
        paint.Color = paintColor;
        var move = moves?[piece.Cell] ?? default;
        canvas.DrawText(piece.Blob, move.X, move.Y, paint);
    }

    SKShader Gradient(Color left, Color right)
    {
        if (gradient != null && gradientColors == (left, right))
            return gradient;
        gradient?.Dispose();
        gradientColors = (left, right);
        float from = float.MaxValue,
            to = 0;
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            from = Math.Min(from, line.X);
            to = Math.Max(to, line.X + line.Width * scale);
        }
        // The paint's alpha counts as well, so the shader itself is opaque.
        gradient = SKShader.CreateLinearGradient(
            new(from, 0),
            new(Math.Max(to, from + 1), 0),
            [left.WithAlpha(1).ToSkia(), right.WithAlpha(1).ToSkia()],
            SKShaderTileMode.Clamp
        );
        return gradient;
    }

    void MakePieces()
    {
        piecesReady = true;
        var end = visibleLines == 0 ? 0 : lines[visibleLines - 1].End;
        var cells = CollectionsMarshal.AsSpan(this.cells)[..end];
        for (var i = 0; i < end; )
        {
            if (cells[i].Kind != CellKind.Ink)
            {
                i++;
                continue;
            }
            var first = i;
            var color = text.Styles[cells[i].Style].Color;
            var emoji = cells[i].Face!.IsEmoji;
            for (i++; i < end && edges?[i] != true; i++)
                if (
                    cells[i].Kind == CellKind.Ink
                    && (cells[i].Face!.IsEmoji != emoji || text.Styles[cells[i].Style].Color != color)
                )
                    break;
            for (var run = first; run < i; )
                run = AddGlyphs(cells, run, i);
            if (builder.Build() is { } blob)
                pieces.Add(new Piece(blob, first, color, emoji));
        }
    }

    /// <summary>Gives the builder the next glyphs of one font; returns where the next font begins.</summary>
    int AddGlyphs(Span<Cell> cells, int first, int end)
    {
        while (first < end && cells[first].Kind != CellKind.Ink)
            first++;
        if (first == end)
            return end;
        var size = text.Styles[cells[first].Style].Size;
        int stop = first,
            count = 0;
        for (; stop < end; stop++)
        {
            if (cells[stop].Kind != CellKind.Ink)
                continue;
            if (cells[stop].Face != cells[first].Face || text.Styles[cells[stop].Style].Size != size)
                break;
            count += cells[stop].GlyphCount;
        }
        var run = builder.AllocateRawPositionedRun(cells[first].Face!.AtSize(size * scale), count);
        int line = LineOf(first),
            at = 0;
        for (var i = first; i < stop; i++)
        {
            while (i >= lines[line].End)
                line++;
            if (cells[i].Kind != CellKind.Ink)
                continue;
            for (var g = cells[i].Glyph; g < cells[i].Glyph + cells[i].GlyphCount; g++, at++)
            {
                run.Glyphs[at] = glyphs[g];
                run.Positions[at] = new(cells[i].X + shifts[g].X * scale, lines[line].Baseline + shifts[g].Y * scale);
            }
        }
        return stop;
    }
}
