namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>What a job brings home.</summary>
public sealed class JobsTests() : PlayerTests("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 150)]
    public async Task Each_of_a_crew_earns_wages_and_a_bond_and_more_if_good_at_it(bool isVip, int itemPercent)
    {
        const int job_id = 9,
            good = 2,
            other = 1;
        if (isVip)
            await JoinVip();
        var job = Host.game.Tables.Get<MasterJob.List>(job_id);
        var crew = new[] { new { character_id = other }, new { character_id = good } };
        await Client.Do("info/setJob", new { job_id, character = crew });
        Clock.Now += TimeSpan.FromSeconds(job.need_sec);

        JsonNode told = null!;
        var changes = await Changes(async () =>
            told = (await Client.Do("info/receiveJob", new { job_id }))["job_result"]!["list"]!
        );
        var wages = Item(Money, 2 * job.reward_money + job.reward_money / 5);
        var items = job.reward_item.Select(item => Item(item.item_id, (item.count * itemPercent + 99) / 100)).ToList();
        changes.ShouldBe(Owed([wages, .. items, Bond(other, 10), Bond(good, 15)]));
        told.AsArray()
            .Select(reward => Item((int)reward!["item_id"]!, (int)reward["get_count"]!))
            .ShouldBe([wages, .. items], ignoreOrder: true);
    }
}

/// <summary>Jobs that others lead to, for a player who has done none.</summary>
public sealed class NextJobTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task A_job_opens_after_as_many_shifts_as_it_names()
    {
        const int next = 5;
        var need = Host.game.Tables.Get<MasterJob.List>(next).need_job.Single();
        for (var shift = 1; shift <= need.need_count; shift++)
        {
            await Client.Do("info/setJob", new { need.job_id, character = new[] { new { character_id = 1 } } });
            Clock.Now += TimeSpan.FromHours(8);
            var jobs = (await Client.Do("info/receiveJob", new { need.job_id }))["job"]!["list"]!.AsArray();
            var isOpen = (int)jobs.Single(job => (int)job!["job_id"]! == next)!["is_open"]! == 1;
            isOpen.ShouldBe(shift == need.need_count, $"after shift {shift}");
        }
    }
}
