namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class WidgetTests : IDisposable
{
    readonly List<string> log = [];
    readonly Node root;

    public WidgetTests()
    {
        FrameLoop.Reset();
        Host.Current = new HeadlessHost();
        root = Node.Create("Root");
        root.Add<Canvas>();
    }

    public void Dispose() => Host.Current = null;

    Node Box(string name, Node? parent = null, float x = 0, float y = 0, float width = 100, float height = 100)
    {
        var node = Node.Create(name, parent ?? root);
        node.Size = new(width, height);
        node.AnchoredPosition = new(x, y);
        return node;
    }

    static void At(Vector2 place, DeviceEventKind kind)
    {
        DeviceState.Post(new(kind) { Position = Screen.Size / 2 + place });
        FrameLoop.Run(1);
    }

    /// <summary>Looks first: a press on what has only just appeared does nothing.</summary>
    static void Tap(float x, float y = 0)
    {
        FrameLoop.Run(20);
        At(new(x, y), DeviceEventKind.PointerDown);
        At(new(x, y), DeviceEventKind.PointerUp);
    }

    void Expect(params string[] lines)
    {
        log.ShouldBe(lines);
        log.Clear();
    }

    [Fact]
    public void In_a_group_the_old_toggle_reports_off_before_the_new_one_reports_on()
    {
        var group = Box("Tabs").Add<ToggleGroup>();
        var tabs = new List<Toggle>();
        foreach (var x in new[] { -200, 0, 200 })
        {
            var tab = Box($"{x}", group.Node, x).Add<Toggle>();
            tab.Changed.Add(on => log.Add($"{tab.Node.Name} {on}"));
            tabs.Add(tab);
        }
        Tap(-200);
        Tap(0);
        Expect("-200 True", "-200 False", "0 True");
        Tap(0);
        Expect();
        tabs[2].SetSilently(true);
        Expect();
        group.Current.ShouldBe(tabs[2]);
        group.AllOff = true;
        Tap(200);
        Expect("200 False");
        tabs[0].Value = true;
        tabs[1].Group = null;
        tabs[1].Value = true;
        Expect("-200 True", "0 True");
        tabs[0].Value.ShouldBeTrue();
    }

    [Fact]
    public void A_slider_follows_the_finger_in_whole_steps_and_in_a_turned_view()
    {
        var slider = Box("Slider", width: 200, height: 40).Add<Slider>();
        slider.Max = 4;
        slider.Whole = true;
        slider.Changed.Add(v => log.Add($"{v}"));
        Tap(0);
        root.Child(0)!.Rotation = 90;
        At(new(0, 52), DeviceEventKind.PointerDown);
        At(new(0, 54), DeviceEventKind.PointerMove);
        At(new(0, 300), DeviceEventKind.PointerMove);
        slider.SetSilently(1);
        slider.Value = 9;
        Expect("2", "3", "4", "4");
    }

    [Theory]
    [InlineData(.5f, .5f)]
    [InlineData(.9f, .9f)]
    [InlineData(.975f, .933f)]
    [InlineData(.999f, .96f)]
    [InlineData(1, 1)]
    public void A_bar_with_headroom_moves_on_but_looks_full_only_at_its_top(float value, float filled)
    {
        var slider = Box("Gauge").Add<Slider>();
        slider.headroom = .1f;
        slider.Fill = Box("Fill", slider.Node).Add<Picture>();
        slider.Value = value;
        slider.Fill.Node.AnchorMax.X.ShouldBe(filled, .001f);
        slider.Value.ShouldBe(value);
    }

    /// <summary>A window of 200 x 100 onto ten rows of 50.</summary>
    ScrollView List(out Node content)
    {
        var view = Box("View", width: 200).Add<ScrollView>();
        content = Node.Create("Content", view.Node);
        content.AnchorMin = new(0, 1);
        content.AnchorMax = Vector2.One;
        content.Pivot = new(.5f, 1);
        content.Add<VerticalGroup>();
        content.Add<SizeFitter>();
        for (var i = 0; i < 10; i++)
            Box("Row", content, height: 50);
        view.Content = content;
        return view;
    }

    [Fact]
    public void A_scroll_view_knows_its_place_as_soon_as_it_is_filled_or_set()
    {
        var view = List(out var content);
        view.VerticalPosition.ShouldBe(1);
        view.VerticalPosition = 0;
        content.AnchoredPosition.Y.ShouldBe(400);
        view.Changed.Add(p => log.Add($"{p.Y:0.00}"));
        FrameLoop.Run(1);
        Expect("0.00");
        // What layout changed is told a frame later, in the step of events.
        Box("Row", content, height: 50);
        FrameLoop.Run(1);
        Expect();
        FrameLoop.Run(2);
        Expect("0.11");
    }

    [Fact]
    public void A_drag_scrolls_goes_on_and_springs_back_at_the_end()
    {
        var view = List(out var content);
        At(default, DeviceEventKind.PointerDown);
        for (var y = 10; y <= 100; y += 10)
            At(new(0, y), DeviceEventKind.PointerMove);
        content.AnchoredPosition.Y.ShouldBe(90, .01);
        At(new(0, 100), DeviceEventKind.PointerUp);
        FrameLoop.Run(20);
        content.AnchoredPosition.Y.ShouldBeInRange(180, 300);
        view.StopMovement();
        var stopped = content.AnchoredPosition.Y;
        FrameLoop.Run(5);
        content.AnchoredPosition.Y.ShouldBe(stopped);

        view.VerticalPosition = 1;
        At(default, DeviceEventKind.PointerDown);
        At(new(0, -20), DeviceEventKind.PointerMove);
        At(new(0, -220), DeviceEventKind.PointerMove);
        content.AnchoredPosition.Y.ShouldBeInRange(-100, -40, "the further, the harder");
        At(new(0, -220), DeviceEventKind.PointerUp);
        FrameLoop.Run(90);
        content.AnchoredPosition.Y.ShouldBe(0, .01);

        view.Movement = ScrollMovement.Clamped;
        At(default, DeviceEventKind.PointerDown);
        At(new(0, -20), DeviceEventKind.PointerMove);
        At(new(0, -90), DeviceEventKind.PointerMove);
        content.AnchoredPosition.Y.ShouldBe(0, .01);
    }

    [Fact]
    public void The_wheel_moves_the_inner_list_and_at_its_end_the_outer_one()
    {
        var outer = List(out var rows);
        var inner = List(out var content);
        inner.Node.SetParent(rows.Child(0));
        void Turn(int steps)
        {
            DeviceState.Wheel(Screen.Width / 2, Screen.Height / 2, steps);
            FrameLoop.Run(60);
        }
        Turn(-1);
        (content.AnchoredPosition.Y, rows.AnchoredPosition.Y).ShouldBe((90, 0));
        Turn(-9);
        (inner.VerticalPosition, outer.VerticalPosition).ShouldBe((0, 1));
        Turn(-1);
        rows.AnchoredPosition.Y.ShouldBe(90);
    }

    [Fact]
    public void A_list_stands_still_while_only_a_row_of_it_can_be_touched()
    {
        List(out var content);
        var shade = Box("Shade", width: 1334, height: 750).Add<HoleShade>();
        shade.SetHoles(content.Child(0));
        void Drag()
        {
            At(new(0, 20), DeviceEventKind.PointerDown);
            At(new(0, 60), DeviceEventKind.PointerMove);
            At(new(0, 90), DeviceEventKind.PointerMove);
            At(new(0, 90), DeviceEventKind.PointerUp);
            DeviceState.Wheel(Screen.Width / 2, Screen.Height / 2 + 20, -1);
            FrameLoop.Run(60);
        }
        Drag();
        content.AnchoredPosition.Y.ShouldBe(0);
        shade.Node.Destroy();
        Drag();
        content.AnchoredPosition.Y.ShouldBeGreaterThan(100);
    }

    [Fact]
    public void Two_fingers_that_go_hardly_askew_move_a_list_that_only_goes_sideways()
    {
        var view = Box("View", width: 200).Add<ScrollView>();
        (view.Horizontal, view.Vertical) = (true, false);
        view.Content = Box("Street", view.Node, width: 1000);
        DeviceState.Post(new(DeviceEventKind.Wheel) { Position = Screen.Size / 2, Delta = new(.1f, -1) });
        FrameLoop.Run(60);
        view.Content.AnchoredPosition.X.ShouldBe(-90);
    }

    [Fact]
    public void A_scroll_bar_hides_with_nothing_to_scroll_and_moves_the_view()
    {
        var view = List(out var content);
        // It belongs to the view and lies beside it.
        var bar = Box("Bar", view.Node, x: 150, width: 10).Add<ScrollBar>();
        bar.handle = Box("Handle", bar.Node);
        view.VerticalBar = bar;
        FrameLoop.Run(1);
        (bar.HandleSize, bar.Value, bar.handle.AnchorMin.Y).ShouldBe((.2f, 1, .8f));
        At(new(150, 40), DeviceEventKind.PointerDown);
        At(new(150, 0), DeviceEventKind.PointerMove);
        view.VerticalPosition.ShouldBe(.5f, .001);
        At(new(150, 0), DeviceEventKind.PointerUp);
        for (var i = 9; i > 0; i--)
            content.Child(i)!.Destroy();
        FrameLoop.Run(1);
        bar.Node.Active.ShouldBeFalse();
    }

    [Fact]
    public void A_drop_down_opens_over_all_and_closes_on_a_tap_beside_it_or_the_back_key()
    {
        var drop = Box("Drop").Add<Dropdown>();
        drop.list = Box("List", drop.Node, y: 150);
        drop.list.Add<VerticalGroup>();
        drop.row = Box("Entry", drop.list, height: 50);
        drop.row.Add<Picture>();
        drop.list.Active = false;
        drop.SetEntries(["a", "b"]);
        drop.Changed.Add(v => log.Add($"{v}"));
        Box("Cover", y: 150).Add<TouchArea>();
        Tap(0);
        Tap(0, 125);
        (drop.IsOpen, drop.Value).ShouldBe((false, 1));
        Tap(0);
        Tap(300);
        drop.IsOpen.ShouldBeFalse();
        Tap(0);
        DeviceState.KeyDown(Key.Escape);
        FrameLoop.Run(2);
        drop.IsOpen.ShouldBeFalse();
        drop.SetEntries(["c"]);
        drop.Value.ShouldBe(0);
        Expect("1");
    }

    [Fact]
    public void A_shade_lets_touches_through_its_holes_only()
    {
        var button = Box("Button").Add<Button>();
        button.Clicked.Add(() => log.Add("button"));
        var shade = Box("Shade", width: 1334, height: 750).Add<HoleShade>();
        shade.Clicked.Add(() => log.Add("shade"));
        Tap(0);
        shade.SetHoles(button.Node);
        Tap(0);
        Tap(60);
        button.Node.AnchoredPosition = new(60, 0);
        Tap(100);
        Expect("shade", "button", "shade", "button");
    }
}
