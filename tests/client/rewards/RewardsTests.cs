namespace Tests.Client;

using KITRA.Network;
using KITRA.SceneLoginBonus.Sequence;
using KITRA.ScenePost.UI;
using Shouldly;
using Xunit;
using Bonus = KITRA.Network.Response.LoginBonus.List;

public sealed class RewardsTests
{
    [Fact]
    public void Bonuses_play_by_kind_then_by_sort_number_and_received_ones_not_at_all()
    {
        static Bonus Card(int id, LoginBonusType type, int sort, int isGet = 0) =>
            new()
            {
                login_bonus_id = id,
                login_bonus_type = (int)type,
                sort_no = sort,
                get_no = 1,
                reward = [new() { reward_no = 1, is_get = isGet }],
            };

        Bonus[] offered =
        [
            Card(1, LoginBonusType.BirthDay, 0),
            Card(2, LoginBonusType.Normal, 5),
            Card(3, LoginBonusType.Normal, 2),
            Card(4, LoginBonusType.Vip, 1),
            Card(5, LoginBonusType.LimitedSum, 8),
            Card(6, LoginBonusType.Comeback, 9),
            Card(7, LoginBonusType.Beginner, 1, isGet: 1),
        ];
        LoginBonusMainSequence.InPlayOrder(offered).Select(bonus => bonus.login_bonus_id).ShouldBe([6, 5, 3, 2, 4, 1]);
    }

    [Theory]
    [InlineData(-1, "MINUTE", 0)]
    [InlineData(30, "MINUTE", 1)]
    [InlineData(58 * 60 + 30, "MINUTE", 59)]
    [InlineData(59 * 60 + 10, "HOUR", 1)]
    [InlineData(24 * 3600 - 1, "HOUR", 23)]
    [InlineData(26 * 3600, "DAYS", 1)]
    public void The_time_left_of_a_present_is_told_in_its_largest_unit(int seconds, string unit, int count) =>
        PresentBar.DescribeLimit(TimeSpan.FromSeconds(seconds)).ShouldBe(($"POST_RIMIT_{unit}_RECEIVE_ITEM", count));
}
