namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>What a job brings home.</summary>
public sealed class JobsTest() : PlayerTest("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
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
