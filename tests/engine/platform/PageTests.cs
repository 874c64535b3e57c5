namespace Tests.EngineTests;

using Engine;
using Shouldly;
using Xunit;

public sealed class PageTests
{
    [Theory]
    [InlineData(
        "<head><title>T</title><style>p{}</style></head><h1>A &amp; B</h1><p>One <b>two</b>\n three<!-- <p>no --><script>if (1<2) x()</script>",
        "Heading1 A & B|Text One <b>two</b> three"
    )]
    [InlineData(
        "before<ul><li>x<li>y<ol><li>z</ol></ul>after<ol><li>1<li>2</ol>",
        "Text before|Item1 \u2022 x|Item1 \u2022 y|Item2 1. z|Text after|Item1 1. 1|Item1 2. 2"
    )]
    [InlineData(
        "<table><tr><th>a<th>b</tr><tr><td><p>1</p></td><td>2</td></tr></table><img src='x.png' alt=y><hr>",
        "Row[a,b]|Row[1,2]|Picture x.png|Rule "
    )]
    [InlineData("1 < 2 &lt;size=900> <3", "Text 1 <\u200B 2 <\u200Bsize=900> <\u200B3")]
    [InlineData("<p>never closed <a href=", "Text never closed")]
    public void A_page_becomes_blocks(string html, string blocks) =>
        string.Join(
                '|',
                PageReader
                    .Read(html)
                    .Select(block =>
                        block.Part switch
                        {
                            PagePart.Heading => $"Heading{block.Level} {block.Text.Value}",
                            PagePart.Item => $"Item{block.Level} {block.Mark} {block.Text.Value}",
                            PagePart.Row => $"Row[{string.Join(',', block.Cells.Select(cell => cell.Value))}]",
                            PagePart.Picture => "Picture " + block.Picture,
                            _ => $"{block.Part} {block.Text.Value}",
                        }
                    )
            )
            .ShouldBe(blocks);

    [Fact]
    public void Links_know_their_words()
    {
        var text = PageReader
            .Read("<p>See <a class=x href='a.html?b=1&amp;c=2'>the <b>terms</b></a> and <a href=\"app:go\">go</a>.")[0]
            .Text;
        text.Links.Select(link => (text.Value[link.Start..link.End], link.Target))
            .ShouldBe([("the <b>terms</b>", "a.html?b=1&c=2"), ("go", "app:go")]);
    }
}
