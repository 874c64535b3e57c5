namespace Tests.EngineTests;

using Engine;
using SkiaSharp;

/// <summary>A headless screen with plain coloured boxes whose pixels can be read.</summary>
sealed class Stage : IDisposable
{
    public static readonly Color Red = new(1, 0, 0),
        Green = new(0, 1, 0),
        Blue = new(0, 0, 1);
    readonly HeadlessHost host;

    public Stage()
    {
        FrameLoop.Reset();
        host = new HeadlessHost();
        Host.Current = host;
    }

    /// <summary>Fills its rectangle; its look is its colour.</summary>
    public sealed class Box : Graphic
    {
        public int? order;
        public bool character;
        public int Draws;
        protected internal override Rect? DrawnArea => Node.Rect;
        protected internal override int Look => Color.GetHashCode() | 1;
        protected internal override int? OwnOrder => order;
        protected internal override bool SortsByZ => character;

        protected internal override void Draw(Painter painter)
        {
            Draws++;
            painter.Paint.Color = Color.ToSkia(painter.Alpha);
            painter.Canvas.DrawRect(0, 0, painter.Size.X, painter.Size.Y, painter.Paint);
        }
    }

    public Camera AddCamera(float depth = 0, int layers = -1)
    {
        var camera = Node.Create($"Camera {depth}").Add<Camera>();
        camera.Depth = depth;
        camera.Layers = layers;
        return camera;
    }

    public Canvas AddCanvas(Camera? camera, string sorting = "", int order = 0, Node? parent = null)
    {
        var node = new Node("Canvas");
        var canvas = node.Add<Canvas>();
        canvas.Camera = camera;
        canvas.SortingLayer = sorting;
        canvas.Order = order;
        if (parent != null)
        {
            node.SetParent(parent);
            node.Size = new(1334, 750);
        }
        else
            Scenes.Active.Add(node);
        return canvas;
    }

    /// <summary>A box around the parent's centre.</summary>
    public Box AddBox(Node parent, Color color, float x = 0, float y = 0, float size = 100, float z = 0)
    {
        var node = Node.Create("Box", parent);
        node.Size = new(size);
        node.AnchoredPosition = new(x, y);
        node.Z = z;
        var box = node.Add<Box>();
        box.Color = color;
        return box;
    }

    /// <summary>Draws one frame; reads pixels from the screen's centre, y up.</summary>
    public Func<float, float, SKColor> Draw()
    {
        host.DrawNext = true;
        FrameLoop.Run(1);
        return Read(host.Shot()!);
    }

    public static Func<float, float, SKColor> Read(SKImage picture)
    {
        SKBitmap? copy = null;
        return (x, y) => Pixel(copy ??= SKBitmap.FromImage(picture), x, y);
    }

    static SKColor Pixel(SKBitmap pixels, float x, float y) =>
        pixels.GetPixel((int)(pixels.Width / 2f + x), (int)(pixels.Height / 2f - y));

    public void Dispose()
    {
        FrameLoop.Reset();
        host.Dispose();
        Host.Current = null;
    }
}
