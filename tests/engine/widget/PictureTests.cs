namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class PictureTests : IDisposable
{
    static readonly Texture four = Quarters();
    readonly Stage stage = new();
    readonly Node root;

    public PictureTests() => root = stage.AddCanvas(null).Node;

    public void Dispose() => stage.Dispose();

    /// <summary>40 x 40: red and green above, blue and white below.</summary>
    static Texture Quarters()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(40, 40));
        for (var i = 0; i < 1600; i++)
            bitmap.SetPixel(
                i % 40,
                i / 40,
                (i % 40 < 20, i / 40 < 20) switch
                {
                    (true, true) => SKColors.Red,
                    (false, true) => SKColors.Lime,
                    (true, false) => SKColors.Blue,
                    _ => SKColors.White,
                }
            );
        return new("four", SKImage.FromBitmap(bitmap));
    }

    T Add<T>(float width = 100, float height = 100)
        where T : Graphic, new()
    {
        var node = Node.Create("Picture", root);
        node.Size = new(width, height);
        return node.Add<T>();
    }

    /// <summary>Colours at the middles of the quarters, in reading order: r, g, b, w or a dot for nothing.</summary>
    string Seen(float x = 25, float y = 25)
    {
        var pixel = stage.Draw();
        return string.Concat(
            new[] { pixel(-x, y), pixel(x, y), pixel(-x, -y), pixel(x, -y) }.Select(c =>
                (c.Red > 127, c.Green > 127, c.Blue > 127) switch
                {
                    (true, false, false) => 'r',
                    (false, true, false) => 'g',
                    (false, false, true) => 'b',
                    (true, true, true) => 'w',
                    _ => '.',
                }
            )
        );
    }

    [Fact]
    public void A_picture_draws_its_sprite_whole_or_in_part()
    {
        var picture = Add<Picture>();
        Seen().ShouldBe("....");
        picture.Color = Color.White;
        Seen().ShouldBe("wwww");
        picture.Sprite = new("four", four);
        Seen().ShouldBe("rgbw");
        picture.Color = new(1, 0, 0);
        Seen().ShouldBe("r..r");
        picture.Color = Color.White;
        foreach (
            var (mode, fill, seen) in new[]
            {
                (PictureDraw.Left, .5f, "r.b."),
                (PictureDraw.Up, .5f, "..bw"),
                (PictureDraw.Round, .5f, ".g.w"),
                (PictureDraw.Round, .75f, ".gbw"),
                (PictureDraw.Left, 0, "...."),
                (PictureDraw.Plain, 0, "rgbw"),
            }
        )
        {
            picture.DrawMode = mode;
            picture.FillAmount = fill;
            Seen().ShouldBe(seen, $"{mode} {fill}");
        }
        picture.Node.Size = new(200, 100);
        picture.KeepAspect = true;
        Seen().ShouldBe("rgbw");
        Seen(60).ShouldBe("....");
        picture.KeepAspect = false;
        picture.DrawMode = PictureDraw.Tile;
        // Tiles of 40 from the upper left corner.
        Seen(90, 40).ShouldBe("rgrg");
    }

    [Fact]
    public void A_raw_picture_shows_a_part_and_repeats()
    {
        var picture = Add<RawPicture>();
        picture.Texture = four;
        Seen().ShouldBe("rgbw");
        picture.uvRect = new(.5f, 0, .5f, .5f);
        Seen().ShouldBe("wwww");
        picture.uvRect = new(.5f, 0, 1, 1);
        Seen().ShouldBe("ggww");
        picture.Repeat = true;
        Seen().ShouldBe("grwb");
    }
}
