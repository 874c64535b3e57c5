namespace Tests;

using Engine;
using Shouldly;
using Xunit;

public sealed class TextTests : IDisposable
{
    readonly Text text;

    public TextTests()
    {
        FrameLoop.Reset();
        var node = Node.Create("Label");
        node.Size = new(200, 100);
        text = node.Add<Text>();
    }

    public void Dispose()
    {
        text.Node.Destroy();
        TextKeys.Find = null;
        FrameLoop.Reset();
    }

    [Theory]
    [InlineData("@OK", "Go")]
    [InlineData("@NONE", "NONE")]
    [InlineData("@@home", "@home")]
    [InlineData("a@OK", "a@OK")]
    public void Templates_name_keys(string written, string shown)
    {
        TextKeys.Find = key => key == "OK" ? "Go" : null;
        TextKeys.Read(written).ShouldBe(shown);
    }

    [Fact]
    public void Quads_lie_where_children_do()
    {
        text.Value = "a\u2001b";
        text.Node.Pivot = new(0, 1);
        var quad = text.Quad(1)!.Value;
        quad.Middle.ShouldBe(-50, 0.01);
        quad.Centre.ShouldBe(100, 3);
        text.SetOffset(1, 2, new(0, 2));
        text.Color = Color.White.WithAlpha(0.5f);
        text.Quad(1)!.Value.ShouldBe(quad with { Middle = quad.Middle + 2, Baseline = quad.Baseline + 2, Alpha = 0.5f });
    }

    [Fact]
    public void What_runs_over_the_rectangle_counts_as_drawn_and_each_change_shows_in_the_look()
    {
        text.Value = new string('M', 100);
        text.DrawnArea!.Value.Width.ShouldBeGreaterThan(text.PreferredWidth);
        var looks = new List<int> { text.Look, text.Look };
        looks[0].ShouldBe(looks[1]);
        foreach (
            var change in new Action[]
            {
                () => text.Value = "a",
                () => text.Color = Color.Black,
                () => text.Weight = 700,
                () => text.Align = TextAlign.Left,
                () => text.SetAlpha(0, 1, 0.5f),
                () => text.OutlineColor = Color.Black,
            }
        )
        {
            change();
            looks.ShouldNotContain(text.Look);
            looks.Add(text.Look);
        }
    }

    [Fact]
    public void Line_height_in_units_and_as_a_multiple_are_one_setting()
    {
        text.FontSize = 20;
        text.Line = 40;
        text.Wrap = true;
        text.Value = "a\nb\nc";
        text.PreferredHeight.ShouldBe(120, 0.01);
        text.LineSpacing = 1;
        text.PreferredHeight.ShouldBe(3 * 20 * TextSettings.NaturalLine, 0.01);
    }
}
