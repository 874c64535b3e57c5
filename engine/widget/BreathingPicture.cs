namespace Engine;

using SkiaSharp;

/// <summary>People on a clear ground, who breathe and sway a little; whatever reaches the lower edge stays there.</summary>
public sealed class BreathingPicture : RawPicture
{
    const int Columns = 12,
        Rows = 8;

    const float BreathSeconds = 4.1f,
        SwaySeconds = 9.7f,
        Rise = .012f,
        Sway = .006f,
        Shoulders = .6f;

    /// <summary>Turns from the left edge to the right one, so that neighbours do not breathe together.</summary>
    const float Delay = .45f;

    static readonly ushort[] triangles = Triangles();

    readonly NetPainter painter = new();
    readonly SKPoint[] corners = new SKPoint[(Columns + 1) * (Rows + 1)],
        pixels = new SKPoint[(Columns + 1) * (Rows + 1)];
    float time;

    protected internal override int Look => 0;

    protected internal override void OnFrame() => time += Clock.Delta;

    protected internal override void Draw(Painter target)
    {
        if (texture == null || target.Size.X <= 0 || target.Size.Y <= 0)
            return;
        var (width, height) = (target.Size.X, target.Size.Y);
        for (var row = 0; row <= Rows; row++)
        for (var column = 0; column <= Columns; column++)
        {
            var (across, down) = ((float)column / Columns, (float)row / Rows);
            var at = row * (Columns + 1) + column;
            pixels[at] = new(across * texture.Width, down * texture.Height);
            corners[at] = Moved(across, down, width, height);
        }
        painter.SetNet(corners, pixels, null, triangles);
        var color = Color * Tint;
        painter.Draw(
            target.Canvas,
            texture,
            texture.Width / width,
            new(-width, -height, 2 * width, 2 * height),
            color.WithAlpha(color.A * target.Alpha)
        );
    }

    SKPoint Moved(float across, float down, float width, float height)
    {
        var breath = .5f - .5f * MathF.Cos((time / BreathSeconds - across * Delay) * MathF.Tau);
        var sway = MathF.Sin((time / SwaySeconds - across * Delay) * MathF.Tau);
        var chest = Math.Min(1, (1 - down) / (1 - Shoulders));
        var lift = chest * chest * (3 - 2 * chest);
        return new((across + Sway * sway * (1 - down)) * width, (down - Rise * breath * lift) * height);
    }

    static ushort[] Triangles()
    {
        var all = new List<ushort>();
        for (var row = 0; row < Rows; row++)
        for (var column = 0; column < Columns; column++)
        {
            var at = row * (Columns + 1) + column;
            var below = at + Columns + 1;
            foreach (var corner in new[] { at, at + 1, below, below, at + 1, below + 1 })
                all.Add((ushort)corner);
        }
        return [.. all];
    }
}
