namespace Engine;

using SkiaSharp;

public sealed partial class Puppet
{
    readonly NetPainter painter = new();
    readonly SKPoint[] vertices;
    ushort[] indices = [];

    // Of each part: how much it is shown, and where its triangles end.
    readonly (float Shown, int End)[] drawn;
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
            var faded = ShowParts();
            Deform();
            painter.SetNet(vertices, mesh.Pixels, faded ? colors : null, indices);
        }
        painter.Draw(canvas, mesh.Texture, Model.Parts[0].Source.Width / Model.Parts[0].Place.Width, Bounds, color);
    }

    /// <summary>Lists the triangles of all that is shown; tells whether a part is half shown.</summary>
    bool ShowParts()
    {
        bool faded = false,
            changed = false;
        for (var i = 0; i < mesh.Parts.Length; i++)
        {
            var part = mesh.Parts[i];
            var shown = Visible(part);
            faded |= shown is > 0 and < 1;
            var swings =
                part.Feature is PuppetFeature.Left && left.IsSwinging || part.Feature is PuppetFeature.Right && right.IsSwinging;
            var end = swings ? part.FirstJoin : part.EndIndex;
            if (drawn[i] == (shown, end))
                continue;
            changed |= drawn[i].End != end || drawn[i].Shown > 0 != shown > 0;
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
            drawn[i] = (shown, end);
        }
        // Skia takes only whole arrays.
        if (changed)
            indices =
            [
                .. mesh
                    .Parts.Zip(drawn)
                    .SelectMany(p => p.Second.Shown > 0 ? mesh.Indices[p.First.FirstIndex..p.Second.End] : []),
            ];
        return faded;
    }
}
