namespace Tests.EngineTests;

using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Shouldly;
using Xunit;

public class HostTests
{
    public HostTests()
    {
        FrameLoop.Reset();
        DeviceState.Reset();
    }

    [Theory]
    [InlineData(1334, 750, 1334, 0, 0)]
    [InlineData(1366, 768, 1334, 0, 0)]
    [InlineData(1920, 1080, 1334, 0, 0)]
    [InlineData(2400, 1080, 1668, 0, 0)]
    [InlineData(2520, 1080, 1750, 0, 0)]
    [InlineData(3440, 1080, 1750, 460, 0)]
    [InlineData(1024, 768, 1334, 0, 96)]
    [InlineData(750, 1334, 1334, 0, 456)]
    public void The_layout_fits_any_window(int pixelWidth, int pixelHeight, int width, int left, int top)
    {
        Screen.Resize(pixelWidth, pixelHeight);
        Screen.Width.ShouldBe(width);
        Screen.PixelOffset.ShouldBe(new(left, top));
        // The layout's corner is the first pixel inside the bars.
        var corner = Screen.FromPixels(Screen.PixelOffset.X, pixelHeight - Screen.PixelOffset.Y);
        Vector2.Distance(corner, Vector2.Zero).ShouldBeLessThan(2);
        Screen.ToPixels(corner).Y.ShouldBe(pixelHeight - Screen.PixelOffset.Y, .01);
        Screen.Resize(1334, 750);
    }

    [Fact]
    public void Events_come_once_in_the_next_frame_and_leave_what_is_held()
    {
        DeviceState.PointerMove(1, 1);
        DeviceState.PointerMove(5, 6);
        DeviceState.PointerDown(5, 6);
        DeviceState.KeyDown(Key.Control, KeyModifiers.Control);
        DeviceState.Events.Length.ShouldBe(0);
        DeviceState.BeginFrame();
        // A row of moves is one move.
        DeviceState
            .Events.ToArray()
            .Select(e => e.Kind)
            .ShouldBe([DeviceEventKind.PointerMove, DeviceEventKind.PointerDown, DeviceEventKind.KeyDown]);
        (DeviceState.Pointer, DeviceState.IsButtonHeld(0), DeviceState.IsHeld(Key.Control)).ShouldBe(
            (new Vector2(5, 6), true, true)
        );
        DeviceState.Post(new(DeviceEventKind.FocusLost));
        DeviceState.BeginFrame();
        (DeviceState.Events.Length, DeviceState.IsHeld(Key.Control), DeviceState.Modifiers).ShouldBe(
            (1, false, KeyModifiers.None)
        );
    }

    sealed class Listener : Component
    {
        public readonly List<string> Log = [];

        protected internal override void OnFrame()
        {
            if (Clock.Frame == 3)
                Host.Current!.Quit(4);
        }

        protected internal override void OnQuit() => Log.Add($"quit after {Clock.RealTime:f3}");
    }

    [Fact]
    public void Headless_time_is_counted_in_frames_and_quitting_runs_the_hooks()
    {
        Host.FrameRate = 30;
        using var host = new HeadlessHost();
        Host.Current = host;
        var listener = Node.Create("Listener").Add<Listener>();
        host.Run(FrameLoop.RunHosted).ShouldBe(4);
        listener.Log.ShouldBe(["quit after 0.100"]);
        Host.Current = null;
        Host.FrameRate = 60;
    }

    [Fact]
    public void Large_pages_are_asked_for_where_objects_lie()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var (from, to) = SystemMemory.CollectorRange(File.ReadLines("/proc/self/maps"));
        var pinned = GCHandle.Alloc(new byte[64], GCHandleType.Pinned);
        pinned.AddrOfPinnedObject().ShouldBeInRange(from, to);
        pinned.Free();
    }
}
