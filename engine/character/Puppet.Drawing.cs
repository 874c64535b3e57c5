using SkiaSharp;

namespace Engine;

public sealed partial class Puppet
{
    readonly NetPainter _painter = new();
    readonly SKPoint[] _vertices;
    readonly ushort[] _indices;
    readonly float[] _drawn;
    SKColor[]? _colors;
    bool _stale = true;

    /// <summary>All that it can cover, movements included.</summary>
    public SKRect Bounds => SKRect.Inflate(new SKRect(0, 0, Model.Size.Width, Model.Size.Height), 60, 60);

    /// <summary>Draws the person in the units of its drawing, from its top left corner.</summary>
    public void Draw(SKCanvas canvas, Color color)
    {
        if (color.A <= 0)
            return;
        if (_stale)
        {
            _stale = false;
            Deform();
            bool faded = ShowParts();
            _painter.SetNet(_vertices, _mesh.Pixels, faded ? _colors : null, _indices);
        }
        _painter.Draw(canvas, _mesh.Texture, Model.Parts[0].Source.Width / Model.Parts[0].Place.Width, Bounds, color);
    }

    /// <summary>Takes the triangles of hidden parts out; tells whether one is half shown.</summary>
    bool ShowParts()
    {
        bool faded = false;
        for (int i = 0; i < _mesh.Parts.Length; i++)
        {
            float shown = Visible(_mesh.Parts[i]);
            faded |= shown is > 0 and < 1;
            if (shown == _drawn[i])
                continue;
            var part = _mesh.Parts[i];
            if (shown == 0)
                Array.Clear(_indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            else
                Array.Copy(_mesh.Indices, part.FirstIndex, _indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            if (_colors == null)
            {
                _colors = new SKColor[_vertices.Length];
                Array.Fill(_colors, SKColors.White);
            }
            Array.Fill(
                _colors,
                SKColors.White.WithAlpha((byte)(shown * 255 + .5f)),
                part.FirstVertex,
                part.EndVertex - part.FirstVertex
            );
            _drawn[i] = shown;
        }
        return faded;
    }
}
