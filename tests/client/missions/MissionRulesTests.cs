namespace Tests.Client.Missions;

using KITRA.Network.Response;
using KITRA.SceneMission;
using Shouldly;
using Xunit;

public sealed class MissionRulesTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, .33)]
    [InlineData(4, .44)]
    [InlineData(9, 1)]
    [InlineData(10, 1)]
    public void The_daily_gauge_runs_from_goal_to_goal_and_stays_full(int received, float share) =>
        MissionScreenToDailyUI.GaugeShare(received, [3, 6, 9]).ShouldBe(share, .001f);

    [Theory]
    [InlineData(50, .5)]
    [InlineData(450, 2.5)]
    [InlineData(700, 3)]
    public void Each_goal_of_a_coop_mission_is_one_unit_of_its_gauge(long total, float value) =>
        MissionCoopList.SliderValue(total, [100, 300, 600]).ShouldBe(value, .001f);

    // The window is 7:00 to 10:00 in Tokyo, which runs past midnight in UTC.
    [Theory]
    [InlineData("", "05 06:59", false)]
    [InlineData("", "05 07:00", true)]
    [InlineData("", "05 09:30", true)]
    [InlineData("", "05 10:00", false)]
    [InlineData("05 08:30", "05 09:30", false)]
    [InlineData("04 09:30", "05 08:30", true)]
    public void Tea_waits_once_in_each_window(string claimed, string now, bool isWaiting)
    {
        static string Tokyo(string time) => time == "" ? "" : $"2027-01-{time}:00 +09:00";
        MissionTab.TimeLimit[] windows = [new() { start_time = Tokyo("01 07:00"), end_time = Tokyo("01 10:00") }];
        var time = DateTimeOffset.Parse(Tokyo(now), System.Globalization.CultureInfo.InvariantCulture).UtcDateTime;
        TeaWindows.IsWaiting(windows, new() { time_limit_last_time = Tokyo(claimed) }, time).ShouldBe(isWaiting);
    }
}
