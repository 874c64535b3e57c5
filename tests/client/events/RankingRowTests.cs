namespace Tests.Client;

using Engine;
using KITRA.SceneQuest.UI.Event.Ranking;
using Shouldly;
using Tests.Screens;
using Xunit;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

public sealed class RankingRowTests
{
    /// <summary>Rows that scroll out of view come again as other players.</summary>
    [Theory]
    [InlineData(1, 8)]
    [InlineData(8, 1)]
    public void A_row_used_again_looks_like_a_new_one(int before, int now)
    {
        using var stage = new Stage();
        var used = Row();
        Show(used, before);
        Show(used, now);
        var fresh = Row();
        Show(fresh, now);
        string.Join('\n', Looks(used.Node)).ShouldBe(string.Join('\n', Looks(fresh.Node)));
    }

    static RankingInfoListItem Row() => Templates.Make("Event/RankingInfo")!.Get<RankingInfoListItem>()!;

    /// <summary>Every other player is a friend, and a VIP.</summary>
    static void Show(RankingInfoListItem row, int rank) =>
        row.Init(
            new RankingEntry
            {
                rank = rank,
                name = $"Player {rank}",
                friend_status = rank % 2 * 3,
                is_vip = rank % 2,
            },
            new(),
            rank == 8,
            _ => { }
        );

    static IEnumerable<string> Looks(Node node) =>
        node
            .Children.Where(child => child.Active)
            .SelectMany(Looks)
            .Prepend(
                $"{node.Name} {node.AnchoredPosition} {node.Size} {node.Scale} {node.Get<Text>()?.Value}{node.Get<Picture>()?.Sprite?.Name}"
            );
}
