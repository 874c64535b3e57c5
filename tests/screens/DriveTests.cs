namespace Tests.Screens;

using Engine;
using KITRA.Debug;
using Shouldly;
using Xunit;

/// <summary>All tours rely on a drive noticing faults that its script does not look for.</summary>
public sealed class DriveTests
{
    sealed class Thrower : Component
    {
        protected internal override void OnFrame() => throw new InvalidOperationException("thrown on purpose");
    }

    sealed class Blinker : Component
    {
        public int Flashes { get; set; }

        protected internal override void OnFrame() =>
            Node.Get<Picture>()!.Color = Clock.Frame * Flashes * 2 / Host.FrameRate % 2 == 0 ? Color.White : Color.Black;
    }

    [Theory]
    [InlineData("nothing", "shot picture", 0)]
    [InlineData("throw", "frames 3", 1), InlineData("throw", "expect on purpose\nframes 3", 0)]
    [InlineData("key", "frames 3", 1)]
    [InlineData("3 flashes a second", "flashes\nframes 90", 0), InlineData("4 flashes a second", "flashes\nframes 90", 1)]
    [
        InlineData("off screen", "shot picture", 1),
        InlineData("shrunk", "shot picture", 1),
        InlineData("covered", "shot picture", 1)
    ]
    public void A_drive_fails_at_a_fault(string fault, string script, int exitCode)
    {
        using var stage = new Stage();
        var canvas = Node.Create("Screen").Add<Canvas>().Node;
        var label = Child(canvas, 300).Add<Text>();
        label.Value = fault == "key" ? "HOME_APP_SHOP" : "A line of some length";
        label.BestFit = true;
        Child(canvas, 100).Add<Button>();
        if (fault == "throw")
            canvas.Add<Thrower>();
        else if (fault.Contains("flashes"))
        {
            var light = Child(canvas, 0);
            light.Size = new(1000, 600);
            light.Add<Picture>();
            light.Add<Blinker>().Flashes = fault[0] - '0';
        }
        else if (fault == "off screen")
            label.Node.AnchoredPosition = new(Screen.Width / 2f, 0);
        else if (fault == "shrunk")
            label.Node.Size = new(120, 60);
        else if (fault == "covered")
            Child(canvas, 200).Add<TouchArea>();

        var drive = new Drive(new StringReader(script), shots: Files.Persistent);
        var code = Host.Current!.Run(() =>
        {
            drive.Update();
            FrameLoop.RunHosted();
        });
        code.ShouldBe(exitCode);
    }

    static Node Child(Node parent, float width)
    {
        var node = new Node("Part");
        node.SetParent(parent);
        node.Size = new(width, 60);
        return node;
    }
}
