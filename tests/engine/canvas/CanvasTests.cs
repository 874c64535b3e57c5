namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class CanvasTests : IDisposable
{
    public CanvasTests() => FrameLoop.Reset();

    public void Dispose() => Screen.Resize(1334, 750);

    [Fact]
    public void A_canvas_stays_on_its_cameras_screen()
    {
        var camera = Node.Create("Camera").Add<Camera>();
        var canvas = Node.Create("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        var corner = Node.Create("Corner", canvas.Node);
        corner.AnchorMin = Vector2.Zero;
        corner.AnchorMax = Vector2.Zero;
        corner.ToScreen(default).ShouldBe(Vector2.Zero);
        camera.Node.Position = new(50, -20, 0);
        camera.HalfHeight = 5;
        FrameLoop.Run(1);
        corner.ToScreen(default).Length().ShouldBeLessThan(.01f);
        corner.Position.X.ShouldBe(50 - 5 * 1334 / 750f, .001);
        var copy = canvas.Node.Clone();
        copy.Get<Canvas>()!.Camera.ShouldBe(camera);
        copy.Active = false;
        Screen.Resize(2400, 1080);
        FrameLoop.Run(1);
        (canvas.Node.Width, copy.Width).ShouldBe((1668, 1668));
    }

    [Fact]
    public void Below_another_canvas_it_keeps_its_own_rectangle()
    {
        var outer = Node.Create("Outer");
        outer.Add<Canvas>();
        var inner = new Node("Inner") { Active = false };
        inner.Add<Canvas>();
        inner.Size = new(200, 100);
        inner.Size.ShouldBe(new(1334, 750));
        inner.SetParent(outer);
        inner.Size.ShouldBe(new(200, 100));
        inner.SetParent(null);
        inner.Size.ShouldBe(new(1334, 750));
    }
}
