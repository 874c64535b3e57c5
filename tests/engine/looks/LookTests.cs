namespace Tests.EngineTests;

using System.Runtime.CompilerServices;
using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

/// <summary>
/// How widgets, texts, effects, clips and layers look at a fixed frame, compared with the pictures beside this file.
/// If a new look is right, the drawn picture named in the message takes the old one's place.
/// </summary>
public sealed class LookTests : IDisposable
{
    const int Block = 8;
    static readonly string folder = Folder();
    readonly string work = Directory.CreateTempSubdirectory().FullName;
    readonly Stage stage = new();
    readonly Camera back,
        front;

    static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    public LookTests()
    {
        Fonts.Language = "ja";
        back = stage.AddCamera(1);
        front = stage.AddCamera(2);
        var package = Path.Combine(work, "looks.pack");
        MakeSprites().Save(package);
        Assets.Mount(Package.Open(package));
        Templates.Open(folder);
    }

    public void Dispose()
    {
        stage.Dispose();
        Assets.Reset();
        Fonts.Language = "en";
        Directory.Delete(work, true);
    }

    [Theory]
    [InlineData("pictures"), InlineData("groups"), InlineData("text"), InlineData("clip"), InlineData("layers")]
    public void Templates_look_as_before(string name)
    {
        Show(name, back);
        Compare(name);
    }

    [Fact]
    public void Controls_look_as_before()
    {
        Show("controls", back);
        DeviceState.KeyDown(Key.Tab);
        FrameLoop.Run(2);
        Compare("chosen");
        var pressed = Scenes.Find("Pressed")!;
        var at = pressed.ToScreen(pressed.Rect.Centre);
        DeviceState.PointerDown(at.X, at.Y);
        FrameLoop.Run(20);
        Scenes.Find("Input")!.Get<TextInput>()!.Select();
        DeviceState.Text("typed");
        FrameLoop.Run(1);
        DeviceState.KeyDown(Key.Left, KeyModifiers.Shift);
        Scenes.Find("Dropdown")!.Get<Dropdown>()!.Open();
        FrameLoop.Run(2);
        Compare("controls");
    }

    [Theory]
    [
        InlineData(typeof(BlurEffect)),
        InlineData(typeof(GrayscaleEffect)),
        InlineData(typeof(SepiaEffect)),
        InlineData(typeof(NoiseEffect)),
        InlineData(typeof(MotionBlurEffect))
    ]
    public void Camera_effects_look_as_before(Type effect)
    {
        Show("scene", back);
        stage.AddBox(stage.AddCanvas(front).Node, Stage.Green, 300, 200);
        back.Node.Add((Component)Activator.CreateInstance(effect)!);
        var ball = Scenes.Find("Ball")!;
        for (var i = 0; i < 10; i++)
        {
            ball.AnchoredPosition += new System.Numerics.Vector2(20, 0);
            stage.Draw();
        }
        Compare(effect.Name);
    }

    void Show(string name, Camera camera)
    {
        var canvas = stage.AddCanvas(camera).Node;
        var made = Templates.Make(name, canvas)!;
        foreach (var inner in made.GetAll<Canvas>())
            inner.Node.Size = new(1334, 750);
        FrameLoop.Run(30);
    }

    static void Compare(string name)
    {
        using var now = Capture.Screen(scale: name == nameof(NoiseEffect) ? .15f : .4f);
        string known = Path.Combine(folder, $"{name}.png"),
            drawn = Path.Combine(Path.GetTempPath(), $"look-{name}.png");
        var worst = File.Exists(known) ? Difference(SKBitmap.Decode(known), SKBitmap.FromImage(now)) : 255;
        var allowed = File.ReadLines(Path.Combine(folder, "tolerances.txt"))
            .Select(line => line.Split(' '))
            .Where(parts => parts[0] == name)
            .Select(parts => int.Parse(parts[1]))
            .DefaultIfEmpty(6)
            .First();
        if (worst > allowed)
            File.WriteAllBytes(drawn, Capture.ToPng(now));
        worst.ShouldBeLessThanOrEqualTo(allowed, $"{known} and {drawn} differ");
    }

    /// <summary>The largest difference between the mean colours of small blocks, 0 to 255: edges may lie a hair elsewhere.</summary>
    static int Difference(SKBitmap a, SKBitmap b)
    {
        if (a.Info.Size != b.Info.Size)
            return 255;
        var small = new SKImageInfo(a.Width / Block, a.Height / Block, SKColorType.Rgba8888);
        var x = Mean(a, small);
        var y = Mean(b, small);
        return x.Zip(y, (p, q) =>
                Math.Max(Math.Abs(p.Red - q.Red), Math.Max(Math.Abs(p.Green - q.Green), Math.Abs(p.Blue - q.Blue)))
            )
            .Max();
    }

    static SKColor[] Mean(SKBitmap picture, SKImageInfo small)
    {
        var pixels = picture.Pixels;
        var means = new SKColor[small.Width * small.Height];
        for (var i = 0; i < means.Length; i++)
        {
            int red = 0,
                green = 0,
                blue = 0;
            for (var k = 0; k < Block * Block; k++)
            {
                var one = pixels[(i / small.Width * Block + k / Block) * picture.Width + i % small.Width * Block + k % Block];
                red += one.Red;
                green += one.Green;
                blue += one.Blue;
            }
            means[i] = new((byte)(red / Block / Block), (byte)(green / Block / Block), (byte)(blue / Block / Block));
        }
        return means;
    }

    static PackageWriter MakeSprites()
    {
        var writer = new PackageWriter();
        void Add(string name, int size, Edges slice, Action<SKCanvas, SKPaint> draw)
        {
            using var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
            picture.Erase(SKColors.Transparent);
            using var canvas = new SKCanvas(picture);
            using var paint = new SKPaint { IsAntialias = true };
            draw(canvas, paint);
            writer.AddTexture(name, size, size, PackageWriter.Pack(picture));
            writer.AddSprite(name, name, new(0, 0, size, size), new(size, size), new(0, 0, size, size), slice);
        }
        Add("photo", 128, default, (canvas, paint) =>
        {
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(128, 128),
                [new(0xFF302060), new(0xFFF08040)],
                SKShaderTileMode.Clamp
            );
            canvas.DrawRect(0, 0, 128, 128, paint);
            paint.Shader = null;
            paint.Color = new(0xFFFFF0C0);
            canvas.DrawCircle(84, 44, 22, paint);
            canvas.DrawRect(8, 96, 70, 16, paint);
        });
        Add("panel", 64, new(20, 20, 20, 20), (canvas, paint) =>
        {
            paint.Color = new(0xFFC060A0);
            canvas.DrawRoundRect(1, 1, 62, 62, 18, 18, paint);
            paint.Color = new(0xFF402050);
            canvas.DrawRoundRect(7, 7, 50, 50, 12, 12, paint);
        });
        Add("dot", 32, default, (canvas, paint) =>
        {
            paint.Color = new(0xFF60E0C0);
            canvas.DrawCircle(16, 16, 13, paint);
        });
        Add("star", 64, default, (canvas, paint) =>
        {
            paint.Color = new(0xFFFFD040);
            canvas.Translate(32, 32);
            for (var i = 0; i < 4; i++)
            {
                canvas.RotateDegrees(45);
                canvas.DrawRect(-28, -7, 56, 14, paint);
            }
        });
        return writer;
    }
}
