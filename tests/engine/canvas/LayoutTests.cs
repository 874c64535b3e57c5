namespace Tests.EngineTests;

using System.Numerics;
using Engine;
using Shouldly;
using Xunit;

public class LayoutTests
{
    /// <summary>A text of letters 10 wide and lines 20 high.</summary>
    sealed class Letters : Component, ILayoutSize
    {
        public int count;
        public int Count
        {
            set
            {
                count = value;
                Node.MarkLayout();
            }
        }

        public Vector2 PreferredSize(float width)
        {
            var perLine = Math.Max(1, Math.Min(count, (int)Math.Min(width / 10, 1000)));
            return new(perLine * 10, (count + perLine - 1) / perLine * 20);
        }
    }

    public LayoutTests() => FrameLoop.Reset();

    static Node Box(Node? parent, float width, float height, string name = "Box")
    {
        var node = Node.Create(name, parent);
        node.Size = new(width, height);
        return node;
    }

    /// <summary>A column as wide as its parent that grows with its rows.</summary>
    static Node List(Node parent, float spacing = 8)
    {
        var list = Node.Create("List", parent);
        list.AnchorMin = new(0, 1);
        list.AnchorMax = Vector2.One;
        list.Pivot = new(.5f, 1);
        list.Add<VerticalGroup>().Spacing = spacing;
        list.Add<SizeFitter>();
        return list;
    }

    /// <summary>Left and top margin inside the parent, then width and height.</summary>
    static Vector4 Seen(Node node)
    {
        var outer = node.Parent!.Rect;
        var inner = node.Rect;
        var place = node.LocalPosition;
        return new(place.X + inner.X - outer.X, outer.Top - place.Y - inner.Top, inner.Width, inner.Height);
    }

    [Fact]
    public void Three_hundred_rows_filled_and_then_read_cost_one_pass()
    {
        var list = List(Box(null, 400, 300));
        _ = list.Size;
        var before = Layout.Passes;
        for (var i = 0; i < 300; i++)
        {
            var row = Node.Create("Row", list);
            row.Size = new(400, 56);
        }
        var last = list.Child(299)!;
        last.Add<HorizontalGroup>();
        var text = Node.Create("Text", last).Add<Letters>();
        text.count = 7;
        text.Node.Add<SizeFitter>();
        list.Height.ShouldBe(300 * 64 - 8);
        Seen(list.Child(299)!).ShouldBe(new(0, 299 * 64, 400, 56));
        Seen(text.Node).ShouldBe(new(0, 18, 70, 20));
        FrameLoop.Run(2);
        (Layout.Passes - before).ShouldBe(3, "the list, the last row's own group and its text");
    }

    [Fact]
    public void A_text_that_grows_is_felt_up_to_the_outermost_list_and_nowhere_else()
    {
        var page = Box(null, 400, 300);
        var outer = List(page, 10);
        var inner = List(outer, 0);
        var text = Node.Create("Text", inner).Add<Letters>();
        text.Node.Add<SizeFitter>().FitsWidth = false;
        text.Count = 60;
        Box(outer, 50, 50);
        var other = List(page);
        Box(other, 10, 10);
        outer.Height.ShouldBe(40 + 10 + 50);
        var before = Layout.Passes;
        text.Count = 90;
        outer.Height.ShouldBe(60 + 10 + 50);
        Seen(outer.Child(1)!).ShouldBe(new(0, 70, 50, 50));
        (Layout.Passes - before).ShouldBe(3);
        FrameLoop.Run(1);
        (Layout.Passes - before).ShouldBe(4);
        // A narrower page breaks the text anew.
        page.Width = 200;
        outer.Height.ShouldBe(100 + 10 + 50);
    }

    [Fact]
    public void A_frame_follows_the_text_that_fills_it()
    {
        var bubble = Box(null, 0, 0);
        var text = Node.Create("Text", bubble).Add<Letters>();
        text.Node.AnchorMin = Vector2.Zero;
        text.Node.AnchorMax = Vector2.One;
        text.Node.SizeDelta = new(-30, -10);
        bubble.Add<SizeFitter>();
        text.Count = 12;
        bubble.Size.ShouldBe(new(150, 30));
        text.Count = 4;
        bubble.Size.ShouldBe(new(70, 30));
    }

    [Fact]
    public void Groups_place_their_children()
    {
        Check<HorizontalGroup>(
            g =>
            {
                g.Spacing = 10;
                g.Padding = new(5, 0, 5, 0);
            },
            new(5, 40, 30, 20),
            new(45, 35, 50, 30),
            new(105, 30, 60, 40)
        );
        Check<HorizontalGroup>(
            g => g.Align = TextAlign.Right | TextAlign.Bottom,
            new(60, 80, 30, 20),
            new(90, 70, 50, 30),
            new(140, 60, 60, 40)
        );
        Check<VerticalGroup>(
            g => g.Align = TextAlign.Centre | TextAlign.Top,
            new(85, 0, 30, 20),
            new(75, 20, 50, 30),
            new(70, 50, 60, 40)
        );
        Check<GridGroup>(
            g =>
            {
                g.CellSize = new(90, 40);
                g.Spacing = new(20, 5);
            },
            new(0, 0, 90, 40),
            new(110, 0, 90, 40),
            new(0, 45, 90, 40)
        );
        Check<GridGroup>(
            g =>
            {
                g.CellSize = new(20, 20);
                g.Columns = 1;
            },
            new(0, 0, 20, 20),
            new(0, 20, 20, 20),
            new(0, 40, 20, 20)
        );
        Check<WrapGroup>(g => g.Spacing = new(65, 5), new(0, 0, 30, 20), new(95, 0, 50, 30), new(0, 35, 60, 40));

        static void Check<T>(Action<T> set, params Vector4[] places)
            where T : LayoutGroup, new()
        {
            var node = Box(null, 200, 100);
            set(node.Add<T>());
            var back = Node.Create("Back", node);
            back.AnchorMin = Vector2.Zero;
            back.AnchorMax = Vector2.One;
            Node[] all = [Box(node, 30, 20), Box(node, 50, 30), Box(node, 60, 40)];
            var hidden = Box(node, 500, 500);
            hidden.Active = false;
            all.Select(Seen).ShouldBe(places);
            Seen(back).ShouldBe(new(0, 0, 200, 100));
        }
    }

    [Fact]
    public void Switched_off_a_group_leaves_its_cells_where_code_puts_them()
    {
        var list = List(Box(null, 100, 100));
        var a = Box(list, 100, 20);
        var b = Box(list, 100, 20);
        var group = list.Get<VerticalGroup>()!;
        group.Enabled = false;
        Seen(b).Y.ShouldBe(28);
        b.AnchoredPosition += new Vector2(0, -50);
        a.Height = 40;
        FrameLoop.Run(1);
        Seen(b).Y.ShouldBe(78);
        group.Enabled = true;
        Seen(b).Y.ShouldBe(48);
    }

    [Fact]
    public void A_hidden_copy_is_measured_before_it_is_shown()
    {
        var page = Box(null, 100, 100);
        var model = List(page);
        Box(model, 100, 20);
        model.Active = false;
        var copy = model.Clone();
        Box(copy, 100, 30);
        copy.Height.ShouldBe(58);
        Box(copy, 100, 30);
        copy.Active = true;
        FrameLoop.Run(1);
        var before = Layout.Passes;
        copy.Height.ShouldBe(96);
        Layout.Passes.ShouldBe(before);
    }
}
