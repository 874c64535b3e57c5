namespace Tests.Server;

using System.Text.Json.Nodes;
using Shouldly;
using Xunit;

/// <summary>Quick clears by the game's own tables, from a Monday on, when duels bring half as much experience again.</summary>
public sealed class QuickClearTests() : PlayerTests("played", new(2027, 1, 11, 10, 0, 0, TimeSpan.Zero))
{
    const int FirstDuel = 11104,
        SecondDuel = 11106;

    async Task<JsonNode> Clear(int part_id) =>
        (await Client.Do("quest/quickBattle", new { part_id, count = 1 }))["battle_result"]!["list"]![0]!;

    [Fact]
    public async Task The_map_opens_at_the_duel_cleared_last()
    {
        await Clear(SecondDuel);
        await Clear(FirstDuel);
        var quest = (await Client.Do("quest/getChapter"))["quest"]!;
        ((int)quest["last_normal_part_id"]!).ShouldBe(FirstDuel);
        ((int)quest["list"]![0]!["chapter"]![0]!["mode"]![0]!["last_part_id"]!).ShouldBe(FirstDuel);
    }

    [Fact]
    public async Task A_campaign_and_VIP_raise_the_player_s_experience_by_half_each()
    {
        async Task<int> Experience()
        {
            JsonNode result = null!;
            var changes = await Changes(async () => result = await Clear(SecondDuel));
            changes.ShouldContain(Purse.Owed(Purse.Experience((int)result["reward_rp"]!)).Single());
            return (int)result["reward_rp"]!;
        }

        var raised = await Experience();
        Clock.Now += TimeSpan.FromDays(2);
        var usual = await Experience();
        raised.ShouldBe(usual * 3 / 2);
        await JoinVip();
        (await Experience()).ShouldBe(usual * 3 / 2);
    }

    [Fact]
    public async Task Who_has_too_little_AP_for_another_duel_is_offered_some_once_a_day()
    {
        const string offer = "{\"sale_id\":9,";
        async Task<string> Offers(int count) =>
            (await Client.Do("quest/quickBattle", new { part_id = SecondDuel, count }))["guerilla_sale"]!.ToJsonString();

        (await Offers(1)).ShouldNotContain(offer);
        (await Offers(8)).ShouldContain(offer);
        await Client.Do("shop/trade", new { lineup_id = 606 });
        (await Offers(17)).ShouldNotContain(offer);
    }

    [Fact]
    public async Task A_new_level_s_offer_is_not_kept_for_another_day()
    {
        async Task<string> Offers(int count) =>
            (await Client.Do("quest/quickBattle", new { part_id = SecondDuel, count }))["guerilla_sale"]!.ToJsonString();

        // The day's one offer comes before the level.
        await Offers(9);
        await Client.Do("shop/trade", new { lineup_id = 606 });
        await Offers(17);
        Clock.Now += TimeSpan.FromDays(1);
        (await Offers(1)).ShouldNotContain("{\"sale_id\":7,");
    }
}
