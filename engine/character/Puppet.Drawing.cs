namespace Engine;

using SkiaSharp;

public sealed partial class Puppet
{
    readonly NetPainter painter = new();
    readonly SKPoint[] vertices;
    readonly ushort[] indices;
    readonly float[] drawn;
    SKColor[]? colors;
    bool stale = true;

    /// <summary>All that it can cover, movements included.</summary>
    public SKRect Bounds => SKRect.Inflate(new SKRect(0, 0, Model.Size.Width, Model.Size.Height), 60, 60);

    /// <summary>Draws the person in the units of its drawing, from its top left corner.</summary>
    public void Draw(SKCanvas canvas, Color color)
    {
        if (color.A <= 0)
            return;
        if (stale)
        {
            stale = false;
            Deform();
            bool faded = ShowParts();
            painter.SetNet(vertices, mesh.Pixels, faded ? colors : null, indices);
        }
        painter.Draw(canvas, mesh.Texture, Model.Parts[0].Source.Width / Model.Parts[0].Place.Width, Bounds, color);
    }

    /// <summary>Takes the triangles of hidden parts out; tells whether one is half shown.</summary>
    bool ShowParts()
    {
        bool faded = false;
        for (int i = 0; i < mesh.Parts.Length; i++)
        {
            float shown = Visible(mesh.Parts[i]);
            faded |= shown is > 0 and < 1;
            if (shown == drawn[i])
                continue;
            var part = mesh.Parts[i];
            if (shown == 0)
                Array.Clear(indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            else
                Array.Copy(mesh.Indices, part.FirstIndex, indices, part.FirstIndex, part.EndIndex - part.FirstIndex);
            if (colors == null)
            {
                colors = new SKColor[vertices.Length];
                Array.Fill(colors, SKColors.White);
            }
            Array.Fill(
                colors,
                SKColors.White.WithAlpha((byte)(shown * 255 + .5f)),
                part.FirstVertex,
                part.EndVertex - part.FirstVertex
            );
            drawn[i] = shown;
        }
        return faded;
    }
}
