namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>One graphic for each kind of shader that the widgets use, outside of any scene.</summary>
sealed class WarmupGraphics
{
    static readonly float[] solid = [1],
        any = [1, .5f];

    // Large pictures are drawn by their solid and their clear parts, all others as a whole.
    readonly Sprite whole = new("warmup", Paint(300, 300));

    // Software drivers compile anew for sides that are powers of two, and for pictures that Skia has uploaded: the small ones.
    readonly Texture[] atlases = [Paint(512, 301), Paint(301, 301), Paint(200, 200)];
    readonly Sprite[] icons = [new("warmup", Paint(128, 128)), new("warmup", Paint(60, 60))];

    /// <summary>Has the pictures uploaded as those of the game are. For workers.</summary>
    public void Prepare()
    {
        whole.Texture.Prepare();
        foreach (var atlas in atlases)
            atlas.Prepare();
    }

    /// <summary>Each with the alphas that make a difference to it.</summary>
    public IEnumerable<(Graphic Graphic, float[] Alphas)> Make()
    {
        var tint = new Color(.9f, .8f, .7f);

        yield return (Of(new RawPicture { Texture = whole.Texture }, 300, 300), any);
        yield return (Of(new Picture { Color = new(.1f, .1f, .2f) }), any);
        yield return (Of(new Picture { Sprite = whole }, 300, 300), any);
        yield return (Of(new Picture { Sprite = whole, Color = tint }, 300, 300), any);
        foreach (var atlas in atlases)
        {
            var sliced = PartOf(atlas, new(30, 30, 30, 30));
            yield return (Of(new Picture { Sprite = PartOf(atlas, default) }), any);
            yield return (Of(new Picture { Sprite = sliced, DrawMode = PictureDraw.Slice }, 200, 120), any);
        }
        foreach (var icon in icons)
            yield return (Of(new Picture { Sprite = icon }, icon.Size.Width, icon.Size.Height), any);
        yield return (Of(new Text { Value = "Ab 12", FontSize = 24 }), any);
        yield return (Of(new Text { Value = "12", FontSize = 140 }), any);
        // The clock on the door grows to this size.
        yield return (Of(new Text { Value = "12", FontSize = 170 }), any);
        yield return (Of(new Text { Value = "1", FontSize = 400 }), solid);
        yield return (Of(new Person(atlases[0], Color.White)), any);
        yield return (Of(new Person(atlases[0], tint)), solid);
        yield return (Of(new Cloud(atlases[0])), solid);
        yield return (Of(new Cloud(atlases[1])), solid);
        yield return (Of(new RawPicture { Texture = whole.Texture, radius = 16 }, 300, 300), any);
        yield return (Of(new RawPicture { Texture = icons[0].Texture, radius = 16 }, 128, 128), any);
        // Stretched, its corners are elliptical.
        yield return (Of(new RawPicture { Texture = whole.Texture, radius = 16 }, 250, 290), any);
        yield return (Of(new RawPicture { Texture = whole.Texture, Color = tint }, 300, 300), solid);
        foreach (var atlas in atlases)
            yield return (Of(new Picture { Sprite = PartOf(atlas, default), Color = tint }), any);
        var part = PartOf(atlases[1], default);
        yield return (
            Of(
                new Text
                {
                    Value = "Ab",
                    FontSize = 24,
                    OutlineColor = tint,
                }
            ),
            any
        );
        yield return (
            Of(
                new Text
                {
                    Value = "Ab",
                    FontSize = 36,
                    RightColor = tint,
                }
            ),
            any
        );
        yield return (Of(new Picture { Sprite = part, OutlineColor = tint }), solid);
        yield return (
            Of(
                new Picture
                {
                    Sprite = part,
                    DrawMode = PictureDraw.Left,
                    FillAmount = .4f,
                }
            ),
            solid
        );
        // More than half is drawn by cutting the rest.
        foreach (var fill in (float[])[.4f, .7f])
            yield return (
                Of(
                    new Picture
                    {
                        Sprite = part,
                        DrawMode = PictureDraw.Round,
                        FillAmount = fill,
                    }
                ),
                solid
            );
        yield return (Of(new Picture { Sprite = part, DrawMode = PictureDraw.Tile }, 300, 120), any);
        yield return (Of(new Picture { Sprite = part, Material = new("UI/Grayscale") }), solid);
        yield return (Of(new Picture { Sprite = part, Material = new("UI/Light") }), solid);
        var mask = new Material("Hidden/UI/AlphaMask");
        mask.SetMask(part, new(0, 0, 80, 80), Matrix3x2.Identity);
        yield return (Of(new Picture { Sprite = whole, Material = mask }, 300, 300), any);
    }

    public static Graphic Of(Graphic graphic, float width = 120, float height = 120)
    {
        var node = new Node("Warmup") { Size = new(width, height) };
        node.Add(graphic);
        return graphic;
    }

    static Sprite PartOf(Texture texture, Edges slice) =>
        new("warmup", texture, new(20, 20, 140, 140), new(120, 120), new(0, 0, 120, 120), slice);

    /// <summary>Solid on the left, half clear in the middle, clear on the right.</summary>
    static Texture Paint(int width, int height)
    {
        return new("warmup", width, height, Load);

        SKImage Load()
        {
            var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
            pixels.Erase(SKColors.Transparent);
            pixels.Erase(new SKColor(90, 80, 70, 128), new SKRectI(0, 0, width * 2 / 3, height));
            pixels.Erase(new SKColor(90, 80, 70), new SKRectI(0, 0, width / 3, height));
            pixels.SetImmutable();
            return SKImage.FromBitmap(pixels);
        }
    }

    /// <summary>Draws as <see cref="Particles"/> do.</summary>
    sealed class Cloud(Texture texture) : Graphic
    {
        protected internal override Rect? DrawnArea => null;

        protected internal override void Draw(Painter painter)
        {
            Particles.DrawPieces(painter, texture, [new(0, 0, 60, 60)], [new(.5f, .1f, 20, 20)], [new(90, 80, 70, 128)]);
        }
    }

    /// <summary>Draws as people do.</summary>
    sealed class Person(Texture texture, Color tint) : Graphic
    {
        static readonly SKPoint[] corners = [new(0, 0), new(100, 0), new(0, 100)];
        readonly NetPainter net = new();

        protected internal override Rect? DrawnArea => null;

        protected internal override void Draw(Painter painter)
        {
            SKColor[]?[] shades = [null, [SKColors.White, SKColors.White, SKColors.White.WithAlpha(90)]];
            foreach (var colors in shades)
            {
                net.SetNet(corners, corners, colors, [0, 1, 2]);
                net.Draw(painter.Canvas, texture, 1, new(0, 0, 100, 100), tint with { A = painter.Alpha });
            }
        }
    }
}
