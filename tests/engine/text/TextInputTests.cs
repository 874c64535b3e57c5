namespace Tests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public sealed class TextInputTests : IDisposable
{
    readonly TextInput input;
    readonly HeadlessHost host = new();
    readonly List<string> log = [];

    public TextInputTests()
    {
        FrameLoop.Reset();
        Host.Current = host;
        DeviceState.Reset();
        var node = Node.Create("Name", Node.Create("Screen").Add<Canvas>().Node);
        node.Size = new(200, 64);
        input = node.Add<TextInput>();
        input.Changed.Add(log.Add);
        input.EndEdit.Add(text => log.Add($"end {text}"));
    }

    public void Dispose()
    {
        input.Node.Parent!.Destroy();
        Host.Current = null;
        host.Dispose();
        FrameLoop.Reset();
    }

    string Shown => input.Label!.Value;

    void Press(string keys)
    {
        foreach (var key in keys.Split(' '))
        {
            var parts = key.Split('+');
            var modifiers = parts[..^1].Aggregate(KeyModifiers.None, (all, part) => all | Enum.Parse<KeyModifiers>(part));
            input.Press(Enum.Parse<Key>(parts[^1]), modifiers).ShouldBeTrue();
        }
    }

    [Theory]
    [InlineData("abcd", "Backspace", "abc")]
    [InlineData("ab", "Home Delete", "b")]
    [InlineData("abcd", "Left Left Shift+Left Backspace", "acd")]
    [InlineData("abcd", "Shift+Home Control+X Control+V Control+V", "abcdabcd")]
    [InlineData("abcd", "Control+A Control+C Right Control+V", "abcdabcd")]
    [InlineData("one two  three", "Control+Left Control+Backspace", "one three")]
    [InlineData("one two", "Home Control+Delete", " two")]
    // What a reader takes for one letter goes as one.
    [InlineData("a👨‍👩‍👧e\u0301", "Backspace Backspace", "a")]
    [InlineData("a👍🏽b", "Left Left Delete", "ab")]
    public void Keys_edit_the_text(string typed, string keys, string left)
    {
        input.Select();
        input.Type(typed);
        Press(keys);
        input.Value.ShouldBe(left);
        Shown.ShouldBe(left);
    }

    [Fact]
    public void Only_allowed_letters_within_the_limit_go_in()
    {
        input.Limit = 5;
        input.Type("a\tb😀c\n😀d");
        input.Value.ShouldBe("ab😀c");
        input.Accepts = unit => !char.IsSurrogate(unit);
        input.Value = "";
        input.Type("ab😀名前");
        input.Value.ShouldBe("ab名前");
        input.LettersAndDigits = true;
        input.Type("-é名\uFF3A9"); // a Z as Japanese input methods write it
        input.Value.ShouldBe("ab名前Z");
        // A limit holds for typing only; a full line keeps its selection when nothing allowed is typed.
        Press("Control+A");
        input.Type("-");
        input.Value.ShouldBe("ab名前Z");
    }

    [Fact]
    public void Composed_text_is_the_value_once_it_is_done_or_the_focus_goes()
    {
        input.Select();
        input.Type("ab");
        Press("Left");
        input.Compose("にほ", 2);
        (input.Value, Shown).ShouldBe(("ab", "aにほb"));
        Press("Backspace Left");
        Shown.ShouldBe("aにほb");
        input.Type("日本");
        (input.Value, Shown).ShouldBe(("a日本b", "a日本b"));
        input.Compose("빈", 1);
        input.Deselect();
        (input.Value, Shown).ShouldBe(("a日本빈b", "a日本빈b"));
        log.ShouldBe(["ab", "aにほb", "a日本b", "a日本빈b", "a日本빈b", "end a日本빈b"]);
    }

    [Fact]
    public void The_caret_is_drawn_by_the_camera_of_its_field()
    {
        input.Node.SetLayerOfTree(3);
        input.Select();
        input.Node.Find("Name Input Caret")!.Layer.ShouldBe(3);
    }

    [Fact]
    public void Focus_brings_caret_and_text_entry_and_ends_with_an_event()
    {
        input.Selected.Add(() => log.Add(input.Node.Find("Name Input Caret")!.Active ? "selected" : "no caret"));
        input.Select();
        host.TextEntry.ShouldNotBeNull();
        input.Type("a");
        input.Value = "b";
        Press("Enter");
        input.IsFocused.ShouldBeFalse();
        host.TextEntry.ShouldBeNull();
        input.Select();
        input.Interactable = false;
        input.Select();
        input.Type("c");
        log.ShouldBe(["selected", "a", "b", "end b", "selected", "end b"]);
    }

    [Fact]
    public void A_long_text_scrolls_with_the_caret_and_stays_inside()
    {
        input.Select();
        var text = string.Concat(Enumerable.Range(0, 40).Select(i => (char)('a' + i % 26)));
        input.Type(text);
        Inside().ShouldBeTrue();
        text.ShouldEndWith(Shown);
        Press("Left Left Left");
        text.ShouldEndWith(Shown);
        Press("Home");
        Inside().ShouldBeTrue();
        text.ShouldStartWith(Shown);
        // The last letter in view, then one more to the right.
        var shown = Shown.Length;
        for (var i = 0; i <= shown; i++)
            Press("Right");
        text.ShouldNotStartWith(Shown);
        Press("Control+A Backspace");
        Shown.ShouldBe("");

        bool Inside() => input.Label!.PreferredWidth <= input.Label.Node.Size.X + 0.1f;
    }

    [Fact]
    public void A_mask_hides_letters_from_view_and_clipboard()
    {
        input.Masked = true;
        input.Select();
        input.Type("key");
        Shown.ShouldBe("•••");
        host.Clipboard = "old";
        Press("Control+A Control+C");
        host.Clipboard.ShouldBe("old");
    }

    [Fact]
    public void The_devices_focus_it_type_select_and_leave_it()
    {
        var label = input.Label!;
        Tap(new(80, 0));
        input.IsFocused.ShouldBeTrue();
        DeviceState.Text("WWWW");
        FrameLoop.Run(1);
        Tap(new(label.Quad(1)!.Value.Centre + 1, 0));
        DeviceState.Text("-");
        FrameLoop.Run(1);
        input.Value.ShouldBe("WW-WW");

        var from = label.Node.ToScreen(new(label.Quad(3)!.Value.Left, 0));
        DeviceState.PointerDown(from.X, from.Y);
        FrameLoop.Run(1);
        DeviceState.PointerMove(from.X - 150, from.Y);
        FrameLoop.Run(1);
        DeviceState.PointerUp(from.X - 150, from.Y);
        DeviceState.KeyDown(Key.Delete);
        FrameLoop.Run(1);
        input.Value.ShouldBe("WW");

        Tap(new(0, 200));
        input.IsFocused.ShouldBeFalse();
        DeviceState.Text("x");
        FrameLoop.Run(1);
        log.ShouldBe(["WWWW", "WW-WW", "WW", "end WW"]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_tap_into_a_proposed_text_keeps_it_selected(bool isFocused)
    {
        input.Value = "Robin";
        input.SelectAll();
        if (!isFocused)
            Tap(new(0, 200));
        Tap(default);
        input.Type("A");
        input.Value.ShouldBe("A");
        input.SelectAll();
        Tap(default);
        Tap(new(80, 0));
        input.Type("nna");
        input.Value.ShouldBe("Anna");
    }

    void Tap(Vector2 place)
    {
        FrameLoop.Run(20);
        var at = input.Label!.Node.ToScreen(place);
        DeviceState.PointerDown(at.X, at.Y);
        FrameLoop.Run(1);
        DeviceState.PointerUp(at.X, at.Y);
        FrameLoop.Run(1);
    }
}
