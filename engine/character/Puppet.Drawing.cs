using SkiaSharp;

namespace Engine;

public sealed partial class Puppet
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Small = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKPoint[] _vertices;
    readonly ushort[] _indices;
    SKColor[]? _colors;
    readonly float[] _drawn;
    SKPaint? _paint;
    SKImage? _image;
    SKVertices? _net;
    bool _stale = true, _small;

    /// <summary>Draws the person in the units of its drawing, from its top left corner.</summary>
    public void Draw(SKCanvas canvas, Color color)
    {
        if (color.A <= 0) return;
        Prepare(canvas);
        // Parts lie over each other, so fading has to work on the whole.
        bool layer = color.A < 1;
        if (layer)
        {
            using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(color.A * 255 + .5f)) };
            canvas.SaveLayer(Bounds, fade);
        }
        var tint = color with { A = 1 };
        if (tint != _tint)
        {
            _tint = tint;
            _paint!.ColorFilter?.Dispose();
            _paint.ColorFilter = tint == Color.White ? null : SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);
        }
        canvas.DrawVertices(_net!, SKBlendMode.Modulate, _paint!);
        if (layer) canvas.Restore();
    }

    Color _tint = Color.White;

    /// <summary>All that it can cover, movements included.</summary>
    public SKRect Bounds => SKRect.Inflate(new SKRect(0, 0, Model.Size.Width, Model.Size.Height), 60, 60);

    void Prepare(SKCanvas canvas)
    {
        var m = canvas.TotalMatrix;
        var image = _mesh.Texture.Image;
        float resolution = Model.Parts[0].Source.Width / Model.Parts[0].Place.Width;
        bool small = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY) < resolution * .45f;
        if (image != _image || small != _small)
        {
            (_image, _small) = (image, small);
            _paint ??= new();
            _paint.Shader?.Dispose();
            _paint.Shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, small ? Small : Smooth);
        }
        if (!_stale) return;
        _stale = false;
        Deform();
        bool faded = ShowParts();
        _net?.Dispose();
        _net = SKVertices.CreateCopy(SKVertexMode.Triangles, _vertices, _mesh.Pixels, faded ? _colors : null, _indices);
    }

    /// <summary>Takes the triangles of hidden parts out; tells whether one is half shown.</summary>
    bool ShowParts()
    {
        bool faded = false;
        for (int i = 0; i < _mesh.Parts.Length; i++)
        {
            float shown = Visible(_mesh.Parts[i]);
            faded |= shown is > 0 and < 1;
            if (shown == _drawn[i]) continue;
            var part = _mesh.Parts[i];
            if (shown == 0) Array.Clear(_indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            else Array.Copy(_mesh.Indices, part.FirstIndex, _indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            if (_colors == null) Array.Fill(_colors = new SKColor[_vertices.Length], SKColors.White);
            Array.Fill(_colors, SKColors.White.WithAlpha((byte)(shown * 255 + .5f)), part.FirstVertex, part.EndVertex - part.FirstVertex);
            _drawn[i] = shown;
        }
        return faded;
    }
}
