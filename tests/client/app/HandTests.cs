namespace Tests.Client;

using Engine;
using KITRA.Common;
using Shouldly;
using Tests.Screens;
using UI;
using WholeInput;
using Xunit;

/// <summary>Fingers that press, hold, swipe and shake.</summary>
public sealed class HandTests : IDisposable
{
    readonly Stage stage = new();
    readonly Node canvas = Node.Create("Canvas");

    public HandTests() => canvas.Add<Canvas>();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(20, false, "press end click")]
    [InlineData(45, false, "press long holding end click")]
    [InlineData(45, true, "press end")]
    public void A_button_tells_how_long_it_is_held(int frames, bool slidesOff, string told)
    {
        var log = LogOfButton();
        FrameLoop.Run(20);
        var at = Screen.Size / 2;
        DeviceState.PointerDown(at.X, at.Y);
        FrameLoop.Run(10);
        if (slidesOff)
            DeviceState.PointerMove(at.X + 200, at.Y);
        FrameLoop.Run(frames - 10);
        DeviceState.PointerUp(slidesOff ? at.X + 200 : at.X, at.Y);
        FrameLoop.Run(2);
        // Which of the two comes first at the release is of no interest to anybody.
        log.Order().ShouldBe(told.Split(' ').Order());
    }

    [Fact]
    public void A_key_holds_a_button_as_a_finger_does()
    {
        var log = LogOfButton();
        DeviceState.KeyDown(Key.Tab);
        FrameLoop.Run(20);
        DeviceState.KeyDown(Key.Enter);
        FrameLoop.Run(45);
        log.ShouldBe(["press", "long", "holding"]);
        DeviceState.KeyUp(Key.Enter);
        FrameLoop.Run(2);
        log.Order().ShouldBe(["click", "end", "holding", "long", "press"]);
    }

    List<string> LogOfButton()
    {
        var log = new List<string>();
        var node = Node.Create("Button", canvas);
        node.Size = new(100, 100);
        var button = node.Add<ButtonExtention>();
        foreach (
            var (listeners, name) in new[]
            {
                (button.onPress, "press"),
                (button.onLongPress, "long"),
                (button.onLongPressing, "holding"),
                (button.onPressEnded, "end"),
                (button.Clicked, "click"),
            }
        )
            listeners.Add(() =>
            {
                if (log.LastOrDefault() != name)
                    log.Add(name);
            });
        return log;
    }

    [Fact]
    public void Holding_the_shake_key_is_a_shake()
    {
        var gyro = new GyroScopeSystem();
        var shakes = 0;
        for (var i = 0; i < 60; i++)
            Follow();
        shakes.ShouldBe(0);
        DeviceState.KeyDown(Input.ShakeKey);
        for (var i = 0; i < 90; i++)
            Follow();
        shakes.ShouldBeGreaterThan(0);

        void Follow()
        {
            FrameLoop.Run(1);
            gyro.UpdateAcc();
            if (gyro.IsShake())
                shakes++;
        }
    }

    [Theory]
    [InlineData(-120, 10, "Left")]
    [InlineData(120, -90, "Right")]
    [InlineData(60, 0, "")]
    [InlineData(100, 140, "")]
    public void A_list_tells_of_a_swipe_sideways_once(float x, float y, string told)
    {
        var log = new List<string>();
        var node = Node.Create("List", canvas);
        node.Size = new(600, 500);
        var content = Node.Create("Content", node);
        content.Size = new(600, 2000);
        var list = node.Add<SwipeScrollRect>();
        list.Content = content;
        list.OnSwipe = way => log.Add(way.ToString());
        FrameLoop.Run(1);
        var at = Screen.Size / 2;
        DeviceState.PointerDown(at.X, at.Y);
        FrameLoop.Run(1);
        for (var i = 1; i <= 5; i++)
        {
            DeviceState.PointerMove(at.X + x * i / 5, at.Y + y * i / 5);
            FrameLoop.Run(1);
        }
        DeviceState.PointerUp(at.X + x, at.Y + y);
        FrameLoop.Run(1);
        string.Join(' ', log).ShouldBe(told);
    }

    [Fact]
    public void A_long_list_has_rows_only_where_it_is_seen()
    {
        var node = Node.Create("List", canvas);
        node.Size = new(400, 300);
        var content = Node.Create("Content", node);
        content.AnchorMin = new(.5f, 1);
        content.AnchorMax = new(.5f, 1);
        content.Pivot = new(.5f, 1);
        content.Size = new(400, 10_000);
        var list = node.Add<ScrollView>();
        list.Content = content;
        var seen = new SortedSet<int>();
        using var rows = new LazyScrollController(list, 0, 100, true);
        rows.SetItem([
            .. Enumerable
                .Range(0, 100)
                .Select(i => new LazyScrollItem
                {
                    pos = new(0, -100 * i, 0),
                    size = new(400, 100),
                    onEnter = _ =>
                    {
                        seen.Add(i);
                        return null;
                    },
                    onExit = _ => seen.Remove(i),
                }),
        ]);
        FrameLoop.Run(1);
        rows.OnScrollValueChanged(default);
        // Rows that only touch the edge count as seen.
        seen.ShouldBe([0, 1, 2, 3, 4]);
        list.VerticalPosition = .5f;
        FrameLoop.Run(2);
        seen.ShouldBe(Enumerable.Range(48, 5));
    }

    [Fact]
    public void A_scroll_bar_goes_after_a_second_of_rest_and_comes_back_as_the_list_moves()
    {
        var node = Node.Create("List", canvas);
        node.Size = new(400, 300);
        var content = Node.Create("Content", node);
        content.Size = new(400, 100_000);
        var list = node.Add<ScrollView>();
        list.Content = content;
        list.VerticalBar = Node.Create("Bar", node).Add<ScrollBar>();
        node.Add<ScrollBarAutoHide>();
        var bar = list.VerticalBar!.Node;
        float Alpha() => bar.Get<Group>()!.Alpha;
        FrameLoop.Run(50);
        Alpha().ShouldBe(1);
        FrameLoop.Run(30);
        Alpha().ShouldBe(0);
        for (var i = 0; i < 90; i++)
        {
            content.AnchoredPosition += new System.Numerics.Vector2(0, 200);
            FrameLoop.Run(1);
        }
        Alpha().ShouldBe(1);
        FrameLoop.Run(80);
        Alpha().ShouldBe(0);
    }
}
