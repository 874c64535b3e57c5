namespace Tests.Content;

using Pack;
using Shouldly;
using Xunit;

/// <summary>A line that a visit lacks would restart the game, so it must stop the packing.</summary>
public sealed class TouchTablesTests
{
    [Theory]
    [InlineData("[when head tap bad normal]", "[when head tap bad]", "[when head tap normal] is missing")]
    [InlineData("[when head tap good]", "[when head tap good bad]", "is there twice")]
    [InlineData("[items food_soup", "[items food_stew", "food_soup")]
    [InlineData("[when end very_good]", "[when end best]", "[when end very_good] is missing")]
    [InlineData("[when open home]", "[when open home]\n[hand left]", "[when high_five] is missing")]
    public void A_gap_in_a_visit_is_named(string line, string spoiled, string fault)
    {
        var source = new Source(Path.Combine(Source.FindRoot(), "content"));
        var visit = new Visit(source, 1, source.Text(Visit.FileOf(1)).Replace(line, spoiled));
        Should.Throw<InvalidDataException>(() => VisitTables.Of(source, visit).ToList()).Message.ShouldContain(fault);
    }
}
