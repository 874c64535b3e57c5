namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class PointerTests : IDisposable
{
    readonly List<string> log = [];
    readonly Node root;

    class Taps : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public List<string> Log = null!;

        protected void Say(string what) => Log.Add($"{Node.Name} {what}");

        public void OnPointerDown(PointerEvent e) => Say("down");

        public void OnPointerUp(PointerEvent e) => Say("up");

        public virtual void OnPointerClick(PointerEvent e) => Say(e.IsDragging ? "click dragging" : "click");
    }

    sealed class Drags : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDrop
    {
        public List<string> Log = null!;
        public bool PassesOn;

        void Say(string what, PointerEvent e)
        {
            Log.Add($"{Node.Name} {what}");
            if (PassesOn)
                e.PassOn(Node.Parent);
        }

        public void OnPotentialDrag(PointerEvent e) => Say("may drag", e);

        public void OnBeginDrag(PointerEvent e) => Say("begins", e);

        public void OnDrag(PointerEvent e) => Say($"drags {e.Delta.X:0}", e);

        public void OnEndDrag(PointerEvent e) => Say("ends", e);

        public void OnDrop(PointerEvent e) => Say("drop", e);
    }

    public PointerTests()
    {
        FrameLoop.Reset();
        Host.Current = new HeadlessHost();
        root = Canvas("Root");
    }

    public void Dispose() => Host.Current = null;

    static Node Canvas(string name, string layer = "", int order = 0)
    {
        var node = Node.Create(name);
        var canvas = node.Add<Canvas>();
        canvas.SortingLayer = layer;
        canvas.Order = order;
        return node;
    }

    Node Area(string name, Node? parent = null, float x = 0, float y = 0, float width = 100, float height = 100)
    {
        var node = Node.Create(name, parent ?? root);
        node.Size = new(width, height);
        node.AnchoredPosition = new(x, y);
        node.Add<TouchArea>();
        // A press on what has only just appeared does nothing.
        Look(.3f);
        return node;
    }

    Node Tappable(string name, Node? parent = null, float x = 0, float y = 0, float width = 100, float height = 100)
    {
        var node = Area(name, parent, x, y, width, height);
        node.Add<Taps>().Log = log;
        return node;
    }

    // Places count from the screen's centre.
    static Vector2 At(float x, float y) => Screen.Size / 2 + new Vector2(x, y);

    static void Down(float x = 0, float y = 0)
    {
        var p = At(x, y);
        DeviceState.PointerDown(p.X, p.Y);
        FrameLoop.Run(1);
    }

    static void Move(float x, float y = 0)
    {
        var p = At(x, y);
        DeviceState.PointerMove(p.X, p.Y);
        FrameLoop.Run(1);
    }

    static void Up(float x = 0, float y = 0)
    {
        var p = At(x, y);
        DeviceState.PointerUp(p.X, p.Y);
        FrameLoop.Run(1);
    }

    void Expect(params string[] lines)
    {
        log.ShouldBe(lines);
        log.Clear();
    }

    [Fact]
    public void A_tap_between_two_frames_still_begins_and_ends_in_one_each()
    {
        Tappable("A");
        var p = At(0, 0);
        DeviceState.PointerDown(p.X, p.Y);
        DeviceState.PointerUp(p.X, p.Y);
        FrameLoop.Run(1);
        Expect("A down");
        Input.Touches[0].Phase.ShouldBe(TouchPhase.Began);
        FrameLoop.Run(1);
        Expect("A up", "A click");
        (Input.Touches[0].Phase, Input.IsReleased()).ShouldBe((TouchPhase.Ended, true));
        FrameLoop.Run(1);
        Input.Touches.ShouldBeEmpty();
    }

    [Fact]
    public void Clicks_that_come_faster_than_frames_end_soon_after_the_last()
    {
        Tappable("A");
        var p = At(0, 0);
        for (var i = 0; i < 40; i++)
        {
            DeviceState.PointerDown(p.X, p.Y);
            DeviceState.PointerUp(p.X, p.Y);
            if (i % 2 == 1)
                FrameLoop.Run(1);
        }
        log.Clear();
        FrameLoop.Run(30);
        log.Count(line => line == "A click").ShouldBeInRange(1, 3);
        Input.Touches.ShouldBeEmpty();
    }

    sealed class Newcomer : Component
    {
        public bool SawPress;

        protected internal override System.Collections.IEnumerator? OnFirstFrame()
        {
            SawPress = Input.IsPressed();
            return null;
        }
    }

    [Fact]
    public void What_begins_in_a_frame_sees_the_press_of_that_frame_only()
    {
        var early = Node.Create("Early", root).Add<Newcomer>();
        Down();
        var late = Node.Create("Late", root).Add<Newcomer>();
        FrameLoop.Run(1);
        (early.SawPress, late.SawPress).ShouldBe((true, false));
    }

    [Fact]
    public void A_drag_takes_the_press_away_unless_one_node_handles_both()
    {
        var list = Area("List", width: 400);
        list.Add<Drags>().Log = log;
        Tappable("Row", list);
        Area("Bin", x: 300).Add<Drags>().Log = log;
        Down();
        Move(19);
        Expect("Row down", "List may drag");
        Move(20);
        Expect("Row up", "List begins", "List drags 1");
        Up(300);
        Expect("List drags 280", "Bin drop", "List ends");

        list.Child(0)!.Destroy();
        list.Add<Taps>().Log = log;
        Down();
        Move(10);
        log.Clear();
        Up(10);
        Expect("List up", "List click dragging", "List drop", "List ends");
    }

    [Theory, InlineData(false, .3f), InlineData(true, .7f)]
    public void A_press_comes_too_soon_for_what_nobody_can_have_seen(bool mustBeMeant, float seconds)
    {
        var button = Area("Buy").Add<Button>();
        button.MustBeMeant = mustBeMeant;
        button.Clicked.Add(() => log.Add("bought"));
        for (var time = 0; time < 2; time++)
        {
            button.Node.Active = false;
            button.Node.Active = true;
            Click();
            Look(seconds - .1f);
            Click();
            Expect();
            Look(.1f);
            Click();
            // The second click of a double click buys nothing more, but turns one more page.
            Click();
            Expect(mustBeMeant ? ["bought"] : ["bought", "bought"]);
        }
    }

    [Fact]
    public void The_second_click_of_a_double_click_presses_nothing_below_the_dialog_that_the_first_one_has_closed()
    {
        var button = Area("Win again").Add<Button>();
        button.Clicked.Add(() => log.Add("won"));
        var dialog = Area("Takings").Add<Button>();
        InFront.Add(dialog);
        dialog.Clicked.Add(() =>
        {
            InFront.Remove(dialog);
            dialog.Node.Active = false;
        });
        Click();
        Look(.2f);
        Click();
        Expect();
        Look(.1f);
        Click();
        Expect("won");
    }

    [Fact]
    public void Whoever_moves_to_what_must_be_meant_has_seen_it()
    {
        Down(200);
        Up(200);
        var button = Area("Buy").Add<Button>();
        button.MustBeMeant = true;
        button.Clicked.Add(() => log.Add("bought"));
        Click();
        Expect("bought");
    }

    static void Click()
    {
        Down();
        Up();
    }

    static void Look(float seconds) => FrameLoop.Run((int)MathF.Ceiling(seconds * 60));

    [Fact]
    public void A_handler_passes_its_drag_on()
    {
        var outer = Area("Outer", width: 400);
        outer.Add<Drags>().Log = log;
        var inner = Area("Inner", outer);
        inner.Add<Drags>().Log = log;
        inner.Get<Drags>()!.PassesOn = true;
        Down();
        Move(50);
        Expect("Inner may drag", "Outer may drag", "Inner begins", "Outer begins", "Inner drags 50", "Outer drags 50");
    }

    [Fact]
    public void Switching_events_off_ends_a_press_without_a_click()
    {
        Tappable("A");
        var back = 0;
        InputSystem.BackKey += () => back++;
        Down();
        InputSystem.Enabled = false;
        Expect("A down", "A up");
        DeviceState.KeyDown(Key.Escape);
        FrameLoop.Run(1);
        (back, Input.IsHeld()).ShouldBe((1, true));
        InputSystem.Enabled = true;
        Up();
        Expect();
    }

    [Fact]
    public void The_back_key_waits_until_a_tap_has_opened_something()
    {
        Tappable("A");
        InputSystem.BackKey += () => log.Add("back");
        Down();
        DeviceState.KeyDown(Key.Escape);
        Up();
        FrameLoop.Run(1);
        Expect("A down", "A up", "A click");
        FrameLoop.Run(1);
        Expect("back");
    }

    [Fact]
    public void The_frontmost_open_graphic_is_hit()
    {
        string? Hit(float x = 0, float y = 0) => InputSystem.HitTest(At(x, y))?.Node.Name;

        Tappable("Back");
        var front = Tappable("Front");
        Hit().ShouldBe("Front");
        front.SetFirst();
        Hit().ShouldBe("Back");
        var dialog = Canvas("Dialog", "Modal");
        Canvas("Low", "", 99);
        var cover = Area("Cover", dialog);
        Hit().ShouldBe("Cover");
        dialog.Get<Canvas>()!.TakesTouches = false;
        Hit().ShouldBe("Back");
        dialog.Get<Canvas>()!.TakesTouches = true;
        dialog.Add<Group>().BlocksTouches = false;
        Hit().ShouldBe("Back");
        dialog.Get<Group>()!.BlocksTouches = true;
        cover.Scale = default;
        Hit().ShouldBe("Back");
        cover.Scale = Vector2.One;

        // Turned by 45 degrees its corners are cut off, its sides reach further.
        cover.Rotation = 45;
        (Hit(45, 45), Hit(65, 0)).ShouldBe(("Back", "Cover"));

        // A mask hides the part beyond its edge.
        var window = Area("Window", dialog, y: 200, height: 50);
        window.Add<ClipMask>();
        Area("Long", window, height: 300);
        (Hit(0, 200), Hit(0, 100)).ShouldBe(("Long", null));
        window.Get<ClipMask>()!.Enabled = false;
        Hit(0, 100).ShouldBe("Long");

        // Another camera sees the same canvas elsewhere.
        var camera = Node.Create("Camera").Add<Camera>();
        camera.HalfHeight = 7.5f;
        camera.Node.Position = new(3, 0, 0);
        dialog.Get<Canvas>()!.Camera = camera;
        (Hit(0, 200), camera.WorldToScreen(window.ToWorld(default))).ShouldBe(("Long", At(0, 200)));
    }

    [Fact]
    public void A_button_that_is_not_interactable_does_nothing_but_covers()
    {
        Tappable("Below");
        var button = Area("Button").Add<Button>();
        button.Clicked.Add(() => log.Add("clicked"));
        Action once = null!;
        once = () =>
        {
            log.Add("once");
            button.Clicked.Remove(once);
        };
        button.Clicked.Add(once);
        Down();
        Up();
        Down();
        Up();
        Expect("clicked", "once", "clicked");
        button.Interactable = false;
        Down();
        Up();
        button.Click();
        button.Interactable = true;
        root.Add<Group>().Interactable = false;
        Down();
        Up();
        Expect();
        button.Enabled = false;
        root.Get<Group>()!.Interactable = true;
        Down();
        Up();
        Expect();
        button.Enabled = true;
        button.Click();
        // Pressed at its rim, the face shrinks away under the finger and still gets the click.
        Down(49.5f);
        FrameLoop.Run(10);
        Up(49.5f);
        Expect("clicked", "clicked");
    }

    [Fact]
    public void Control_adds_a_second_finger()
    {
        DeviceState.KeyDown(Key.Control, KeyModifiers.Control);
        Down(50, 20);
        Input.Touches.Count.ShouldBe(1);
        Input.MultiTouch = true;
        Move(60, 20);
        Input
            .Touches.Select(t => (t.Id, t.Phase, t.Position))
            .ShouldBe([(0, TouchPhase.Moved, At(60, 20)), (1, TouchPhase.Began, At(-60, -20))]);
        Up(60, 20);
        Input.Touches.Select(t => t.Phase).ShouldBe([TouchPhase.Ended, TouchPhase.Ended]);
    }

    [Fact]
    public void A_tap_counts_while_another_finger_rests_or_the_mouse_moves()
    {
        Tappable("A", x: -200);
        Tappable("B", x: 200);
        void Finger(DeviceEventKind kind, int finger, float x)
        {
            DeviceState.Post(new(kind) { Id = finger, Position = At(x, 0) });
            FrameLoop.Run(2);
        }

        Finger(DeviceEventKind.TouchDown, 0, -200);
        Move(0);
        Input.Touches[0].Position.ShouldBe(At(-200, 0));
        Finger(DeviceEventKind.TouchUp, 0, -200);
        Expect("A down", "A up", "A click");

        // A hand rests, and is perhaps never reported as lifted.
        Finger(DeviceEventKind.TouchDown, 0, 0);
        Finger(DeviceEventKind.TouchDown, 1, 200);
        Finger(DeviceEventKind.TouchMove, 0, 5);
        Finger(DeviceEventKind.TouchUp, 1, 200);
        Expect("B down", "B up", "B click");
        Finger(DeviceEventKind.TouchDown, 0, 0);
        Down(200);
        FrameLoop.Run(1);
        Up(200);
        Expect("B down", "B up", "B click");

        // What one finger carries is not dropped where it is when another comes.
        Area("Carried").Add<Drags>().Log = log;
        Finger(DeviceEventKind.TouchDown, 0, 0);
        Finger(DeviceEventKind.TouchMove, 0, 20);
        log.Clear();
        Finger(DeviceEventKind.TouchDown, 1, 200);
        Finger(DeviceEventKind.TouchUp, 1, 200);
        Expect("Carried ends", "B down", "B up", "B click");

        // Two thumbs in turn: the second is down before the first is up.
        Finger(DeviceEventKind.TouchDown, 1, -200);
        Finger(DeviceEventKind.TouchDown, 2, 200);
        Finger(DeviceEventKind.TouchUp, 1, -200);
        Finger(DeviceEventKind.TouchUp, 2, 200);
        Expect("A down", "A up", "A click", "B down", "B up", "B click");
        FrameLoop.Run(1);
        Input.Touches.ShouldBeEmpty();
    }

    [Fact]
    public void The_shake_key_swings_the_accelerometer_five_times_a_second()
    {
        FrameLoop.Run(1);
        Input.Acceleration.ShouldBe(new(0, -1, 0));
        DeviceState.KeyDown(Input.ShakeKey);
        var swings = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            FrameLoop.Run(1);
            swings.Add(Input.Acceleration.X);
        }
        swings.Distinct().Order().ShouldBe([-2, 2]);
        swings.Zip(swings.Skip(1)).Count(pair => pair.First != pair.Second).ShouldBeInRange(9, 10);
    }

    [Fact]
    public void Keys_choose_and_tap_what_a_finger_could_reach()
    {
        void Press(Key key, KeyModifiers held = 0)
        {
            DeviceState.KeyDown(key, held);
            FrameLoop.Run(1);
            DeviceState.KeyUp(key, held);
            FrameLoop.Run(1);
        }
        Tappable("A", x: -200, y: 200);
        Tappable("B", x: 200, y: 210);
        Tappable("C", x: -180, y: -100);
        Tappable("Hidden", x: 200, y: -100);
        Area("Cover", x: 200, y: -100);
        Press(Key.Tab);
        Press(Key.Down);
        Press(Key.Space);
        Expect("C down", "C up", "C click");
        Press(Key.Right);
        Press(Key.Enter);
        Expect("B down", "B up", "B click");
        Press(Key.Tab, KeyModifiers.Shift);
        FocusRing.Current!.Name.ShouldBe("A");
        Down(400);
        FocusRing.Current.ShouldBeNull();
    }

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        var list = Area("List", width: 400);
        for (var i = 0; i < 20; i++)
            Area("Button", list, x: i).Add<Button>();
        Down();
        for (var i = 0; i < 100; i++)
            Move(i % 50);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Move(i % 50);
        (GC.GetAllocatedBytesForCurrentThread() - before).ShouldBe(0);
    }
}
