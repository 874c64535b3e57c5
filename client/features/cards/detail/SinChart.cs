namespace KITRA.SceneContacts;

using System.Numerics;
using KITRA.Common.Card;
using SkiaSharp;

/// <summary>The seven values as a web chart, scaled to the strongest.</summary>
public sealed class SinChart : Graphic
{
    const int Rings = 3;
    const float LabelGap = 42,
        Smallest = .12f;
    static readonly SKColor ground = new(0x66140D28),
        web = new(0x40B9A8E0),
        brass = new(0xB0C99A4B),
        rim = new(0xFFFFF4DC);

    SinValues values;

    protected override Rect? DrawnArea => Node.Rect;
    protected override int Look => values.GetHashCode() | 1;

    public void Show(SinValues shown) => values = shown;

    public Vector2 LabelPlace(int sin) => Direction(sin) * (Node.Width / 2 + LabelGap);

    static Vector2 Direction(int sin)
    {
        var (x, y) = MathF.SinCos((sin - SinValues.First) * MathF.Tau / SinValues.Last);
        return new(x, y);
    }

    protected override void Draw(Painter painter)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        var centre = painter.Size / 2;
        var radius = centre.X - 2;
        var strongest = Math.Max(1f, values[values.Strongest]);
        var tint = CardMarks.SinColor(values.Strongest);

        Outline(_ => 1, ground, 0);
        for (var ring = 1; ring < Rings; ring++)
            Outline(_ => (float)ring / Rings, web, 1);
        for (var sin = SinValues.First; sin <= SinValues.Last; sin++)
            painter.Canvas.DrawLine(Corner(sin, 0), Corner(sin, 1), paint);
        Outline(_ => 1, brass, 1.5f);
        Outline(Share, (SKColor)new SKColorF(tint.R, tint.G, tint.B, .85f), 0);
        Outline(Share, rim, 2);

        float Share(int sin) => Math.Max(Smallest, .92f * values[sin] / strongest);

        SKPoint Corner(int sin, float share) =>
            new(centre.X + Direction(sin).X * radius * share, centre.Y - Direction(sin).Y * radius * share);

        void Outline(Func<int, float> share, SKColor color, float stroke)
        {
            using var builder = new SKPathBuilder();
            builder.MoveTo(Corner(SinValues.First, share(SinValues.First)));
            for (var sin = SinValues.First + 1; sin <= SinValues.Last; sin++)
                builder.LineTo(Corner(sin, share(sin)));
            builder.Close();
            using var path = builder.Detach();
            paint.Color = color.WithAlpha((byte)(color.Alpha * painter.Alpha));
            paint.IsStroke = stroke > 0;
            paint.StrokeWidth = stroke;
            painter.Canvas.DrawPath(path, paint);
        }
    }
}
