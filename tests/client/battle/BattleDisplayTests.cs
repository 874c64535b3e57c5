using KITRA.SceneBattle.UI;
using Shouldly;
using Xunit;

namespace Tests.Client;

public sealed class BattleDisplayTests
{
    [Theory]
    [InlineData(0, 0, 30)]
    [InlineData(1750, 41.6665, 30)]
    [InlineData(3500, 83.333, 30)]
    [InlineData(4500, 87.5, 45)]
    [InlineData(6250, 95.8335, 60)]
    [InlineData(7000, 100, 60)]
    [InlineData(9000, 100, 60)]
    public void The_gauge_gives_most_of_its_length_to_the_first_level(int total, double position, int steps)
    {
        var place = BattleGaugeUI.Place(total, 3500, 2000, 1500);
        ((double)place.Position).ShouldBe(position, .001);
        place.Steps.ShouldBe(steps);
    }

    [Theory]
    [InlineData(-1, 333, 333, 334)]
    [InlineData(0, 500, 250, 250)]
    [InlineData(2, 250, 250, 500)]
    public void Hearts_share_the_whole_score_and_the_special_one_counts_twice(int special, params int[] shares) =>
        HeartWave.Shares(1000, 3, special).ShouldBe(shares);

    [Theory]
    [InlineData(1, 7, 7)]
    [InlineData(1, 8, 7)]
    [InlineData(2, 9, 9)]
    [InlineData(2, 10, 9)]
    [InlineData(2, 12, 11)]
    public void Effects_that_share_a_picture_move_the_later_ones_up(int category, int number, int picture) =>
        BattleBuffIconUI.PictureNumber(category, number).ShouldBe(picture);
}
