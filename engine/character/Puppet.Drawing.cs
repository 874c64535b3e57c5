namespace Engine;

using SkiaSharp;

public sealed partial class Puppet
{
    readonly NetPainter painter = new();
    readonly SKPoint[] vertices;
    ushort[] indices = [];

    // Of each part: how much it is shown, and whether it is an arm's that swings.
    readonly (float Shown, bool Swings)[] drawn;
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
            if (drawn[i] == (shown, swings))
                continue;
            changed |= drawn[i].Swings != swings || drawn[i].Shown > 0 != shown > 0;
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
            drawn[i] = (shown, swings);
        }
        // Skia takes only whole arrays.
        if (changed)
            indices =
            [
                .. mesh
                    .Parts.Zip(drawn, (part, drawn) => (Part: part, drawn.Shown, drawn.Swings))
                    .Where(p => p.Shown > 0)
                    .GroupBy(p => (p.Part.Group, p.Swings), p => p.Part)
                    .SelectMany(group => group.Key.Swings ? Swinging(group) : group.Select(p => p.FirstIndex..p.EndIndex))
                    .SelectMany(range => mesh.Indices[range]),
            ];
        return faded;
    }

    /// <summary>While an arm swings, hand and forearm pass before its upper arm, in whatever order they are drawn.</summary>
    static IEnumerable<Range> Swinging(IEnumerable<PuppetMesh.Range> arm) =>
        arm.Select(p => p.FirstIndex..p.FirstFore).Concat(arm.Select(p => p.FirstFore..p.FirstJoin));
}
