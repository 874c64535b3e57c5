namespace Tests.EngineTests;

using Engine;
using Shouldly;
using Xunit;

public sealed class HitAreaTests
{
    sealed class Watch : Component, IAreaEnter, IAreaStay, IAreaExit
    {
        public readonly List<string> Log = [];

        public void OnAreaEnter(HitArea other) => Log.Add($"enter {other.Tag}");

        public void OnAreaStay(HitArea other) => Log.Add("stay");

        public void OnAreaExit(HitArea other) => Log.Add("exit");
    }

    public HitAreaTests() => FrameLoop.Reset();

    static HitArea Box(string tag, float x, int layer = 0)
    {
        var node = Node.Create(tag);
        node.Tag = tag;
        node.Layer = layer;
        node.Position = new(x, 0, 0);
        var area = node.Add<HitArea>();
        area.Size = new(2, 2);
        return area;
    }

    [Fact]
    public void Pairs_report_enter_stay_and_exit_by_frame()
    {
        var watch = Box("hand", 0).Node.Add<Watch>();
        var item = Box("item", 5);
        FrameLoop.Run(1);
        item.Node.Position = new(1.5f, 0, 0);
        FrameLoop.Run(2);
        item.Enabled = false;
        FrameLoop.Run(2);
        watch.Log.ShouldBe(["enter item", "stay", "exit"]);
    }

    [Fact]
    public void A_point_finds_all_areas_of_its_layers_front_first()
    {
        var camera = Node.Create("Camera").Add<Camera>();
        var back = Box("back", 0);
        var front = Box("front", .5f);
        var near = Box("near", 0);
        Box("other layer", 0, 5);
        near.Node.Z = -1;
        // A triangle whose box holds the point, but not its outline.
        var corner = Box("corner", 0);
        corner.Points.AddRange([new(-1, -1), new(1, -1), new(1, 1)]);
        var found = new List<HitArea>();
        HitAreas.Find(camera, camera.WorldToScreen(new(-.3f, .3f)), 1, found);
        found.ShouldBe([near, front, back]);
        HitAreas.First(camera, camera.WorldToScreen(new(.9f, -.5f)), 1).ShouldBe(near);
    }
}
