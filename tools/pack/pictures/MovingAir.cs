namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>What flies behind the person of a moving picture: each thing is a layer with a movement of its own.</summary>
sealed class MovingAir
{
    /// <summary>Half as wide as the picture of a burst, and as wide as that of anything else.</summary>
    const int BurstRadius = 200,
        ThingSize = 40;

    /// <summary>Beams are soft, so half their size does.</summary>
    const int BeamScale = 2;

    /// <summary>How far below the upper edge beams begin, and how far to each side they go at the picture's foot.</summary>
    const int LampsAt = 154,
        SweepWidth = 280;
    readonly Random random;
    readonly SKSize size;

    /// <summary>All that flies, drawn once.</summary>
    public SKBitmap Sheet { get; }
    public Sprite[] Sprites { get; }
    public StillLayer[] Layers { get; }

    /// <param name="beams">The light of the place's lamps; null if they do not move.</param>
    /// <param name="name">Begins the names of the sprites.</param>
    public MovingAir(Air air, Sprite? beams, SKSize size, int seed, string name)
    {
        this.size = size;
        random = new Random(seed);
        int bursts = air == Air.Fireworks ? 4 : 0,
            things = air == Air.Lights ? 1 : People.Students,
            top = bursts > 0 ? 2 * BurstRadius : 0;
        SKRectI[] cells =
        [
            .. Enumerable.Range(0, bursts).Select(i => SKRectI.Create(i * 2 * BurstRadius, 0, 2 * BurstRadius, 2 * BurstRadius)),
            .. Enumerable.Range(0, things).Select(i => SKRectI.Create(i * ThingSize, top, ThingSize, ThingSize)),
        ];
        var beamCell = SKRectI.Create(0, top + ThingSize, (int)size.Width / BeamScale, ((int)size.Height - LampsAt) / BeamScale);
        var all = beams != null ? [.. cells, beamCell] : cells;
        Sheet = People.Draw(all.Max(cell => cell.Right), all.Max(cell => cell.Bottom), canvas =>
        {
            if (beams != null)
                DrawBeams(canvas, beams, beamCell);
            var drawing = new FestiveAir(canvas, size, random);
            foreach (var (i, cell) in cells.Index())
            {
                canvas.Save();
                canvas.Translate(cell.MidX, cell.MidY);
                if (i < bursts)
                    drawing.DrawBurst(BurstRadius - 8, i);
                else
                    drawing.DrawPiece(air, i, 0);
                canvas.Restore();
            }
        });
        var texture = new Texture(name, SKImage.FromBitmap(Sheet));
        Sprites =
        [
            .. all.Select(
                (cell, i) => new Sprite($"{name}_{i}", texture, cell, cell.Size, SKRect.Create(cell.Width, cell.Height), default)
            ),
        ];
        Layers =
        [
            .. beams != null ? [MakeSweep(Sprites[^1])] : Array.Empty<StillLayer>(),
            .. bursts > 0 ? MakeBursts(Sprites[..bursts]) : [],
            .. Enumerable.Range(0, 70).Select(i => MakeThing(air, Sprites[bursts + i % things])),
        ];
    }

    /// <summary>Twice, as they are laid over those that the place itself shows.</summary>
    void DrawBeams(SKCanvas canvas, Sprite beams, SKRectI cell)
    {
        canvas.Save();
        canvas.ClipRect(cell);
        var whole = SKRect.Create(cell.Left, cell.Bottom - size.Height / BeamScale, cell.Width, size.Height / BeamScale);
        beams.Draw(canvas, whole);
        beams.Draw(canvas, whole);
        canvas.Restore();
    }

    static StillLayer MakeSweep(Sprite beams) =>
        new(beams, new(SweepWidth, 0), 8, .5f)
        {
            Motion = StillMotion.Sweep,
            Place = new(0, LampsAt),
            Scale = BeamScale,
        };

    /// <summary>They open one after another, so that the sky is never empty.</summary>
    IEnumerable<StillLayer> MakeBursts(Sprite[] sprites)
    {
        const int count = 12;
        const float seconds = 6;
        var places = FestiveAir.PlaceBursts(size, random);
        for (var i = 0; i < count; i++)
        {
            var (x, y, radius) = places[i % places.Count];
            yield return new(sprites[random.Next(sprites.Length)], new(50, 30), seconds, 0)
            {
                Motion = StillMotion.Burst,
                Place = new(x - radius, y - radius),
                Scale = radius / BurstRadius,
                Start = (i + Any(0, .6f)) / count,
            };
        }
    }

    StillLayer MakeThing(Air air, Sprite sprite) =>
        new(sprite, new(Any(15, 45), Any(10, 40)), Any(9, 17), air == Air.Lights ? .85f : 0)
        {
            Motion = air == Air.Lights ? StillMotion.Drift : StillMotion.Fall,
            Place = new(random.NextSingle() * size.Width, random.NextSingle() * size.Height),
            Scale = Any(.8f, air == Air.Lights ? 3 : 1.5f),
            Start = random.NextSingle(),
        };

    float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
}
