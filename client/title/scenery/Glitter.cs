namespace KITRA.SceneTitle;

/// <summary>Light that lies on the water in strips, longer towards the player; each strip comes and goes by itself.</summary>
public sealed class Glitter : Graphic
{
    public int count = 40;

    /// <summary>Width of the lit path at the far end, as a share of the near end.</summary>
    public float narrow = .3f;
    (float X, float Y, float Length, float Speed, float Phase)[] strips = [];

    protected override void OnCreate()
    {
        var random = new Random(count);
        strips = new (float, float, float, float, float)[count];
        for (var i = 0; i < count; i++)
        {
            var y = (i + random.NextSingle()) / count;
            strips[i] = (
                random.NextSingle() + random.NextSingle() - 1,
                y,
                .12f + .3f * random.NextSingle(),
                .5f + random.NextSingle(),
                random.NextSingle() * MathF.Tau
            );
        }
    }

    protected override void Draw(Painter painter)
    {
        var canvas = painter.Canvas;
        var paint = painter.Paint;
        var size = painter.Size;
        var time = (float)(Clock.Time % 3600);
        foreach (var (x, y, length, speed, phase) in strips)
        {
            var shine = MathF.Sin(time * speed + phase);
            if (shine <= 0)
                continue;
            var width = size.X * (narrow + (1 - narrow) * y);
            var half = width * length * (.4f + .6f * shine) / 2;
            var thick = 1 + 1.5f * y;
            var cx = size.X / 2 + x * width * .5f + 6 * MathF.Sin(time * .4f + phase);
            var cy = y * size.Y;
            paint.Color = Color.ToSkia(painter.Alpha * shine);
            canvas.DrawRoundRect(cx - half, cy - thick, half * 2, thick * 2, thick, thick, paint);
        }
    }
}
