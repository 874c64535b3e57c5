namespace Tests.Client;

using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneContacts;
using Shouldly;
using Xunit;
using static KITRA.Network.UnlockStatus;

/// <summary>The layout table of a growth tree, and the states that follow from it.</summary>
public sealed class TreeTests
{
    [Theory]
    [InlineData("12\tGate\t100.5\t40", "", false)]
    [InlineData("12\tGate\t100.5\t40\t-1\tx\t3\tGate\t0\tx\r", "3 0", false)]
    [InlineData("12\tGate\t100.5\t40\t3", "", false)] // a predecessor needs its label
    [InlineData("12\tGate\t100.5\t40\t3\tx\t-1\tx\t-1\tx\t\tTrue\r", "3", true)]
    [InlineData("12\tGate\t100.5\t40\t3\tx\t-1\tx\t-1\tx\t\ttrue", "3", false)]
    public void A_layout_line_is_read_and_the_header_and_broken_lines_are_skipped(string line, string pres, bool hides)
    {
        var row = EnhanceTreeCsvManager
            .Parse($"1\theader\t0\t0\n\n2\tx\tfar\t0\n4\tx\t0\t0\t?\tx\n{line}\n")
            .ShouldHaveSingleItem();
        (row.Id, row.x, row.y, string.Join(' ', row.pres), row.lockMass).ShouldBe((12, 100.5f, 40f, pres, hides));
    }

    // 1 forks into 2 and 3, which join at the bloom 4; 5 and 6 lie behind it.
    [Theory]
    [InlineData(new[] { 1 }, 0, new[] { releaseable, releaseable, unreleseable, notShow, notShow })]
    [InlineData(new[] { 1, 2 }, 3, new[] { released, unreleseable, unreleseable, notShow, notShow })]
    [InlineData(new[] { 1, 2, 3 }, 0, new[] { released, released, releaseable, notShow, notShow })]
    [InlineData(new[] { 1, 2, 3, 4 }, 0, new[] { released, released, released, releaseable, unreleseable })]
    public void A_node_opens_after_all_before_it_and_the_bloom_hides_what_follows(
        int[] unlocked,
        int tooDear,
        UnlockStatus[] states
    )
    {
        int[][] pres =
        [
            [],
            [1],
            [1],
            [2, 3],
            [4],
            [5],
        ];
        List<EnhanceTreeCsvManager.EnhanceTreePosData> layout =
        [
            .. pres.Select((before, i) => new EnhanceTreeCsvManager.EnhanceTreePosData(i + 1, 0, 0, before, false)),
        ];
        // Last node first, so that one pass is not enough.
        var tree = new CardTree { tree = [.. Enumerable.Range(1, 6).Reverse().Select(NodeOf)] };

        TreeStates.Derive(tree, layout, node => node.node_no != tooDear);

        Enumerable.Range(2, 5).Select(no => tree.NodeNo(no)!.State()).ShouldBe(states);

        CardTree.Tree NodeOf(int no) =>
            new()
            {
                node_no = no,
                node_type = (int)(no == 4 ? NodeType.blooming : NodeType.enhance),
                unlock_status = (int)(unlocked.Contains(no) ? released : unreleseable),
            };
    }
}
