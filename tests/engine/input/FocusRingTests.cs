namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class FocusRingTests : IDisposable
{
    readonly Node root;

    public FocusRingTests()
    {
        FrameLoop.Reset();
        Host.Current = new HeadlessHost();
        root = Node.Create("Root");
        root.Add<Canvas>();
    }

    public void Dispose() => Host.Current = null;

    Button Button(string name, float y, Node? parent = null)
    {
        var node = Node.Create(name, parent ?? root);
        node.Size = new(100, 80);
        node.AnchoredPosition = new(0, y);
        return node.Add<Button>();
    }

    /// <summary>Six rows of which hardly three are seen, with a button above and one below the view.</summary>
    ScrollView List()
    {
        Button("Above", 300);
        Button("Below", -300);
        var view = Node.Create("List", root);
        view.Size = new(200, 280);
        var scroll = view.Add<ScrollView>();
        scroll.Content = Node.Create("Content", view);
        scroll.Content.Size = new(200, 600);
        scroll.Content.AnchoredPosition = new(0, -160);
        for (var row = 0; row < 6; row++)
            Button($"Row{row}", 250 - 100 * row, scroll.Content);
        return scroll;
    }

    static string? Press(Key key, KeyModifiers held = 0)
    {
        const int glide = 30;
        DeviceState.KeyDown(key, held);
        FrameLoop.Run(1);
        DeviceState.KeyUp(key, held);
        FrameLoop.Run(glide);
        if (FocusRing.Current is { } chosen)
            FocusRing.IsReached(chosen).ShouldBeTrue($"{chosen.Name} is out of sight");
        return FocusRing.Current?.Name;
    }

    [Theory]
    [InlineData(Key.Tab)]
    [InlineData(Key.Down)]
    public void Keys_go_through_a_list_to_its_end_before_they_leave_it(Key key)
    {
        List();
        string?[] way = [.. Enumerable.Range(0, 8).Select(_ => Press(key))];
        way.ShouldBe(["Above", "Row0", "Row1", "Row2", "Row3", "Row4", "Row5", "Below"]);
    }

    [Fact]
    public void Keys_choose_nothing_that_has_slid_off_the_screen()
    {
        Button("Header", Screen.Height);
        Press(Key.Tab).ShouldBeNull();
        Button("Skip", 0);
        Press(Key.Tab).ShouldBe("Skip");
        Press(Key.Up).ShouldBe("Skip");
    }

    [Fact]
    public void After_a_page_was_turned_keys_go_on_where_the_list_is_seen()
    {
        var scroll = List();
        Press(Key.Tab);
        Press(Key.PageDown).ShouldBeNull();
        scroll.VerticalPosition.ShouldBeLessThan(.5f);
        Press(Key.Tab).ShouldBe("Row2");
        Press(Key.PageUp);
        scroll.VerticalPosition.ShouldBe(1);
    }

    [Fact]
    public void Enter_presses_the_main_button_while_nothing_is_chosen_and_at_the_end_of_typing()
    {
        var main = Button("Main", 0);
        var other = Button("Other", 200);
        var pressed = new List<string>();
        main.Clicked.Add(() => pressed.Add("main"));
        other.Clicked.Add(() => pressed.Add("other"));
        FocusRing.MainButton = () => main.Node;
        Press(Key.Space);
        Press(Key.Enter);
        pressed.ShouldBe(["main"]);
        Press(Key.Tab).ShouldBe("Other");
        Press(Key.Enter);
        pressed.ShouldBe(["main", "other"]);

        var field = Node.Create("Field", root).Add<TextInput>();
        field.Select();
        Press(Key.Enter);
        field.IsFocused.ShouldBeFalse();
        pressed.ShouldBe(["main", "other", "main"]);

        // Where a tap anywhere goes on, Space does too.
        FocusRing.Hide();
        main.Node.SetLast();
        main.Node.Size = Screen.Size;
        Press(Key.Space);
        pressed.ShouldBe(["main", "other", "main", "main"]);
    }

    [Fact]
    public void Tab_leaves_a_field_for_the_control_after_it()
    {
        Button("Above", 200);
        Button("Below", -200);
        var field = Field("Field", 0);
        field.Select();
        Press(Key.Tab).ShouldBe("Below");
        field.IsFocused.ShouldBeFalse();
    }

    [Fact]
    public void Tab_goes_from_field_to_field_and_gives_each_the_typing()
    {
        var password = Field("Password", 100);
        var again = Field("Again", 0);
        Press(Key.Tab).ShouldBe("Password");
        password.IsFocused.ShouldBeTrue();
        Press(Key.Tab).ShouldBe("Again");
        again.IsFocused.ShouldBeTrue();
    }

    TextInput Field(string name, float y)
    {
        var field = Node.Create(name, root).Add<TextInput>();
        field.Node.AnchoredPosition = new(0, y);
        field.Node.Size = new(200, 60);
        field.Node.Add<TouchArea>();
        return field;
    }

    [Fact]
    public void Who_comes_back_from_a_dialog_or_has_used_up_a_button_goes_on_there()
    {
        var rows = List().Content!.Children;
        Press(Key.Tab);
        Press(Key.Tab);
        Press(Key.Tab).ShouldBe("Row1");

        var dialog = Node.Create("Dialog", root);
        dialog.Size = new(2000, 2000);
        dialog.Add<TouchArea>();
        Button("Yes", 0, dialog);
        Press(Key.Tab).ShouldBe("Yes");
        dialog.Destroy();
        FrameLoop.Run(2);
        FocusRing.Current?.Name.ShouldBe("Row1");

        rows[1].Active = false;
        FrameLoop.Run(1);
        FocusRing.Current.ShouldBeNull();
        Press(Key.Tab).ShouldBeOneOf("Row0", "Row2");
    }

    [Fact]
    public void Keys_pass_over_what_a_frame_inside_a_list_hides()
    {
        var pages = Node.Create("Pages", List().Content);
        pages.Size = new(100, 80);
        pages.AnchoredPosition = new(0, 250);
        pages.Add<ClipMask>();
        Button("Page", 0, pages);
        Button("NextPage", 0, pages).Node.AnchoredPosition = new(120, 0);
        while (Press(Key.Tab) != "Page") { }
        Press(Key.Tab).ShouldBe("Row1");
    }

    [Fact]
    public void A_key_that_is_held_while_another_window_takes_the_focus_presses_nothing()
    {
        var clicks = 0;
        Button("Buy", 0).Clicked.Add(() => clicks++);
        Press(Key.Tab);
        DeviceState.KeyDown(Key.Enter);
        FrameLoop.Run(1);
        DeviceState.KeyUp(Key.Enter);
        DeviceState.Post(new(DeviceEventKind.FocusLost));
        FrameLoop.Run(1);
        clicks.ShouldBe(0);
    }

    [Fact]
    public void An_arrow_leads_into_a_list_that_has_opened_elsewhere_over_the_chosen_field()
    {
        Button("Field", 0);
        Press(Key.Tab).ShouldBe("Field");
        var cover = Node.Create("Cover", root);
        cover.Size = Screen.Size;
        cover.Add<Button>();
        Button("Entry", 200);
        Press(Key.Down).ShouldBe("Entry");
    }

    [Fact]
    public void What_no_press_changes_is_passed_over_and_what_fills_the_screen_comes_last()
    {
        var backdrop = Node.Create("Backdrop", root);
        backdrop.Size = Screen.Size;
        backdrop.Add<Button>();
        var gauge = Node.Create("Gauge", root);
        gauge.Size = new(100, 20);
        gauge.AnchoredPosition = new(0, 200);
        gauge.Add<Slider>().Interactable = false;
        var banner = Node.Create("Banner", root);
        banner.Size = new(100, 80);
        banner.AnchoredPosition = new(0, 100);
        banner.Add<TouchArea>();
        banner.Add<UIEventTrigger>().onDrag = static _ => { };
        Button("Low", -300);
        Button("High", 300);
        string?[] way = [.. Enumerable.Range(0, 4).Select(_ => Press(Key.Tab))];
        way.ShouldBe(["High", "Low", "Backdrop", "High"]);
    }

    [Fact]
    public void Arrows_follow_rows_and_columns_past_what_has_its_middle_nearer()
    {
        Button At(string name, float x, float y, float width)
        {
            var button = Button(name, y);
            button.Node.AnchoredPosition = new(x, y);
            button.Node.Size = new(width, 60);
            return button;
        }
        At("LeftTab", -300, 200, 180);
        At("Tab", 100, 200, 180);
        At("Above", 90, 280, 180);
        At("WideRow", -200, 120, 800);
        At("Beside", 300, -40, 80);
        while (Press(Key.Tab) != "Tab") { }
        Press(Key.Left).ShouldBe("LeftTab");
        Press(Key.Right).ShouldBe("Tab");
        Press(Key.Down).ShouldBe("WideRow");
    }

    [Fact]
    public void Down_enters_the_rows_below_whose_buttons_stand_at_their_end_before_a_tab_beside_them()
    {
        var rows = List();
        rows.Node.Size = new(800, 280);
        foreach (var row in rows.Content!.Children)
            row.AnchoredPosition += new Vector2(350, 0);
        Button("Tab", 100).Node.AnchoredPosition = new(-470, 100);
        Button("Page", 200).Node.AnchoredPosition = new(-300, 200);
        while (Press(Key.Tab) != "Page") { }
        Press(Key.Down).ShouldBe("Row0");
    }

    [Fact]
    public void The_ring_leaves_a_badge_free_that_stands_on_its_controls_edge()
    {
        var badge = Node.Create("Badge", Button("App", 0).Node);
        badge.Size = new(30);
        badge.AnchoredPosition = new(50, 25);
        badge.Add<RingGap>();
        Press(Key.Tab).ShouldBe("App");
        var host = (HeadlessHost)Host.Current!;
        host.DrawNext = true;
        FrameLoop.Run(1);
        var pixel = Stage.Read(host.Shot()!);
        const float ring = 55;
        (pixel(ring, -25).Red > 200, pixel(-ring, 25).Red > 200, pixel(ring, 25).Red).ShouldBe((true, true, (byte)0));
    }
}
