namespace Tests.Server;

using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>The missions of a day, and its tea breaks. It begins on a Wednesday evening in Tokyo.</summary>
public sealed class MissionsTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.FromHours(9)))
{
    const int ComeToday = 101,
        WinOnce = 102,
        WinThreeTimes = 103,
        TwoOfThese = 108;

    Task Win(int count) => Client.Do("quest/quickBattle", new { part_id = 11106, count });

    /// <summary>Claims these orders together, and says which of them were paid in full.</summary>
    async Task ClaimingPays(int[] orders, int[] paid)
    {
        var request = new { mission = orders.Select(mission_order_id => new { mission_order_id }) };
        var rewards = Host
            .game.Tables.All<MasterMission.Tab>()
            .SelectMany(tab => tab.mission)
            .SelectMany(mission => mission.order)
            .Where(order => paid.Contains(order.order_id));
        (await Changes(() => Client.Do("info/receiveMission", request))).ShouldBe(
            Owed(
                rewards.SelectMany(order =>
                    order.reward_item.Select(item => Item(item.item_id, item.count)).Append(Experience(order.reward_rp))
                )
            )
        );
    }

    [Fact]
    public async Task A_daily_order_counts_that_day_s_deeds_and_all_of_a_claim_is_paid()
    {
        await Win(2);
        Clock.Now += TimeSpan.FromDays(1);
        await Win(1);
        // The counter is reached by the others of the same claim; two of the three duels were yesterday's.
        await ClaimingPays([TwoOfThese, WinThreeTimes, WinOnce, ComeToday], [TwoOfThese, WinOnce, ComeToday]);
        await Win(1);
        await Win(1);
        await ClaimingPays([WinThreeTimes, WinOnce], [WinThreeTimes]);

        Clock.Now += TimeSpan.FromDays(1);
        await Win(1);
        await ClaimingPays([TwoOfThese, WinThreeTimes, WinOnce, ComeToday], [TwoOfThese, WinOnce, ComeToday]);
    }

    [Fact]
    public async Task A_mission_is_a_way_to_an_item_until_the_reward_is_claimed()
    {
        const int item = 2,
            notes = 41,
            mission = 5,
            daily = 1;
        async Task<int[]> Missions() =>
            [
                .. from target in (await Client.Do("info/getTargetAccess"))["target_access"]!["target"]!.AsArray()
                where ((int)target!["target_type"]!, (int)target["id"]!) == (item, notes)
                from way in target["access"]!.AsArray()
                where (int)way!["access_type"]! == mission
                select (int)way["id"]!,
            ];

        await Win(3);
        (await Missions()).ShouldContain(daily);
        await ClaimingPays([WinThreeTimes], [WinThreeTimes]);
        (await Missions()).ShouldNotContain(daily);
        Clock.Now += TimeSpan.FromDays(1);
        (await Missions()).ShouldContain(daily);
    }

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 60)]
    public async Task Each_tea_break_of_a_day_pours_once(bool isVip, int cup)
    {
        if (isVip)
            await JoinVip();
        var midnight = Clock.Now + TimeSpan.FromHours(5);
        (double Hour, int Ap)[] day =
        [
            (6.9, 0),
            (7, cup),
            (9.9, 0),
            (11.9, 0),
            (12, cup),
            (15, 0),
            (18, cup),
            (22.9, 0),
            (24 + 9.9, cup),
            (24 + 10, 0),
            (24 + 23, 0),
        ];
        foreach (var (hour, ap) in day)
        {
            Clock.Now = midnight.AddHours(hour);
            (await Changes(() => Client.Do("info/receiveMissionTimeLimit"))).ShouldBe(Owed(Item(Ap, ap)), $"at {hour:0.0}");
        }
    }
}

/// <summary>The first page of the long run, for a player who has done all of it.</summary>
public sealed class MissionPageTests() : PlayerTests("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task The_last_claim_of_a_page_brings_its_card_whichever_order_that_is()
    {
        var page = Host.game.Tables.All<MasterMission.Tab>().SelectMany(tab => tab.mission).First(mission => mission.card_id > 0);
        foreach (var order in page.order.Reverse())
        {
            var request = new { mission = new[] { new { mission_order_id = order.order_id } } };
            var given = (await Client.Do("info/receiveMission", request))["mission_result"]!["list"]!.AsArray();
            var hasCard = given.Any(reward => (int)reward!["card_result"]!["card_id"]! == page.card_id);
            hasCard.ShouldBe(order == page.order[0]);
        }
    }
}
